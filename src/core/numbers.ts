/** Rounds to a whole number; exact halves go away from zero. */
export function roundHalfAway(value: number): number {
  return Math.sign(value) * Math.round(Math.abs(value)) + 0;
}

/**
 * A number with exactly so many decimals. Halves go away from zero as they read: 1.005 gives "1.01", although
 * the nearest binary number lies below. Nothing reads "-0.00".
 */
export function fixedDecimals(value: number, decimals: number): string {
  const fraction = (Math.abs(value) * 10 ** decimals) % 1;
  const nearHalf = fraction > 0.4999 && fraction < 0.5001;
  const text = (nearHalf ? roundAsRead(value, decimals) : value).toFixed(decimals);
  return text.startsWith('-') && Number(text) === 0 ? text.slice(1) : text;
}

function roundAsRead(value: number, decimals: number): number {
  const shifted = Math.round(Number(`${Math.abs(value)}e${decimals}`));
  return Math.sign(value) * Number(`${shifted}e-${decimals}`);
}
