import { dayText, monthNames } from './dates';

/** A day of the local calendar as "2027-01-31", or "" for none. Earlier days are smaller texts. */
export type Day = string;

/** A limit that is left out limits nothing. */
export interface DayLimits {
  earliest?: Day;
  latest?: Day;
}

export const today = (): Day => dayText(new Date());

/** The local midnight that begins a day; none for a text that names no day. */
export function dateOfDay(day: Day): Date | undefined {
  const [, year, month, date] = /^(\d{4})-(\d\d)-(\d\d)$/.exec(day) ?? [];
  const midnight = new Date(Number(year), Number(month) - 1, Number(date));
  return dayText(midnight) === day ? midnight : undefined;
}

const monthOf = (text: string): string =>
  /\d/.test(text) ? text : String(monthNames.findIndex((name) => text.toUpperCase().startsWith(name)) + 1);

/**
 * The day that a text from outside begins with, as "31-Jan-2027", "31/01/2027" or "2027 1 31" do; "" where there is
 * none. Browsers differ in which of these they can read.
 */
export function readDay(text = ''): Day {
  const [first = '', month = '', last = ''] =
    /^\d+[-/ ]\w+[-/ ]\d+/.exec(text.trim())?.[0].split(/[-/ ]/) ?? [];
  const [year, date] = first.length === 4 ? [first, last] : [last, first];
  const day = [year, ...[monthOf(month), date].map((part) => part.padStart(2, '0'))].join('-');
  return dateOfDay(day) ? day : '';
}

/** The moment that a text from outside names, in milliseconds; `NaN` where it names none. */
export function readMoment(text = ''): number {
  // With a blank in place of the "T" it is no date to some browsers.
  return Date.parse(text.trim().replace(/^(\d{4}-\d\d-\d\d) (\d\d:[\d:.]+(?:Z|[-+]\d\d:\d\d)?)$/, '$1T$2'));
}

const parts: Record<string, (date: Date) => string> = {
  d: (date) => String(date.getDate()),
  dd: (date) => dayText(date).slice(8),
  mm: (date) => dayText(date).slice(5, 7),
  mmm: (date) => {
    const name = monthNames[date.getMonth()]!;
    return name.charAt(0) + name.slice(1).toLowerCase();
  },
  mmmm: (date) => date.toLocaleDateString('en', { month: 'long' }),
  yyyy: (date) => dayText(date).slice(0, 4),
};

/** Writes a day as a mask of "d", "dd", "mm" (01), "mmm" (Jan), "mmmm" (January) and "yyyy" says; "" for none. */
export function writeDay(day: Day, mask = 'dd mmm yyyy'): string {
  const date = dateOfDay(day);
  return date ? mask.replace(/dd?|m{2,4}|yyyy/g, (part) => parts[part]!(date)) : '';
}

/**
 * A text from outside with the day that it begins with written as everywhere else. It stays as it came where that can't
 * be read, or in two ways: "01/02/2027" is in February to some and in January to others.
 */
export const rewriteDay = (text = '', mask?: string): string =>
  text.replace(
    /^(\d{4}-\d\d-\d\d|\d\d?[- ][a-z]+[- ]\d{4})(?=$| )/i,
    (day) => writeDay(readDay(day), mask) || day,
  );

/** "14:22:10", in local time. */
export const writeTime = (date: Date): string => date.toTimeString().slice(0, 8);

export function withinLimits(day: Day, { earliest, latest }: DayLimits): Day {
  if (latest && day > latest) return latest;
  return earliest && day < earliest ? earliest : day;
}

function limitError(day: Day, { earliest, latest }: DayLimits): string | undefined {
  if (!day) return undefined;
  if (earliest && day < earliest) return `Choose ${writeDay(earliest)} or later`;
  return latest && day > latest ? `Choose ${writeDay(latest)} or earlier` : undefined;
}

/** What is wrong with the two ends of a range, to be said at each; nothing when it can be asked for. */
export function rangeErrors(
  from: Day,
  to: Day,
  limits: DayLimits = {},
): { from?: string; to?: string } | undefined {
  const isTurned = from && to && from > to;
  const errors = {
    from: limitError(from, limits) ?? (isTurned ? 'From Date should be less than To Date' : undefined),
    to: limitError(to, limits),
  };
  return errors.from || errors.to ? errors : undefined;
}

export function inDaysFrom(day: Day, days: number): Day {
  const date = dateOfDay(day)!;
  return dayText(new Date(date.getFullYear(), date.getMonth(), date.getDate() + days));
}

/** The first day of the month that lies so many months from a day's. */
export function inMonthsFrom(day: Day, months: number): Day {
  const date = dateOfDay(day)!;
  return dayText(new Date(date.getFullYear(), date.getMonth() + months, 1));
}

/** The weeks of a day's month, from Sunday to Saturday; "" stands for days of other months. */
export function weeksOfMonth(day: Day): Day[][] {
  const first = inMonthsFrom(day, 0);
  const length = dateOfDay(inDaysFrom(inMonthsFrom(day, 1), -1))!.getDate();
  const before = dateOfDay(first)!.getDay();
  return Array.from({ length: Math.ceil((before + length) / 7) }, (_, week) =>
    Array.from({ length: 7 }, (_, weekday) => {
      const date = week * 7 + weekday - before;
      return date < 0 || date >= length ? '' : inDaysFrom(first, date);
    }),
  );
}
