/*
 * Turns a series of prices or bars into the lines of an indicator. The table `kinds` holds a
 * recipe for each id, whose `start` builds fresh state and returns a step function closed over it.
 * `Computation` picks the recipe, turns the parameters into numbers and passes inputs to that
 * step, either a whole series or one bar at a time. Steps remember what they were fed, so bars
 * must come in order, and a changed last bar must come with `again` set or it counts as a further
 * one.
 */
import {
  ATR,
  DX,
  EMA,
  type HighLowClose,
  PSAR,
  RSI,
  SMA,
  SuperTrend as SuperTrendLine,
  TR,
  WSMA,
} from 'trading-signals';
import { movingAverages, type ParamsRecord, type PeriodRecord } from './indicatorRecords';
import { IndicatorTypes } from './indicatorCatalogue';

/** One bar, as the kinds that read the whole scrip take it. */
export interface PriceBar {
  open: number;
  high: number;
  low: number;
  close: number;
  volume: number;
}

/** The value of each line at a bar; null where there are too few bars before it. */
export type Values = (number | null)[];

/** Takes one bar after the other; `again` replaces the last one. */
type Step<Input> = (input: Input, again: boolean) => Values;

export type Input = number | PriceBar;

/**
 * `lines` must equal the number of values a step returns, because `calcIndicator` makes that many
 * lists and fills them by position. `Step<never>` lets steps with different inputs share one
 * table.
 */
interface Kind {
  name: string;
  /** Reads one series, not the whole scrip. */
  readsOneSeries?: boolean;
  lines: number;
  start(periods: number[], averageType: number | null): Step<never>;
}

/**
 * Anything but the exponential type, null included, gives a simple average. A period of 0 is
 * raised to 1.
 */
const average = (type: number | null, period: number) =>
  new (type === movingAverages.Exponential ? EMA : SMA)(Math.max(1, period));
/** The library gives some results before it calls them reliable. */
const steady = (indicator: { isStable: boolean; getResult(): number | null }) =>
  indicator.isStable ? indicator.getResult() : null;

/** Feeds an average with what another one gives, as soon as it gives anything. */
function next(
  indicator: ReturnType<typeof average> | WSMA,
  value: number | null,
  again: boolean,
): number | null {
  // A null is not fed, so the average counts from the first real value. Whether a value is null
  // must depend on the number of bars, not on prices: otherwise `again` would replace the value of
  // an earlier bar.
  if (value === null) return null;
  indicator.update(value, again);
  return steady(indicator);
}

const oneLine = (indicator: {
  update(input: never, again: boolean): unknown;
  isStable: boolean;
  getResult(): number | null;
}) =>
  ((input, again) => {
    indicator.update(input, again);
    return [steady(indicator)];
  }) as Step<never>;

/** The last values of a series, of which the last one may change. */
class Recent<Value> {
  readonly values: Value[] = [];
  constructor(private most: number) {}

  /**
   * Gives the list itself, oldest first, not a copy. With room for 3, [1, 2, 3] becomes [2, 3, 4]
   * on taking 4, and [2, 3, 5] when 5 then replaces it. The value shifted out is not needed again,
   * as only the last one can change.
   */
  take(value: Value, again: boolean): Value[] {
    if (again) this.values.pop();
    this.values.push(value);
    if (this.values.length > this.most) this.values.shift();
    return this.values;
  }
}

const kinds: Record<number, Kind> = {
  [IndicatorTypes.SimpleMovingAverage]: {
    name: 'Simple Moving Average',
    readsOneSeries: true,
    lines: 1,
    start: ([period]) => oneLine(average(movingAverages.Simple, period!)),
  },
  [IndicatorTypes.ExponentialMovingAverage]: {
    name: 'Exponential Moving Average',
    readsOneSeries: true,
    lines: 1,
    start: ([period]) => oneLine(average(movingAverages.Exponential, period!)),
  },
  [IndicatorTypes.RelativeStrengthIndex]: {
    name: 'Relative Strength Index',
    readsOneSeries: true,
    lines: 1,
    start: ([period]) => oneLine(new RSI(Math.max(1, period!))),
  },
  [IndicatorTypes.MACD]: {
    name: 'MACD',
    readsOneSeries: true,
    lines: 2,
    start([long, short, signal], type) {
      const [slow, fast, smooth] = [average(type, long!), average(type, short!), average(type, signal!)];
      return (price: number, again) => {
        // Both averages are fed before either is tested for null; stopping at the first null would
        // lose prices for the other. With simple averages of 26, 13 and 9, the difference begins
        // at bar 26 and its signal line at bar 34.
        const [one, other] = [next(fast, price, again), next(slow, price, again)];
        const difference = one === null || other === null ? null : one - other;
        return [difference, next(smooth, difference, again)];
      };
    },
  },
  [IndicatorTypes.PriceROC]: {
    name: 'Price Rate of Change',
    readsOneSeries: true,
    lines: 1,
    start([period]) {
      // One more than the period, to hold the price that many bars back as well as the current
      // one. With period 10, a move from 100 to 107 over ten bars gives 7.
      const prices = new Recent<number>(period! + 1);
      return (price: number, again) => {
        const [first = 0, ...later] = prices.take(price, again);
        return [later.length === period! && first !== 0 ? ((price - first) / first) * 100 : null];
      };
    },
  },
  [IndicatorTypes.Stochastics]: {
    name: 'Stochastic Oscillator',
    lines: 2,
    start([period, slowing, smoothing], type) {
      const bars = new Recent<PriceBar>(period!);
      const [slow, smooth] = [average(type, slowing!), average(type, smoothing!)];
      return (bar: PriceBar, again) => {
        const recent = bars.take(bar, again);
        if (recent.length < period!) return [null, null];
        const lowest = Math.min(...recent.map(({ low }) => low));
        const span = Math.max(...recent.map(({ high }) => high)) - lowest;
        // The close's place within the recent range: low 90, high 110 and close 105 give 75. A
        // range without height counts as 0 instead of dividing by zero.
        const percentK = next(slow, span === 0 ? 0 : ((bar.close - lowest) / span) * 100, again);
        return [next(smooth, percentK, again), percentK];
      };
    },
  },
  [IndicatorTypes.BollingerBands]: {
    name: 'Bollinger Bands',
    readsOneSeries: true,
    lines: 3,
    start([period, deviations], type) {
      // The same lower limit as in `average`, so that the window and the centre line cover equally
      // many prices.
      const prices = new Recent<number>(Math.max(1, period!));
      const centre = average(type, period!);
      return (price: number, again) => {
        const recent = prices.take(price, again);
        const middle = next(centre, price, again);
        if (middle === null) return [null, null, null];
        // The spread is taken around the plain mean of the window, even if the centre line is
        // exponential. Prices 2, 4, 4, 4, 5, 5, 7, 9 have mean 5 and variance 4, so 2 deviations
        // give a width of 4.
        const mean = recent.reduce((sum, value) => sum + value, 0) / recent.length;
        const variance = recent.reduce((sum, value) => sum + (value - mean) ** 2, 0) / recent.length;
        const width = Math.sqrt(variance) * deviations!;
        return [middle, middle + width, middle - width];
      };
    },
  },
  [IndicatorTypes.ParabolicSAR]: {
    name: 'Parabolic SAR',
    lines: 1,
    start([step, most]) {
      // Without a step the line would never come nearer, and the highest step is no smaller than the first.
      const accelerationStep = Math.max(step!, 0.0001);
      // The factor keeps the maximum strictly above the step: a step of 0.02 with a maximum of
      // 0.01 gives 0.020002.
      return oneLine(
        new PSAR({ accelerationStep, accelerationMax: Math.max(most!, accelerationStep * 1.0001) }),
      );
    },
  },
  [IndicatorTypes.WeightedClose]: {
    name: 'Weighted Close',
    lines: 1,
    // Keeps no state, so it can ignore `again`, and has a value from the first bar. High 12, low 8
    // and close 11 give 10.5.
    start:
      () =>
      ({ high, low, close }: PriceBar) => [(high + low + 2 * close) / 4],
  },
  [IndicatorTypes.TrueRange]: { name: 'True Range', lines: 1, start: () => oneLine(new TR()) },
  [IndicatorTypes.ADX]: {
    name: 'ADX',
    lines: 3,
    start([period, minusPeriod, plusPeriod]) {
      // Each direction may have its own period, so each has its own `DX`, of which only the one
      // side is read.
      const [minus, plus] = [minusPeriod!, plusPeriod!].map((days) => new DX(Math.max(1, days)));
      const smooth = new WSMA(Math.max(1, period!));
      return (bar: PriceBar, again) => {
        const [hasMinus, hasPlus] = [minus!.update(bar, again) !== null, plus!.update(bar, again) !== null];
        // The library gives them as fractions.
        const [down, up] = [hasMinus ? minus!.mdi! * 100 : null, hasPlus ? plus!.pdi! * 100 : null];
        // With up 30 and down 10 the direction is 20 / 40 * 100 = 50. When neither side moved, the
        // sum is 0 and so is the direction.
        const sum = (down ?? 0) + (up ?? 0);
        const direction =
          down === null || up === null ? null : sum === 0 ? 0 : (Math.abs(up - down) / sum) * 100;
        return [next(smooth, direction, again), up, down];
      };
    },
  },
  [IndicatorTypes.TRIX]: {
    name: 'TRIX',
    readsOneSeries: true,
    lines: 1,
    start([period]) {
      const averages = [1, 2, 3].map(() => average(movingAverages.Exponential, period!));
      const smoothed = new Recent<number | null>(2);
      return (price: number, again) => {
        // Each average is fed with the result of the one before it; while one gives null, those
        // after it wait.
        const last = averages.reduce<number | null>((value, each) => next(each, value, again), price);
        const [before, now] = smoothed.take(last, again);
        // Null and 0 both fail this test, so there is no value before two smoothed results exist,
        // nor a division by zero. From 200 to 201 gives 0.5.
        return [before && now ? ((now - before) / before) * 100 : null];
      };
    },
  },
  [IndicatorTypes.ATR]: {
    name: 'ATR',
    lines: 1,
    start: ([period]) => oneLine(new ATR(Math.max(1, period!))),
  },
  [IndicatorTypes.SuperTrend]: {
    name: 'Super Trend',
    lines: 1,
    start([interval, multiplier]) {
      const trend = new SuperTrendLine({ interval, multiplier });
      return (bar: HighLowClose, again) => [trend.update(bar, again)?.supertrend ?? null];
    },
  },
};

/** Those that count bars are whole; a multiple, a deviation or a factor need not be. */
const realPeriods: Record<number, number[]> = {
  [IndicatorTypes.BollingerBands]: [1],
  [IndicatorTypes.ParabolicSAR]: [0, 1],
  [IndicatorTypes.SuperTrend]: [1],
};

/** Computes one indicator: all of a series at once, then bar by bar. */
export class Computation {
  private step: Step<never>;
  private kind: Kind;

  constructor(private params: Pick<ParamsRecord, 'id' | 'periods' | 'matype'>) {
    const kind = kinds[params.id];
    if (!kind) throw new Error(`No indicator ${params.id}`);
    // Must be set before `start` is called, which reads it.
    this.kind = kind;
    this.step = this.start();
  }

  get name(): string {
    return this.kind.name;
  }

  get readsOneSeries(): boolean {
    return this.kind.readsOneSeries ?? false;
  }

  /**
   * The running step keeps its old periods until `reset` or `calcIndicator` builds a new one. The
   * parameters are copied, so the caller's object stays as it was.
   */
  updatePeriods(periods: PeriodRecord[]): void {
    this.params = { ...this.params, periods };
  }

  updateMAType(matype: number): void {
    this.params = { ...this.params, matype };
  }

  /** All lines over these bars, from the first one on. */
  calcIndicator(inputs: Iterable<Input | null>): Values[] {
    this.reset();
    // One list for each line, with an entry for each input, nulls included, so positions match
    // those of the bars.
    const lines: Values[] = Array.from({ length: this.kind.lines }, () => []);
    for (const input of inputs) {
      this.addIntraDayTick(input).forEach((value, line) => lines[line]!.push(value));
    }
    return lines;
  }

  /** The values at the next bar or, `again`, at the last one after it has changed. */
  addIntraDayTick(input: Input | null, again = false): Values {
    // An indicator that is read has nothing yet.
    if (input === null) return Array.from({ length: this.kind.lines }, () => null);
    // The cast hides the input type: pass a number if `readsOneSeries` is true, a whole bar
    // otherwise.
    return this.step(input as never, again);
  }

  reset(): void {
    this.step = this.start();
  }

  private start(): Step<never> {
    const { id, periods, matype } = this.params;
    const values = periods.map(({ value }, index) => {
      const text = String(value);
      // Text and numbers are both read through their written form. A bar count of 14.7 becomes 14,
      // while the 1.5 of a Super Trend, at index 1, stays 1.5.
      return realPeriods[id]?.includes(index) ? Number.parseFloat(text) : Number.parseInt(text, 10);
    });
    return this.kind.start(values, matype);
  }
}
