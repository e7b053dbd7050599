/*
 * Checks the rules for disclosed quantity, multi-leg validities and spot contracts with tables of
 * segment numbers and expected answers. Fake services are started anew before each test.
 */
import { beforeEach, expect, it } from 'vitest';
import { fn_HashTable } from '@/core/fn_HashTable';
import { startWithFakeServices } from '@/testing/fakeServices';
import type { OrderValue } from '../exchanges/ExchangeRules';
import { disclosedFollowsQuantity, multiLegValidities } from './fieldRules';
import { isSpotContract } from './lots';

beforeEach(() => startWithFakeServices());

const fresh = new fn_HashTable<OrderValue>({ ModifyFlag: false });
const modified = new fn_HashTable<OrderValue>({ ModifyFlag: true });

// Rows for one segment differ in a single input where possible: in segment 1 a regular lot follows
// only once ModifyFlag is true, and segment 4 needs no details where segment 2 does.
it.each<[segment: number, validity: string, orderType: string, details: typeof fresh | undefined, boolean]>([
  [1, 'DAY', 'RL', fresh, false],
  [1, 'DAY', 'RL', modified, true],
  [1, 'DAY', 'SL', modified, false],
  [1, 'IOC', 'RL', modified, false],
  [2, 'DAY', 'RL', fresh, true],
  [2, 'DAY', 'RL', undefined, false],
  [2, 'DAY', 'CA', fresh, false],
  [4, 'DAY', 'RL', undefined, true],
  [4, 'IOC', 'RL', undefined, false],
  [5, 'DAY', 'RL', fresh, false],
])(
  'segment %i, %s, %s: whether the disclosed quantity follows',
  (segment, validity, type, details, follows) => {
    expect(disclosedFollowsQuantity(segment, validity, type, details)).toBe(follows);
  },
);

it('gives spreads and other multi-leg orders the validities of their segment', () => {
  // These are mapped ids, unlike the segments in the table above.
  expect([2, 4].map((mapped) => multiLegValidities(mapped, true))).toEqual([['DAY'], ['DAY', 'IOC']]);
  expect([2, 4].map((mapped) => multiLegValidities(mapped, false))).toEqual([['IOC'], ['IOC', 'AON']]);
});

// In segment 9 the instrument decides, and a missing one means no; segment 6 is spot even without
// an instrument.
it.each<[segment: number, instrument: string | undefined, boolean]>([
  [9, 'FUTCOM', false],
  [9, 'SPTCOM', true],
  [9, undefined, false],
  [5, 'AUCBI', true],
  [5, 'FUTCOM', false],
  [7, 'COMDTY', true],
  [6, undefined, true],
])('segment %i, %s: whether it is a spot contract', (segment, instrument, isSpot) => {
  expect(isSpotContract(segment, instrument)).toBe(isSpot);
});
