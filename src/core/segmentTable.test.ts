/*
 * Holds the segment table against the places in the app that keep lists of segments of their own.
 * For each segment a client is logged in who may use nothing else, the place is asked about it,
 * and a falsy answer counts as a gap. The gaps found must be exactly those that the row names,
 * each under its reason. A new segment therefore fails in every row whose place doesn't know it,
 * and a gap that has since been filled fails until its name is removed.
 */
import { beforeEach, expect, it } from 'vitest';
import { readOrderUpdate } from '@/channel/codecs/orderUpdates';
import { offeredSegments } from '@/market/lookUp/searchFilters';
import { listedSegments } from '@/market/movers/listedSegments';
import { scanTabs } from '@/market/research/scanChoices';
import { GetGroupedSegement } from '@/orders/books/positions/segmentGroups';
import type { OrderForm } from '@/orders/orderEntry/form';
import { GetOrderValuePref } from '@/orders/orderEntry/orderValue';
import { startWithFakeServices } from '@/testing/fakeServices';
import { fn_InitializeExchManager } from '@/trading/fn_InitializeExchManager';
import type { fn_ExchManager } from '@/trading/fn_ExchManager';
import { disclosedQuantity } from '@/trading/exchManager/orderCodes';
import { CalculateMTM } from '@/trading/methods/marketToMarket';
import { decimalsOfDepth, GetPriceFormatter } from '@/trading/methods/priceDecimals';
import { GetExchangeswithMappedSegmentId } from '@/trading/methods/segmentLists';
import { GetExchangeName, GetExchangeNameDesc } from '@/trading/methods/segments';
import * as ids from './constants/segments';
import { Global } from './Global';
import { type Segment, segmentTable } from './segmentTable';

/** Segments for which a place has no answer, by the reason. */
type Gaps = Record<string, string>;
/** A place that keeps a list of segments, and what it answers for one. */
type Place = [place: string, answer: (segment: Segment, manager: fn_ExchManager) => unknown, gaps?: Gaps];

/**
 * Turns an id back into the name that the gap lists use. Constants with MAPPED or SPOS in their
 * names are left out, because a Map keeps the last entry for a key and an equal number there would
 * replace the segment's name.
 */
const names = new Map(
  Object.entries(ids)
    .filter(([name]) => !/MAPPED|SPOS/.test(name))
    .map(([name, id]) => [id, name.replace('C_V_', '')]),
);

const nameOf = ({ id }: Segment) => names.get(id)!;
/**
 * The reasons are for the reader; only the names count. They must be parted by exactly one space,
 * as a double one would yield an empty name that no segment matches.
 */
const listed = (gaps: Gaps) => Object.values(gaps).flatMap((segments) => segments.split(' '));

/** Logs a client in who may use this segment only. */
function useOnly({ id }: Segment): fn_ExchManager {
  // Seeing and ordering are both limited to this id before the manager is set up from the user. A
  // list made from it can then hold this segment or nothing, which is why several rows look only
  // at entry [0].
  const only = String(id);
  Object.assign(Global.User, { ExchangeAllowedVal: only, LoginAllowedVal: only, QCToken: 'token' });
  fn_InitializeExchManager();
  return Global.ExchManager!;
}

/**
 * The login happens inside the filter, right before each answer, so places that read Global
 * instead of the manager they are given also see this segment's client. Sorting makes the order of
 * table and gap lists irrelevant.
 */
function expectGaps(segments: readonly Segment[], answer: Place[1], gaps: Gaps = {}): void {
  const unknown = segments.filter((segment) => !answer(segment, useOnly(segment)));
  expect(unknown.map(nameOf).sort()).toEqual(listed(gaps).sort());
}

// Runs once for each row, not for each segment: within a row only useOnly separates one segment
// from the next. `void` keeps the result from Vitest, which would call a returned function as a
// clean-up.
beforeEach(() => void startWithFakeServices());

/**
 * Used twice: as the gaps in the permissions of a login, and to leave these segments out of the
 * whole second table. A name added here is no longer checked in any row there.
 */
const notTraded: Gaps = {
  'they follow their derivatives':
    'MCX_SPOT NCDEX_SPOT NSEL_SPOT MSX_SPOT NSX_SPOT BSECDX_SPOT UCX_SPOT DGCX_SPOT BFX_SPOT',
  'no login allows them yet': 'DFM_CASH ADX_CASH',
};

// These rows cover the whole table, spot segments included. For permissions it is enough that an
// entry exists, whether it says yes or no.
it.each<Place>([
  ['names', ({ id }) => GetExchangeName(id), { 'no screen has a place for it': 'UCX_SPOT' }],
  [
    'captions',
    ({ id }) => GetExchangeNameDesc(id),
    { 'no screen has a place for it': 'UCX_SPOT', 'it is called by its exchange': 'MSX_SPOT' },
  ],
  ['permissions of a login', ({ id }, { LoginAllowed }) => LoginAllowed.ContainsKey(id), notTraded],
])('the %s know every segment but those named here', (_place, answer, gaps) => {
  expectGaps(segmentTable, answer, gaps);
});

/**
 * Tried in turn for the groups of positions; a segment is known there as soon as one of them leads
 * to a group.
 */
const contracts = ['EQUITIES', 'FUTSTK', 'FUTCUR', 'FUTCOM'];

// Each answer has to be truthy just when the place knows the segment. Where a place falls back on
// a default, the row compares with that default instead: one bought at a difference of 10 gains
// plainly 10, so any other result shows that the lot or the price unit was counted. Likewise
// 10,000 as the divisor has to give 4 decimals, and the 50 of an order update has to appear in its
// message. A row without gaps allows none.
it.each<Place>([
  ['pickers of segments', (_, manager) => GetExchangeswithMappedSegmentId(manager.ExchangeAllowed)[0]],
  [
    'pickers of contracts',
    (_, manager) => manager.GetExcInstWithMappedSegmentId()[0],
    { 'it is offered as a segment only': 'DSE_CASH' },
  ],
  [
    'rules of the exchanges',
    ({ id, exchange, mapped }, manager) => manager.GetMapMarketSegmentId(exchange, id) === mapped,
    { 'it can be seen, but not ordered on': 'DGCX_DERIVATIVES' },
  ],
  ['instruments to see', ({ exchange }, { InstrumentTypes }) => InstrumentTypes.getItem(exchange)],
  ['instruments to order', ({ exchange }, { InstrumentMaster }) => InstrumentMaster.getItem(exchange)],
  ['order types', ({ id }, { OrderTypeMaster }) => OrderTypeMaster.getItem(id)],
  ['validities', ({ id }, { ValidityMaster }) => ValidityMaster.getItem(id)],
  [
    'codes of products',
    ({ id }, manager) => {
      // Read when the answer is asked for, which is after the start in beforeEach; the rows
      // themselves are built while the tests are being collected.
      const { C_S_PRODUCTTYPE_MARGIN_TEXT: margin, C_S_PRODUCTTYPE_INTRADAY_TEXT: intraday } =
        Global.Constants;
      // One of the two products is enough, so a segment that offers only margin or only intraday
      // still counts as known.
      return [margin, intraday].some((product) => manager.GetProductTypeValue(product, 'OPEN', id));
    },
    { 'it has a product of its own': 'OFS_IPO_BONDS' },
  ],
  // It is open where no status is known, and an order would go out at any time.
  ['market statuses', ({ id }, manager) => manager.GetMktStatus(id) !== 'OPEN'],
  [
    'news of open and closed markets',
    ({ id }, manager) => {
      // The news has to be filled in before the dictionary is populated, and the status is asked
      // last. A segment that either step passes over doesn't come out as "Close" and so shows up
      // as a gap.
      manager.FillMarketStatus(String(id), '1', '5');
      manager.PopulateMarketStatusDictionary('', '');
      return manager.GetMktStatus(id) === 'Close';
    },
    { 'it can be seen, but not ordered on': 'DGCX_DERIVATIVES' },
  ],
  [
    'quantities in lots',
    ({ id }, { ExchInLOT }) => ExchInLOT.includes(id),
    {
      'they count shares or units':
        'NSE_CASH NSE_DERIVATIVES BSE_CASH BSE_DERIVATIVES NCDEX_DERIVATIVES DSE_CASH OFS_IPO_BONDS',
    },
  ],
  // To an exchange, either none or all of it means an order that hides nothing.
  [
    'disclosed quantities',
    ({ id }) => disclosedQuantity(9, 0, '', id, '') === disclosedQuantity(9, 9, '', id, ''),
  ],
  // One at 10, of a lot of 2 and a price that is for 3.
  [
    'gains of positions by lot or price unit',
    ({ mapped }) => CalculateMTM(0, 1, 10, 2, 1, 1, 3, 1, 0, mapped) !== 10,
    {
      'their prices are for one':
        'NSE_CASH NSE_DERIVATIVES BSE_CASH BSE_DERIVATIVES MSX_CASH DSE_CASH OFS_IPO_BONDS',
    },
  ],
  [
    'values of orders',
    ({ id }) => GetOrderValuePref({ MarketSegmentId: id, SelMarketLot: 1, contract: {} } as OrderForm, 10, 1),
    { 'the client reads none': 'DSE_CASH DGCX_DERIVATIVES BFX_DERIVATIVES' },
  ],
  // Their prices come as ten-thousandths.
  [
    'decimals of prices',
    ({ mapped }) => GetPriceFormatter(10_000, mapped) === 4,
    {
      'their prices have two decimals':
        'NSE_CASH NSE_DERIVATIVES BSE_CASH BSE_DERIVATIVES NCDEX_DERIVATIVES NSEL_DERIVATIVES DSE_CASH BSECOMM_DERIVATIVES NSECOMM_DERIVATIVES DGCX_DERIVATIVES OFS_IPO_BONDS',
    },
  ],
  [
    'decimals of market depth',
    ({ id }) => decimalsOfDepth(id, 10_000) === 4,
    {
      'their prices have two decimals':
        'NSE_CASH NSE_DERIVATIVES BSE_CASH BSE_DERIVATIVES NCDEX_DERIVATIVES NSEL_DERIVATIVES DSE_CASH BSECOMM_DERIVATIVES NSECOMM_DERIVATIVES OFS_IPO_BONDS',
    },
  ],
  ['messages about orders', ({ id }) => readOrderUpdate(`1=${id}|12=50`, 2)!.MsgData.includes(' 50 ')],
  [
    'filters of the look-up',
    () => offeredSegments()[0],
    {
      'their scrips are found without one': 'NSEL_DERIVATIVES DSE_CASH NSECOMM_DERIVATIVES DGCX_DERIVATIVES',
    },
  ],
  [
    'lists of gainers, losers and most active',
    () => listedSegments()[0],
    {
      'it is offered as a segment only': 'DSE_CASH',
      'it has neither gainers nor losers': 'OFS_IPO_BONDS',
    },
  ],
  [
    'scanners',
    ({ id }) => scanTabs.some(({ segments }) => segments.includes(id)),
    {
      'no kind of scan is for them':
        'NSEL_DERIVATIVES MSX_CASH MSX_FAO DSE_CASH DGCX_DERIVATIVES BFX_DERIVATIVES OFS_IPO_BONDS',
    },
  ],
  [
    'groups of positions',
    ({ exchange }) => contracts.some((instrument) => GetGroupedSegement(exchange, instrument)),
    { 'they stand under "ALL"': 'NSEL_DERIVATIVES DGCX_DERIVATIVES BFX_DERIVATIVES OFS_IPO_BONDS' },
  ],
])('the %s know every segment that can be traded but those named here', (_place, answer, gaps) => {
  // Since these segments are never asked about, a row must not name them among its gaps: the name
  // would be expected but never found.
  const traded = segmentTable.filter((segment) => !listed(notTraded).includes(nameOf(segment)));
  expectGaps(traded, answer, gaps);
});
