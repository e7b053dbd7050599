/*
 * Checks the headers that `scripHeaderOf` makes for different screens, from three sample scrips
 * and a row of the multi-leg book. Each row of the table names a screen and gives a scrip with the
 * members expected of its header; upper case as in "SL" must work too. `toMatchObject` compares
 * just the members listed, so a row can leave out what it doesn't test.
 */
import { expect, it } from 'vitest';
import { scripHeaderOf, type ShownScrip } from './scripHeader';

const equity: ShownScrip = {
  DisplaySymbol: ' ASTERA ',
  DisplaySeries: ' - EQ',
  DisplayExchange: 'NSE',
  InstrumentName: 'EQUITIES',
  SecurityDesc: 'Astera Laboratories Ltd',
  UpDownIndicator: 'upIndicator',
};
const option: ShownScrip = {
  DisplaySymbol: 'NIFTY',
  DisplayExchange: 'NFAO',
  InstrumentName: 'OPTIDX',
  DisplayExpiryDate: "28 JAN'27",
  DisplayStrikePrice: '24800.00',
  DisplayOptionType: 'CALL',
};
/**
 * `Spread` is a text here and is read as a number. With it "mw" shows `MWSecurityDesc` where the
 * expiry date would stand, while "ob" shows neither.
 */
const spread: ShownScrip = {
  DisplaySymbol: 'GOLDM',
  DisplayExpiryDate: "05 FEB'27",
  DisplayInstrument: 'FUT',
  Spread: '1',
  MWSecurityDesc: 'GOLDM FEB-MAR',
};

it.each([
  [
    'mw',
    equity,
    { symbol: 'ASTERA', series: ' - EQ', trend: 'upIndicator', details: 'Astera Laboratories Ltd' },
  ],
  ['tg', equity, { symbol: 'ASTERA', series: undefined, trend: undefined, details: '' }],
  ['SL', equity, { series: ' - EQ', details: 'Astera Laboratories Ltd' }],
  ['quote', equity, { series: ' - EQ', details: '' }],
  ['mw', option, { details: "28 JAN'27 24800.00 CALL" }],
  ['oe', option, { details: "28 JAN'27 - 24800.00 - CALL" }],
  ['mw', spread, { details: 'GOLDM FEB-MAR FUT' }],
  ['ob', spread, { details: 'FUT' }],
  ['chart', spread, { details: 'GOLDM FEB-MAR FUT' }],
  [
    'mlob',
    { SpreadSymbol: 'GOLDM ', Segment: 'MCX ', LegIndicator: '4' },
    { symbol: 'GOLDM', exchange: 'MCX' },
  ],
])('"%s" shows what its screen needs', (module, scrip, expected) => {
  expect(scripHeaderOf(module)(scrip)).toMatchObject(expected);
});

it('an order of two or three legs has no header', () => {
  expect(scripHeaderOf('mlob')({ LegIndicator: 5, SpreadSymbol: 'GOLDM' })).toBeUndefined();
});
