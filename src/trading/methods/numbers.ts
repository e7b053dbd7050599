import { fixedDecimals, numberOf } from '@/core/numbers';

/** Digits in Indian groups: 12,34,567.89. What is no number reads empty. */
export function FormatNumber(num: number, decCnt: number): string {
  return Number.isNaN(num) ? '' : groupDigits(fixedDecimals(num, decCnt));
}

/** The same with the decimals that the number has as it is written. */
export function groupDigits(written: number | string): string {
  const [whole = '', decimals] = String(written).split('.');
  const grouped = whole.replace(/\B(?=(\d\d)+\d$)/g, ',');
  return decimals === undefined ? grouped : `${grouped}.${decimals}`;
}

const signs: Record<string, string | undefined> = { '-1': '−', '1': '+' };

/** Of what is below zero, above it, or neither: a minus as long as a plus, a plus, or nothing. */
export const signOf = (value: number | string): string => signs[Math.sign(numberOf(value))] ?? '';

/** A gain or loss as it is read: "+2,220.00". One in brackets and what is no number keep their form. */
export function signed(amount: number | string, currency = ''): string {
  if (Number.isNaN(Number.parseFloat(String(amount)))) return groupDigits(amount);
  return signOf(amount) + currency + groupDigits(String(amount).replace(/^[-+]/, ''));
}

const formatDecimals: Record<string, number> = { F2: 2, F4: 4 };

/** Goes to the next whole step towards zero. */
export function RoundDown(value: number, step: number, format?: string): number {
  return toStep(value, step, format, Math.trunc);
}

/** Goes up to the next whole step; a value on a step stays. */
export function RoundUp(value: number, step: number, format?: string): number {
  return toStep(value, step, format, Math.ceil);
}

function toStep(value: number, step: number, format = '', round: (steps: number) => number): number {
  const steps = round(withoutNoise(value / step));
  return Number(fixedDecimals(steps * step, formatDecimals[format] ?? 0));
}

/** 0.3 / 0.1 is 3, not 2.9999999999999996. */
const withoutNoise = (value: number) => Number(value.toPrecision(14));

export function RoundNearestPriceTick(dblValue: number, dblPriceTick: number): number {
  const ticksInRupee = 1 / dblPriceTick;
  return Math.round(withoutNoise(dblValue * ticksInRupee)) / ticksInRupee;
}

/** "12.5" as "12.50 %". */
export function FormatToPercentage(text: string): string {
  const value = Number.parseFloat(text);
  return Number.isNaN(value) ? '' : `${fixedDecimals(value, 2)} %`;
}

/** Amounts below zero stand in brackets, as in accounts. */
export function FormatNegativeValues(amount: string): string {
  const value = Number.parseFloat(amount);
  return value < 0 ? `(${fixedDecimals(-value, 2)})` : amount;
}

export function CheckNonBlankNonZero(text: string | undefined): boolean {
  return Boolean(text) && text !== '0';
}
