/*
 * Answers requests for chart data, either minute bars over some days or daily bars over a number
 * of trading days. The handler finds the contract or index, fetches its bars, brings index values
 * to hundredths and writes them as text. Minute bars become a plain table, daily bars a compact
 * text of differences. Depending on configuration the text goes out as it is or as compressed
 * bytes.
 */
import { deflateSync } from 'node:zlib';
import { chartMarks } from '@/core/chartMarks';
import {
  C_S_CHART_TYPE_INTRADAY,
  C_V_TAG_CHART_RECORDS,
  C_V_TAG_CHARTDATA_TYPE,
  C_V_TAG_INTRADAY_DAYS,
  C_V_TAG_MKTSEGID,
  C_V_TAG_SCRIPTOKEN,
} from '@/core/constants';
import type { WebServiceResponse } from '@/core/request';
import { ConvertFromMappedSegmentIdToNormal } from '@/core/segmentTable';
import type { Broker } from '../../broker';
import type { Bar, Charted } from '../../market/ChartHistory';
import { secondsSince1980 } from '../../market/scripRecords';
import { type Handler, refused } from '../handlers';

const yearsOfHistory = 10;

/** Rows below a heading, their prices in full. */
const intradayText = (bars: Bar[]): string =>
  [
    'Time|Open|High|Low|Close|Volume',
    ...bars.map(({ at, open, high, low, close, volume }) =>
      [secondsSince1980(at), open, high, low, close, volume].join('|'),
    ),
  ].join('\r\n');

/** Rows of differences, made compact. */
function historicText(bars: Bar[]): string {
  // A bar of open 100, high 104, low 98, close 101 and volume 500 is written 100,4,2,3,500. The
  // close is measured from the low, so a reader must work out the low first.
  const text = bars
    .map(({ at, open, high, low, close, volume }) => {
      const figures = [open, high - open, open - low, close - low, volume];
      return `${secondsSince1980(at)}=${figures.join(',')}`;
    })
    .join('\r\n');
  // The marks are applied in the order of the table, each to the result of those before it, so
  // reordering them can change the text.
  return chartMarks.reduce((compact, [mark, run]) => compact.replaceAll(run, mark), text);
}

/**
 * Contracts are looked up first, and an index is found just when no contract has this segment and
 * token.
 */
function find({ market }: Broker, segment: number, token: string): Charted | undefined {
  const isIndex = (index: { segment: number; token: string }) =>
    index.segment === segment && index.token === token;
  return market.quote(segment, token) ?? market.indexQuotes.find(isIndex);
}

/** Values of indices come in hundredths, whatever they are counted in. */
function inHundredths(bars: Bar[], locator: number): Bar[] {
  // With a locator of 10000, a value of 225000 becomes 2250.
  const scaled = (value: number) => Math.round((value * 100) / locator);
  return bars.map(({ at, volume, ...prices }) => ({
    at,
    volume,
    open: scaled(prices.open),
    high: scaled(prices.high),
    low: scaled(prices.low),
    close: scaled(prices.close),
  }));
}

/**
 * Counts calendar days back to local midnight. Date carries a day below 1 into the month before,
 * so no care is needed at the start of a month.
 */
const daysBefore = (date: Date, days: number) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() - days);

/** The bars of a minute since so many days ago, or those of the last so many trading days; anybody may ask. */
export const GetChartDataApps: Handler = ({ broker, fields }): WebServiceResponse => {
  const { market, configuration } = broker;
  const segment = ConvertFromMappedSegmentIdToNormal(Number(fields[C_V_TAG_MKTSEGID]));
  const charted = find(broker, segment, fields[C_V_TAG_SCRIPTOKEN] ?? '');
  if (!charted) return refused;
  const isIntraday = fields[C_V_TAG_CHARTDATA_TYPE] === C_S_CHART_TYPE_INTRADAY;
  const count = Number(fields[C_V_TAG_CHART_RECORDS]);
  // Daily bars are counted in trading days, which the calendar does not tell, so ten years are
  // fetched and the last ones cut off below.
  const earliest = isIntraday ? Number(fields[C_V_TAG_INTRADAY_DAYS]) : yearsOfHistory * 365;
  const traded = market.bars(charted, isIntraday ? 'minute' : 'day', daysBefore(market.now(), earliest));
  // Having an instrument is what tells a contract from an index.
  const bars = 'instrument' in charted ? traded : inHundredths(traded, charted.locator);
  const asked = isIntraday ? bars : bars.slice(-count);
  const text = (isIntraday ? intradayText : historicText)(broker.isUntidy ? asked.toReversed() : asked);
  if (configuration.CHART_COMPRESS_LEVEL !== '5') return { ResponseStatus: true, ResponseString: text };
  // The bytes are in zlib format and sent as a list of numbers; latin1 turns each character into
  // one byte before compression.
  return { ResponseStatus: true, ByteData: [...deflateSync(Buffer.from(text, 'latin1'))] };
};
