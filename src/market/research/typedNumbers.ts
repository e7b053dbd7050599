import { isUnread } from '@/core/readNumber';

/** Who leaves out the decimal point has typed too many digits, not a larger number: the last ones go. */
export const withWholeDigits = (text: string, most: number): string =>
  text.includes('.') || isUnread(text) ? text : text.slice(0, most);

/** The number that a text begins with. */
export const typedNumber = (text: string | undefined): number => Number.parseFloat(text ?? '');
