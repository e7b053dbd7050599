/*
 * Lists the indicators on offer, each with the settings it begins with and flags for which of them
 * can be chosen. `entry` derives flags and defaults from the same short terms, so the two agree.
 * The ids also key the table in computing.ts, which reads periods and returns lines by position.
 * The order of periods and styles here must therefore match the order there.
 */
import { IndicatorSources } from './constants';
import { lineStyles, movingAverages, newPanel, type ParamsRecord, pricePanel } from './indicatorRecords';

/**
 * An indicator needs its number here, an entry in the catalogue below and a recipe under the same
 * number in computing.ts; without the recipe, `Computation` throws.
 */
export const IndicatorTypes = Object.freeze({
  SimpleMovingAverage: 1,
  ExponentialMovingAverage: 2,
  RelativeStrengthIndex: 3,
  MACD: 4,
  PriceROC: 5,
  Stochastics: 6,
  BollingerBands: 7,
  ParabolicSAR: 8,
  WeightedClose: 9,
  TrueRange: 10,
  ADX: 11,
  TRIX: 12,
  ATR: 13,
  SuperTrend: 14,
});

/** An indicator that can be chosen, and which of its parameters can be. */
export interface CatalogueEntry {
  id: number;
  /**
   * The catalogue is sorted by this name, not by id or title: the entry titled ADX is named
   * Directional Movement System and so comes after Bollinger Bands. Find an entry by its id, not
   * by its position.
   */
  name: string;
  hasSource: boolean;
  hasPeriods: boolean;
  /**
   * When false, `matype` begins as null.
   */
  hasMAType: boolean;
  /**
   * True also for an empty list of levels: the indicator then has its own panel but begins without
   * lines.
   */
  hasHLines: boolean;
  hasHistogram: boolean;
  /**
   * Built once, when the module loads, and shared by all who read the catalogue. Copy it, with its
   * lists, before changing a value.
   */
  defaultParams: ParamsRecord;
}

/**
 * The place in the list decides what a period means to the computation; the name plays no part
 * there. The limits are only recorded here, not applied.
 */
type Period = readonly [name: string, value: number, precision: number, minval: number, maxval: number];
/**
 * One for each line, in the order the step returns them: Stochastics gives %D before %K, and ADX
 * gives DI+ before DI-, although its periods name DI- first. Left out, the style is solid and the
 * line enabled.
 */
type Style = readonly [name: string, color: string, style?: number, enabled?: boolean];

interface Terms {
  title?: string;
  /** Reads one series, which can be chosen. */
  source?: boolean;
  /** Offers the kind of its moving averages. */
  averages?: boolean;
  /** Stands below the price, with lines at these levels. */
  levels?: number[];
  histogram?: boolean;
  periods?: Period[];
  styles: Style[];
}

const [green, red, white] = ['#00FF00', '#FF0000', '#FFFFFF'];

function entry(id: number, name: string, terms: Terms): CatalogueEntry {
  // `levels` gets no default here, because leaving it out differs from an empty list. Without it
  // the indicator is drawn on the price panel, as Super Trend is; with [] it gets a new panel, as
  // ATR does; with [30, 70] it also gets two lines, as the Relative Strength Index does.
  const { title = name, source = false, averages = false, levels, histogram = false, periods = [] } = terms;

  return {
    id,
    name,
    hasSource: source,
    hasPeriods: periods.length > 0,
    hasMAType: averages,
    hasHLines: levels !== undefined,
    hasHistogram: histogram,
    defaultParams: {
      id,
      title,
      dataSources: source ? [IndicatorSources.Close] : [],
      periods: periods.map(([name, value, precision, minval, maxval]) => ({
        name,
        value,
        precision,
        minval,
        maxval,
      })),
      matype: averages ? movingAverages.Simple : null,
      panel: levels ? newPanel : pricePanel,
      hLines: levels ?? [],
      styles: terms.styles.map(([name, color, style = lineStyles.Solid, enabled = true]) => ({
        name,
        style,
        color,
        enabled,
      })),
    },
  };
}

/** All indicators with what they begin with, by name. */
export const indicatorCatalogue: readonly CatalogueEntry[] = [
  entry(IndicatorTypes.SimpleMovingAverage, 'Simple Moving Average', {
    source: true,
    periods: [['Period', 8, 0, 2, 9999]],
    styles: [['SMA', green]],
  }),
  entry(IndicatorTypes.ExponentialMovingAverage, 'Exponential Moving Average', {
    source: true,
    periods: [['Period1', 8, 0, 2, 9999]],
    styles: [['EMA', green]],
  }),
  entry(IndicatorTypes.RelativeStrengthIndex, 'Relative Strength Index', {
    source: true,
    levels: [30, 70],
    histogram: true,
    periods: [['Period1', 14, 0, 0, 9999]],
    styles: [['RSI', green]],
  }),
  entry(IndicatorTypes.MACD, 'MACD', {
    averages: true,
    levels: [0],
    histogram: true,
    periods: [
      ['Long Cycle', 26, 0, 1, 9999],
      ['Short Cycle', 13, 0, 1, 9999],
      ['Signal Period', 9, 0, 1, 9999],
    ],
    styles: [
      ['MACD', green],
      ['MACD SIG', red, lineStyles.Dot],
    ],
  }),
  entry(IndicatorTypes.PriceROC, 'Price Rate of Change', {
    source: true,
    levels: [0],
    histogram: true,
    periods: [['Period', 10, 0, 1, 9999]],
    styles: [['P-ROC', green]],
  }),
  entry(IndicatorTypes.Stochastics, 'Stochastic Oscillator', {
    title: 'Stochastics',
    averages: true,
    levels: [20, 80],
    histogram: true,
    periods: [
      ['% K Period', 5, 0, 2, 9999],
      ['% K Slowing', 3, 2, 1, 99],
      ['% D Period', 3, 0, 1, 9999],
    ],
    styles: [
      ['%D', green],
      ['%K', red],
    ],
  }),
  entry(IndicatorTypes.BollingerBands, 'Bollinger Bands', {
    title: 'Bollinger Band',
    source: true,
    averages: true,
    periods: [
      ['Period', 20, 0, 0, 9999],
      ['Std. Deviation', 2, 2, 1, 10],
    ],
    styles: [
      ['BBM', white],
      ['BB-Up', green],
      ['BB-Dn', red],
    ],
  }),
  entry(IndicatorTypes.ParabolicSAR, 'Parabolic SAR', {
    periods: [
      ['Min AF', 0.02, 2, 0, 99999],
      ['Max AF', 0.2, 1, 0, 99999],
    ],
    styles: [['P-SAR', green, lineStyles.Solid, false]],
  }),
  entry(IndicatorTypes.WeightedClose, 'Weighted Close', {
    title: 'Weigthed Close',
    styles: [['W Close', green]],
  }),
  entry(IndicatorTypes.TrueRange, 'True Range', {
    levels: [],
    histogram: true,
    styles: [['True R', green]],
  }),
  entry(IndicatorTypes.ADX, 'Directional Movement System', {
    title: 'ADX',
    levels: [],
    histogram: true,
    periods: [
      ['Period ', 8, 0, 0, 99],
      ['DI- Period ', 8, 0, 0, 99],
      ['DI+ Period ', 8, 0, 0, 99],
    ],
    styles: [
      ['ADX', white],
      ['DI+', green],
      ['DI-', red],
    ],
  }),
  entry(IndicatorTypes.TRIX, 'Trix', {
    title: 'TRIX',
    source: true,
    levels: [0],
    periods: [['Period', 8, 0, 2, 9999]],
    styles: [['TRIX', green, lineStyles.Solid, false]],
  }),
  entry(IndicatorTypes.ATR, 'ATR', {
    levels: [],
    histogram: true,
    periods: [['Period', 14, 0, 1, 9999]],
    styles: [['ATR', green]],
  }),
  entry(IndicatorTypes.SuperTrend, 'Super Trend', {
    periods: [
      ['Period', 14, 0, 2, 9999],
      ['Multipliers', 1.5, 2, 1, 99],
    ],
    styles: [['Super Trend', green]],
  }),
].sort((one, other) => (one.name < other.name ? -1 : 1));
