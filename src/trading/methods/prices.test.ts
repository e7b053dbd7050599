/*
 * Checks the conversions between whole-number prices and rupees, and how many decimals a price
 * shows. Both depend on the segment and the decimal locator, and screens, books and the channel
 * follow rules that differ for some segments.
 */
import { describe, expect, it } from 'vitest';
import { WWTradingMethods } from '../WWTradingMethods';
import { ConvertToRe } from './prices';
import { GetPriceFormatter, GetPriceFormatterWithDLAndMksSegID } from './priceDecimals';

/**
 * The expected strings below hold one digit for each locator, in this order: '422442' means 4
 * decimals for '0', 2 for '100' and so on, ending with the empty locator.
 */
const locators = ['0', '100', '1000', '10000', '10000000', ''];

describe('decimals by segment and locator', () => {
  const currency = [11, 12, 13, 14, 38, 39, 1024, 1025, 2048, 2049, 268435456, 268435457];
  it.each([
    { ids: currency, screen: '422442', book: '422442', wire: '422442' },
    { ids: [16], screen: '222442', book: '222442', wire: '222442' },
    { ids: [8388608], screen: '222442', book: '222222', wire: '222442' },
    { ids: [262144, 262145], screen: '223422', book: '223422', wire: '223422' },
    { ids: [512, 4096], screen: '023472', book: '223472', wire: '023472' },
    { ids: [32768], screen: '222222', book: '222222', wire: '222222' },
    { ids: [1, 2, 3, 5, 19, 25], screen: '222222', book: '222222', wire: '223472' },
  ])('$ids', ({ ids, screen, book, wire }) => {
    const shown = (format: (locator: string, id: number) => number, id: number) =>
      locators.map((locator) => format(locator, id)).join('');
    for (const id of ids) {
      expect(shown(GetPriceFormatter, id)).toBe(screen);
      expect(shown(GetPriceFormatterWithDLAndMksSegID, id)).toBe(book);
      expect(shown(WWTradingMethods.GetPriceFormatter, id)).toBe(wire);
    }
  });

  it('writes currency indices in hundredths', () => {
    // For an index in this segment the instrument decides before the locator is looked at;
    // otherwise 10000 gives 4.
    expect(GetPriceFormatter('10000', 14, 'INDEX')).toBe(2);
    expect(GetPriceFormatter('10000', 14, 'UNDCUR')).toBe(4);
  });
});

it.each([
  [123456, 1, '10000', '1234.56'],
  [123456, 8388608, '10000', '1234.56'],
  ['12345678', 16, '10000', '1234.5678'],
  ['12345678', 2048, '0', '1.2346'],
  ['12345678', 1024, '0', '1234.5678'],
  ['12345678', 38, '0', '1.2346'],
  ['12345678', 268435456, '0', '1234.5678'],
  ['12345678', 13, undefined, '1.2346'],
  ['12345678', 512, 'x', '123456.78'],
  ['-2550', 1024, '10000', '-0.2550'],
  ['312500', 2048, '10000000', '0.0313'],
  ['-312500', 2048, '10000000', '-0.0313'],
  ['1,23,45,678', 2048, '1,00,00,000', '1.2346'],
  ['0', 2048, '10000', '0.0000'],
  ['', 2048, '10000', '0.00'],
  [undefined, 1, '100', '0.00'],
])('%s of segment %s with locator %s is %s rupees', (price, segment, locator, rupees) => {
  // Divisor and decimals are separate: segment 2048 with locator 0 divides 12345678 by 10000000
  // and shows 1.2346, while 1024 divides by 10000. Halves round away from zero, so 0.03125 reads
  // 0.0313 and its negative -0.0313. An empty price reads 0.00 even where a zero reads 0.0000.
  expect(ConvertToRe(price, segment, locator)).toBe(rupees);
});

it.each([
  [' ', '100', 1, '0.00'],
  ['123456', '', 1, '1234.56'],
  ['12345678', '10000', 13, '1234.5678'],
  ['12345678', '0', '13', '1.2346'],
  ['12345678', undefined, 38, '1.2346'],
  ['1234567', 1000, 1, '1234.567'],
])(
  'an order reply with price "%s" and locator %s in segment %s shows %s',
  (price, locator, segment, rupees) => {
    // Here the locator counts in segment 1 as well: 1000 gives three decimals, an empty one
    // hundredths.
    expect(WWTradingMethods.ConvertToRsDL(price, locator, segment)).toBe(rupees);
  },
);

it.each([
  ['1.5', 11, 10000, '1.5000'],
  ['1.5', 14, 100, '1.50'],
  ['1.5', 5, 10000, '1.5000'],
  ['1.5', 25, 1000, '1.500'],
  ['1.5', 21, 10, '1.5'],
  ['1.5', 1, 10000, '1.50'],
  ['-5.25', 11, 10000, '-5.25'],
  ['-', 1, 100, '-'],
])('depth price %s of segment %s with locator %s reads %s', (price, segment, locator, text) => {
  // Decimals are filled up by the depth rules, two where a segment has none. A negative price and
  // a bare '-' come back as they are.
  expect(WWTradingMethods.GetPreciseValue(price, segment, locator)).toBe(text);
});

it('scales typed prices to whole numbers', () => {
  const scaled: [number | string, number | string, string][] = [
    [19.99, 100, '1999'],
    ['1.2345', '10000', '12345'],
    ['123.45', '', '12345'],
    [-0.125, 100, '-13'],
    ['', 100, '0'],
  ];
  for (const [price, locator, whole] of scaled) {
    // 19.99 * 100 falls just below 1999 in floating point, so cutting off would give 1998. -12.5
    // becomes -13, away from zero, and an empty locator counts as 100.
    expect(WWTradingMethods.CalculateFinalPrice(price, locator)).toBe(whole);
  }
  expect(['', '2.5'].map(WWTradingMethods.CalculateFinalProtPerc)).toEqual(['0', '250']);
});
