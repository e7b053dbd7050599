/*
 * Turns index messages into records by two separate paths. A single index goes through the shared
 * field reader, which must read the message before its tags are asked for; its figures are divided
 * by a locator chosen from the token. The detailed figures are split straight from the message
 * text and copied as sent into a record that the caller owns.
 */
import * as constants from '@/core/constants';
import { readTagValues } from '@/core/records';
import { fn_IndexInfoResponse } from '../records/fn_IndexInfoResponse';
import type { fn_IndexDetailsResponse } from '../records/fn_IndexDetailsResponse';
import { tags } from './marketDataTags';
import { MessageFields } from './MessageFields';
import { priceText } from './priceText';

/**
 * An index type without an entry here leaves the record's MktSegId undefined.
 */
const segmentOfIndexType: Record<number, number> = {
  [constants.C_V_MORE_INDEX_NSE]: constants.C_V_NSE_CASH,
  [constants.C_V_MORE_INDEX_BSE]: constants.C_V_BSE_CASH,
  [constants.C_V_MORE_INDEX_MCX]: constants.C_V_MCX_SPOT,
  [constants.C_V_MORE_INDEX_NCDEX]: constants.C_V_NCDEX_SPOT,
  [constants.C_V_GLOBAL_INDEX]: constants.C_V_NSE_DERIVATIVES,
};

/** The one index whose values have four decimals. */
const volatilityIndex = 26017;

/**
 * One reader serves successive calls. Nothing is awaited between reading and the last lookup, so
 * two messages cannot mix.
 */
const reply = new MessageFields();

export function readIndexInfo(message: string): fn_IndexInfoResponse {
  reply.read(message);
  const record = new fn_IndexInfoResponse();
  const Token = reply.has(tags.token) ? reply.text(tags.token) : '0';
  // Compared as a number because the token is text. A sent value of 100 becomes 1.00 for token
  // 26000, but 0.0100 for token 26017.
  const [locator, decimals] = Number(Token) === volatilityIndex ? [10_000, 4] : [100, 2];
  const value = reply.number(tags.indexValue);
  const close = reply.number(tags.indexClose);
  record.IndexType = reply.whole(tags.indexType);
  record.Scrip = { MktSegId: segmentOfIndexType[record.IndexType], Token };
  record.IndexValue = priceText(value, locator, decimals);
  // Unlike IndexValue, which is text with fixed decimals, this and the open, high and low stay
  // plain numbers.
  record.ClosingIndexValue = close / locator;
  // The unscaled figures will do, as both have the same locator: 10150 against 10000 gives '+',
  // equal figures give '='.
  record.Trend = value > close ? '+' : value < close ? '-' : '=';
  record.LUT = reply.text(tags.messageTime);
  record.OpenIndex = reply.number(tags.openPrice) / locator;
  record.HighIndex = reply.number(tags.highPrice) / locator;
  record.LowIndex = reply.number(tags.lowPrice) / locator;
  return record;
}

/** The figures stand in one record, the last field of the message. */
export function readIndexDetails(message: string, record: fn_IndexDetailsResponse): void {
  const header = readTagValues(message);
  // Without any '|' lastIndexOf gives -1, so the slice starts at 0 and the whole message is taken
  // as the record.
  const figures = readTagValues(message.slice(message.lastIndexOf('|') + 1), constants.C_S_RECORD_DELIMITER);
  // A missing segment becomes empty text, whereas a figure missing below is left undefined.
  record.SegmentId = header[constants.C_S_TAG_MKTSEGID] ?? '';
  record.IndexName = figures[constants.C_S_TAG_INDEXNAME];
  record.IndexValue = figures[constants.C_S_TAG_INDEXVALUE];
  record.OpenPrice = figures[constants.C_S_TAG_OPENPRICE];
  record.HighPrice = figures[constants.C_S_TAG_HIGHPRICE];
  record.LowPrice = figures[constants.C_S_TAG_LOWPRICE];
  record.ClosePrice = figures[constants.C_S_TAG_CLOSEPRICE];
  record.LifeTimeHighPrice = figures[constants.C_S_TAG_LIFETIMEHIGH];
  record.LifeTimeLowPrice = figures[constants.C_S_TAG_LIFETIMELOW];
  record.MarketCapitalizationInLacs = figures[constants.C_S_TAG_MKTCAPITALIZATION];
  record.PercNetChange = figures[constants.C_S_TAG_PERCENTAGECHANGE];
}
