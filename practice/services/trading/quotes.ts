/*
 * Answers what a quote screen needs beside prices: the record of a contract, the expiries and
 * strikes on a symbol, the vendor's codes and the news. The handlers search the market's quotes,
 * some by the tags of the request and one by a list of vendor terms, and need no session. The
 * handlers for shares, futures and options share one lookup, and that for shares first drops a
 * term that would be too strict.
 */
import { C_S_INSTRUMENT_EQUITIES_TEXT } from '@/core/constants/instruments';
import * as tags from '@/core/constants/tags';
import type { Dictionary } from '@/core/Global';
import { timeText } from '../../books/texts';
import type { Broker } from '../../broker';
import type { Instrument } from '../../market/instruments';
import { expiryText, scripRecord, strikeText } from '../../market/scripRecords';
import { companyCode } from '../../market/vendorCodes';
import { row } from '../../records';
import { answered, type Handler, refused } from '../handlers';
import { matches } from './scrips';

/** What a quote asks for beside the prices; anybody may, logged in or not. */
const found = (broker: Broker, fields: Dictionary): Instrument[] =>
  broker.market.quotes
    .map(({ instrument }) => instrument)
    .filter((instrument) => matches(instrument, fields));

/** Quotes hear of the company that a contract is about. */
const details: Handler = ({ broker, fields }) => {
  // Terms that the request leaves out are not checked, so the first of several matches in the
  // market's list is taken.
  const [instrument] = found(broker, fields);
  return instrument
    ? answered(scripRecord(instrument, companyCode(instrument.underlying ?? instrument)))
    : refused;
};

/** The series of a share differs between the exchanges, and its symbol tells enough. */
export const LoadAppScripDetailsForEQ: Handler = (call) => {
  // A copy, because deleting the tag from the call's own fields would change the request for
  // whoever else reads it.
  const fields = { ...call.fields };
  delete fields[tags.C_V_TAG_SERIES];
  return details({ ...call, fields });
};
export const LoadScripDetailsForFuturesForApp = details;
export const LoadScripDetailsForOptionsForApp = details;

/**
 * A kind without option types still gets one entry, 'XX'.
 */
const optionTypes = (instruments: Instrument[], kind: string) => [
  ...new Set(instruments.filter((one) => one.kind === kind).map(({ optionType }) => optionType ?? 'XX')),
];

/** Expiries, then the strikes of each, then the option types of each kind of contract on the symbol. */
export const LoadScripExpDateNStrikePriceForApp: Handler = ({ broker, fields }) => {
  // The kind is taken out of the search so that the last part of the reply can name every kind on
  // the symbol, while expiries and strikes may be limited to the one asked for.
  const { [tags.C_V_TAG_INSTRUMENTID]: kind, ...symbol } = fields;
  const all = found(broker, symbol).filter(({ expiry }) => expiry);
  const isOfShare = kind === C_S_INSTRUMENT_EQUITIES_TEXT;
  // A question that starts from the share singles out no kind of contract, so the expiries of all
  // of them count.
  const listed = isOfShare ? all : all.filter((instrument) => instrument.kind === kind);
  if (listed.length === 0) return answered('');
  const expiries = [...new Set(listed.map(({ expiry }) => expiryText(expiry)))];
  const strikesOn = (expiry: string) =>
    listed.filter((one) => one.strike !== undefined && expiryText(one.expiry) === expiry).map(strikeText);
  // A call and a put share a strike, so it is written once. An expiry without strikes leaves a
  // group with just its date.
  const strikes = expiries.map((expiry) => row([expiry, ...new Set(strikesOn(expiry))]));
  const kinds = [...new Set(all.map((one) => one.kind))];
  return answered(
    [
      row(expiries),
      strikes.join('#'),
      kinds.map((name) => row([name, ...optionTypes(all, name)])).join('#'),
    ].join('$'),
  );
};

export const GetCMOTCodeFromTokenSymbol: Handler = ({ broker, fields }) => {
  // Contracts of the same symbol that have no ISIN are passed over.
  const share = broker.market.quotes.find(
    ({ instrument }) => instrument.isin && instrument.symbol === fields[tags.C_V_TAG_SYMBOL],
  );
  return answered(share ? companyCode(share.instrument) : '');
};

/** The token of a scrip that only the market-data vendor's terms name, and these terms once more. */
export const GetTokenFromCMOTDetails: Handler = ({ broker, text }) => {
  const terms = text.split('$')[1] ?? '';
  const [code, segment, , , kind, symbol, expiry, strike, optionType] = terms.split(',');
  // A code other than '0' is compared with the company's code; with '0' the kind and symbol must
  // fit instead. The remaining terms count either way, with a strike of -1 read as 0 and an option
  // type of 'XX' as none.
  const quote = broker.market.quotes.find(
    ({ instrument }) =>
      String(instrument.segment) === segment &&
      (code !== '0'
        ? companyCode(instrument) === code
        : instrument.kind === kind && instrument.symbol === symbol) &&
      expiryText(instrument.expiry) === expiry &&
      Number(strikeText(instrument)) === Math.max(0, Number(strike)) &&
      (instrument.optionType ?? '') === (optionType === 'XX' ? '' : optionType),
  );
  // When nothing fits, the part before '$' is empty and the terms still come back.
  return answered(`${quote?.instrument.token ?? ''}$${terms}`);
};

/** Each with how many minutes old it is. */
const stories: [headline: string, category: string, age: number][] = [
  ['{name} gets approval for its new plant', 'Company news', 67],
  ['Board to meet on 22 January to consider results of the third quarter', 'Exchange filing', 251],
  ['{name} shares firm as exports rise for a fourth month', 'Sector', 1573],
  ['Two funds raise their holding in {name} above 2%', 'Company news', 3144],
];

function momentOf(date: Date): string {
  const day = date.toLocaleDateString('en-GB', { day: '2-digit', month: 'short' });
  return `${day} ${timeText(date)}`;
}

/** Clients alone have kinds of news, which the request names. */
export const GetNewsData: Handler = ({ broker, fields }) => {
  // The first check matters: without it, a request that lacks the tag would match any contract
  // that has no ISIN, as undefined equals undefined.
  const quote = broker.market.quotes.find(
    ({ instrument }) => instrument.isin && instrument.isin === fields['426'],
  );
  // Ages count back from the market's clock: 1573 minutes are 26 hours and 13 minutes. The rows
  // are built even without a quote, but then an empty table is sent.
  const Table1 = stories.map(([headline, Category, age]) => ({
    Headline: headline.replace('{name}', quote?.instrument.name.replace(/ Ltd$/, '') ?? ''),
    NewsDate: momentOf(new Date(broker.market.now().getTime() - age * 60_000)),
    Category,
  }));
  return answered(JSON.stringify({ Table1: quote ? Table1 : [] }));
};
