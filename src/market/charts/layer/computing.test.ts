/*
 * Checks the indicator computations in two ways on one generated series of bars. One test compares
 * the values at the last bar with fixed numbers. The other feeds bars singly, changes each one
 * several times, and expects what a single pass over the settled bars gave. Both take a
 * computation and its inputs from `start`, which fills periods it is not given from the catalogue.
 */
import { expect, it } from 'vitest';
import { Computation, type Input, type PriceBar } from './computing';
import { IndicatorTypes, indicatorCatalogue } from './indicatorCatalogue';

const twoDecimals = (value: number) => Number(value.toFixed(2));

const count = 200;
const bars: PriceBar[] = [];
// Sines make the series the same on each run, and each bar opens at the close before it. Bar 0
// opens at 100, closes at 100 + 0 + 5 + 0 = 105, and so has high 106 and low 99.
for (let i = 0, close = 100; i < count; i++) {
  const open = close;
  close = twoDecimals(100 + 12 * Math.sin(i / 5) + 5 * Math.cos(i / 1.7) + i / 6);
  const high = twoDecimals(Math.max(open, close) + 1 + (i % 4) / 2);
  const low = twoDecimals(Math.min(open, close) - 1 - (i % 3) / 2);
  bars.push({ open, high, low, close, volume: 1000 + i });
}

function start(id: number, periods?: number[], matype?: number) {
  const { defaultParams } = indicatorCatalogue.find((entry) => entry.id === id)!;
  const computation = new Computation({
    id,
    matype: matype ?? defaultParams.matype,
    periods: defaultParams.periods.map((period, index) => ({
      ...period,
      value: periods?.[index] ?? period.value,
    })),
  });
  const inputs: Input[] = computation.readsOneSeries ? bars.map(({ close }) => close) : bars;
  return { computation, inputs };
}

// What another program computes from the same bars, at the last one.
it.each<[keyof typeof IndicatorTypes, number[], number[], type?: number]>([
  ['SimpleMovingAverage', [8], [142.71]],
  ['ExponentialMovingAverage', [8], [139.9917]],
  ['RelativeStrengthIndex', [14], [61.89]],
  ['MACD', [26, 13, 9], [8.8631, 3.7524]],
  ['MACD', [26, 13, 9], [3.8633, 3.1327], 2],
  ['PriceROC', [10], [6.9624]],
  ['Stochastics', [5, 1, 3], [18.3085, 20.8661]],
  ['BollingerBands', [20, 2], [132.693, 152.0818, 113.3042]],
  ['ParabolicSAR', [0.02, 0.2], [148.15]],
  ['TrueRange', [], [4.62]],
  ['ADX', [8, 8, 8], [40.5895, 22.2278, 12.6605]],
  ['TRIX', [8], [0.8473]],
  ['ATR', [14], [5.2992]],
  ['SuperTrend', [14, 1.5], [137.4751]],
])('computes %s of %j', (kind, periods, expected, type) => {
  const { computation, inputs } = start(IndicatorTypes[kind], periods, type);
  const last = computation.calcIndicator(inputs).map((line) => line.at(-1));
  // Two digits here mean a difference below 0.005.
  expected.forEach((value, line) => expect(last[line]).toBeCloseTo(value, 2));
});

it.each(indicatorCatalogue.map(({ name, id }) => [name, id] as const))(
  'follows the last bar with %s as if all were computed anew',
  (_name, id) => {
    const { computation, inputs } = start(id);
    const whole = computation.calcIndicator(inputs);
    expect(whole.every((line) => line.length === bars.length)).toBe(true);
    // A line of nulls alone would pass the comparison below without testing a number.
    expect(whole.every((line) => line.some((value) => value !== null))).toBe(true);
    computation.calcIndicator(inputs.slice(0, 150));
    for (let at = 150; at < count; at++) {
      const { high, low, close } = bars[at]!;
      // The first change opens the bar, the later ones replace it. 0 must come last: only then is
      // the bar the settled one that `whole` was computed from, and the next bar builds on it.
      for (const [index, change] of [4, -3, 1, 0].entries()) {
        const moving = {
          ...bars[at]!,
          high: high + Math.max(0, change),
          low: low + Math.min(0, change),
          close: close + change,
        };
        const values = computation.addIntraDayTick(
          computation.readsOneSeries ? moving.close : moving,
          index > 0,
        );
        if (change !== 0) continue;
        whole.forEach((line, number) => {
          const expected = line[at]!;
          if (expected === null) expect(values[number]).toBeNull();
          else expect(values[number], `line ${number} at ${at}`).toBeCloseTo(expected, 6);
        });
      }
    }
  },
);
