/*
 * Decides which segment groups and markets a user can pick in the search, and puts the results of
 * the picked group first. The permissions are read from the global user at each call, so an answer
 * holds only for the login state of that moment. Groups are offered first, the markets depend on
 * the group picked, and the ordering hides no result.
 */
import * as ids from '@/core/constants/segments';
import { Global } from '@/core/Global';
import type { FoundScrip } from '@/trading/contracts/FoundScrip';
import { segmentIds, segmentTable } from '@/core/segmentTable';

export type Market = 'CASH' | 'FUTURE' | 'OPTION' | 'SPREAD';
export type SegmentGroup = 'EQUITY' | 'CURRENCY' | 'COMMODITY';

/**
 * These count for EQUITY alone, and permission for one of them is enough to offer CASH.
 */
const cash = [
  ids.C_V_NSE_CASH,
  ids.C_V_BSE_CASH,
  ids.C_V_MSX_CASH,
  ids.C_V_OFS_IPO_BONDS,
  ids.C_V_BFX_DERIVATIVES,
];

/** Where the contracts of each group are traded. */
const derivatives: Record<SegmentGroup, number[]> = {
  EQUITY: segmentIds('derivatives', 'equity'),
  CURRENCY: segmentIds('derivatives', 'currency'),
  COMMODITY: [
    ids.C_V_NCDEX_DERIVATIVES,
    ids.C_V_NCDEX_SPOT,
    ids.C_V_MCX_DERIVATIVES,
    ids.C_V_MCX_SPOT,
    ids.C_V_ICEX_DERIVATIVES,
    ids.C_V_BSECOMM_DERIVATIVES,
  ],
};

/** Before login every segment can be looked at. */
function isAnyAllowed(segments: readonly number[]): boolean {
  const { QCToken, ExchangeAllowedVal } = Global.User;
  if (!QCToken) return true;
  // A value of "1$3$" gives [1, 3]; without the filter the empty piece at the end would become
  // segment 0. A logged-in user with an empty value is allowed nothing.
  const allowed = ExchangeAllowedVal.split('$').filter(Boolean).map(Number);
  return segments.some((id) => allowed.includes(id));
}

/**
 * The key order of the table is the order on offer. EQUITY also appears for a user who may trade
 * only in cash segments.
 */
export const offeredSegments = (): SegmentGroup[] =>
  (Object.keys(derivatives) as SegmentGroup[]).filter((group) =>
    isAnyAllowed(group === 'EQUITY' ? [...cash, ...derivatives.EQUITY] : derivatives[group]),
  );

/** What is traded in a group of segments; spreads need an order of several legs. */
export function offeredMarkets(group: SegmentGroup | undefined): Market[] {
  if (!group) return [];
  const markets: Market[] = [];
  if (group === 'EQUITY' && isAnyAllowed(cash)) markets.push('CASH');
  if (isAnyAllowed(derivatives[group])) markets.push('FUTURE', 'OPTION');
  // The token is tested again because, before login, every segment counts as allowed and FUTURE is
  // therefore present.
  if (markets.includes('FUTURE') && Global.User.QCToken && Global.MultiLegOnOFF) markets.push('SPREAD');
  return markets;
}

/** Whatever was found stays in sight; that of the chosen group comes first. */
export function groupFirst(
  found: readonly FoundScrip[],
  group: SegmentGroup | undefined,
): readonly FoundScrip[] {
  const mapped = new Set(
    segmentTable.filter(({ asset }) => asset.toUpperCase() === group).map((segment) => segment.mapped),
  );
  // With no group chosen the set is empty, so every result lands here and the list is returned as
  // it came.
  const others = found.filter(({ mappedSegment }) => !mapped.has(mappedSegment));
  if (others.length === 0 || others.length === found.length) return found;
  // Both parts keep their own order: for EQUITY, [C1, E1, C2, E2] becomes [E1, E2, C1, C2].
  return [...found.filter(({ mappedSegment }) => mapped.has(mappedSegment)), ...others];
}
