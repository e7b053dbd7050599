/*
 * Pins down the arithmetic and the number formats of the trading screens: price changes, mark to
 * market, traded value, digit groups, rounding and percentages. The expected figures fix the edge
 * cases too, such as a missing price, a factor that is not given or a text that is no number.
 */
import { describe, expect, it } from 'vitest';
import { fn_ScripKey } from '@/core/fn_ScripKey';
import { CalculateMTM, CalculateValue } from './marketToMarket';
import {
  CheckNonBlankNonZero,
  FormatNegativeValues,
  FormatNumber,
  FormatToPercentage,
  RoundDown,
  RoundNearestPriceTick,
  RoundUp,
} from './numbers';
import { GetChangeInRs } from './changes';

// Each record holds the change, its percentage in brackets, a style name and the bare percentage.
// The style follows the rounded change: 99.999 after 100 shows 0.00 and counts as unchanged. A
// price of zero or without a number gives no change, not a loss of 100%.
it.each([
  ['105.50', '100.00', 2, ['5.50', '(5.50%)', 'mwgridbuy', '5.50']],
  ['95', '100', 2, ['-5.00', '(-5.00%)', 'mwgridsell', '-5.00']],
  ['99.999', '100', 2, ['0.00', '(0.00%)', 'mwgridnochg', '0.00']],
  ['82.0050', '82', 4, ['0.0050', '(0.01%)', 'mwgridbuy', '0.01']],
  ['', '100', 4, ['0.0000', '(0.00%)', 'mwgridnochg', '0.00']],
  ['0.00', '100.00', 2, ['0.00', '(0.00%)', 'mwgridnochg', '0.00']],
  ['--', '100', 2, ['0.00', '(0.00%)', 'mwgridnochg', '0.00']],
  ['5', '0', 2, ['5.00', '(0.00%)', 'mwgridbuy', '0.00']],
])('%s after a close of %s has changed by %o', (price, close, decimals, record) => {
  expect(GetChangeInRs(price, close, decimals, true)).toEqual(record);
  // Without the last argument the bare percentage is left out.
  expect(GetChangeInRs(price, close, decimals)).toEqual(record.slice(0, 3));
});

describe('mark to market', () => {
  // One lot of 100 at 52 is worth 5200, which less the 5000 paid leaves 200. Each case changes
  // just what it is about.
  const position = { sell: 0, quantity: 1, price: 52, lot: 100, buy: 5000, general: 1, factor: 1 };
  const valueOf = (segment: number, given: Partial<typeof position>, rate?: number) => {
    const { sell, quantity, price, lot, buy, general, factor } = { ...position, ...given };
    return CalculateMTM(sell, quantity, price, lot, general, 1, factor, 1, buy, segment, rate);
  };

  it('counts lots, factors and the reference rate where the segment has them', () => {
    expect(valueOf(16, {})).toBe(200);
    expect([NaN, 0].map((rate) => valueOf(16, {}, rate))).toEqual([200, 200]);
    // The rate is 20,000,000 / 10,000,000 = 2, so 5200 doubles to 10,400 and 5400 remains after
    // the 5000 paid.
    expect(valueOf(16, {}, 20_000_000)).toBe(5400);
    expect(valueOf(16, { general: 2, factor: 3 })).toBe(52 * 100 * 6 - 5000);
    // Segment 64 takes the price factor but not the lot: 100 * 52 * 2 - 5000. Segment 2 below
    // takes neither, hence its quantity of 100 for the same 200.
    expect(valueOf(64, { quantity: 100, factor: 2 })).toBe(5400);
    expect(valueOf(2, { quantity: 100 })).toBe(200);
    expect(valueOf(2, { quantity: -100, sell: 5000, buy: 0 })).toBe(-200);
  });

  it('needs a price for an open position only', () => {
    expect(valueOf(2, { price: NaN })).toBe(0);
    expect(valueOf(2, { quantity: 0, sell: 1000, buy: 900, price: 0 })).toBe(100);
    // With nothing held the price is never multiplied in, so NaN can't spoil the realised 1000 -
    // 900.
    expect(valueOf(16, { quantity: 0, sell: 1000, buy: 900, price: NaN })).toBe(100);
  });
});

it('groups digits the Indian way', () => {
  // -123.4 guards the sign: no comma may slip in between the minus and a group of three digits.
  const numbers = [1234567.891, 12345678, 1234, -123.4, -123456, 0, NaN];
  expect(numbers.map((number) => FormatNumber(number, 2))).toEqual([
    '12,34,567.89',
    '1,23,45,678.00',
    '1,234.00',
    '-123.40',
    '-1,23,456.00',
    '0.00',
    '',
  ]);
  expect(FormatNumber(1234567, 0)).toBe('12,34,567');
});

it('rounds to steps and ticks', () => {
  expect([RoundDown(7.9, 1, 'F0'), RoundDown(-7.9, 1, 'F0')]).toEqual([7, -7]);
  expect([RoundUp(10, 5, 'F0'), RoundUp(11, 5, 'F0')]).toEqual([10, 15]);
  // The plain quotient 0.3 / 0.1 lies just below 3, and cutting it would give 0.2.
  expect([RoundDown(0.3, 0.1, 'F2'), RoundUp(0.3, 0.1, 'F2')]).toEqual([0.3, 0.3]);
  const ticks: [number, number, number][] = [
    [101.03, 0.05, 101.05],
    [101.02, 0.05, 101],
    [101.025, 0.05, 101.05],
    [73.12345, 0.0025, 73.1225],
  ];
  for (const [price, tick, nearest] of ticks) expect(RoundNearestPriceTick(price, tick)).toBe(nearest);
});

it('writes percentages and tells what is given', () => {
  expect(['12.5', '', 'x'].map(FormatToPercentage)).toEqual(['12.50 %', '', '']);
  // The text is compared with "0" and not read as a number, so "0.00" passes as given.
  expect(['0', '0.00', '', undefined].map(CheckNonBlankNonZero)).toEqual([false, true, false, false]);
});

it('puts amounts below zero in brackets', () => {
  expect(['-1234.5', '12', '', 'NA'].map(FormatNegativeValues)).toEqual(['(1234.50)', '12', '', 'NA']);
});

it('values what was traded in lakhs', () => {
  const scrip = (MktSegId: number) => ({ ScripDet: { ...new fn_ScripKey(), MktSegId }, MarketLot: '10' });
  const factors = { PriceNumerator: 1, PriceDenominator: 2, GenNumerator: 4, GenDenominator: 1 };
  expect(CalculateValue('250', 1000, scrip(1))).toBe('2.50');
  // 250 * 1000 * 1/2 * 4 * 10 is 5,000,000, or 50 lakhs. Segment 1 above ignores the lot, and
  // below, missing factors count as one.
  expect(CalculateValue(250, 1000, { ...scrip(5), ...factors })).toBe('50.00');
  expect(CalculateValue(250, 1000, scrip(5))).toBe('25.00');
  expect(CalculateValue('', 1000, scrip(1))).toBe('');
});
