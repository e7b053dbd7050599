/*
 * Turns a market depth reply into the stored depth record of its scrip, or into a touchline. For
 * the record, the single-valued tags come from a shared field reader that must be loaded first,
 * while the price levels, whose tags repeat, are cut from the message text. The touchline path
 * leaves that reader alone: it appends the best levels to the message as ordinary fields and hands
 * the result on.
 */
import {
  C_S_RECORD_DELIMITER,
  C_S_TAG_BEST5NOOFORDERS,
  C_S_TAG_BUYORSELL,
  C_S_TAG_ORDPRICE,
  C_S_TAG_ORIGQTY,
  C_V_ORDER_BUY,
  C_V_ORDER_SELL,
} from '@/core/constants';
import type { Dictionary } from '@/core/Global';
import { fixedDecimals } from '@/core/numbers';
import { readTagValues } from '@/core/records';
import { WWTradingMethods } from '@/trading/WWTradingMethods';
import type { fn_BestFiveResponse } from '../records/fn_BestFiveResponse';
import type { fn_MultiTouchLineResponse } from '../records/fn_MultiTouchLineResponse';
import { ResponseStore } from '../ResponseStore';
import { tags } from './marketDataTags';
import { MessageFields } from './MessageFields';
import { numberOf, priceText } from './priceText';
import { locatorOf, readTouchline, scripKeyOf } from './touchlines';

type Side = typeof C_V_ORDER_BUY | typeof C_V_ORDER_SELL;

/**
 * Module state: readQuote and percentChange get no message and see whichever was read last, so
 * they may run only after readDepth has loaded it.
 */
const reply = new MessageFields();
/**
 * Shown for a missing count or price. levelPrice also compares with it, so both must use the same
 * mark.
 */
const none = '-';

/** Updates the depth record of the scrip that a reply is about; nothing when nobody wants its depth. */
export function readDepth(message: string): fn_BestFiveResponse | undefined {
  reply.read(message);
  const scrip = scripKeyOf(reply);
  // Must precede the lookup, because the same scrip object is the key to the store and later
  // becomes the record's own.
  if (!reply.text(tags.segment)) scrip.MktSegId = -1;
  const record = ResponseStore.GetBest5ResponseObject({ ScripDet: scrip }, true);
  if (!record) return undefined;
  const locator = locatorOf(reply);
  // The number of decimals depends on the mapped segment as well as on the locator.
  const decimals = WWTradingMethods.GetPriceFormatter(String(locator), scrip.MapMktSegId);
  record.Scrip = { ScripDet: scrip };
  record.DecimalLocator = locator;
  record.PriceFormat = decimals;
  const levelPrice = (level: Dictionary | undefined) => {
    const price = numberOf(level?.[C_S_TAG_ORDPRICE] ?? '');
    const text = priceText(price, locator, decimals);
    // A price of zero counts as a real one if the level has a quantity: quantity 50 at price 0
    // shows the zero price, quantity 0 at price 0 shows '-'.
    if (price === 0) return countOf(level, C_S_TAG_ORIGQTY) === none ? none : text;
    return WWTradingMethods.GetPreciseValue(text, scrip.MktSegId, locator);
  };
  const buyers = levelsOf(message, C_V_ORDER_BUY);
  const sellers = levelsOf(message, C_V_ORDER_SELL);
  // The rows that the record already has set the number of levels shown, and further levels are
  // ignored. A row with neither side keeps what it held; with one side only, the other side's
  // counts become '-'.
  record.BestFiveData.forEach((row, index) => {
    const buy = buyers[index];
    const sell = sellers[index];
    if (!buy && !sell) return;
    row.sBuyers = countOf(buy, C_S_TAG_BEST5NOOFORDERS);
    row.sBidQty = countOf(buy, C_S_TAG_ORIGQTY);
    row.sBid = levelPrice(buy);
    row.sSellers = countOf(sell, C_S_TAG_BEST5NOOFORDERS);
    row.sAskQty = countOf(sell, C_S_TAG_ORIGQTY);
    row.sAsk = levelPrice(sell);
  });
  readQuote(record, locator, decimals);
  record.TER = WWTradingMethods.ParseTER(scrip.MktSegId, reply.text(tags.executionRange));
  return record;
}

/**
 * The touchline that a depth reply holds, with the best level of each side as best buy and sell. A scrip whose
 * depth is open gets no touchlines of its own from a broadcast server.
 */
export function readDepthAsTouchline(message: string): fn_MultiTouchLineResponse | undefined {
  // Only the first level of each side is taken. A side without levels adds no fields, and with
  // neither side the message goes on unchanged.
  const [buy] = levelsOf(message, C_V_ORDER_BUY);
  const [sell] = levelsOf(message, C_V_ORDER_SELL);
  const best = [
    ...(buy
      ? [`${tags.buyPrice}=${buy[C_S_TAG_ORDPRICE]}`, `${tags.buyQuantity}=${buy[C_S_TAG_ORIGQTY]}`]
      : []),
    ...(sell
      ? [`${tags.sellPrice}=${sell[C_S_TAG_ORDPRICE]}`, `${tags.sellQuantity}=${sell[C_S_TAG_ORIGQTY]}`]
      : []),
  ];
  return readTouchline([message, ...best].join('|'));
}

/** The levels of one side, best first: the fields that follow the one that names the side. */
function levelsOf(message: string, side: Side): Dictionary[] {
  // The bars on both ends make the match exact, so a longer tag or side value that merely contains
  // this text is not taken for it.
  const marker = `|${C_S_TAG_BUYORSELL}=${side}|`;
  // If a side is named more than once, the last occurrence counts.
  const start = message.lastIndexOf(marker);
  if (start < 0) return [];
  const levels: Dictionary[] = [];
  for (const field of message.slice(start + marker.length).split('|')) {
    // A level starts with its quantity tag. The first field that does not ends the list, which is
    // how the levels of one side stop before the marker of the other.
    if (!field.startsWith(`${C_S_TAG_ORIGQTY}=`)) break;
    levels.push(readTagValues(field, C_S_RECORD_DELIMITER));
  }
  return levels;
}

/**
 * Gives the text as received, not the parsed number: '250' stays '250', while '0' or a missing
 * level gives '-'.
 */
function countOf(level: Dictionary | undefined, tag: string): string {
  const text = level?.[tag] ?? '';
  return numberOf(text) >= 1 ? text : none;
}

/**
 * Fills the figures outside the levels. LTP, ClosePrc and IsSpread steer other figures here, so
 * the two prices must be set before the changes are worked out.
 */
function readQuote(record: fn_BestFiveResponse, locator: number, decimals: number): void {
  // Zero means no price and gives empty text. A spread shows the plain quotient, so 150 with
  // locator 100 is '1.5', not padded to fixed decimals.
  const price = (tag: number) => {
    const value = reply.number(tag);
    if (value === 0) return '';
    return record.IsSpread ? String(value / locator) : priceText(value, locator, decimals);
  };
  // Unlike the helper above, this one drops negative values too.
  const positivePrice = (tag: number) => {
    const value = reply.number(tag);
    return value > 0 ? priceText(value, locator, decimals) : '';
  };
  const count = (tag: number) => (reply.number(tag) >= 1 ? reply.text(tag) : '');
  const time = (tag: number) => WWTradingMethods.GetDateTimePart(reply.text(tag)) ?? '';

  record.Volume = count(tags.volume);
  record.OpenPrc = price(tags.openPrice);
  record.ClosePrc = price(tags.closePrice);
  record.HighPrc = price(tags.highPrice);
  record.LowPrc = price(tags.lowPrice);
  record.LTP = price(tags.lastPrice);
  // An empty LTP is passed on as it is, so there is no percentage without a last price.
  record.PercNetChg = record.LTP && percentChange();
  record.TotBuyQty = count(tags.totalBuyQuantity);
  record.TotSellQty = count(tags.totalSellQuantity);
  record.DPR = reply.text(tags.dailyPriceRange);
  record.LTT = time(tags.lastTradeTime);
  record.LUT = time(tags.lastUpdateTime);
  record.LTQ = count(tags.lastQuantity);
  record.YrHighPrc = positivePrice(tags.lifetimeHigh);
  record.YrLowPrc = positivePrice(tags.lifetimeLow);
  record.ATPPrc = positivePrice(tags.averagePrice);
  // Worked out from the two formatted prices: 101.50 less 100.00 gives 1.50 with two decimals.
  // Either price being empty leaves the change empty.
  record.NetChangeInRs =
    record.LTP && record.ClosePrc
      ? fixedDecimals(Number(record.LTP) - Number(record.ClosePrc), decimals)
      : '';
  // Open interest is replaced only if the reply carries it. A reply without these tags leaves the
  // earlier figures, whereas those above are overwritten each time.
  if (reply.has(tags.openInterest)) record.OI = reply.text(tags.openInterest);
  if (reply.has(tags.openInterestPercent)) record.PercOpenInt = reply.text(tags.openInterestPercent);
  if (reply.has(tags.openInterestHigh)) record.HighOpenInt = reply.text(tags.openInterestHigh);
  if (reply.has(tags.openInterestLow)) record.LowOpenInt = reply.text(tags.openInterestLow);
}

/** Before the market opens the server sends a fall of 100 per cent. */
function percentChange(): string {
  // Compared as a number, so '-100' and '-100.00' are both blanked; other text passes as sent.
  const text = reply.text(tags.percentChange);
  return Number(text) === -100 ? '' : text;
}
