/*
 * Pins down how second counts from 1980 and the servers' text formats become dates and times. The
 * conversions run once per time zone, so a slip into the device's local time shows up as a
 * failure. The later tests cover server offsets, trade times, the 12-hour clock and month names.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { startWithFakeServices } from '@/testing/fakeServices';
import { WWTradingMethods } from '../WWTradingMethods';
import {
  ConvertToDate,
  ConvertToDateObj,
  ConvertToSeconds,
  ConvertToTime,
  FormatDisplayDate,
  getAlphaMonth,
  getNumericMonth,
} from './dates';

afterEach(() => void vi.unstubAllEnvs());

/** One zone that is ahead, one behind with summer time, and one that once skipped a whole day. */
describe.each(['Asia/Kolkata', 'America/New_York', 'Pacific/Apia'])('on a device in %s', (zone) => {
  // Blank counts as 0, a negative count runs back into 1979, and a fraction is cut off, not
  // rounded.
  it.each([
    [0, '1Jan1980', '01Jan1980 00:00:00'],
    ['', '1Jan1980', '01Jan1980 00:00:00'],
    [-1, '31Dec1979', '31Dec1979 23:59:59'],
    [86400 * 59, '29Feb1980', '29Feb1980 00:00:00'],
    ['1253178900', '17Sep2019', '17Sep2019 09:15:00'],
    [1252161005.9, '5Sep2019', '05Sep2019 14:30:05'],
    // 2:30 on the night when New York's clocks skip that hour.
    [1331605800, '13Mar2022', '13Mar2022 02:30:00'],
  ])('the count %s is %s', (count, day, moment) => {
    vi.stubEnv('TZ', zone);
    expect(ConvertToDate(count)).toBe(day);
    expect(ConvertToDate(count, 'ddmmmyyyy HH:MM:ss')).toBe(moment);
    // The last eight characters of the expected moment are its time of day.
    expect(ConvertToTime(count)).toBe(moment.slice(-8));
  });

  it('gives the same date on the clock of the device', () => {
    vi.stubEnv('TZ', zone);
    const date = ConvertToDateObj(1253178900);
    // Local getters on purpose, since the result is meant for the device's clock; month 8 is
    // September.
    expect([date.getFullYear(), date.getMonth(), date.getDate(), date.getHours(), date.getMinutes()]).toEqual(
      [2019, 8, 17, 9, 15],
    );
  });

  it('counts the seconds of a month/day/year', () => {
    vi.stubEnv('TZ', zone);
    expect(ConvertToSeconds('02/01/1980', '00:00:00')).toBe(31 * 86400);
    // One second before the baseline gives 1, as the distance has no sign.
    expect(ConvertToSeconds('12/31/1979', '23:59:59')).toBe(1);
    expect(ConvertToSeconds('1980-02-01', '00:00:00')).toBeNaN();
    // February 30 would roll into March, and the changed month gives it away.
    expect(ConvertToSeconds('02/30/2020', '00:00:00')).toBeNaN();
  });
});

it('shifts message times by the difference of the servers', () => {
  startWithFakeServices();
  const shifted = (time: string, difference: string) => {
    Global.User.ServerDiff = difference;
    return WWTradingMethods.AddQCDiffToQCTime(time);
  };
  expect(shifted('09:15:00', '')).toBe('09:15:00');
  // 86390 + 20 is 86410, which wraps to 10 seconds past midnight.
  expect(shifted('23:59:50', '20')).toBe('00:00:10');
  expect(shifted('00:00:10', '-20')).toBe('23:59:50');
  expect(shifted('', '0')).toBe('00:00:00');
});

it('puts the time of a trade before its date', () => {
  // A leading space leaves the date part empty, which gives an empty text.
  const texts = ['2019-09-17 091500', '2019-09-17 000000', '2019-09-17', ' 2019-09-17', '  '];
  expect(texts.map(WWTradingMethods.GetDateTimePart)).toEqual([
    '09:15:00 2019-09-17',
    '',
    '2019-09-17',
    '',
    undefined,
  ]);
});

it('writes index times on the 12-hour clock', () => {
  const services = startWithFakeServices();
  const pattern = /(\d{2})(\d{2})(\d{4}) (\d{2})(\d{2})(\d{2})/;
  const times = ['17092019 091500', '17092019 001500', '17092019 120000', 'soon'];
  expect(times.map((time) => FormatDisplayDate(time, pattern))).toEqual([
    '17 Sep 2019 09:15:00 AM',
    '17 Sep 2019 12:15:00 AM',
    '17 Sep 2019 12:00:00 PM',
    '',
  ]);
  // Only "soon" fails to match, so it alone is logged.
  expect(services.sent('LogError')).toHaveLength(1);
});

it('knows months by name and by number from 0', () => {
  // Names must be in capitals.
  expect(['SEP', 'Sep'].map(getNumericMonth)).toEqual(['08', '']);
  expect([8, 12].map(getAlphaMonth)).toEqual(['SEP', '']);
});
