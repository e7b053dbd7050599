/*
 * Ranks the quotes of the practice market for the vendor's pages of gainers, losers and most
 * active instruments. Each page function picks the quotes of its market, lets top filter, sort and
 * cut them, turns the rest into rows and wraps these with named. The four markets share the
 * ranking but not the row, because the vendor names the same values differently in each. The
 * position of the count in the path differs as well.
 */
import { C_V_MCX_DERIVATIVES, C_V_NSE_DERIVATIVES, C_V_NSX_DERIVATIVES } from '@/core/constants/segments';
import type { Market, Quote } from '../../market/Market';
import { strikeText } from '../../market/scripRecords';
import { companyCode } from '../../market/vendorCodes';
import { inRupees, sharesOf } from './quotes';
import { dayText, list, type Row, vendorPages } from './replies';

/**
 * A higher result places a quote nearer the top.
 */
type Order = (quote: Quote) => number;

/**
 * A ratio, so 1 means unchanged: 110 after a close of 100 gives 1.1. The filter in top depends on
 * that threshold.
 */
const gain: Order = ({ last, close }) => last / close;
const orders = {
  gainers: gain,
  // The minus sign puts the deepest fall first under the same descending sort: 0.90 becomes -0.90,
  // which ranks above -0.95.
  losers: (quote: Quote) => -gain(quote),
  volume: ({ volume }: Quote) => volume,
  value: ({ turnover }: Quote) => turnover,
};

/** Gainers have gained, losers have lost. */
const belongs = { gainers: (of: number) => of > 1, losers: (of: number) => of < 1 };

function top(quotes: Quote[], ranking: keyof typeof orders, count: string | undefined): Quote[] {
  const order = orders[ranking];
  // Volume and value keep every quote. For gainers and losers the limits are strict, so an
  // unchanged price appears in neither list, and either list may be shorter than the count.
  const belonging = ranking === 'gainers' || ranking === 'losers' ? belongs[ranking] : () => true;
  // The filter makes a new array, so the sort doesn't reorder the market's own quotes, which
  // ofKind may draw from at the next request. A count that is missing, zero or not a number
  // becomes 10.
  return quotes
    .filter((quote) => belonging(gain(quote)))
    .sort((one, other) => order(other) - order(one))
    .slice(0, Number(count) || 10);
}

/** "FUTURES" are those of indices and of shares. */
const ofKind = (market: Market, segment: number, kind = '-'): Quote[] =>
  market.quotes.filter(
    ({ instrument }) =>
      instrument.segment === segment &&
      (kind === '-' || instrument.kind === kind || (kind === 'FUTURES' && instrument.kind.startsWith('FUT'))),
  );

/**
 * Needs an instrument with an expiry, so the row of a share must not use it.
 */
const expiry = ({ instrument }: Quote): string => dayText(instrument.expiry!);

/**
 * Prices and turnover come from inRupees as the vendor shows them, while the volume is a plain
 * number of the quote.
 */
function shareRow(quote: Quote): Row {
  const price = inRupees(quote);
  return {
    co_code: companyCode(quote.instrument),
    co_name: quote.instrument.name,
    symbol: quote.instrument.symbol,
    prevclose: price.close,
    open_price: price.open,
    high_price: price.high,
    low_price: price.low,
    close_price: price.last,
    netchg: price.change,
    perchg: price.percent,
    vol_traded: quote.volume,
    val_traded: price.turnover,
  };
}

/**
 * Futures have neither strike nor option type; the row then carries '0' and 'XX' instead of
 * leaving the fields empty.
 */
function derivativeRow(quote: Quote): Row {
  const price = inRupees(quote);
  return {
    InstName: quote.instrument.kind,
    Symbol: quote.instrument.symbol,
    ExpDate: expiry(quote),
    StrikePrice: strikeText(quote.instrument) || '0',
    OptType: quote.instrument.optionType ?? 'XX',
    PrevLtp: price.close,
    LTP: price.last,
    FaOdiff: price.change,
    FaOchg: price.percent,
    Qty: quote.volume,
    Value: price.turnover,
  };
}

function commodityRow(quote: Quote): Row {
  const price = inRupees(quote);
  return {
    symbol: quote.instrument.symbol,
    exp_date: expiry(quote),
    prevclose: price.close,
    openprice: price.open,
    hprice: price.high,
    lprice: price.low,
    closeprice: price.last,
    diff: price.change,
    change: price.percent,
    volume: quote.volume,
    trdval: price.turnover,
  };
}

/**
 * The expiry is left out on purpose of the shared row: the two currency pages use different keys
 * for it, and currencies adds it.
 */
function currencyRow(quote: Quote): Row {
  const price = inRupees(quote);
  return {
    instrumentname: quote.instrument.kind,
    symbol: quote.instrument.symbol,
    strikeprice: strikeText(quote.instrument) || '0',
    optiontype: quote.instrument.optionType ?? 'XX',
    prevprice: price.close,
    openprice: price.open,
    highprice: price.high,
    lowprice: price.low,
    lasttrdprice: price.last,
    pricediff: price.change,
    perchange: price.percent,
    volume: quote.volume,
    tradedvalue: price.turnover,
  };
}

/**
 * Taken from the parameter of vendorPages, so the page functions below get the types of their path
 * parts and context from there.
 */
type Answers = Parameters<typeof vendorPages>[0];

/**
 * The key of the list is the item's name with "List" added, so "TopGainers" gives
 * "TopGainersList"; the case of the item must match what the page expects.
 */
const named = (item: string, rows: Row[]): object => list(`${item}List`, item, rows);

/**
 * The exchange is the first part of the path and the count the fourth; those between are ignored.
 */
const shares =
  (ranking: keyof typeof orders, item: string): Answers[string] =>
  ([exchange, , , count], { broker }) =>
    named(item, top(sharesOf(broker.market, exchange), ranking, count).map(shareRow));

/**
 * The first part is a kind of instrument here. "-" or a missing part takes all kinds, and
 * "FUTURES" takes each kind that starts with "FUT".
 */
const derivatives =
  (ranking: keyof typeof orders, item: string): Answers[string] =>
  ([kind, , , count], { broker }) =>
    named(item, top(ofKind(broker.market, C_V_NSE_DERIVATIVES, kind), ranking, count).map(derivativeRow));

const commodities =
  (ranking: keyof typeof orders, item: string): Answers[string] =>
  ([exchange, , , , , count], { broker }) => {
    // An exchange other than MCX has no commodities here and gets an empty list.
    const quotes = exchange === 'MCX' ? ofKind(broker.market, C_V_MCX_DERIVATIVES) : [];
    return named(item, top(quotes, ranking, count).map(commodityRow));
  };

/**
 * One page serves several rankings, so the path names the ranking. names translates the vendor's
 * word into a key of orders, as "gainer" into "gainers".
 */
const currencies =
  (names: Record<string, keyof typeof orders>, item: string, expiryKey: string): Answers[string] =>
  ([kind, ranking, count], { broker }) => {
    // The ranking in the path must be one of the keys of names, since top needs an order to sort
    // by.
    const quotes = top(ofKind(broker.market, C_V_NSX_DERIVATIVES, kind), names[ranking!]!, count);
    return named(
      item,
      quotes.map((quote) => ({ ...currencyRow(quote), [expiryKey]: expiry(quote) })),
    );
  };

/**
 * The item names differ in case between markets, "TopGainers" for shares and "topgainers" for
 * derivatives, and they become keys of the answer, so they can't be made uniform.
 */
export const pages = vendorPages({
  'Equity-Top-Gainers': shares('gainers', 'TopGainers'),
  'Equity-Top-Losers': shares('losers', 'TopLosers'),
  'Equity-Most-Active-Volume': shares('volume', 'MostActiveVolume'),
  'Equity-Most-Active-Value': shares('value', 'MostActiveValue'),
  'FNO-Top-Gainers': derivatives('gainers', 'topgainers'),
  'FNO-Top-Losers': derivatives('losers', 'toplosers'),
  'Most-Active-Securities-Volume': derivatives('volume', 'MostActiveSecuritiesVolume'),
  'Most-Active-Securities-Value': derivatives('value', 'MostActiveSecuritiesValue'),
  'Commodity-Top-Gainers': commodities('gainers', 'TopGainers'),
  'Commodity-Top-Losers': commodities('losers', 'TopLosers'),
  'commodity-volume-toppers': commodities('volume', 'VolumeToppers'),
  'commodity-value-toppers': commodities('value', 'ValueToppers'),
  'Currency-Future-Option-Gain-Loss': currencies(
    { gainer: 'gainers', loser: 'losers' },
    'FutureOptionGainLoss',
    'expdate',
  ),
  'Currency-Active-Future-Option': currencies(
    { volume: 'volume', value: 'value' },
    'ActiveFutureOption',
    'expirydate',
  ),
});
