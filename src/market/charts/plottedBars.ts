import { onDeviceClock } from '@/trading/methods/dates';
import type { ChartCandle, ChartPoint } from './chartRanges';

/** Seconds on the device's clock, which the drawing takes for its days and hours. */
type WallClock = number;

export interface PlottedBar {
  time: WallClock;
  open: number;
  high: number;
  low: number;
  close: number;
}

export interface PlottedPoint {
  time: WallClock;
  value: number;
}

/** Of milliseconds since 1970. */
export function wallClock(time: number): WallClock {
  return Math.floor(time / 1000) - new Date(time).getTimezoneOffset() * 60;
}

export const dateOfWallClock = (seconds: WallClock): Date => onDeviceClock(new Date(seconds * 1000));

/** The drawing takes one bar for each time, in order: those of the same time, or out of order, become one. */
export function plottedBars(candles: readonly ChartCandle[]): PlottedBar[] {
  const bars: PlottedBar[] = [];
  for (const { date, open, high, low, close } of candles) {
    const time = wallClock(date * 10_000);
    const last = bars.at(-1);
    if (!last || time > last.time) {
      bars.push({ time, open, high, low, close });
      continue;
    }
    last.high = Math.max(last.high, high);
    last.low = Math.min(last.low, low);
    last.close = close;
  }
  return bars;
}

export function plottedPoints(points: readonly ChartPoint[]): PlottedPoint[] {
  const plotted: PlottedPoint[] = [];
  for (const { x, y } of points) {
    const time = wallClock(x * 10_000);
    if (time > (plotted.at(-1)?.time ?? -Infinity)) plotted.push({ time, value: y });
  }
  return plotted;
}
