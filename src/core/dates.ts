import { logged } from './logFailures';

const day = 24 * 60 * 60 * 1000;

export const monthNames = [
  'JAN',
  'FEB',
  'MAR',
  'APR',
  'MAY',
  'JUN',
  'JUL',
  'AUG',
  'SEP',
  'OCT',
  'NOV',
  'DEC',
] as const;

const comparisons: Record<string, (first: number, second: number) => boolean> = {
  '>': (first, second) => first > second,
  '<': (first, second) => first < second,
  '>=': (first, second) => first >= second,
  '<=': (first, second) => first <= second,
  '==': (first, second) => first === second,
};

/** Compares two dates written as day-month-year; false when either is written otherwise. */
export function CompareDate(first: string, operator: string, second: string): boolean {
  const [one, other] = [first, second].map((text) => {
    const [, date, month, year] = /^(\d+)-(\d+)-(\d+)$/.exec(text) ?? [];
    return year ? new Date(Number(year), Number(month) - 1, Number(date)).getTime() : NaN;
  });
  if (Number.isNaN(one) || Number.isNaN(other)) return false;
  return comparisons[operator]?.(one!, other!) ?? false;
}

export function Check_N_AppendZero(value: number | string): number | string {
  return Number(value) < 10 ? `0${value}` : value;
}

/** A local date as "2027-01-31". */
export const dayText = (date: Date): string =>
  [date.getFullYear(), Check_N_AppendZero(date.getMonth() + 1), Check_N_AppendZero(date.getDate())].join('-');

/** Whole days between two local calendar dates, whatever their order and time of day. */
export function CalculateDays(start: Date, end: Date): number {
  const midnight = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime();
  return Math.abs(Math.round((midnight(end) - midnight(start)) / day));
}

/** The local midnight that begins an expiry such as "30AUG2018"; none for any other text. */
export function expiryDate(expiry: string): Date | undefined {
  const month = monthNames.indexOf(expiry.slice(2, 5) as (typeof monthNames)[number]);
  const date = new Date(Number(expiry.slice(5, 9)), month, Number(expiry.slice(0, 2)));
  return month < 0 || Number.isNaN(date.getTime()) ? undefined : date;
}

/** Days from a moment to the midnight that begins an expiry such as "30AUG2018", rounded up; `NaN` for any other text. */
export const GetDaysDiffInDates = logged(
  (expiry: string, reference: Date): number => {
    const midnight = expiryDate(expiry);
    if (!midnight) throw new Error(`No expiry date: ${expiry}`);
    // Adding 0 keeps "-0" from reaching a text.
    return Math.ceil((midnight.getTime() - reference.getTime()) / day) + 0;
  },
  'GetDaysDiffInDates',
  'tr_rpt_NetPosition',
  NaN,
);

/** Calendar days from today to a date, below 0 once it has passed. */
export const daysUntil = (date: Date, today: Date): number =>
  CalculateDays(today, date) * (date < today ? -1 : 1) + 0;

/** The same for an expiry such as "30AUG2018"; none if it is no date. */
export function daysUntilExpiry(expiry: string, today: Date): number | undefined {
  const date = expiryDate(expiry);
  return date && daysUntil(date, today);
}

export function GetMonthFormat(month: string): string {
  return /^(0[1-9]|1[0-2])$/.test(month) ? monthNames[Number(month) - 1]! : month;
}

/** Turns keys such as "Year201903" into dates such as "MAR 2019"; keys without the prefix are skipped. */
export function ChangeDateFormat(keys: string[], prefix: string): { DateId: string; Date: string }[] {
  return keys
    .filter((key) => key.startsWith(prefix))
    .map((key) => {
      const date = key.slice(prefix.length);
      return { DateId: key, Date: `${GetMonthFormat(date.slice(-2))} ${date.slice(0, -2)}` };
    });
}
