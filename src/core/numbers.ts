/** Rounds to a whole number; exact halves go away from zero. */
export function roundHalfAway(value: number): number {
  return Math.sign(value) * Math.round(Math.abs(value)) + 0;
}

/** A number with exactly so many decimals; exact halves go away from zero, and nothing reads "-0.00". */
export function fixedDecimals(value: number, decimals: number): string {
  const text = value.toFixed(decimals);
  return /^-[0.]+$/.test(text) ? text.slice(1) : text;
}

/** A figure from outside without the commas between its digits. */
export const ungrouped = (value: unknown): string => String(value ?? '').replaceAll(',', '');

type Written = string | number | boolean | null | undefined;

/** The number that a value begins with, its digits grouped or not; no number where there is none. */
export const amountOf = (value: Written): number => Number.parseFloat(ungrouped(value));

/** The whole number that it begins with. */
export const wholeOf = (value: Written): number => Number.parseInt(ungrouped(value), 10);

/** The number, or 0 where there is none. */
export const numberOf = (value: Written): number => amountOf(value) || 0;
