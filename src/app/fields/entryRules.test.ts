/*
 * Runs the entry rules through `acceptEntry` the way a field does, one entry at a time. A field is
 * written as a string with "|" for the caret, both before and after. `enter` carries text and
 * caret from one entry to the next, so a typed row tests the state after every key, while a pasted
 * row arrives as a single entry.
 */
import { describe, expect, it } from 'vitest';
import { acceptEntry, type EntryRule } from './enteredText';
import { atMost, digitsAndPoints, digitsOnly, plainNumber, upperCase } from './entryRules';

/** Enters texts one after another where "|" stands, as a keyboard or a paste does. */
function enter(rule: EntryRule, field: string, ...entries: string[]): string {
  // The bar's index is the caret itself, since only the text before it counts: "12.|34" gives
  // caret 3 and text "12.34".
  let caret = field.indexOf('|');
  let text = field.replace('|', '');
  for (const entry of entries) {
    // This is what the field would hold if nothing were refused. Typing 9 into "12.|34" makes
    // "12.934", whose three decimals are too many, so text and caret must come back as they were.
    const after = text.slice(0, caret) + entry + text.slice(caret);
    ({ text, caret } = acceptEntry(text, { text: after, caret: caret + entry.length }, rule));
  }
  return `${text.slice(0, caret)}|${text.slice(caret)}`;
}

const typed = (text: string) => [...text];
const price = plainNumber({ decimals: 2 });
/**
 * With no decimals even a bare point is too much: "10." splits into "10" and an empty fraction,
 * which still counts as one.
 */
const quantity = plainNumber({ decimals: 0 });
const change = plainNumber({ decimals: 2, allowNegative: true });
const wholeChange = plainNumber({ decimals: 0, allowNegative: true });
const fiveAndTwo = plainNumber({ integerDigits: 5, decimals: 2 });

describe('a field', () => {
  // Each row holds a name, the rule, the field before, the entries and the field after.
  it.each([
    ['digits', digitsOnly, '|', typed('9a8-0.1 '), '9801|'],
    ['digits pasted with blanks and a country code', digitsOnly, '|', ['+91 98000 00001'], '919800000001|'],
    ['digits and points', digitsAndPoints, '|', typed('1,2.3.4'), '12.3.4|'],
    ['capitals', upperCase, 'AB|', typed('c1d'), 'ABC1D|'],
    ['12 characters', atMost(12), '|', typed('ABCDEFGHIJKLM'), 'ABCDEFGHIJKL|'],
    ['12 characters, pasted in the middle', atMost(12), 'ABCDE|FGHIJ', ['12345'], 'ABCDE12|FGHIJ'],
    ['no limit when it is no number', atMost(Number('x')), '|', ['ABCDEFGHIJKLMNOP'], 'ABCDEFGHIJKLMNOP|'],

    ['a price: a second point and a third decimal are refused', price, '|', typed('12..345.6'), '12.34|'],
    ['a price: what stands is kept when one types before it', price, '12.|34', ['9'], '12.|34'],
    ['a price: no second point before the first', price, '1|234.56', ['.'], '1|234.56'],
    ['a price, pasted with grouping and sign', price, '|', ['₹ 1,24,500.755'], '124500.75|'],
    ['a quantity: a point is refused', quantity, '10|', typed('.0'), '100|'],
    ['a quantity, pasted with decimals, is not multiplied', quantity, '|', ['1,240.00'], '1240|'],
    ['a change: the minus stands first and once', change, '|', typed('--4-2.50'), '-42.50|'],
    ['a change without decimals keeps its minus', wholeChange, '|', typed('-4.2'), '-42|'],
    ['a change: a minus may be put before a number', change, '|42', ['-'], '-|42'],
    ['no limit of decimals', plainNumber({}), '|', typed('1.23456'), '1.23456|'],

    ['5 digits and 2 decimals: a sixth digit', fiveAndTwo, '12345|', ['6'], '12345|'],
    ['5 digits and 2 decimals: a point at the end', fiveAndTwo, '12345|', ['.'], '12345.|'],
    ['5 digits and 2 decimals: a point that leaves three', fiveAndTwo, '12|345', ['.'], '12|345'],
    ['5 digits and 2 decimals: full before the point', fiveAndTwo, '1|2345.67', ['9'], '1|2345.67'],
  ])('%s', (_name, rule, field, entries, expected) => {
    expect(enter(rule, field, ...entries)).toBe(expected);
  });

  it('can be shortened at any length', () => {
    // The seven characters left still exceed the limit of 3, yet the deletion must pass, or a text
    // that is already too long could not be corrected.
    const accepted = acceptEntry('ABCDEFGH', { text: 'ABCDEFG', caret: 7 }, atMost(3));
    expect(accepted).toEqual({ text: 'ABCDEFG', caret: 7 });
  });
});
