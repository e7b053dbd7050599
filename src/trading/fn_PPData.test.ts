/*
 * Works through five sets of previous-day prices, with four or two decimals, and compares the
 * levels as texts and the lower bound as a number.
 */
import { expect, it } from 'vitest';
import { fn_PPData } from './fn_PPData';

// In the first row the pivot is 301.80 / 3 = 100.60, the range 1.60 and the first resistance
// 201.20 - 99.90 = 101.30. The levels span 9.60, so the minimum is 95.80 - 1.0667. The second row
// spans 60, over 40, and takes off a flat 10.
it.each([
  ['101.50', '99.90', '100.40', 2, '105.40 103.80 102.20 101.30 100.60 99.70 99.00 97.40 95.80', 94.7333],
  ['105', '95', '100', 2, '130.00 120.00 110.00 105.00 100.00 95.00 90.00 80.00 70.00', 60],
  ['106.66', '100.00', '103.33', 2, '123.31 116.65 109.99 106.66 103.33 100.00 96.67 90.01 83.35', 78.91],
  ['100.25', '100.00', '100.125', 2, '100.88 100.63 100.38 100.26 100.13 100.01 99.88 99.63 99.38', 99.2133],
  [
    '74.1234',
    '73.9876',
    '74.05',
    4,
    '74.4611 74.3253 74.1895 74.1198 74.0537 73.9840 73.9179 73.7821 73.6463',
    73.5558,
  ],
])('high %s, low %s and close %s', (PrevDayHigh, PrevDayLow, PrevDayClose, PriceFormat, levels, minimum) => {
  const points = Object.assign(new fn_PPData(), { PrevDayHigh, PrevDayLow, PrevDayClose, PriceFormat });
  points.CalculatePP();
  const { Resistance4, Resistance3, Resistance2, Resistance1, PivotPoint } = points;
  const { Support1, Support2, Support3, Support4 } = points;
  const above = [Resistance4, Resistance3, Resistance2, Resistance1];
  expect([...above, PivotPoint, Support1, Support2, Support3, Support4].join(' ')).toBe(levels);
  expect(points.Minimum).toBeCloseTo(minimum, 6);
});
