/*
 * Looks up quotes of shares, contracts and indices in the practice market and writes them under
 * the field names of each vendor page. A page picks its quote by the parts of its path, `contract`
 * doing so for derivatives, commodities and currencies, and hands it to a row function, most of
 * which take their prices from `inRupees`. What is not found becomes an empty list, which still
 * counts as a success, since `vendorPages` reports a failure for a missing answer.
 */
import {
  C_V_BSE_CASH,
  C_V_MCX_DERIVATIVES,
  C_V_NSE_CASH,
  C_V_NSE_DERIVATIVES,
  C_V_NSX_DERIVATIVES,
} from '@/core/constants/segments';
import { rupees } from '../../books/texts';
import type { IndexQuote, Market, Quote } from '../../market/Market';
import { expiryText } from '../../market/scripRecords';
import { companyCode } from '../../market/vendorCodes';
import { dayText, list, momentText, type Row, vendorPages } from './replies';

/**
 * Whatever is not "bse" in some spelling, even a missing exchange, counts as NSE.
 */
export const cashSegment = (exchange: string | undefined): number =>
  exchange?.toLowerCase() === 'bse' ? C_V_BSE_CASH : C_V_NSE_CASH;

/** Quotes of an exchange's shares. */
export const sharesOf = (market: Market, exchange: string | undefined): Quote[] =>
  market.quotes.filter(({ instrument }) => instrument.segment === cashSegment(exchange));

/** A quote's prices in rupees. */
export function inRupees(quote: Quote) {
  const text = (value: number) => rupees(value, quote.instrument);
  // Measured against the close, in the quote's own unit. The percentage needs no conversion, as
  // the unit cancels out: 10500 after 10000 gives "5.00". The close must not be 0, and there must
  // be a bid and an ask.
  const change = quote.last - quote.close;
  return {
    open: text(quote.open),
    high: text(quote.high),
    low: text(quote.low),
    close: text(quote.close),
    last: text(quote.last),
    bid: text(quote.bids[0]!.price),
    ask: text(quote.asks[0]!.price),
    change: text(change),
    percent: ((change / quote.close) * 100).toFixed(2),
    turnover: text(quote.turnover),
    lowest: text(quote.year().low),
    highest: text(quote.year().high),
  };
}

/**
 * Hyphens and case do not count, so "07-Jan-2027" matches "07JAN2027". Two missing values match as
 * well, but a missing one does not match an empty text.
 */
const same = (one: string | undefined, other: string | undefined): boolean =>
  one?.replaceAll('-', '').toLowerCase() === other?.replaceAll('-', '').toLowerCase();

/**
 * Finds a future when no strike is given and an option otherwise; the first match wins.
 */
function contract(
  market: Market,
  segment: number,
  kind?: string,
  symbol?: string,
  expiry?: string,
  strike = '0',
  type = '',
) {
  return market.quotes.find(({ instrument }) => {
    const isSame =
      instrument.segment === segment && same(instrument.kind, kind) && same(instrument.symbol, symbol);
    if (!isSame || !same(expiryText(instrument.expiry), expiry)) return false;
    // An empty or unreadable strike becomes 0 and so asks for a contract without one.
    const asked = Number(strike) || 0;
    if (asked <= 0) return instrument.strike === undefined;
    // The strike is asked in rupees and kept multiplied by the locator: with a locator of 100,
    // "250" looks for 25000. The option type must match exactly, case included.
    return instrument.strike === asked * instrument.locator && instrument.optionType === type;
  });
}

/**
 * `write` runs just for a quote that was found, so row functions need not deal with a missing one.
 */
const one = (name: string, item: string, quote: Quote | undefined, write: (quote: Quote) => Row): object =>
  list(name, item, quote ? [write(quote)] : []);

const readable = (date: Date) => date.toLocaleString('en-GB', { dateStyle: 'medium', timeStyle: 'medium' });

/**
 * `OldPrice` is the close and `Price` the last price; `PriceDifference` is in rupees, `Change` in
 * per cent.
 */
function shareRow(quote: Quote): Row {
  const price = inRupees(quote);
  return {
    co_code: companyCode(quote.instrument),
    Symbol: quote.instrument.symbol,
    UpdateTime: readable(quote.lastTime),
    OpenPrice: price.open,
    HighPrice: price.high,
    LowPrice: price.low,
    OldPrice: price.close,
    Price: price.last,
    BestBuyQuantity: quote.bids[0]!.quantity,
    BestBuyPrice: price.bid,
    BestSellQuantity: quote.asks[0]!.quantity,
    BestSellPrice: price.ask,
    Volume: quote.volume,
    PriceDifference: price.change,
    Change: price.percent,
    FiftyTwoWeekHigh: price.highest,
    FiftyTwoWeekLow: price.lowest,
  };
}

/**
 * Here `ClosePrice` is the close and `LTP` the last price, unlike in `commodityRow`.
 */
function derivativeRow(quote: Quote): Row {
  const price = inRupees(quote);
  return {
    UpdTime: readable(quote.lastTime),
    MktLot: quote.instrument.lot,
    OpenPrice: price.open,
    HighPrice: price.high,
    LowPrice: price.low,
    ClosePrice: price.close,
    LTP: price.last,
    BBuyQty: quote.bids[0]!.quantity,
    BBuyPrice: price.bid,
    BSellQty: quote.asks[0]!.quantity,
    BSellPrice: price.ask,
    TTrdQty: quote.volume,
    FaOdiff: price.change,
    FaOchange: price.percent,
    H52WPrice: price.highest,
    L52WPrice: price.lowest,
    OpenInterest: quote.openInterest,
    chgOpenInt: '1.40',
  };
}

/**
 * Here `ClosePrice` carries the last price, and the close goes out as `PrevClose`.
 */
function commodityRow(quote: Quote): Row {
  const price = inRupees(quote);
  return {
    Trd_Date: dayText(quote.lastTime),
    OpenPrice: price.open,
    HPrice: price.high,
    LPrice: price.low,
    PrevClose: price.close,
    ClosePrice: price.last,
    Volume: quote.volume,
    Diff: price.change,
    Change: price.percent,
    OI: quote.openInterest,
    OIPerChange: '0.85',
  };
}

function currencyRow(quote: Quote): Row {
  const price = inRupees(quote);
  return {
    updtime: readable(quote.lastTime),
    strikeprice: '',
    openprice: price.open,
    highprice: price.high,
    lowprice: price.low,
    prevclose: price.close,
    lasttrdprice: price.last,
    bbuyqty: quote.bids[0]!.quantity,
    bbuyprice: price.bid,
    bsellqty: quote.asks[0]!.quantity,
    bsellprice: price.ask,
    totaltrdqty: quote.volume,
    pricediff: price.change,
    perchange: price.percent,
    oi: quote.openInterest,
  };
}

/**
 * Index values are divided by their own locator, as there is no instrument for `rupees`: 2512345
 * with a locator of 100 becomes "25123.45". The time is the one handed in, not one of the index.
 */
export function indexRow(index: IndexQuote, now: Date): Row {
  const text = (value: number) => (value / index.locator).toFixed(2);
  const change = index.last - index.previousClose;
  return {
    indexname: index.name,
    tradetime: momentText(now),
    dayopen: text(index.open),
    dayhigh: text(index.high),
    daylow: text(index.low),
    prevclose: text(index.previousClose),
    Currentprice: text(index.last),
    Vol_Today: '',
    pricediff: text(change),
    prechange: ((change / index.previousClose) * 100).toFixed(2),
  };
}

export const pages = vendorPages({
  'Get-Quote-Details': ([exchange, code], { broker: { market } }) => {
    const quote = sharesOf(market, exchange).find(({ instrument }) => companyCode(instrument) === code);
    return one('getquotedetailslist', 'getquotedetails', quote, shareRow);
  },
  'FNO-Get-Quotes': ([kind, symbol, expiry, type, strike], { broker: { market } }) => {
    // This path names the type before the strike, the currency path the strike before the type;
    // `contract` takes the strike first.
    const quote = contract(market, C_V_NSE_DERIVATIVES, kind, symbol, expiry, strike, type);
    return one('getfosummarylist', 'getfosummary', quote, derivativeRow);
  },
  'Commodity-GetQuotes': ([exchange, symbol, expiry], { broker: { market, isUntidy } }) => {
    // Any other exchange gets an empty list. Without a strike, `contract` looks for futures.
    const quote =
      exchange === 'mcx' ? contract(market, C_V_MCX_DERIVATIVES, 'FUTCOM', symbol, expiry) : undefined;
    // What nobody has traded today has neither a date nor a price.
    const blanks = isUntidy && symbol === 'COPPER' ? { Trd_Date: '', ClosePrice: '' } : {};
    // The blanks are spread last so that they replace the date and price of the row.
    return one('GetQuotesList', 'GetQuotes', quote, (found) => ({ ...commodityRow(found), ...blanks }));
  },
  'Currency-Get-Quotes': ([kind, symbol, expiry, strike, type], { broker: { market } }) => {
    const quote = contract(market, C_V_NSX_DERIVATIVES, kind, symbol, expiry, strike, type);
    return one('GetQuotesList', 'GetQuotes', quote, currencyRow);
  },
  'Index-Details': ([exchange, code], { broker: { market } }) => {
    // A token is looked up within the cash segment of the exchange asked for.
    const index = market.indexQuotes.find(
      ({ segment, token }) => segment === cashSegment(exchange) && token === code,
    );
    return list('stocklist', 'stock', index ? [indexRow(index, market.now())] : []);
  },
});
