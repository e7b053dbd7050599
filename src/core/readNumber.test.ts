import { describe, expect, it } from 'vitest';
import { heldNumber, type NumberRule, readNumber, shownNumber } from './readNumber';

const quantity = { decimals: 0 };
const currency = { decimals: 4 };
const spread = { allowNegative: true };

it.each<[typed: string, number: string, rule?: NumberRule]>([
  ['', ''],
  ['1500.50', '1500.50'],
  ['418,5', '418.5'],
  ['1500,50', '1500.50'],
  ['1,500', '1500'],
  ['1,24,500.75', '124500.75'],
  ['1,50,000', '150000'],
  ['1,500,000', '1500000'],
  ['Rs. 25,000.00', '25000.00'],
  ['Rs.500', '500'],
  [' ₹\u00a01,50,050 ', '150050'],
  ['0,500', '0.50'],
  ['.5', '0.5'],
  ['5.', '5'],
  ['5,', '5'],
  ['007', '7'],
  ['0.00', '0.00'],
  ['1,240.00', '1240', quantity],
  ['83,1250', '83.1250', currency],
  ['1083,125', '1083.125', currency],
  ['1,50,000', '150000', currency],
  ['-20', '-20', spread],
  ['−₹2,220.00', '-2220.00', spread],
])('reads "%s" as %s', (typed, number, rule) => {
  expect(readNumber(typed, rule)).toEqual({ number });
});

describe('what is neither clear nor a number', () => {
  it.each<[typed: string, fault: string, rule?: NumberRule]>([
    ['1,500,50', 'without commas'],
    ['1,50,00', 'without commas'],
    ['1500,500', 'without commas'],
    ['1.500,50', 'without commas'],
    ['0,50,000', 'without commas'],
    ['1.2.3', 'such as 1500.50'],
    ['1 500', 'such as 1500.50'],
    ['1e3', 'such as 1500.50'],
    ['.', 'such as 1500.50'],
    ['₹', 'such as 1500.50'],
    // 83 and an eighth, or eighty-three thousand.
    ['83,125', 'without commas', currency],
    ['418.555', '2 decimals'],
    ['-5', 'minus'],
    ['1,5', 'whole number', quantity],
    ['10.5', 'whole number', quantity],
    ['1500,000', 'whole number', quantity],
    ['12345678', '7 digits', { wholeDigits: 7 }],
  ])('says what to do about "%s": %s', (typed, fault, rule) => {
    expect(readNumber(typed, rule).fault).toContain(fault);
    const held = heldNumber(typed, rule);
    expect([Number.parseFloat(held), Number(held)]).toEqual([NaN, NaN]);
    expect(shownNumber(held)).toBe(typed);
  });
});
