/*
 * Pins the codes, captions and number formats of alerts. The codes are array positions in the
 * tested module, so a caption moved or inserted there shows up here as a changed number or text.
 * Segment ids are given bare, some normal and some mapped.
 */
import { expect, it } from 'vitest';
import {
  FormAlertCondition,
  GetAlertParamString,
  GetAlertParamValue,
  GetMessageModes,
  GetOperatorString,
  GetOperatorValue,
  GetSelectedMsgMode,
  ReturnFromattedUseValue,
  SetAlertString,
} from './alertConditions';

it('converts parameters and operators both ways', () => {
  // The round trip also proves the captions distinct: of two equal ones `indexOf` would find only
  // the first, and the later code would not come back.
  for (let code = 0; code <= 24; code++) {
    expect(GetAlertParamValue(GetAlertParamString(code))).toBe(code);
  }
  expect([GetAlertParamString(11), GetAlertParamString(25)]).toEqual(['Open Interest % Change', '0']);
  // Captions match by exact case, so "volume" is unknown and falls back to 0.
  expect(['volume', 'Volume'].map(GetAlertParamValue)).toEqual([0, 6]);
  expect(['>=', '<=', '>', '<', '=', '=>'].map(GetOperatorValue)).toEqual([0, 1, 2, 3, 4, 0]);
  expect([4, 5].map(GetOperatorString)).toEqual(['=', '']);
});

it('tells what may be compared with what', () => {
  const text = SetAlertString();
  const records = text.split('|');
  expect(text).toHaveLength(994);
  expect(records).toHaveLength(12);
  expect(records.flatMap((record) => record.split(':')[1]!.split('$'))).toHaveLength(60);
  expect(records[3]).toBe('Last Traded Quantity:Previous Volume$Use Value');
  // The colon ties the search to the first part of a record; a bare "Value" would already match
  // "Use Value" in record 0.
  const found = (caption: string) => records.findIndex((record) => record.includes(`${caption}:`));
  expect(['% Change', 'Open Interest', 'Value'].map(found)).toEqual([8, 10, 7]);
});

it.each([
  ['0', '0', '24', '1234.5', 1, 'Last Traded Price >= 1234.50'],
  ['1', '1', '24', '82.5', 13, 'Bid Price <= 82.5000'],
  ['2', '1', '24', '82.505', 16, 'Offer Price <= 82.505'],
  ['6', '2', '24', '1500.00', 1, 'Volume > 1500'],
  ['9', '3', '12', '', 1, 'Average Traded Price < Previous Close'],
  ['8', '4', '24', '5', 2, '% Change = 5.00'],
  ['12', '0', '24', '5', 1, 'Previous Close >= '],
])('words the condition %s %s %s %s in segment %s', (first, operator, second, value, segment, condition) => {
  expect(FormAlertCondition(first, operator, second, value, segment)).toBe(condition);
});

it('adds up the chosen modes', () => {
  // "Balloon" has a bit but is not on offer, so it is added to reach all five modes, 62. An
  // unknown name adds nothing.
  const choices = [['MessageBox', 'SMS'], [...GetMessageModes(), 'Balloon'], ['Pigeon'], undefined];
  expect(choices.map((modes) => GetSelectedMsgMode(modes))).toEqual([12, 62, 0, 0]);
});

it.each([
  [0, 1024, '82.5', '100', '82.5000'],
  [0, 13, '82.5', '100', '82.5000'],
  [9, 4096, '82.5', '10000', '82.5000'],
  [1, 16, '82.5', undefined, '82.50'],
  [2, 8, '82.505', '100', '82.50'],
  [6, 1, '1500.00', '100', '1500.00'],
  [8, 1, '5', '100', '5.00'],
  [12, 1, '5', '100', ''],
])('the value of parameter %s in segment %s: %s', (parameter, segment, typed, locator, text) => {
  expect(ReturnFromattedUseValue(parameter, segment, typed, locator)).toBe(text);
});
