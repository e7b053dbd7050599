import { roundHalfAway } from '@/core/numbers';

const powersOfTen = [1, 10, 100, 1000, 10_000, 100_000, 1_000_000, 10_000_000];
const hundredths = Array.from({ length: 100 }, (_, index) => `.${String(index).padStart(2, '0')}`);

/**
 * A price as it travels, multiplied by its locator, as rupees with fixed decimals. Prices arrive by the
 * thousand a second, so the point is put into the whole number instead of formatting a fraction.
 */
export function priceText(price: number, locator: number, decimals: number): string {
  const paise = price | 0;
  if (locator === 100 && decimals === 2 && paise === price && paise >= 0) {
    const rupees = (paise / 100) | 0;
    return rupees + hundredths[paise - rupees * 100]!;
  }
  const scale = powersOfTen[decimals] ?? 10 ** decimals;
  const units = roundHalfAway(locator === scale ? price : price / (locator / scale));
  const size = Math.abs(units);
  const whole = Math.floor(size / scale);
  const fraction = scale === 1 ? '' : `.${String(scale + size - whole * scale).slice(1)}`;
  return (units < 0 ? '-' : '') + whole + fraction;
}

/** As prices are shown: nothing for a price of zero. */
export function shownPrice(price: number, locator: number, decimals: number): string {
  return price === 0 ? '' : priceText(price, locator, decimals);
}

/** As quantities are shown: nothing for zero or less. */
export function shownQuantity(quantity: number): number | '' {
  return quantity > 0 ? quantity : '';
}

const minus = 45;
const point = 46;
const zero = 48;

/** The number with which a stretch of text begins, 0 without one; usual numbers are read where they stand. */
export function numberAt(text: string, start: number, end: number): number {
  const negative = text.charCodeAt(start) === minus;
  let value = 0;
  let scale = 0;
  for (let position = negative ? start + 1 : start; position < end; position++) {
    const character = text.charCodeAt(position);
    if (character >= zero && character <= zero + 9) {
      value = value * 10 + character - zero;
      scale *= 10;
    } else if (character === point && scale === 0) scale = 1;
    else return Number.parseFloat(text.slice(start, end)) || 0;
  }
  if (value > Number.MAX_SAFE_INTEGER) return Number.parseFloat(text.slice(start, end));
  if (scale > 1) value /= scale;
  return negative ? -value : value;
}

export const numberOf = (text = ''): number => numberAt(text, 0, text.length);
