/*
 * Turns a record of the vendor's lists into a row that fits both the gainers' and the most active
 * lists of the broker. A table holds the vendor's field names for each market; `readMover` reads
 * the prices through it, and `readScrip` builds the scrip with the key by which it can be
 * subscribed. `moversOf` counts the rows that come back, so a record refused here costs the whole
 * list.
 */
import { fn_MostActiveScrip } from '@/channel/records/fn_MostActiveScrip';
import { fn_TopGainerScrip } from '@/channel/records/fn_TopGainerScrip';
import { C_S_INSTRUMENT_EQUITIES_TEXT, C_S_INSTRUMENT_FUTCOM_TEXT } from '@/core/constants';
import { fn_Scrip } from '@/core/fn_Scrip';
import { fn_ScripKey } from '@/core/fn_ScripKey';
import type { Dictionary } from '@/core/Global';
import { numberOf } from '@/core/numbers';
import { GetMappedMarketSegmentId } from '@/trading/methods/segments';
import type { Market, MarketChoice } from './movers';
import { vendorNumber } from './vendorNumber';

export type MoverRow = fn_TopGainerScrip & fn_MostActiveScrip;

/** The vendor's name of each field; terms that a market doesn't have are left out. */
interface Names {
  /**
   * Places to which prices are written; screens get the same number as `PriceFormat`.
   */
  decimals: number;
  close: string;
  last: string;
  change: string;
  percent: string;
  volume: string;
  value: string;
  symbol: string;
  instrument?: string;
  /** Two lists call it differently. */
  expiry?: string[];
  /**
   * Without this name a row gets neither strike nor option type from the record.
   */
  strike?: string;
  optionType?: string;
}

/**
 * The keys must match the vendor's case exactly. Similar words differ in meaning between markets:
 * for commodities `diff` is the change in price and `change` the percentage.
 */
const names: Record<Market, Names> = {
  equity: {
    decimals: 2,
    close: 'prevclose',
    last: 'close_price',
    change: 'netchg',
    percent: 'perchg',
    volume: 'vol_traded',
    value: 'val_traded',
    symbol: 'symbol',
  },
  derivatives: {
    decimals: 2,
    close: 'PrevLtp',
    last: 'LTP',
    change: 'FaOdiff',
    percent: 'FaOchg',
    volume: 'Qty',
    value: 'Value',
    symbol: 'Symbol',
    instrument: 'InstName',
    expiry: ['ExpDate'],
    strike: 'StrikePrice',
    optionType: 'OptType',
  },
  commodity: {
    decimals: 2,
    close: 'prevclose',
    last: 'closeprice',
    change: 'diff',
    percent: 'change',
    volume: 'volume',
    value: 'trdval',
    symbol: 'symbol',
    expiry: ['exp_date'],
  },
  currency: {
    decimals: 4,
    close: 'prevprice',
    last: 'lasttrdprice',
    change: 'pricediff',
    percent: 'perchange',
    volume: 'volume',
    value: 'tradedvalue',
    symbol: 'symbol',
    instrument: 'instrumentname',
    expiry: ['expdate', 'expirydate'],
    strike: 'strikeprice',
    optionType: 'optiontype',
  },
};

/**
 * An empty text counts as missing, so the next name is tried; without any value the result is "".
 */
const firstOf = (row: Dictionary, keys: string[]): string =>
  keys.map((key) => row[key]).find((value) => value) ?? '';

/** Without the expiry that tells a contract from others the row is none. */
export function readMover(row: Dictionary, market: Market, choice: MarketChoice): MoverRow | undefined {
  const name = names[market];
  // Shares have no expiry names and so are never refused here.
  if (name.expiry && !firstOf(row, name.expiry)) return undefined;
  const price = (key: string) => vendorNumber(row[key], name.decimals);
  const [last, close] = [price(name.last), price(name.close)];
  // The prices are texts by now, and as texts "9.00" would rank above "10.00". Equal prices give
  // "-".
  const indicator = Number(last) > Number(close) ? '+' : '-';
  return Object.assign(new fn_TopGainerScrip(), new fn_MostActiveScrip(), {
    ScripDetail: readScrip(row, name, market, choice),
    TradedPrice: last,
    PrevClosePrice: close,
    NetChangeInRs: price(name.change),
    PercentChanged: price(name.percent),
    Volume: row[name.volume] ?? '',
    Value: price(name.value),
    PriceFormat: name.decimals,
    ChangeMarketIndicator: indicator,
    MarketIndicator: indicator,
  });
}

/**
 * For these two markets the instrument is fixed; for the others it is read from the record.
 */
const instrumentOf: Partial<Record<Market, string>> = {
  equity: C_S_INSTRUMENT_EQUITIES_TEXT,
  commodity: C_S_INSTRUMENT_FUTCOM_TEXT,
};

/** The vendor knows no token: its price feed finds the scrip by company code or terms, which the key carries too. */
function readScrip(row: Dictionary, name: Names, market: Market, choice: MarketChoice): fn_Scrip {
  const strike = name.strike && row[name.strike];
  // A strike of "0" marks a future, which gets "NA" instead of a number.
  const isOption = numberOf(strike) > 0;
  // Spreading `undefined` or `false` adds no member, so terms that a market lacks leave the
  // defaults of the new records alone. An expiry of "27-Jan-2027" becomes "27JAN2027".
  const terms = {
    ExchangeName: choice.exchange,
    InstrumentName: instrumentOf[market] ?? row[name.instrument!] ?? '',
    Symbol: row[name.symbol] || row.co_name || '',
    ...(name.expiry && { ExpiryDate: firstOf(row, name.expiry).replaceAll('-', '').toUpperCase() }),
    ...(name.strike && {
      StrikePrice: !isOption ? 'NA' : market === 'currency' ? vendorNumber(strike, name.decimals) : strike,
      OptionType: row[name.optionType!] ?? '',
    }),
    ...(market === 'equity' && { CMOTCode: row.co_code }),
  };
  // All rows carry the token "0", so code that handles them must tell them apart by company code
  // or terms.
  const key = Object.assign(new fn_ScripKey(), terms, {
    Instrument: terms.InstrumentName,
    MktSegId: choice.segment,
    MapMktSegId: GetMappedMarketSegmentId(choice.segment),
    Token: '0',
  });
  return Object.assign(new fn_Scrip(), terms, { ScripDet: key });
}
