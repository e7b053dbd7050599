import { amountOf, fixedDecimals } from '@/core/numbers';
import { ConvertToDate } from './dates';
import { CheckNonBlankNonZero, FormatToPercentage } from './numbers';

/** A contract or a security as the trading service describes it: flat, with numbers mostly as texts. */
export type DetailRecord = Record<string, unknown>;

export const notGiven = 'NA';

/** False for -1, by which the server says that a figure does not apply. */
export function fn_CheckForNonMinusOne(value: unknown): boolean {
  return fixedDecimals(amountOf(String(value)), 2) !== '-1.00';
}

/** Reads the fields of a detail record, any of which may be missing. */
export function detailsOf(record: DetailRecord) {
  const text = (name: string) => String(record[name] ?? '').trim();

  /** The number in a field, unless it is missing or -1. */
  const figure = (name: string) => {
    const value = amountOf(text(name));
    return Number.isNaN(value) || !fn_CheckForNonMinusOne(value) ? undefined : value;
  };

  return {
    has: (name: string) => record[name] !== undefined,
    text,
    figure,
    orNotGiven: (name: string) => (fn_CheckForNonMinusOne(text(name)) && text(name)) || notGiven,
    percent: (...names: string[]) => percentText(sum(names.map(figure))),
    total: (...names: string[]) => sum(names.map(figure)),
    date: (name: string, mask?: string) =>
      CheckNonBlankNonZero(text(name)) && !Number.isNaN(Number(text(name))) && Number(text(name)) !== -1
        ? ConvertToDate(text(name), mask).toUpperCase()
        : notGiven,
  };
}

export type Details = ReturnType<typeof detailsOf>;

/** Nothing as soon as one figure is missing; without the noise of binary fractions. */
function sum(figures: (number | undefined)[]): number | undefined {
  const total = figures.reduce<number>((all, figure) => all + (figure ?? NaN), 0);
  return Number.isNaN(total) ? undefined : Number(total.toFixed(4));
}

const percentText = (value: number | undefined) =>
  value === undefined ? notGiven : FormatToPercentage(String(value));
