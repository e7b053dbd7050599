/** What a field takes. */
export interface NumberRule {
  /** 2 when it is left out; 0 for whole numbers. */
  decimals?: number;
  /** The most digits before the point. */
  wholeDigits?: number;
  allowNegative?: boolean;
}

/** The number in its plain form, such as "1500.50" (nothing typed is ""), or what the client should do. */
type Reading = { number: string; fault?: undefined } | { number?: undefined; fault: string };

const signAndDigits = /^([-−+]?)\s*(?:₹|rs\.?)?\s*([\d.,]+)$/i;
const indianGroups = /^[1-9]\d?(,\d\d)*,\d{3}(\.\d*)?$/;
const westernGroups = /^[1-9]\d{0,2}(,\d{3})+(\.\d*)?$/;

/** Reads a number as people write it, always from the whole text: "Rs. 1,24,500.75", "1500,50". Nothing is guessed. */
export function readNumber(typed: string, rule: NumberRule = {}): Reading {
  const { decimals = 2, wholeDigits = Infinity, allowNegative = false } = rule;
  const text = typed.trim();
  if (text === '') return { number: '' };
  const [, sign = '', digits = ''] = signAndDigits.exec(text) ?? [];
  const [, integer = '', fraction = ''] = /^(\d*)\.?(\d*)$/.exec(withoutCommas(digits, decimals)) ?? [];
  if (integer + fraction === '') {
    return { fault: decimals === 0 ? wholeNumber : 'Enter a number without commas, such as 1500.50' };
  }
  // Zeros at the end change nothing.
  if (Number(fraction.slice(decimals)) > 0) {
    return { fault: decimals === 0 ? wholeNumber : `Enter ${decimals} decimals at most` };
  }
  const isNegative = sign === '-' || sign === '−';
  if (isNegative && !allowNegative) return { fault: 'Enter a number without a minus' };
  const whole = integer.replace(/^0+/, '') || '0';
  if (whole.length > wholeDigits) return { fault: `Enter ${wholeDigits} digits at most` };
  const kept = fraction.slice(0, decimals);
  return { number: (isNegative ? '-' : '') + whole + (kept && `.${kept}`) };
}

const wholeNumber = 'Enter a whole number, such as 1500';

/** Digits with a point in place of a decimal comma; none where a comma can be meant in both ways, or in neither. */
function withoutCommas(digits: string, decimals: number): string {
  if (!digits.includes(',')) return digits;
  const [whole, fraction = '', ...further] = digits.split(',');
  const isSingle = further.length === 0 && !digits.includes('.');
  const groups = indianGroups.test(digits) || westernGroups.test(digits);
  const isDecimal = isSingle && (fraction.length <= decimals || Number(whole) === 0);
  if (groups === isDecimal) return '';
  return groups ? digits.replaceAll(',', '') : digits.replace(',', '.');
}

const unread = '?';

/**
 * What a form holds of a typed number: its plain form. A text that is none gets a sign before it, so that nobody
 * takes a number from its beginning: "1,500,50" is not 1. Every check refuses it, and the field can show it again.
 */
export const heldNumber = (typed: string, rule?: NumberRule): string =>
  readNumber(typed, rule).number ?? unread + typed;

export const isUnread = (held: unknown): boolean => String(held).startsWith(unread);

/** The text in a field for what its form holds. */
export const shownNumber = (held: string): string => (isUnread(held) ? held.slice(unread.length) : held);
