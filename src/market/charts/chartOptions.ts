import type { ChartCandle, ChartPoint, ChartRange } from './chartRanges';

export const candleChart = 1;
export const lineChart = 2;
export const areaChart = 3;

/** What a screen says of the chart that it shows; the model reads it, and says what it drew. */
export interface ChartHost {
  UserSelectedChartType: { value: number };
  /** Pixels; without them the drawing fills its place. */
  _height?: number;
  _width?: number;
  _margintop: number;
  _marginright: number;
  _marginbottom: number;
  _marginleft: number;
  /** ",.2f" or ",.4f": how many decimals the price scale has. */
  _decimalFormat: string;
  _PlotColor: string;
}

/** How a chart is drawn, apart from what is drawn. */
export interface ChartOptions {
  kind: 'line' | 'candle';
  height?: number;
  width?: number;
  margin: { top: number; right: number; bottom: number; left: number };
  /** Of the labels below the chart, and of those beside it. */
  timeMask: string;
  priceMask: string;
}

export interface ChartSeries {
  key: 'LTP';
  values: readonly ChartPoint[] | readonly ChartCandle[];
  color: string;
  /** The space below the line is filled. */
  area?: boolean;
}

/** Instruments whose prices need four decimals have one of these two marks. */
export const priceMaskOf = (scrip: { InstrumentName?: string; DecimalLocator?: number | string }): string =>
  scrip.InstrumentName === 'FUTCUR' || Number(scrip.DecimalLocator) === 10_000_000 ? ',.4f' : ',.2f';

export function optionsFor(host: ChartHost, type: number, range: ChartRange): ChartOptions {
  const isCandle = type === candleChart;
  return {
    kind: isCandle ? 'candle' : 'line',
    height: host._height,
    width: host._width,
    margin: {
      top: host._margintop,
      right: host._marginright,
      bottom: host._marginbottom,
      left: host._marginleft,
    },
    timeMask: range.timeMasks[isCandle ? 1 : 0],
    priceMask: host._decimalFormat,
  };
}
