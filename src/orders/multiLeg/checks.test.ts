/*
 * Runs faultsOf over whole orders and compares the faults with the expected lines of text. The
 * builders supply sound terms, so a case states just what departs from them.
 */
import { beforeEach, expect, it } from 'vitest';
import { fn_HashTable } from '@/core/fn_HashTable';
import { Global } from '@/core/Global';
import { startTrading } from '@/testing/orderForm';
import { type CheckedOrder, type Fault, faultsOf } from './checks';
import { contractOf } from './contracts';
import { Leg } from './Leg';

// With void nothing is returned to vitest, which would take a returned function for a clean-up.
beforeEach(() => void startTrading());

/**
 * A fault of the whole order has no leg, and the gap is left out: "quantity 1 …" for leg 1, but
 * "contract …" for the order.
 */
const shown = ({ field, leg, text }: Fault) =>
  [field, leg, text].filter((part) => part !== undefined).join(' ');

interface Terms {
  segmentId?: number;
  assetToken?: number;
  quantity?: string;
  price?: string;
}

/**
 * The segment and the asset token go into the contract, the other terms over the leg's defaults. A
 * tick of 5 with a locator of 100 makes price steps of 0.05, so 100.05 passes and 0.07 does not; a
 * lot of 75 rules out 75.5.
 */
function leg(token: number, { segmentId = 2, assetToken = 1, ...terms }: Terms = {}): Leg {
  const contract = contractOf({
    segmentId,
    token: String(token),
    instrument: 'FUTIDX',
    symbol: 'NIFTY',
    expiry: '28JAN2027',
    strike: '',
    optionType: 'XX',
    locator: 100,
    lot: 75,
    tick: 5,
    assetToken,
  });
  return Object.assign(new Leg(contract), { quantity: '75', price: '100.05', ...terms });
}

const legs = (...lines: (Leg | undefined)[]): CheckedOrder => ({
  isSpread: false,
  lines,
  isAtMarket: false,
  protection: undefined,
});
/**
 * The terms given come last and replace the quantity of 1, which is sound here although the lot is
 * 75. In the same way `more` can put the order at market or add protection.
 */
const spread = (terms: Terms, more: Partial<CheckedOrder> = {}): CheckedOrder => ({
  ...legs(leg(1, { segmentId: 5, quantity: '1', ...terms })),
  isSpread: true,
  ...more,
});

// Orders are wrapped in functions because vitest reads this table before beforeEach has run; the
// contracts are thus built within each test, after startTrading.
it.each<[string, () => CheckedOrder, string[]]>([
  ['sound legs', () => legs(leg(1), leg(2, { price: '0' })), []],
  ['a missing second leg', () => legs(leg(1), undefined), ['contract Choose the contract of leg 2']],
  [
    'legs in two segments',
    () => legs(leg(1), leg(2, { segmentId: 4 })),
    ['contract Both Symbol selected is of different segment.kindly select for same segment.'],
  ],
  ['an empty form', () => legs(undefined, undefined), ['contract Choose the contract of leg 1']],
  ['a missing third leg', () => legs(leg(1), leg(2), undefined), ['contract Choose the contract of leg 3']],
  [
    'a contract twice',
    () => legs(leg(1), leg(1)),
    ['contract Both the Symbols should not be same..kindly change.'],
  ],
  [
    'two underlyings on NSE',
    () => legs(leg(1), leg(2, { assetToken: 9 })),
    ['contract Scrip should be of same underlying.'],
  ],
  ['an underlying whose token is not known', () => legs(leg(1), leg(2, { assetToken: 0 })), []],
  [
    'two underlyings on BSE',
    () => legs(leg(1, { segmentId: 4 }), leg(2, { segmentId: 4, assetToken: 9 })),
    [],
  ],
  [
    'faults in each leg',
    () => legs(leg(1, { quantity: '-75' }), leg(2, { quantity: '75.5', price: '0.07' })),
    ['quantity 1 [ZQML44]Qty', 'quantity 2 Lot/Qty[ZQML47]', 'price 2 [ZQML62]0.05'],
  ],
  [
    'what is no number',
    () => legs(leg(1, { quantity: '0x4B', price: '-5' }), leg(2, { quantity: '', price: '' })),
    [
      'quantity 1 [ZQML44]Qty',
      'price 1 Please enter valid Price',
      'quantity 2 Leg2 Quantity Could not be zero/blank',
      'price 2 Please enter valid Price',
    ],
  ],
  [
    'protection',
    () => ({ ...legs(leg(1), leg(2)), protection: '100' }),
    ['protection Protection percent should be in the range of 0 to 99.99%'],
  ],
  ['a spread below zero', () => spread({ price: '-20.05' }), []],
  ['a spread without a price', () => spread({ price: '' }), ['price 1 Price cannot be blank']],
  [
    'a spread at market',
    () => spread({ price: '' }, { isAtMarket: true, protection: '' }),
    ['protection Please enter Protection Percentage'],
  ],
  [
    'a spread at market with too much protection',
    () => spread({ price: '' }, { isAtMarket: true, protection: '3' }),
    ['protection [ZQML352]2.5 %'],
  ],
])('tells of %s at its place', (_case, order, faults) => {
  // The entry of 250 shows up as the limit of 2.5 % in the last case, where a protection of 3 is
  // too much.
  Global.User.MarketProtPercList = new fn_HashTable({ 16: '250' });
  // The order of the faults counts too: leg 1 comes before leg 2, and within a leg the quantity
  // before the price. A fault too many fails as surely as a missing one.
  expect(faultsOf(order()).map(shown)).toEqual(faults);
});
