/*
 * Asks the vendor for the price of one scrip and turns the reply into the record that the price
 * screens read. `quoteOf` lets `kindOf` choose an entry of `kinds` by segment and codes, builds
 * the address with that entry, and passes the first row to `readQuote`, which copies the fields by
 * the entry's tables. No state is kept between calls. A new kind of quote needs both its entry in
 * `kinds` and a way to it in `kindOf` or `bySegment`.
 */
import { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import type { VendorScripKey } from '@/channel/vendorFeed';
import * as constants from '@/core/constants';
import type { Dictionary } from '@/core/Global';
import { numberOf } from '@/core/numbers';
import { segmentOf } from '@/core/segmentTable';
import { GetMappedMarketSegmentId } from '@/trading/methods/segments';
import { askVendor, type Piece } from './askVendor';
import { vendorNumber } from './vendorNumber';

/**
 * Ties the left side of the tables below to real fields of the record, so a misspelt field fails
 * to compile. The vendor's names on the right are plain strings and aren't checked.
 */
type Field = keyof fn_MultiTouchLineResponse;

/** How one kind of quote is asked for and read: the vendor's name of each field. */
interface Kind {
  /**
   * `quoteOf` passes the exchange in lower case, or empty where the segment has none. The
   * derivative and currency paths don't use it.
   */
  path: (scrip: VendorScripKey, exchange: string) => Piece[];
  list: string;
  /**
   * Serves twice: prices are written with so many decimals, and the record carries the number as
   * `PriceFormat`.
   */
  decimals: number;
  /**
   * These go through `vendorNumber`, so a price missing from the reply becomes zero.
   */
  prices: Partial<Record<Field, string>>;
  /**
   * These are copied as they come, with an empty text for a missing one. Each kind has to name
   * `LUT`, which is read without a check.
   */
  texts: Partial<Record<Field, string>>;
  /** Makes the time of the last change of what the vendor has in its place; it takes the text as it is otherwise. */
  time?: (text: string) => string;
  /** A quote without its time is none. */
  isDated?: boolean;
}

const lower = (text: string | undefined): string => (text ?? '').toLowerCase();
/**
 * The strike alone decides; neither `Instrument` nor `OptionType` is looked at.
 */
const isFuture = ({ StrikePrice }: VendorScripKey): boolean => !StrikePrice || StrikePrice === 'NA';

/**
 * `satisfies` checks each entry against `Kind` and still keeps the literal names, from which
 * `KindName` is made.
 */
const kinds = {
  getEQPriceFeeds: {
    // The code is there whenever this kind is chosen, as `kindOf` asks for a number above zero
    // first.
    path: ({ CMOTCode }, exchange) => ['Get-Quote-Details', exchange, CMOTCode!],
    list: 'getquotedetailslist.getquotedetails',
    decimals: 2,
    prices: {
      OpenPrice: 'OpenPrice',
      HighPrice: 'HighPrice',
      LowPrice: 'LowPrice',
      ClosePrice: 'OldPrice',
      LTP: 'Price',
      BuyPrice: 'BestBuyPrice',
      SellPrice: 'BestSellPrice',
      NetChangeInRs: 'PriceDifference',
      PercNetChange: 'Change',
      LifeTimeHigh: 'FiftyTwoWeekHigh',
      LifeTimeLow: 'FiftyTwoWeekLow',
    },
    texts: { LUT: 'UpdateTime', BuyQty: 'BestBuyQuantity', SellQty: 'BestSellQuantity', Volume: 'Volume' },
  },
  getFAOPriceFeeds: {
    // The option type comes before the strike. A future fills both places: FUTIDX, NIFTY,
    // 28JAN2027 ends in futidx/nifty/28JAN2027/XX/0.
    path: (scrip) => [
      'FNO-Get-Quotes',
      lower(scrip.Instrument),
      lower(scrip.Symbol),
      scrip.Expiry ?? '',
      ...(isFuture(scrip) ? ['XX', '0'] : [scrip.OptionType ?? '', scrip.StrikePrice!]),
    ],
    list: 'getfosummarylist.getfosummary',
    decimals: 2,
    prices: {
      OpenPrice: 'OpenPrice',
      HighPrice: 'HighPrice',
      LowPrice: 'LowPrice',
      ClosePrice: 'ClosePrice',
      LTP: 'LTP',
      BuyPrice: 'BBuyPrice',
      SellPrice: 'BSellPrice',
      NetChangeInRs: 'FaOdiff',
      PercNetChange: 'FaOchange',
      LifeTimeHigh: 'H52WPrice',
      LifeTimeLow: 'L52WPrice',
    },
    texts: {
      LUT: 'UpdTime',
      BuyQty: 'BBuyQty',
      SellQty: 'BSellQty',
      Volume: 'TTrdQty',
      OpenInt: 'OpenInterest',
      PercOpenInt: 'chgOpenInt',
    },
  },
  getCommodityPriceFeeds: {
    // Mind the names in this reply: the vendor's `ClosePrice` is read as the last traded price,
    // and `PrevClose` as the close.
    path: ({ Symbol, Expiry }, exchange) => ['Commodity-GetQuotes', exchange, Symbol ?? '', Expiry ?? ''],
    list: 'GetQuotesList.GetQuotes',
    decimals: 2,
    prices: {
      OpenPrice: 'OpenPrice',
      HighPrice: 'HPrice',
      LowPrice: 'LPrice',
      ClosePrice: 'PrevClose',
      LTP: 'ClosePrice',
      NetChangeInRs: 'Diff',
      PercNetChange: 'Change',
    },
    texts: { LUT: 'Trd_Date', Volume: 'Volume', OpenInt: 'OI', PercOpenInt: 'OIPerChange' },
    // "21-Jan-2027" becomes "21JAN2027".
    time: (text) => text.replaceAll('-', '').toUpperCase(),
    isDated: true,
  },
  getCurrencyPriceFeeds: {
    // Here the strike comes before the option type, the reverse of the derivatives path, and a
    // future has dashes for both. The last dash is sent for futures and options alike.
    path: (scrip) => [
      'Currency-Get-Quotes',
      lower(scrip.Instrument),
      lower(scrip.Symbol),
      scrip.Expiry ?? '',
      ...(isFuture(scrip) ? ['-', '-'] : [scrip.StrikePrice!, scrip.OptionType ?? '']),
      '-',
    ],
    list: 'GetQuotesList.GetQuotes',
    decimals: 4,
    prices: {
      OpenPrice: 'openprice',
      HighPrice: 'highprice',
      LowPrice: 'lowprice',
      ClosePrice: 'prevclose',
      LTP: 'lasttrdprice',
      BuyPrice: 'bbuyprice',
      SellPrice: 'bsellprice',
      NetChangeInRs: 'pricediff',
      PercNetChange: 'perchange',
    },
    texts: { LUT: 'updtime', BuyQty: 'bbuyqty', SellQty: 'bsellqty', Volume: 'totaltrdqty', OpenInt: 'oi' },
  },
  getIndicesPriceFeeds: {
    path: ({ CMOTIndexCode }, exchange) => ['Index-Details', exchange, CMOTIndexCode ?? ''],
    list: 'stocklist.stock',
    decimals: 2,
    prices: {
      OpenPrice: 'dayopen',
      HighPrice: 'dayhigh',
      LowPrice: 'daylow',
      ClosePrice: 'prevclose',
      LTP: 'Currentprice',
      NetChangeInRs: 'pricediff',
      PercNetChange: 'prechange',
    },
    texts: { LUT: 'tradetime', Volume: 'Vol_Today' },
  },
} satisfies Record<string, Kind>;

type KindName = keyof typeof kinds;

const bySegment: Record<number, KindName | undefined> = {
  [constants.C_V_NSE_DERIVATIVES]: 'getFAOPriceFeeds',
  [constants.C_V_MCX_DERIVATIVES]: 'getCommodityPriceFeeds',
  [constants.C_V_NCDEX_DERIVATIVES]: 'getCommodityPriceFeeds',
  [constants.C_V_NSX_DERIVATIVES]: 'getCurrencyPriceFeeds',
};

/**
 * Shares and indices both come under these segments, so the segment can't name the kind and
 * `bySegment` leaves them out.
 */
const cash: number[] = [constants.C_V_NSE_CASH, constants.C_V_BSE_CASH];

/** The vendor has no prices for some segments, nor for scrips that it can't tell. */
function kindOf(scrip: VendorScripKey): KindName | undefined {
  // The constants are compared as numbers, and `includes` wouldn't match a text. An id that is no
  // number finds no kind.
  const segment = Number(scrip.MktSegId);
  if (cash.includes(segment)) {
    // The share code goes first, so a scrip that has both a code and a group is priced as a share.
    if (numberOf(scrip.CMOTCode) > 0) return 'getEQPriceFeeds';
    return scrip.CMOTGroup ? 'getIndicesPriceFeeds' : undefined;
  }
  const name = scrip.Symbol ? bySegment[segment] : undefined;
  // Commodities do without an instrument because their path has no place for it; the other
  // derivative paths begin with it.
  return scrip.Instrument || name === 'getCommodityPriceFeeds' ? name : undefined;
}

/** The vendor's price of a scrip as the screens read it; nothing when there is none. */
export async function quoteOf(scrip: VendorScripKey): Promise<fn_MultiTouchLineResponse | undefined> {
  const name = kindOf(scrip);
  if (!name) return undefined;
  // The wider type lets `time` and `isDated` be read on whichever kind it is, though most entries
  // lack them.
  const kind: Kind = kinds[name];
  const exchange = lower(segmentOf(Number(scrip.MktSegId))?.exchange);
  const answer = await askVendor(kind.path(scrip, exchange), kind.list);
  // Undefined alike for no answer, a failure and an empty list, so callers can't tell these apart.
  const quote = answer?.reply?.rows[0];
  // Of the kinds above this concerns commodities, where a row with an empty `Trd_Date` counts as
  // no quote.
  if (!quote || (kind.isDated && !quote[kind.texts.LUT!])) return undefined;
  return readQuote(quote, kind, scrip);
}

function readQuote(quote: Dictionary, kind: Kind, scrip: VendorScripKey): fn_MultiTouchLineResponse {
  // `String` leaves the text as it is for kinds without a `time` of their own.
  const { prices, texts, decimals, time = String } = kind;
  const record = new fn_MultiTouchLineResponse();
  const values = [
    ...Object.entries(prices).map(([field, key]) => [field, vendorNumber(quote[key], decimals)]),
    ...Object.entries(texts).map(([field, key]) => [field, quote[key] ?? '']),
  ];
  // Later sources win, so this `LUT` replaces the raw one among `values`. Assigning to `record`
  // keeps it an instance of its class, and fields that the kind doesn't name, such as `BuyPrice`
  // for commodities, stay as the class made them. `Scrip` is a copy, so blanking `Token` doesn't
  // touch the caller's key.
  return Object.assign(record, Object.fromEntries(values), {
    LUT: time(quote[texts.LUT!] ?? ''),
    PriceFormat: decimals,
    Scrip: { ...scrip, Token: '', MapMktSegId: GetMappedMarketSegmentId(Number(scrip.MktSegId)) },
  });
}
