import { inflateToText } from '@/core/inflate';
import type { WebServiceResponse } from '@/core/request';
import { DecryptChartData } from '@/trading/methods/chartData';
import { ConvertToDateObj } from '@/trading/methods/dates';
import type { ChartCandle } from './chartRanges';

/** Charts count their time in tens of seconds since 1970. */
const timeOf = (seconds: string) => ConvertToDateObj(seconds).getTime() / 10_000;

const rowsOf = (text: string) => text.split('\r\n');

/** The chart data of a reply: compressed, or as it is where the broker doesn't compress. */
export function chartText(
  { ByteData, ResponseString = '' }: WebServiceResponse,
  isCompressed: boolean,
): string {
  if (!isCompressed) return ResponseString;
  return ByteData?.length ? inflateToText(ByteData) : '';
}

/** Rows of "time|open|high|low|close|volume" below a heading. */
export function readIntradayRows(text: string, locator: number): ChartCandle[] {
  return rowsOf(text)
    .slice(1)
    .map((row) => row.split('|'))
    .filter((fields) => fields.length >= 6)
    .map(([time = '', ...figures]) => {
      const [open, high, low, close] = figures.map((figure) => Number.parseInt(figure, 10) / locator);
      const volume = Number.parseInt(figures[4]!, 10);
      return { date: timeOf(time), open: open!, high: high!, low: low!, close: close!, volume };
    });
}

/** Compact rows of "time=open,rise to the high,fall to the low,rise from there to the close,volume". */
export function readHistoricRows(compact: string, locator: number): ChartCandle[] {
  return rowsOf(DecryptChartData(compact))
    .filter((row) => row.includes('='))
    .map((row) => {
      const [time = '', figures = ''] = row.split('=');
      const [open = 0, rise = 0, fall = 0, recovery = 0, volume = 0] = figures.split(',').map(Number);
      const low = open - fall;
      return {
        date: timeOf(time),
        open: open / locator,
        high: (open + rise) / locator,
        low: low / locator,
        close: (low + recovery) / locator,
        volume,
        adjusted: volume,
      };
    });
}
