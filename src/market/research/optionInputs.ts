/*
 * Keeps the limits of the option calculator's inputs in one table, from which texts are shortened,
 * checked and explained. `normalise` has to run before `errorsIn`: it writes the shortened texts
 * back into the inputs, so that what is checked is also what stays in the fields. Both go through
 * all the rules, so one pass finds the errors of every input.
 */
import { isUnread } from '@/core/readNumber';
import { typedNumber, withWholeDigits } from './typedNumbers';

type OptionInput =
  'SpotPrice' | 'StrikePrice' | 'Volatility' | 'IntRate' | 'Dividend' | 'Expiry' | 'MarketVal';

interface Rule {
  field: OptionInput;
  name: string;
  /**
   * The limit itself is still allowed; the lower one is 0 for each input.
   */
  most: number;
  /** As the message writes the limits. */
  range: string;
  /** A text of this length is one character too long. */
  tooLong?: number;
  /** The most digits without a decimal point. */
  digits?: number;
  /** Zero is no value. */
  aboveZero?: boolean;
  /**
   * A text that is no number is accepted; a number outside the limits is still refused.
   */
  optional?: boolean;
}

/**
 * 99999.9999 has ten characters, so a text of eleven has one too many.
 */
const price = { most: 99999.9999, range: '0.0000 and 99999.9999', tooLong: 11, digits: 5 };
const share = { most: 99.99, range: '0.00 and 99.99', tooLong: 6, digits: 2 };

/**
 * The order counts: errors are collected in it, so the first key of the result belongs to the
 * first wrong input.
 */
const rules: Rule[] = [
  { field: 'SpotPrice', name: 'Spot Price', ...price, aboveZero: true },
  { field: 'StrikePrice', name: 'Strike Price', ...price, aboveZero: true },
  {
    field: 'Volatility',
    name: 'Volatility',
    aboveZero: true,
    most: 999.99,
    range: '0.00 and 999.99',
    tooLong: 7,
    digits: 3,
  },
  { field: 'IntRate', name: 'Interest Rate', ...share, aboveZero: true },
  { field: 'Dividend', name: 'Dividend Yield', ...share },
  { field: 'Expiry', name: 'Days Until Expiration', most: 9999, range: '0 and 9999', tooLong: 5 },
  { field: 'MarketVal', name: 'Market Value', most: price.most, range: price.range, optional: true },
];

/**
 * Includes the market value, so a reset that goes through this list clears it too.
 */
export const optionInputs = rules.map(({ field }) => field);

type Inputs = Record<OptionInput, string>;

/** Cuts off what was typed too much. */
export function normalise(inputs: Inputs): void {
  for (const { field, tooLong, digits = Infinity } of rules) {
    const text = inputs[field];
    if (isUnread(text)) continue;
    // Just the exact length is cut: 12345.67890 has eleven characters and becomes 12345.6789,
    // while one of twelve is left to the range check. Without `tooLong` no length matches.
    inputs[field] = withWholeDigits(text.length === tooLong ? text.slice(0, -1) : text, digits);
  }
}

/** Days count whole. */
export const numberIn = (inputs: Inputs, field: OptionInput): number =>
  field === 'Expiry' ? Math.trunc(typedNumber(inputs[field])) : typedNumber(inputs[field]);

function errorOf(value: number, { name, most, range, aboveZero, optional }: Rule): string | undefined {
  // NaN fails both comparisons and so gets to the next check.
  if (value < 0 || value > most) return `Please enter ${name} between ${range}`;
  // An interest rate of 0 counts as missing, a dividend of 0 doesn't.
  const isMissing = Number.isNaN(value) ? !optional : aboveZero && value === 0;
  return isMissing ? `Please Enter Valid ${name}` : undefined;
}

/** What is wrong with each input that can't be used. */
export function errorsIn(inputs: Inputs): Partial<Inputs> {
  // Days have lost their fraction by now, so 9999.5 passes as 9999.
  const errors = rules.map((rule) => [rule.field, errorOf(numberIn(inputs, rule.field), rule)] as const);
  return Object.fromEntries(errors.filter(([, error]) => error));
}
