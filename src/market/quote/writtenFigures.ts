import { numberOf } from '@/core/numbers';
import { FormatDisplayDate } from '@/trading/methods/dates';
import { groupDigits } from '@/trading/methods/numbers';

/** A large number as it is read best: "1.23 Cr", "4.50 L", or itself. */
export function NumbertoString(value: number | string | undefined): string {
  if (value === undefined || value === '') return '';
  const number = numberOf(value);
  const size = Math.abs(number);
  if (size >= 1e7) return `${groupDigits((number / 1e7).toFixed(2))} Cr`;
  return size >= 1e5 ? `${(number / 1e5).toFixed(2)} L` : groupDigits(value);
}

const timeFirst = /(\d{2}):(\d{2}):(\d{2}) (\d{4})-(\d{2})-(\d{2})/;
const dayFirst = /(\d{2}) (\d{2}) (\d{4}) (\d{2}) (\d{2}) (\d{2})/;

/** Turns "15:21:54 2016-04-02" into "02 Apr 2016 03:21:54 PM"; nothing for another text. */
export const shownMoment = (text = ''): string =>
  timeFirst.test(text) ? FormatDisplayDate(text.replace(timeFirst, '$6 $5 $4 $1 $2 $3'), dayFirst) : '';

/** The time of the same, without its day. */
export const shownHour = (text = ''): string => shownMoment(text).split(' ')[3] ?? '';
