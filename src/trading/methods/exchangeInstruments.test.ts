/*
 * Checks what clients are offered under given permissions and configuration switches: instruments
 * per exchange, exchanges for span margin, and market watch views. Each test starts with fake
 * services, then sets the global configuration or client data that the functions read when called.
 */
import { beforeEach, expect, it } from 'vitest';
import { fn_HashTable } from '@/core/fn_HashTable';
import { Global } from '@/core/Global';
import { startWithFakeServices } from '@/testing/fakeServices';
import { AllowedExchForSpanMargin, GetExchangeInstruments } from './exchangeInstruments';
import { GetColProfIdMktWatch, GetMKTWatchViews } from './marketWatchViews';

beforeEach(() => void startWithFakeServices());

/**
 * Builds a permission table in which the listed segments are "ON" and others are absent.
 */
const allowing = (...ids: number[]) => new fn_HashTable(Object.fromEntries(ids.map((id) => [id, 'ON'])));

// Columns are the exchange, the allowed segments, the switches and the expected captions by code.
// The lowercase 'on' must not count as on, and FUTINT needs its switch as well as segment 11.
it.each<[number | string, number[], Record<string, string>, Record<number, string>]>([
  ['1', [2], {}, { 1: 'FUTURES', 3: 'OPTIONS' }],
  [1, [1], {}, { 0: 'EQUITIES' }],
  [2, [2], {}, {}],
  [15, [16], {}, { 1: 'FUTURES', 3: 'OPTIONS' }],
  [5, [], { INTEGRATED_MANAGER_B2: 'on' }, { 5: 'FUTCOM' }],
  [
    9,
    [],
    { INTEGRATED_MANAGER_B2: 'ON' },
    { 8: 'SPTCOM', 13: 'AUCBI', 14: 'AUCSO', 15: 'AUCTBI', 16: 'AUCTSO' },
  ],
  [11, [], { MCXSX_FUTINT_ACTIVE: 'ON' }, {}],
  [11, [11], { MCXSX_FUTINT_ACTIVE: 'ON' }, { 9: 'FUTCUR', 11: 'FUTINT' }],
  [13, [13], {}, { 9: 'FUTURES', 12: 'OPTIONS' }],
  [21, [], {}, { 5: 'FUTCOM', 23: 'OPTCOM' }],
  [21, [], { DGCX_CINNOBAR: 'ON' }, { 1: 'FUTURES', 3: 'OPTIONS' }],
])('exchange %s with %o allowed and %o offers %o', (exchange, allowed, settings, instruments) => {
  Object.assign(Global.dConfigMaster, settings);
  const offered = GetExchangeInstruments(exchange, allowing(...allowed));
  expect({ ...offered!.items }).toEqual(instruments);
});

it('offers all exchanges at once to who may trade on the main ones', () => {
  const captions = (...ids: number[]) =>
    AllowedExchForSpanMargin(allowing(...ids))!.map(
      ({ MarketSegmentId, ExchangeDesc }) => `${MarketSegmentId} ${ExchangeDesc}`,
    );
  // Follows the order of the source table, not of the arguments, with "ALL" last.
  expect(captions(34, 11, 7, 5, 4, 2)).toEqual([
    '2 NSE F&O',
    '4 BSE F&O',
    '5 MCX',
    '34 ICEX',
    '7 NCDEX',
    '11 MCXSX CURR',
    '0 ALL',
  ]);
  // Segment 11 is missing here, and 16 does not make up for it.
  expect(captions(2, 4, 5, 34, 7, 16)).not.toContain('0 ALL');
  expect(captions(18, 1)).toEqual([]);
});

it('lists the views that the configuration and the client allow', () => {
  expect(GetMKTWatchViews()).toEqual([]);
  Global.dConfigMaster.MARKETWATCH_MULTIVIEW = '15';
  expect(GetMKTWatchViews()).toEqual(['Grid', 'Block', 'Heat Map']);
  Global.User.ClientfacilityDic = new fn_HashTable({
    HEATMAP: { Type: 'HEATMAP', nBitValue: 0, nAllowedSegment: '' },
  });
  expect(GetMKTWatchViews()).toEqual(['Grid', 'Block']);
  // An empty view name gets the same profile as Grid.
  expect(['Pivot Point', 'Grid', ''].map(GetColProfIdMktWatch)).toEqual([7, 3, 3]);
});
