/*
 * Searches for legs against a service that returns the same six contracts whatever is asked. Which
 * tokens remain therefore depends on LegSearch alone, on its segment and on whether it looks for
 * spreads.
 */
import { expect, it } from 'vitest';
import type { fn_WCFComm } from '@/channel/fn_WCFComm';
import * as segments from '@/core/constants/segments';
import { marketItemservice } from '@/core/services/marketItemservice';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually, startWithFakeServices } from '@/testing/fakeServices';
import { LegSearch } from './LegSearch';

/**
 * A look-up record of 26 fields, in which the spread mark stands at position 15 and the mapped
 * segment at 25, counted from 0.
 */
const record = (token: number, kind: string, segment: number, spread = 0) =>
  [token, kind, 'XX', '', '28JAN2027', '', kind, '', 1, 5, 100, '', '', 0, 0, spread, 0, 0, 0]
    .concat('', '', 1, 1, 1, 1, segment)
    .join('|');

/**
 * Token 2 shares the segment of token 1, yet no case expects it. Token 6 is the only spread.
 */
const contracts = [
  record(1, 'FUTIDX', segments.C_V_MAPPED_NSE_DERIVATIVES),
  record(2, 'OPTIDX', segments.C_V_MAPPED_NSE_DERIVATIVES),
  record(3, 'FUTIRC', segments.C_V_MAPPED_NSX_DERIVATIVES),
  record(4, 'FUTBLN', segments.C_V_MAPPED_MCX_DERIVATIVES),
  record(5, 'FUTIDX', segments.C_V_MAPPED_MCX_DERIVATIVES),
  record(6, 'FUTCOM', segments.C_V_MAPPED_MCX_DERIVATIVES, 1),
];

it.each([
  ['EQUITY', false, 22, ['1']],
  ['CURRENCY', false, 22, ['3']],
  ['COMMODITY', false, 22, ['4', '5']],
  ['COMMODITY', true, 21, ['6']],
] as const)('finds what belongs to %s, spreads: %s', async (segment, forSpread, page, tokens) => {
  const services = startWithFakeServices();
  services.answer('GetUniversalLookUpForKova', (text) => ({
    ResponseStatus: true,
    ResponseString: `${/32=(\d+)/.exec(text)![1]}$${contracts.join('#')}`,
  }));
  ViewGlobal.MarketDataService = new marketItemservice(() => Promise.resolve({} as fn_WCFComm));
  const lookUp = new LegSearch(forSpread);
  lookUp.segment = segment;
  lookUp.search.type('FUT');
  await eventually(() => expect(lookUp.search.state).toBe('found'));
  expect(lookUp.groups.flatMap(({ contracts }) => contracts.map(({ token }) => token))).toEqual(tokens);
  // The kind of search also shows in the request: field 39 is 21 for spreads and 22 otherwise.
  expect(services.sent('GetUniversalLookUpForKova')[0]).toContain(`|39=${page}|`);
});
