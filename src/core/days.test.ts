/*
 * Fixes how days are read, written, counted and limited when they travel as texts such as
 * "2027-01-31". Reading is lenient about form but strict about the calendar, and a day that
 * doesn't exist becomes "". Because these texts sort in calendar order, limits and ranges can be
 * compared directly.
 */
import { expect, it } from 'vitest';
import {
  dateOfDay,
  inDaysFrom,
  inMonthsFrom,
  rangeErrors,
  readDay,
  rewriteDay,
  weeksOfMonth,
  withinLimits,
  writeDay,
} from './days';

// 30 February would roll over to 2 March; the date written back then differs from the input, so
// nothing is written.
it.each([
  ['2027-02-01', undefined, '01 Feb 2027'],
  ['2027-02-01', 'dd/mm/yyyy', '01/02/2027'],
  ['2027-02-01', 'dd-mmm-yyyy', '01-Feb-2027'],
  ['2027-02-01', 'dd-mmmm-yyyy', '01-February-2027'],
  ['2027-02-30', undefined, ''],
  ['', undefined, ''],
])('writes %j by the mask %s as %j', (day, mask, written) => expect(writeDay(day, mask)).toBe(written));

// Four characters in front mark the year, otherwise it stands last. An unknown month becomes "00",
// which fails the same calendar check as 30 February.
it.each([
  ['07-Jan-2027', '2027-01-07'],
  ['2027 1 3', '2027-01-03'],
  ['31/12/2026 10:30:00', '2026-12-31'],
  ['2027-02-28T00:00:00', '2027-02-28'],
  ['30-Feb-2027', ''],
  ['07-Foo-2027', ''],
  ['-', ''],
  [undefined, ''],
])('reads %j as %j', (text, day) => expect(readDay(text)).toBe(day));

// Slashes are left alone because day and month could be swapped. A "T" behind the day also
// prevents rewriting, since only a blank or the end may follow.
it.each([
  ['08-FEB-2027', '08 Feb 2027'],
  ['7-Jan-2027 10:22:33', '07 Jan 2027 10:22:33'],
  ['2027-01-31 10:22:33', '31 Jan 2027 10:22:33'],
  ['01/02/2027', '01/02/2027'],
  ['30-Feb-2027', '30-Feb-2027'],
  ['2027-01-31T00:00:00', '2027-01-31T00:00:00'],
  ['28 Foo 2027', '28 Foo 2027'],
  ['--', '--'],
  [undefined, ''],
])('writes the day that %j begins with: %j', (text, written) => expect(rewriteDay(text)).toBe(written));

it('counts in calendar days, whatever the clocks do', () => {
  expect(inDaysFrom('2027-03-13', 2)).toBe('2027-03-15');
  expect(inDaysFrom('2028-03-01', -1)).toBe('2028-02-29');
  // Counting starts from the first of the month; keeping the 31st would overflow February into
  // March.
  expect(inMonthsFrom('2027-12-31', 2)).toBe('2028-02-01');
  expect(dateOfDay('2027-01-31')).toEqual(new Date(2027, 0, 31));
  expect(withinLimits('2027-01-31', { latest: '2027-01-21' })).toBe('2027-01-21');
});

it('lays a month out in weeks from Sunday', () => {
  const weeks = weeksOfMonth('2027-01-21');
  // 1 January 2027 is a Friday, so five blanks precede it: 5 + 31 = 36 cells need six weeks.
  // `filter(Boolean)` drops the blanks.
  expect(weeks.map((week) => week.filter(Boolean).length)).toEqual([2, 7, 7, 7, 7, 1]);
  expect([weeks[0]![5], weeks[5]![0]]).toEqual(['2027-01-01', '2027-01-31']);
});

/**
 * Both limits are themselves allowed, and so is a range of one day. A turned range is reported at
 * its start only; `toEqual` ignores the undefined `to` in that result.
 */
const limits = { earliest: '2026-04-01', latest: '2027-01-21' };
it.each([
  ['2026-04-01', '2027-01-21', undefined],
  ['2027-01-21', '2027-01-21', undefined],
  ['2027-01-21', '2027-01-20', { from: 'From Date should be less than To Date' }],
  ['2026-03-31', '2027-01-22', { from: 'Choose 01 Apr 2026 or later', to: 'Choose 21 Jan 2027 or earlier' }],
])('of the range from %s to %s says %o', (from, to, errors) =>
  expect(rangeErrors(from, to, limits)).toEqual(errors),
);
