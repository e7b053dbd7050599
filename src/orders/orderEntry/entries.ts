import type { OrderValue } from '@/trading/exchanges/ExchangeRules';
import { fixedDecimals, wholeOf } from '@/core/numbers';
import { decimal } from '@/trading/exchManager/orderValues';

/**
 * What a field of the form holds: a text as it was typed, a number that the form worked out, or nothing. An
 * empty text, 0 and nothing are kept apart, since the exchanges' rules tell them apart.
 */
export type Entry = string | number | undefined;

/** Nothing entered, or 0 worked out. A typed "0" is an entry. */
export const isBlank = (entry: OrderValue): boolean => entry === undefined || entry === '' || entry === 0;

/** The whole number that an entry begins with; NaN when it begins with none. */
export const wholeNumber: (entry: OrderValue) => number = wholeOf;

/** All of an entry as a number: nothing counts as 0, and a text that is not all number is none. */
export const fullNumber = (entry: OrderValue): number => Number(entry ?? '');

/** A price as the form shows it. What can't be read stays as it was typed. */
export function priceText(entry: OrderValue, decimals: number): string {
  const price = decimal(entry);
  return Number.isNaN(price) ? String(entry ?? '') : fixedDecimals(price, decimals);
}
