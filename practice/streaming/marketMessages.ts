/*
 * Turns quotes and segment states into tagged text messages. For a quote, an exported function
 * gathers fields from the shared helpers and passes them with a formatted time to `message`, which
 * adds the header. A quote with an `instrument` is a scrip and gets its fields from `scrip` and
 * `figures`; one without is an index and goes through `lineOfIndex`. Nothing is stored between
 * calls.
 */
import type { DepthLevel, IndexQuote, Quote } from '../market/Market';
import type { Fields } from '../records';
import { clock, indexTime, message, quoteTime } from './message';

const sum = (levels: DepthLevel[]) => levels.reduce((total, { quantity }) => total + quantity, 0);
/**
 * The base must not be zero. A value of 110 against 100 gives "10.00", and 95 against 100 gives
 * "-5.00".
 */
const percent = (value: number, base: number) => (((value - base) / base) * 100).toFixed(2);

/**
 * The change in 393 and the band in 380 are divided by the locator; the other prices go out as the
 * quote holds them, with the locator beside them in 399. The average in 80 stays 0 until something
 * has traded, which avoids dividing by zero.
 */
function figures(quote: Quote): Fields {
  const { instrument, last, close, lastTime } = quote;
  const year = quote.year();
  return [
    [399, instrument.locator],
    [74, quoteTime(lastTime)],
    [8, last],
    [54, percent(last, close)],
    [9, quote.lastQuantity],
    [73, quoteTime(lastTime)],
    [79, quote.volume],
    [76, close],
    [80, quote.volume > 0 ? Math.round(quote.turnover / quote.volume) : 0],
    [393, ((last - close) / instrument.locator).toFixed(2)],
    [75, quote.open],
    [77, quote.high],
    [78, quote.low],
    [81, sum(quote.bids)],
    [82, sum(quote.asks)],
    [93, year.high],
    [94, year.low],
    [380, priceBand(quote)],
    ...(instrument.expiry ? openInterest(quote) : []),
  ];
}

/**
 * A limit listed in `untold` leaves its side empty but keeps the hyphen. With a locator of 100,
 * limits of 9000 and 11000 give "90-110", or "90-" when the highest is untold.
 */
const priceBand = ({ untold = [], instrument, ...quote }: Quote): string =>
  (['lowest', 'highest'] as const)
    .map((limit) => (untold.includes(limit) ? '' : quote[limit] / instrument.locator))
    .join('-');

const openInterest = ({ openInterest }: Quote): Fields => [
  [88, openInterest],
  [465, '0.00'],
  [466, openInterest],
  [467, openInterest],
];

const scrip = ({ instrument }: Quote): Fields => [
  [1, instrument.segment],
  [7, instrument.token],
];

/**
 * Both sides of a scrip's quote need at least one level, since the best one is read at index 0.
 */
export const touchLine = (quote: Quote | IndexQuote, now: Date): string =>
  'instrument' in quote
    ? message(209, clock(now), [
        ...scrip(quote),
        ...figures(quote),
        [2, quote.bids[0]!.quantity],
        [3, quote.bids[0]!.price],
        [5, quote.asks[0]!.quantity],
        [6, quote.asks[0]!.price],
      ])
    : message(209, clock(now), [
        ...lineOfIndex(quote, now),
        [75, quote.open],
        [77, quote.high],
        [78, quote.low],
      ]);

export const lastPrice = (quote: Quote | IndexQuote, now: Date): string =>
  'instrument' in quote
    ? message(348, clock(now), [
        ...scrip(quote),
        [74, quoteTime(quote.lastTime)],
        [399, quote.instrument.locator],
        [8, quote.last],
        [76, quote.close],
      ])
    : message(348, clock(now), lineOfIndex(quote, now));

/** An index has a price line too. */
const lineOfIndex = (index: IndexQuote, now: Date): Fields => [
  [1, index.segment],
  [7, index.token],
  [74, quoteTime(now)],
  [399, index.locator],
  [8, index.last],
  [54, percent(index.last, index.previousClose)],
  [76, index.previousClose],
];

export function depth(quote: Quote, now: Date): string {
  // Price and orders travel inside the value of 12: 50 at 1025 from 3 orders becomes
  // `50$14=1025$37=3`. The field 11 sent before each side tells which side the levels belong to,
  // so the order matters.
  const levels = (side: DepthLevel[]) =>
    side.map(({ price, quantity, orders }) => [12, `${quantity}$14=${price}$37=${orders}`] as const);
  return message(128, clock(now), [
    ...scrip(quote),
    ...figures(quote),
    [11, 1],
    ...levels(quote.bids),
    [11, 2],
    ...levels(quote.asks),
  ]);
}

/** Index families by segment. */
const indexTypes: Record<number, number> = { 1: 1, 3: 21, 6: 31, 8: 41 };

export const indexValue = (index: IndexQuote, now: Date): string =>
  message(222, indexTime(now), [
    [26, indexTypes[index.segment] ?? 0],
    [7, index.token],
    [27, index.last],
    [41, index.previousClose],
    [75, index.open],
    [77, index.high],
    [78, index.low],
  ]);

/**
 * Values of field 38, sent as a pair for each segment: `1$85=1` and `7$85=0` while open, `1$85=2`
 * and `7$85=1` otherwise.
 */
const [normalMarket, afterMarketOrders] = [1, 7];

/** Says of each segment whether it is open, and whether it takes orders for the next day. */
export const marketStatus = (segments: number[], open: boolean, now: Date): string =>
  message(
    110,
    clock(now),
    segments.flatMap((segment): Fields => [
      [1, segment],
      [38, `${normalMarket}$85=${open ? 1 : 2}`],
      [38, `${afterMarketOrders}$85=${open ? 0 : 1}`],
    ]),
  );
