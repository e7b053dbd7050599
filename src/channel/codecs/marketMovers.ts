/*
 * Fills a response given by the caller with top movers or most active securities, from a socket
 * message or a web service answer. The header is read before the rows, because the segment it
 * names decides how prices are scaled. A socket message is one list, while an answer is first cut
 * into rows that are each split the same way. Records without a token are dropped, and among
 * movers the leading record sets the kind.
 */
import * as constants from '@/core/constants';
import type { Dictionary } from '@/core/Global';
import { readTagValues } from '@/core/records';
import type { fn_MostActiveResponse } from '../records/fn_MostActiveResponse';
import { fn_MostActiveScrip } from '../records/fn_MostActiveScrip';
import type { fn_TopGainerResponse } from '../records/fn_TopGainerResponse';
import type { fn_TopGainerScrip } from '../records/fn_TopGainerScrip';
import { asReceived, moverRow, normalised, Prices, twoDecimals } from './moverRows';
import { numberOf } from './priceText';

/** Reads the gainers or the losers that a socket sends. */
export function readTopMovers(message: string, response: fn_TopGainerResponse): void {
  const { header, records } = splitList(message);
  readHeader(header, response);
  records.forEach((record, position) => {
    // Tests for the presence of the tag, not for its value, so a record with an empty token still
    // counts.
    if (!(constants.C_S_TAG_SCRIPTOKEN in record)) return;
    const prices = new Prices(record, response.SegmentId, record[constants.C_S_TAG_DECIMALLOCATOR]);
    const row = moverRow(record, prices);
    row.ScripDetail = asReceived(record, prices);
    // The leading record speaks for the list. Later rows join TopGainerData whatever their own
    // sign, so for a socket ResponseType alone tells losers from gainers.
    if (position === 0) response.ResponseType = kindOf(row);
    response.TopGainerData.push(row);
  });
}

/** Reads the securities that traded most, as a socket sends them. */
export function readMostActive(message: string, response: fn_MostActiveResponse): void {
  const { header, records } = splitList(message);
  readHeader(header, response);
  response.Mode = numberOf(header[constants.C_S_TAG_BCASTREQTYPE]);
  // The segment was kept as text and has to become a number to be found in the list.
  const scaled = scaledMostActive.includes(Number(response.SegmentId));
  for (const record of records) {
    if (!(constants.C_S_TAG_SCRIPTOKEN in record)) continue;
    // For a segment outside the list the locator that was sent is withheld. On segment 5 a row
    // that says 10000 is thus read with 100.
    const locator = scaled ? record[constants.C_S_TAG_DECIMALLOCATOR] : undefined;
    const row = new fn_MostActiveScrip();
    row.ScripDetail = asReceived(record, new Prices(record, response.SegmentId, locator));
    // Value and volume get two decimals here, '1200' becoming '1200.00' and 'abc' '0.00'; the web
    // service reader copies both as sent.
    row.Value = twoDecimals(record[constants.C_V_TAG_VALUE]);
    row.Volume = twoDecimals(record[constants.C_V_TAG_VOLUME]);
    response.MostActiveData.push(row);
  }
}

/** Reads the gainers or the losers that the web service answers with. */
export function readTopMoversAnswer(answer: string, response: fn_TopGainerResponse): void {
  // answerRows runs to its end before the first pass, so the segment is already set when prices
  // are scaled.
  for (const records of answerRows(answer, response)) {
    records.forEach((record, position) => {
      if (!(constants.C_S_TAG_SCRIPTOKEN in record)) return;
      const prices = new Prices(record, response.SegmentId, record[constants.C_S_TAG_DECIMALLOCATOR]);
      const row = moverRow(record, prices);
      row.ScripDetail = normalised(record, prices);
      row.Volume = record[constants.C_S_TAG_VOLUME];
      row.PriceFormat = prices.decimals;
      // The kind must be set before listOf is asked, since listOf reads it. Emptying the list
      // makes a new answer replace the former rows.
      if (position === 0) {
        response.ResponseType = kindOf(row);
        response[listOf(response)] = [];
      }
      // Later records follow the leading one: a riser after a faller lands in TopLoserData.
      response[listOf(response)].push(row);
    });
  }
}

/** Reads the securities that traded most, as the web service answers. */
export function readMostActiveAnswer(answer: string, response: fn_MostActiveResponse): void {
  // Rows are flattened because nothing depends on a record's place here. Records are added to what
  // MostActiveData already holds.
  for (const record of answerRows(answer, response).flat()) {
    if (!(constants.C_S_TAG_SCRIPTOKEN in record)) continue;
    const prices = new Prices(record, response.SegmentId, record[constants.C_S_TAG_DECIMALLOCATOR]);
    const row = new fn_MostActiveScrip();
    row.ScripDetail = normalised(record, prices);
    row.TradedPrice = prices.of(constants.C_S_TAG_LTP);
    row.PrevClosePrice = prices.of(constants.C_S_TAG_PREVCLOSEPRICE);
    row.MarketIndicator = record[constants.C_S_TAG_CHANGEINDICATOR];
    row.Value = record[constants.C_V_TAG_VALUE];
    row.Volume = record[constants.C_S_TAG_VOLUME];
    row.PriceFormat = prices.decimals;
    response.MostActiveData.push(row);
  }
}

/**
 * Just the members that both kinds of response share, so that one header reader serves them.
 */
type ListResponse = Pick<fn_TopGainerResponse, 'SegmentId' | 'MarketType' | 'NoOfRecords'>;

/** Segments besides currencies whose most active securities come with a locator that counts. */
const scaledMostActive: number[] = [
  constants.C_V_MSX_DERIVATIVES,
  constants.C_V_MSX_FAO,
  constants.C_V_BFX_DERIVATIVES,
];

/** The records of a list follow the field that says how many there are. */
function splitList(text: string): { header: Dictionary; records: Dictionary[] } {
  // The added bar lets the tag match at the very start as well. It also shifts positions by one,
  // so the index found is where the tag itself begins in text: for '38=2|36=2|7=22' that is 5, and
  // the next bar, at 9, ends the header.
  const count = `|${text}`.indexOf(`|${constants.C_S_TAG_NOOFRECORDS}=`);
  const end = count < 0 ? -1 : text.indexOf('|', count);
  // With no count, or nothing after it, the whole text is header and the list is empty.
  if (end < 0) return { header: readTagValues(text), records: [] };
  return {
    header: readTagValues(text.slice(0, end)),
    records: text
      .slice(end + 1)
      .split('|')
      .map((record) => readTagValues(record, constants.C_S_RECORD_DELIMITER)),
  };
}

/** The first row of an answer tells what the list is about, the others hold its records. */
function answerRows(answer: string, response: ListResponse): Dictionary[][] {
  const [header = '', ...rows] = answer.split(constants.C_S_MULTIRESP_DELIMITER);
  readHeader(readTagValues(header), response);
  // A delimiter at the end of the answer leaves an empty piece, which would otherwise blank
  // NoOfRecords below.
  return rows
    .filter((row) => row !== '')
    .map((row) => {
      const list = splitList(row);
      // Takes the place of the header's count; with several rows the last one stands.
      response.NoOfRecords = list.header[constants.C_S_TAG_NOOFRECORDS] ?? '';
      return list.records;
    });
}

function readHeader(header: Dictionary, response: ListResponse): void {
  response.SegmentId = header[constants.C_S_TAG_MKTSEGID] ?? '';
  // Any fraction is cut off, so the market type is a whole number.
  response.MarketType = Math.trunc(numberOf(header[constants.C_S_TAG_MARKETTYPE]));
  response.NoOfRecords = header[constants.C_S_TAG_NOOFRECORDS] ?? '';
}

/**
 * Only '-' makes losers; a missing indicator counts as gainers.
 */
const kindOf = (row: fn_TopGainerScrip): string =>
  row.ChangeMarketIndicator === '-' ? constants.C_S_LOSERS : constants.C_S_GAINERS;

/**
 * Follows ResponseType as it stands at the call, so the kind has to be set first.
 */
const listOf = ({ ResponseType }: fn_TopGainerResponse): 'TopGainerData' | 'TopLoserData' =>
  ResponseType === constants.C_S_GAINERS ? 'TopGainerData' : 'TopLoserData';
