import type { OrderValue } from '../ExchangeRules';

/** A number of an order: as it was entered, and read once. Nothing entered counts as 0. */
export interface Amount {
  text: string;
  /** NaN when the text is no number. */
  value: number;
  /** The whole number that the text begins with; NaN when there is none. */
  whole: number;
}

/** A number as people write it: no exponents, no "0x10", no "Infinity". */
const decimalNumber = /^[+-]?(\d+\.?\d*|\.\d+)$/;

export function readAmount(entered: OrderValue): Amount {
  const text = textOf(entered);
  const trimmed = text.trim();
  return {
    text,
    value: trimmed === '' ? 0 : decimalNumber.test(trimmed) ? Number(trimmed) : NaN,
    whole: Number(/^[+-]?\d+/.exec(trimmed)?.[0] ?? NaN),
  };
}

export function textOf(entered: OrderValue): string {
  return typeof entered === 'number' ? decimalText(entered) : String(entered ?? '');
}

/** The shortest decimal form: 0.0000001 where JavaScript writes 1e-7. */
export function decimalText(value: number): string {
  return value.toLocaleString('en-US', { useGrouping: false, maximumFractionDigits: 20 });
}

export const isNumber = (amount: Amount): boolean => !Number.isNaN(amount.value);
export const isZero = (amount: Amount): boolean => amount.value === 0;

/** What a price may be; an end that is not known (NaN) bounds nothing. */
export interface Band {
  low: number;
  high: number;
}

export const isOutside = (value: number, band: Band): boolean => value < band.low || value > band.high;
