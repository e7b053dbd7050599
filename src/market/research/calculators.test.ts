/*
 * Types texts into the fair value and option calculators as a user would and compares the texts
 * that come out, whether results or messages. `optionOf` fills an option model from one line of
 * words, so a case can leave out its last inputs. The expected figures fix both the arithmetic and
 * the way it is written.
 */
import { beforeEach, expect, it } from 'vitest';
import { startWithFakeServices } from '@/testing/fakeServices';
import { fn_FairValueModel } from './fn_FairValueModel';
import { fn_OptionValueModel } from './fn_OptionValueModel';

// `void` keeps the result of the call from Vitest, which would run a function returned by this
// hook as a cleanup.
beforeEach(() => void startWithFakeServices());

// The first case is 10000 × 2.71^(0.08 × 30 / 365) − 0. Whole digits beyond the limit are cut
// where there is no point, so 123456 counts as 12345 and a rate of 100 as 10; 123456.5 stays as it
// is and is refused.
it.each([
  [['10000', '8', '0', '30'], '10,065.7681'],
  [['18000', '7', '12.5', '45'], '18,143.0366'],
  [['99999.99', '10', '0', '365'], '1,10,483.3631'],
  [['0', '0', '10', '0'], '-10.0000'],
  [['123456', '100', '0', '0'], '12,345.0000'],
  [[], 'Please enter Index Price'],
  [['.', '1', '1', '1'], 'Please Enter Valid Index Price'],
  [['123456.5', '1', '1', '1'], 'Please enter Index Price between 0.00 and  99999.99'],
  [['1', '1', '1', ''], 'Please Enter Valid Contract Days'],
])('makes of %j the fair value or an explanation: %s', (typed, expected) => {
  const model = new fn_FairValueModel();
  // The empty case leaves all four undefined, which brings "Please enter"; an empty text brings
  // "Please Enter Valid" instead.
  [model.indexprice, model.indexrate, model.divident, model.contractdays] = typed;
  model.CalcFairVal();
  expect(model.FairValue || Object.values(model.errors)[0]).toBe(expected);
});

/** Spot, strike, volatility, rate, dividend and days. */
function optionOf(typed: string, method: 'CRRBM' | 'BASPM' = 'CRRBM'): fn_OptionValueModel {
  const model = new fn_OptionValueModel();
  // A word that is missing becomes an empty text, as in a field that was left blank.
  const [SpotPrice = '', StrikePrice = '', Volatility = '', IntRate = '', Dividend = '', Expiry = ''] =
    typed.split(' ');
  Object.assign(model, { SpotPrice, StrikePrice, Volatility, IntRate, Dividend, Expiry });
  model.rdCalcMethod = method;
  model.CalcOptionVal();
  return model;
}

it('values an option and its Greeks by the formula, and by a tree where that is chosen', () => {
  const model = optionOf('100 100 20 10 2 365', 'BASPM');
  expect(model.results).toEqual({
    CallTheo: '11.8661',
    CallDelta: '0.6778',
    CallGamma: '0.0173',
    CallTheta: '-0.0211',
    CallVega: '0.345',
    CallRho: '0.5591',
    PutTheo: '4.3300',
    PutDelta: '-0.3024',
    PutGamma: '0.0173',
    PutTheta: '-0.0016',
    PutVega: '0.345',
    PutRho: '-0.3457',
  });
  // The tree replaces just the two theoretical values, here lower by less than 0.003; the Greeks
  // come from the formula with either method.
  expect(optionOf('100 100 20 10 2 365').results).toMatchObject({ CallTheo: '11.8634', PutTheo: '4.3272' });
  const tree = optionOf('100 100 20 10 0 365');
  expect(tree.results).toMatchObject({ CallTheo: '13.2668', PutTheo: '3.7506' });
  // `MarketVal` is the formula's value even where the tree's 13.2668 is on show.
  expect(tree.MarketVal).toBe('13.2697');
});

// With 0 days the value is what exercising brings: 105.25 − 100 = 5.25. In the last case a step
// drifts by 0.1 / 730, far more than its stride of 0.0001 × √(1/730), so the formula steps in with
// 100 − 100 × e^−0.1 = 9.5163.
it.each([
  ['105.25 100 20 10 0 0', '5.2500 0.0000 1 0'],
  ['95 100 20 10 0 0', '0.0000 5.0000 0 -1'],
  // No tree: prices beyond all numbers, and a drift that is larger than the steps.
  ['100 100 999.99 10 0 2000', '100.0000 57.8137 1 0'],
  ['100 100 0.01 10 0 365', '9.5163 0.0000 1 0'],
])('has a sane value at the extremes: %s', (typed, expected) => {
  const { CallTheo, PutTheo, CallDelta, PutDelta } = optionOf(typed).results!;
  expect([CallTheo, PutTheo, CallDelta, PutDelta].join(' ')).toBe(expected);
});

it('never shows what is no amount, whatever is allowed to be typed', () => {
  const prices = ['0.0001', '250', '99999.9999'];
  for (const spot of prices)
    for (const strike of prices)
      for (const volatility of ['0.01', '30', '999.99'])
        for (const rate of ['0.01', '99.99'])
          for (const days of ['0', '1', '9999']) {
            const { results } = optionOf([spot, strike, volatility, rate, rate, days].join(' '));
            // Refuses NaN, Infinity and exponents such as 1e-7, which `String` would write for
            // very small numbers.
            for (const text of Object.values(results!)) expect(text).toMatch(/^-?\d+(\.\d{1,4})?$/);
            expect(Math.min(Number(results!.CallTheo), Number(results!.PutTheo))).toBeGreaterThanOrEqual(0);
          }
});

// 100000.0000 loses its eleventh character and is still above the limit. 100000 days has six
// characters, not the five at which one is cut, so it reaches the range check whole.
it.each([
  ['', 'Please Enter Valid Spot Price'],
  ['100000.0000 1 1 1 1 1', 'Please enter Spot Price between 0.0000 and 99999.9999'],
  ['1 1 1 0 1 1', 'Please Enter Valid Interest Rate'],
  ['1 1 1 1', 'Please Enter Valid Dividend Yield'],
  ['1 1 1 1 0 100000', 'Please enter Days Until Expiration between 0 and 9999'],
])('says what is wrong with "%s"', (typed, message) => {
  const model = optionOf(typed);
  expect(model).toMatchObject({ show: false, results: undefined });
  expect(Object.values(model.errors)[0]).toBe(message);
});
