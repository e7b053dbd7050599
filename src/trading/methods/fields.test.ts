/*
 * Checks the reading of tagged texts, where "|" ends a field, "$" parts a record and "=" stands
 * between tag and value. Single lookups run through both WWTradingMethods and the fields module,
 * which must agree except on names with blanks inside.
 */
import { expect, it } from 'vitest';
import { WWTradingMethods } from '../WWTradingMethods';
import { FindValue } from './fields';

it.each([
  ['64=209|1=1|7=22', 64, '209'],
  ['64=209|1=1|7=22', 4, ''],
  ['164=1|640=2|64=3', 64, '3'],
  ['1=2| 7 = 22 |', 7, '22 '],
  ['7=|7=5', 7, ''],
  ['Param1=5|1=2', 1, '2'],
  ['5=a 7=b|7=c', 7, 'c'],
  ['36=1|7=22$31=A=B', 31, 'A=B'],
  ['Param1=5', 'Param1', '5'],
  ['', 7, ''],
  [undefined, 7, ''],
])('in "%s" field %s is "%s"', (message, tag, value) => {
  expect(WWTradingMethods.FindValue(message, tag)).toBe(value);
  expect(FindValue(message, ` ${tag} `)).toBe(value);
});

it('finds names with blanks for the screens only', () => {
  expect(FindValue('1=2|Modes Allowed=3', 'Modes Allowed')).toBe('3');
  expect(WWTradingMethods.FindValue('1=2|Modes Allowed=3', 'Modes Allowed')).toBe('');
});

it('tells an empty field from one without value and from none', () => {
  // Field 9 comes twice and the later one, without "=", wins: its key exists but its value is
  // undefined. Field 5 ends at its second "=", which leaves "a".
  const fields = WWTradingMethods.LookUp('64=209|5=a=b|7|8=|9=1|9');
  expect(['64', '5', '8'].map((tag) => fields.getItem(tag))).toEqual(['209', 'a', '']);
  expect(['7', '9', '6'].map((tag) => fields.ContainsKey(tag))).toEqual([true, true, false]);
  expect([fields.getItem('7'), fields.getItem('9')]).toEqual([undefined, undefined]);
  expect(WWTradingMethods.LookUp(undefined).Count()).toBe(0);
  expect(WWTradingMethods.RecordDelimitLookUp('7=22$31=ABC').getItem('31')).toBe('ABC');
});

it('cleans texts of the server', () => {
  expect(['a|b|', 'a|b||', 'a|b'].map(WWTradingMethods.RemoveFieldDelimiter)).toEqual(['a|b', 'a|b|', 'a|b']);
  // The name is cut before "@^" becomes "=". The other way round, "x@^1" would turn into "x=1" and
  // lose its "x".
  expect(['19=Price@^0', 'x@^1'].map(WWTradingMethods.GetErrorMessage)).toEqual(['Price=0', 'x=1']);
  expect([' 12 3 ', 64].map(WWTradingMethods.Trim)).toEqual(['123', '64']);
});
