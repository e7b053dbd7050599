/*
 * Turns touchline, last-price and execution-range replies into updates of records obtained from
 * ResponseStore. The three entry points share one field reader: each loads its message there
 * first, and the helpers then take their fields from it. For prices, the head of a reply is
 * applied before the rest, because it settles the divisor and decimals with which the later fields
 * are written. When the store gives no record, the entry point returns undefined and the message
 * has no further effect.
 */
import { C_V_NORMAL_DECIMALLOCATOR } from '@/core/constants';
import { fn_ScripKey } from '@/core/fn_ScripKey';
import { WWTradingMethods } from '@/trading/WWTradingMethods';
import type { fn_MultiTouchLineResponse } from '../records/fn_MultiTouchLineResponse';
import type { fn_TERResponse } from '../records/fn_TERResponse';
import { ResponseStore } from '../ResponseStore';
import type { ScripId } from '../ScripMap';
import { tags } from './marketDataTags';
import { MessageFields } from './MessageFields';
import { priceText, shownQuantity } from './priceText';

/**
 * Holds one message at a time. Reading and record update run in one synchronous pass; an await
 * between them would let another reply replace the fields halfway.
 */
const reply = new MessageFields();

/** Updates the record of the scrip that a touchline reply is about; nothing when nobody wants the scrip. */
export function readTouchline(message: string): fn_MultiTouchLineResponse | undefined {
  reply.read(message);
  const record = ResponseStore.GetTouchLineResponseObject(scripIdOf(reply), true);
  if (!record) return undefined;
  // Must come first: readQuote scales with the locator and decimals set here, and readOptional
  // relies on the record having its Scrip.
  readHead(record);
  readQuote(record);
  readOptional(record);
  return record;
}

/** The same for a reply that carries the last price only. */
export function readLastPrice(message: string): fn_MultiTouchLineResponse | undefined {
  reply.read(message);
  const record = ResponseStore.GetLTPTouchLineResponseObject(scripIdOf(reply), true);
  if (!record) return undefined;
  readHead(record);
  // Fills in only an empty last price, with as many decimals as the scrip has: "0.00" for 2,
  // "0.0000" for 4.
  record.LTP ||= priceText(0, 1, record.PriceFormat);
  return record;
}

/** Updates the trade execution range of a scrip. */
export function readExecutionRange(message: string): fn_TERResponse | undefined {
  reply.read(message);
  const scrip = scripKeyOf(reply);
  const record = ResponseStore.GetTERResponseObject(scrip, true);
  if (!record) return undefined;
  record.Scrip = scrip;
  if (reply.has(tags.executionRange)) record.TER = executionRange(scrip);
  return record;
}

/**
 * Enough to look up a record. The mapped segment is left to scripKeyOf, so a touchline reply
 * without a record needs no mapping.
 */
const scripIdOf = (fields: MessageFields): ScripId => ({
  MktSegId: fields.whole(tags.segment),
  Token: fields.text(tags.token),
});

export function scripKeyOf(fields: MessageFields): fn_ScripKey {
  // The segment has to be copied in before the next line maps it.
  const scrip = Object.assign(new fn_ScripKey(), scripIdOf(fields));
  scrip.MapMktSegId = WWTradingMethods.GetMappedMarketSegmentId(scrip.MktSegId);
  return scrip;
}

/** The divisor of a reply's prices. */
export function locatorOf(fields: MessageFields): number {
  // A locator of 0 must not get through: priceText would divide by 0 / 100 and end with Infinity.
  return fields.whole(tags.decimalLocator) || C_V_NORMAL_DECIMALLOCATOR;
}

function readHead(record: fn_MultiTouchLineResponse): void {
  // The key is built once per record and reused by later replies.
  const scrip = (record.Scrip ??= scripKeyOf(reply));
  record.LUT = reply.text(tags.lastUpdateTime);
  const locator = locatorOf(reply);
  // The segment of a record stays, so its decimals change with the locator only.
  if (locator !== record.DecimalLocator) {
    // Stored before the prices below are read, since price() takes its scaling from the record and
    // not from the reply.
    record.DecimalLocator = locator;
    record.PriceFormat = WWTradingMethods.GetPriceFormatter(String(locator), scrip.MapMktSegId);
  }
  record.LTP = price(record, tags.lastPrice);
  record.ClosePrice = price(record, tags.closePrice);
}

/**
 * These fields are assigned without asking whether the reply has them, so unlike those in
 * readOptional they don't keep their earlier values.
 */
function readQuote(record: fn_MultiTouchLineResponse): void {
  record.LTP ||= '0.00';
  // The percentage comes unscaled, hence locator 1: 1.256 becomes 126 hundredths and then "1.26";
  // -0.5 becomes "-0.50".
  record.PercNetChange = priceText(reply.number(tags.percentChange), 1, 2);
  record.LTQ = reply.quantity(tags.lastQuantity);
  record.LTT = reply.text(tags.lastTradeTime);
  record.BuyQty = reply.quantity(tags.buyQuantity);
  record.BuyPrice = price(record, tags.buyPrice);
  record.SellQty = reply.quantity(tags.sellQuantity);
  record.SellPrice = price(record, tags.sellPrice);
  record.Volume = reply.quantity(tags.volume);
  record.ATP = price(record, tags.averagePrice);
}

/** What a reply may lack; the record then keeps what it has. */
function readOptional(record: fn_MultiTouchLineResponse): void {
  const { DecimalLocator: locator, PriceFormat: decimals } = record;
  if (reply.has(tags.netChange)) record.NetChangeInRs = reply.text(tags.netChange);
  if (reply.has(tags.openPrice)) record.OpenPrice = price(record, tags.openPrice);
  if (reply.has(tags.highPrice)) record.HighPrice = price(record, tags.highPrice);
  if (reply.has(tags.lowPrice)) record.LowPrice = price(record, tags.lowPrice);
  if (reply.has(tags.openInterest)) record.OpenInt = reply.text(tags.openInterest);
  if (reply.has(tags.totalBuyQuantity)) {
    // A total of zero or less is stored as an empty string, not as 0.
    record.TotalBuyQty = shownQuantity(reply.number(tags.totalBuyQuantity));
  }
  if (reply.has(tags.totalSellQuantity)) record.TotalSellQty = reply.quantity(tags.totalSellQuantity);
  if (reply.has(tags.lifetimeHigh)) {
    // Goes straight to priceText, so a zero is written out: at locator 100 with 2 decimals, 0
    // gives "0.00" and 123456 gives "1234.56".
    record.LifeTimeHigh = priceText(reply.number(tags.lifetimeHigh), locator, decimals);
  }
  if (reply.has(tags.lifetimeLow)) {
    record.LifeTimeLow = priceText(reply.number(tags.lifetimeLow), locator, decimals);
  }
  if (reply.has(tags.dailyPriceRange)) record.DPR = reply.text(tags.dailyPriceRange);
  if (reply.has(tags.openInterestPercent)) record.PercOpenInt = reply.text(tags.openInterestPercent);
  if (reply.has(tags.openInterestHigh)) record.HighOpenInt = reply.text(tags.openInterestHigh);
  if (reply.has(tags.openInterestLow)) record.LowOpenInt = reply.text(tags.openInterestLow);
  if (reply.has(tags.executionRange)) record.TER = executionRange(record.Scrip!);
}

/**
 * The segment comes from the key but the text from the shared reader, so the key must belong to
 * the message loaded last.
 */
const executionRange = (scrip: fn_ScripKey): string =>
  WWTradingMethods.ParseTER(scrip.MktSegId, reply.text(tags.executionRange));

/**
 * Valid only once readHead has brought the record's locator up to date: a raw 1234500 stands for
 * 123.45 at locator 10000, but for 12345.00 at 100.
 */
function price(record: fn_MultiTouchLineResponse, tag: number): string {
  return reply.price(tag, record.DecimalLocator, record.PriceFormat);
}
