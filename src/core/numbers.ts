/** Rounds to a whole number; exact halves go away from zero. */
export function roundHalfAway(value: number): number {
  return Math.sign(value) * Math.round(Math.abs(value)) + 0;
}

/** A number with exactly so many decimals; exact halves go away from zero, and nothing reads "-0.00". */
export function fixedDecimals(value: number, decimals: number): string {
  const text = value.toFixed(decimals);
  return /^-[0.]+$/.test(text) ? text.slice(1) : text;
}

/** The number that a value begins with; 0 when it begins with none. */
export function numberOf(value: string | number | boolean | undefined): number {
  return Number.parseFloat(String(value)) || 0;
}
