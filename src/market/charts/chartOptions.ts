import type { fn_Scrip } from '@/core/fn_Scrip';
import { GetPriceFormatter } from '@/trading/methods/priceDecimals';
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
  /** Such as ",.2f": how many decimals the price scale has. The host may learn it late. */
  readonly _decimalFormat: string;
  /** By its name in the palette. */
  _PlotColor: `--${string}`;
}

/** How a chart is drawn, apart from what is drawn. */
export interface ChartOptions {
  kind: 'line' | 'candle';
  height?: number;
  width?: number;
  margin: { top: number; right: number; bottom: number; left: number };
  /** Of the labels below the chart, and of those beside it. */
  timeMask: string;
  readonly priceMask: string;
}

export interface ChartSeries {
  key: 'LTP';
  values: readonly ChartPoint[] | readonly ChartCandle[];
  color: ChartHost['_PlotColor'];
  /** The space below the line is filled. */
  area?: boolean;
}

/** As many decimals as the price above the chart has; until that has come, as many as prices of the scrip usually do. */
export function priceMaskOf({ DecimalLocator, InstrumentName, ScripDet }: fn_Scrip, price = ''): string {
  const decimals = price
    ? (price.split('.')[1]?.length ?? 0)
    : GetPriceFormatter(DecimalLocator, ScripDet.MapMktSegId, InstrumentName);
  return `,.${decimals}f`;
}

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
    get priceMask() {
      return host._decimalFormat;
    },
  };
}
