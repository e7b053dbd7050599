/*
 * Checks the translations between normal ids, mapped ids, exchange names and colours, and the
 * lists and permissions built on them. One table of expected rows drives the basic lookups in both
 * directions. The later tests cover what a plain lookup can't: unknown ids, masks, pairs of
 * derivatives and spot, and the client's allowed segments. Those that read Global start the fake
 * services first.
 */
import { describe, expect, it } from 'vitest';
import { fn_HashTable } from '@/core/fn_HashTable';
import { Global } from '@/core/Global';
import { ConvertFromMappedSegmentIdToNormal, segmentTable } from '@/core/segmentTable';
import { startWithFakeServices } from '@/testing/fakeServices';
import { fn_InitializeExchManager } from '../fn_InitializeExchManager';
import { WWTradingMethods } from '../WWTradingMethods';
import { GetAllowedSegmentFromClientFacility, GetExchangeswithMappedSegmentId } from './segmentLists';
import {
  GetExchangeColor,
  GetExchangeName,
  GetMappedMarketSegmentId,
  GetMarketSegmentID,
  GetSpotFutureSegmentId,
  GetSpotMarketSegmentId,
} from './segments';
import { GetMktType } from './marketTypes';

/** Normal and mapped id, exchange text and label class of every segment. */
const segments = `
 1 1 NSE nse | 2 2 NSE nse | 3 8 BSE bse | 4 4 BSE bse | 5 16 MCX mcx | 6 32 MCX mcx | 7 64 NCDEX ncdex
 8 128 NCDEX ncdex | 9 256 NSEL nse | 10 257 NSEL nse | 11 1024 MSE ncdex | 12 1025 MSE ncdex
 13 2048 NSECDS nse | 14 2049 NSECDS nse | 15 512 MSE ncdex | 16 4096 MSE ncdex | 17 8192 DSE nse
 18 16384 BSECOMM bse | 19 32768 NSECOMM nse | 21 65536 DGCX nse | 22 65537 DGCX nse | 25 262144 BFX nse
 26 262145 BFX nse | 31 524288 DFM nse | 32 1048576 ADX nse | 33 536870912 NSE-OTS nse
 34 8388608 ICEX mcx | 38 268435456 BSECDS bse | 39 268435457 BSECDS bse`
  .split(/[|\n]/)
  .filter((row) => row.trim())
  .map((row) => row.trim().split(' ') as [string, string, string, string])
  .map(([id, mapped, exchange, colour]) => ({ id: Number(id), mapped: Number(mapped), exchange, colour }));

describe('segment ids', () => {
  it.each(segments)('$id is $mapped and $exchange', ({ id, mapped, exchange, colour }) => {
    expect(GetMappedMarketSegmentId(id)).toBe(mapped);
    // The WWTradingMethods form takes text as well, and a leading blank must not matter.
    expect(WWTradingMethods.GetMappedMarketSegmentId(` ${id}`)).toBe(mapped);
    expect(ConvertFromMappedSegmentIdToNormal(mapped)).toBe(id);
    // 22 and 26 are the DGCX and BFX spot markets. They have mapped ids, but no watch list or book
    // can show them, so the way back gives -1.
    expect(GetMarketSegmentID(mapped)).toBe([22, 26].includes(id) ? -1 : id);
    expect(GetExchangeName(id)).toBe(exchange);
    expect(WWTradingMethods.GetExchangeName(String(id))).toBe(exchange);
    expect(GetExchangeColor(id)).toBe(colour);
  });

  // Lookups run from either id, so a duplicate would leave one of the two segments out of reach.
  it.each(['id', 'mapped'] as const)('no two segments have the same (%s)', (key) => {
    expect(new Set(segmentTable.map((segment) => segment[key])).size).toBe(segmentTable.length);
  });

  it('keeps UCX spot to the channel and places nothing unknown', () => {
    expect(WWTradingMethods.GetMappedMarketSegmentId(20)).toBe(32769);
    expect(WWTradingMethods.GetExchangeName(20)).toBe('NSECOMM');
    // Segment 20 resolves through WWTradingMethods above, while the functions for screens treat it
    // as unknown.
    expect([GetMappedMarketSegmentId(20), GetExchangeName(20)]).toEqual([-1, '']);
    for (const unknown of [0, 27, 99, NaN]) {
      expect(GetMappedMarketSegmentId(unknown)).toBe(-1);
      expect(WWTradingMethods.GetMappedMarketSegmentId(unknown)).toBe(-1);
      expect(GetMarketSegmentID(unknown)).toBe(-1);
      // This conversion falls back to 1, the NSE cash id, where the others give -1, so its result
      // can't reveal an unknown id.
      expect(ConvertFromMappedSegmentIdToNormal(unknown)).toBe(1);
    }
    expect(WWTradingMethods.GetMappedMarketSegmentId('')).toBe(-1);
  });

  it('sums to a clean mask', () => {
    // The second argument makes excluded and unknown ids count 0. A -1 in the sum would spoil the
    // mask.
    const maskOf = (ids: number[]) => ids.reduce((sum, id) => sum + GetMappedMarketSegmentId(id, true), 0);
    // Segment 10 maps to 257, which is 256 + 1 and would set the bits of two other segments, so it
    // adds 0. Segment 6 is spot too, but its 32 is a single bit and counts; 99 is unknown. The sum
    // is 43.
    expect(maskOf([1, 2, 3, 10, 6, 99])).toBe(1 + 2 + 8 + 32);
    expect(maskOf([12, 14, 22, 26, 39])).toBe(0);
  });

  it('pairs derivatives with the price of their underlying', () => {
    // Two derivatives segments may share a spot market: 5 and 34 both point to 6.
    const pairs = [
      [2, 1],
      [4, 3],
      [5, 6],
      [34, 6],
      [7, 8],
      [9, 10],
      [11, 12],
      [13, 14],
      [38, 39],
      [16, 15],
      [21, 22],
      [25, 26],
    ];
    for (const [derivatives, spot] of pairs) {
      expect(GetSpotMarketSegmentId(derivatives!)).toBe(spot);
    }
    // 1 and 6 are not derivatives, 18 and 19 have no spot market to subscribe to, and 99 is
    // unknown.
    for (const none of [1, 6, 18, 19, 99]) expect(GetSpotMarketSegmentId(none)).toBe(-1);
    // The way back has one answer for each spot market: '32' leads to '16' and not to ICEX, though
    // both use it. An id without a pair, such as '16' or '32769', comes back unchanged.
    expect(['32', '257', '1025', '268435457', '16', '32769'].map(GetSpotFutureSegmentId)).toEqual([
      '16',
      '256',
      '1024',
      '268435456',
      '16',
      '32769',
    ]);
  });
});

it('lists the allowed segments in the order of the pickers', () => {
  // The keys are out of order on purpose, as the result follows the pickers. 7 is dropped because
  // "on" must be in capitals, 6 because no picker offers it, and 3 because it is off.
  const allowed = new fn_HashTable({ '13': 'ON', '34': 'ON', '7': 'on', '1': 'ON', '6': 'ON', '3': 'OFF' });
  expect(GetExchangeswithMappedSegmentId(allowed)).toEqual([
    { ExchangeDesc: 'NSE CASH', MappedMarketSegmentId: 1, MarketSegmentId: 1 },
    { ExchangeDesc: 'ICEX DERIVATIVES', MappedMarketSegmentId: 8388608, MarketSegmentId: 34 },
    { ExchangeDesc: 'NSECDS', MappedMarketSegmentId: 2048, MarketSegmentId: 13 },
  ]);
});

// The same instrument can have another type elsewhere: SPOT is 1 on MCX and 2 on NCDEX. Case
// counts, and an unknown pair gives an empty text.
it.each([
  ['NSE', 'FUTIVX', '2'],
  ['BSE', 'FUTIVX', ''],
  ['BSE', 'OPTSTK', '3'],
  ['MCX', 'SPOT', '1'],
  ['NCDEX', 'SPOT', '2'],
  ['MSE', 'CUR', '1'],
  ['NSECDS', 'OPTCUR', '3'],
  ['DGCX', 'FUTCUR', '2'],
  ['DGCX', 'futcur', ''],
  ['NSECOMM', 'FUTCOM', ''],
])('%s %s is of market type "%s"', (exchange, instrument, type) => {
  expect(GetMktType(exchange, instrument)).toBe(type);
});

it('tells in which segments a facility may be used', () => {
  startWithFakeServices();
  const allowed = (nBitValue: number, nAllowedSegment: string) => {
    Global.User.ClientfacilityDic = new fn_HashTable({ IPO: { Type: 'IPO', nBitValue, nAllowedSegment } });
    return GetAllowedSegmentFromClientFacility('IPO');
  };
  // No facility has been set up yet, and that must read as no segments instead of failing.
  expect(GetAllowedSegmentFromClientFacility('IPO')).toBe(0);
  // An empty mask counts as 0, and a bit value of 0 switches the facility off even with a mask of
  // 11.
  expect([allowed(1, '11'), allowed(1, ''), allowed(0, '11')]).toEqual([11, 0, 0]);
  expect(GetAllowedSegmentFromClientFacility('SIP')).toBe(0);
});

it('finds the segment of an instrument', () => {
  startWithFakeServices();
  // The allowed segments are set before the manager is started, and the lookup comes last.
  Global.User.ExchangeAllowedVal = Global.User.LoginAllowedVal = '1$2';
  fn_InitializeExchManager();
  expect(Global.ExchManager!.GetMarketSegmentId('NSE', 'OPTSTK')).toBe(2);
});
