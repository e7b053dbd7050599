import { monthNames } from '@/core/dates';
import { Global } from '@/core/Global';
import { logged } from '@/core/logFailures';

const fileTag = 'tr_TradingMethods';

/** Dates travel as whole seconds from here, on a calendar without time zones. */
export const sBaselineDate = '01/01/1980 00:00:00';
const baseline = Date.UTC(1980, 0, 1);

const twoDigits = (value: number) => String(value).padStart(2, '0');
const timeOf = (hours: number, minutes: number, seconds: number) =>
  [hours, minutes, seconds].map(twoDigits).join(':');
const shortMonth = (date: Date) => {
  const name = monthNames[date.getUTCMonth()]!;
  return name.charAt(0) + name.slice(1).toLowerCase();
};

/** The date of a count, in UTC fields so that no device's time zone or summer time enters. */
function dateOf(count: number | string): Date {
  const seconds = Math.trunc(Number(count));
  if (Number.isNaN(seconds)) throw new Error(`No date: ${count}`);
  return new Date(baseline + seconds * 1000);
}

const maskParts: Record<string, (date: Date) => string> = {
  dd: (date) => twoDigits(date.getUTCDate()),
  mmm: shortMonth,
  yyyy: (date) => String(date.getUTCFullYear()),
  HH: (date) => twoDigits(date.getUTCHours()),
  MM: (date) => twoDigits(date.getUTCMinutes()),
  ss: (date) => twoDigits(date.getUTCSeconds()),
};

const written = (date: Date, mask: string) =>
  mask.replace(/dd|mmm|yyyy|HH|MM|ss/g, (part) => maskParts[part]!(date));

/** A date such as "5Sep2019", or as a mask of "dd", "mmm", "yyyy", "HH", "MM" and "ss" writes it. */
export const ConvertToDate = logged(
  (count: number | string, mask?: string): string => {
    const date = dateOf(count);
    return mask ? written(date, mask) : date.getUTCDate() + written(date, 'mmmyyyy');
  },
  'ConvertToDate',
  fileTag,
  '',
);

export function GetFormattedDate(count: number | string): string {
  return ConvertToDate(count, 'ddmmmyyyy');
}

export const ConvertToTime = logged(
  (count: number | string): string => {
    const date = dateOf(count);
    return timeOf(date.getUTCHours(), date.getUTCMinutes(), date.getUTCSeconds());
  },
  'ConvertToTime',
  fileTag,
  '',
);

/** The date and time of day that a moment has in UTC, on the device's clock. */
export function onDeviceClock(date: Date): Date {
  return new Date(
    date.getUTCFullYear(),
    date.getUTCMonth(),
    date.getUTCDate(),
    date.getUTCHours(),
    date.getUTCMinutes(),
    date.getUTCSeconds(),
  );
}

export function ConvertToDateObj(count: number | string): Date {
  return onDeviceClock(dateOf(count));
}

/** The count of a date written as month/day/year and a time; not a number when they can't be read. */
export function ConvertToSeconds(date: string, time: string): number {
  const match = /^(\d+)\/(\d+)\/(\d{4}) (\d+):(\d+):(\d+)$/.exec(`${date.trim()} ${time.trim()}`);
  if (!match) return NaN;
  const [month, day, year, hours, minutes, seconds] = match.slice(1).map(Number);
  const moment = new Date(Date.UTC(year!, month! - 1, day, hours, minutes, seconds));
  // A day or month that doesn't exist would run on into the next.
  if (moment.getUTCMonth() !== month! - 1) return NaN;
  return Math.abs(moment.getTime() - baseline) / 1000;
}

export function GetCurrentTime(): string {
  const now = new Date();
  return timeOf(now.getHours(), now.getMinutes(), now.getSeconds());
}

const secondsOfDay = 24 * 60 * 60;

/** Shifts a server's time of day by its difference to the broker's clock. */
export function AddQCDiffToQCTime(time: string): string {
  const seconds = time.split(':').reduce((sum, part) => sum * 60 + (Number(part) || 0), 0);
  const total = Math.trunc(seconds + (Number(Global.User.ServerDiff) || 0));
  const shifted = ((total % secondsOfDay) + secondsOfDay) % secondsOfDay;
  return timeOf(Math.floor(shifted / 3600), Math.floor(shifted / 60) % 60, shifted % 60);
}

/** Turns "2019-09-17 091500" into "09:15:00 2019-09-17"; midnight means that there was no trade. */
export function GetDateTimePart(text: string): string | undefined {
  if (text.trim() === '') return undefined;
  const [date, time, ...more] = text.split(' ');
  if (time === undefined) return text;
  if (!date || more.length > 0 || !Number(time)) return '';
  return `${time.slice(0, 2)}:${time.slice(2, 4)}:${time.slice(4, 6)} ${date}`;
}

/** `pattern` finds day, month, year, hour, minute and second, in this order. */
export const FormatDisplayDate = logged(
  (text: string, pattern: RegExp): string => {
    const match = text.match(pattern);
    if (!match) throw new Error(`No date and time: ${text}`);
    const [day, month, year, hours, minutes, seconds] = match.slice(1).map(Number);
    const date = new Date(Date.UTC(year!, month! - 1, day, hours, minutes, seconds));
    const hour = date.getUTCHours();
    const time = timeOf(hour % 12 || 12, date.getUTCMinutes(), date.getUTCSeconds());
    return `${written(date, 'dd mmm yyyy')} ${time} ${hour < 12 ? 'AM' : 'PM'}`;
  },
  'FormatDisplayDate',
  fileTag,
  '',
);

/** "SEP" gives "08"; any other text than the twelve names gives none. */
export function getNumericMonth(name: string): string {
  const month = (monthNames as readonly string[]).indexOf(name);
  return month < 0 ? '' : twoDigits(month);
}

export function getAlphaMonth(month: number): string {
  return monthNames[month] ?? '';
}
