/*
 * Pins that the minus goes before the rupee sign, and that texts without digits stay unchanged.
 */
import { expect, it } from 'vitest';
import { rupeesIn } from './amountText';

it.each([
  ['995499.50', '₹9,95,499.50'],
  ['-1500.00', '−₹1,500.00'],
  ['--', '--'],
  ['', ''],
])('writes the available %s as "%s"', (amount, text) => {
  expect(rupeesIn(amount)).toBe(text);
});
