/** One day's or one period's close: `x` counts tens of seconds since 1970. */
export interface ChartPoint {
  x: number;
  y: number;
}

export interface ChartCandle {
  date: number;
  open: number;
  high: number;
  low: number;
  close: number;
  volume: number;
  /** Of historic candles: the volume once more. */
  adjusted?: number;
}

type Span = 'INTRADAY' | '5DAYS' | '1MONTH' | '1YEAR' | '2YEAR' | '5YEAR' | 'MAX';

/** What the model keeps: a list of points and a list of candles for each range. */
export type ChartLists = Record<`LTT_LTP_${Span}`, ChartPoint[]> & Record<`OHLC_${Span}`, ChartCandle[]>;

export interface ChartRange {
  /** The number of records that the chart service is asked for; 0 is all there are, or the current day. */
  value: number;
  points: `LTT_LTP_${Span}`;
  candles: `OHLC_${Span}`;
  /** How the time scale writes its days: first under a line, then under candles. */
  timeMasks: readonly [line: string, candle: string];
}

const range = (value: number, span: Span, mask: string, candleMask = mask): ChartRange => ({
  value,
  points: `LTT_LTP_${span}`,
  candles: `OHLC_${span}`,
  timeMasks: [mask, candleMask],
});

const intradayRange = range(0, 'INTRADAY', '%H:%M:%S');

const allHistory = range(0, 'MAX', '%Y');
const historicRanges: readonly ChartRange[] = [
  range(5, '5DAYS', '%a  %d'),
  range(30, '1MONTH', '%d %b'),
  range(260, '1YEAR', '%d %b %y', '%d %b %Y'),
  range(520, '2YEAR', '%d %b %y'),
  range(1300, '5YEAR', '%d %b %y'),
  allHistory,
];

/** The kinds of data that the chart service has. */
export const intraday = 1;
export const historic = 2;

/** A count that no range has stands for all history. */
export function rangeOf(dataType: number, count: number): ChartRange {
  if (dataType !== historic) return intradayRange;
  return historicRanges.find(({ value }) => value === count) ?? allHistory;
}
