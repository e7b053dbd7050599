import type { EntryRule } from './enteredText';

interface NumberLimits {
  integerDigits?: number;
  /** Absent: any number of decimals. */
  decimals?: number;
  allowNegative?: boolean;
}

export const digitsOnly: EntryRule = { refused: /\D/g };

export const digitsAndPoints: EntryRule = { refused: /[^\d.]/g };

export const upperCase: EntryRule = { change: (text) => text.toUpperCase() };

/** A limit that is no number limits nothing. */
export const atMost = (length: number): EntryRule => ({ tooMuch: (text) => text.length > length });

/**
 * A plain number. Grouping commas and a currency sign that were pasted along are dropped. A point that the
 * field has no decimals for ends the entry, so that "100.50" never becomes 10050.
 */
export function plainNumber({
  integerDigits = Infinity,
  decimals = Infinity,
  allowNegative,
}: NumberLimits): EntryRule {
  return {
    refused: allowNegative ? /[^\d.-]/g : /[^\d.]/g,
    tooMuch(text) {
      const [integer = '', fraction, ...further] = text.split('.');
      return (
        text.lastIndexOf('-') > 0 ||
        integer.replace('-', '').length > integerDigits ||
        (fraction !== undefined && (decimals === 0 || fraction.length > decimals)) ||
        further.length > 0
      );
    },
  };
}
