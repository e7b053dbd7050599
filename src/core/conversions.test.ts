/*
 * Pins down how numbers, captions, dates, tagged records and client rights are converted or
 * decided, mostly through tables of input and expected result. The conversions are called directly
 * and need no preparation. The rights read shared state in Global, so that group rebuilds it
 * before each case and then adds what the case needs.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_ExchManager } from '@/trading/fn_ExchManager';
import { CalculateDays, ChangeDateFormat, CompareDate, GetDaysDiffInDates } from './dates';
import { fn_HashTable } from './fn_HashTable';
import { Global } from './Global';
import { fixedDecimals, roundHalfAway } from './numbers';
import { IsAllowedClientFacility, isLoginAllowed } from './permissions';
import { readTagValues, tagValues } from './records';
import { openDialogs } from './services/dialogs';
import { DecDigits, FormatValue, inWords } from './texts';

// 0.125 is exact in binary, a true half, and goes away from zero. 1.005 is stored slightly below
// its written value, so it gives 1.00. A negative that rounds to nothing loses its sign.
it.each([
  [0.125, 2, '0.13'],
  [-0.125, 2, '-0.13'],
  [1.005, 2, '1.00'],
  [-0.001, 2, '0.00'],
  [2.5, 0, '3'],
])('%d with %d decimals reads %s', (value, decimals, text) => {
  expect(fixedDecimals(value, decimals)).toBe(text);
});

it('rounds halves away from zero', () => {
  // `toEqual` tells 0 from -0, so -0.2 has to come back as plain 0.
  expect([2.5, -2.5, 2.4, -0.2].map(roundHalfAway)).toEqual([3, -3, 2, 0]);
});

it('formats what begins like a number', () => {
  // Text after the number is ignored, an absent value counts as 0, and a text without a number
  // yields the text "NaN" instead of an error.
  expect(['', '12.345 Cr', undefined, 'none'].map((value) => FormatValue(value, 2))).toEqual([
    '0.00',
    '12.35',
    '0.00',
    'NaN',
  ]);
  // '12.50' fails a limit of one decimal although its value equals 12.5: the digits as typed
  // matter.
  expect([DecDigits('12.50', 1), DecDigits('12', 0)]).toEqual([false, true]);
});

// Only captions in capitals are rewritten, and "AMO" keeps its capitals; mixed case passes
// unchanged.
it.each([
  ['BRACKET ORDER', 'Bracket order'],
  ['AMO MARGIN', 'AMO margin'],
  ['Day Trade', 'Day Trade'],
])('writes the caption %s as %s', (caption, written) => expect(inWords(caption)).toBe(written));

describe('dates', () => {
  // The parts are compared as numbers, so a missing leading zero does no harm. With slashes the
  // answer is false, even though 5 March does come before 6 March.
  it.each([
    ['5-3-2024', '<', '06-03-2024', true],
    ['5-3-2024', '==', '05-03-2024', true],
    ['5/3/2024', '<', '06-03-2024', false],
  ])('%s %s %s is %s', (first, operator, second, expected) => {
    expect(CompareDate(first, operator, second)).toBe(expected);
  });

  it('counts calendar days, whatever the time of day and the order', () => {
    // Months count from 0, so these are 30 March and 1 April. Barely more than 24 hours lie
    // between them, yet two midnights are crossed, which makes 2.
    const [late, early] = [new Date(2024, 2, 30, 23, 59), new Date(2024, 3, 1, 0, 1)];
    expect([CalculateDays(late, early), CalculateDays(early, late)]).toEqual([2, 2]);
  });

  // At 10:00 on the expiry day the difference is -10/24, which rounds up to -0; `toBe` would
  // reject that, so the function has to return plain 0. A day earlier, 14/24 rounds up to 1.
  it.each([
    [new Date(2018, 7, 30, 10), 0],
    [new Date(2018, 7, 29, 10), 1],
    [new Date(2018, 7, 31, 0), -1],
  ])('from %s to the expiry 30AUG2018 it is %d days', (reference, days) => {
    expect(GetDaysDiffInDates('30AUG2018', reference)).toBe(days);
  });

  it('reads month and year out of field names', () => {
    // Behind the prefix, the last two digits are the month and the rest is the year: "201903"
    // splits into "2019" and "03".
    expect(ChangeDateFormat(['Year201903', 'Name'], 'Year')).toEqual([
      { DateId: 'Year201903', Date: 'MAR 2019' },
    ]);
  });
});

describe('records', () => {
  it('keeps a value from adding a field or cutting the request', () => {
    // "|" separates fields, so it is dropped from a value, as is "/". The "=" may stay, since
    // reading splits a field at its first one only.
    const text = tagValues([
      [31, 'A|4=stolen/x'],
      [7, undefined],
    ]);
    expect(text).toBe('31=A4=stolenx|7=');
  });

  it('reads the whole value behind the first "="', () => {
    // A field without "=" reads as empty text, while an empty piece and one without a name are
    // left out.
    expect(readTagValues('A=1|B=x=y|C||=z')).toEqual({ A: '1', B: 'x=y', C: '' });
  });
});

describe('rights', () => {
  beforeEach(() => {
    startWithFakeServices();
    Global.ExchManager = new fn_ExchManager();
    Global.ExchManager.ExchangeAllowed.Add(2, 'ON');
    Global.User.ClientfacilityDic = new fn_HashTable();
  });

  // Without a segment, nBitValue alone decides. With one, '1' limits the client to the segments in
  // the mask: 3 contains 2, but 1 does not. '0' sets no such limit. Segment 8 is refused even
  // without a record, because only 2 was added to ExchangeAllowed.
  it.each([
    [undefined, undefined, true],
    [{ nBitValue: 0, nAllowedSegment: '' }, undefined, false],
    [{ nBitValue: '1', nAllowedSegment: 3 }, 2, true],
    [{ nBitValue: '1', nAllowedSegment: '1' }, 2, false],
    [{ nBitValue: '1', nAllowedSegment: '' }, '2', false],
    [{ nBitValue: '0', nAllowedSegment: '' }, 2, true],
    [undefined, 8, false],
  ])('a facility record %j allows segment %s: %s', (record, segment, allowed) => {
    if (record) Global.User.ClientfacilityDic!.Add('MOBILE', { Type: 'MOBILE', ...record });
    expect(IsAllowedClientFacility('MOBILE', segment)).toBe(allowed);
  });

  it('refuses orders where none can be placed, and says so', async () => {
    Global.ExchManager!.LoginAllowed.Add(3, 'OFF');
    const asked = [1, '1', 3, 6, '6', '', 'NSE', undefined].map(isLoginAllowed);
    expect(asked).toEqual([true, true, false, false, false, false, false, false]);
    // One dialog for each of the six refusals; the two permitted segments open none.
    expect(openDialogs).toHaveLength(6);
    // Looping over a copy keeps a dialog from being skipped if closing one shortens the list.
    openDialogs.slice().forEach((dialog) => dialog.close());
    await settled();
  });
});
