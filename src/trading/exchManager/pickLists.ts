/*
 * Lists the pairs of exchange segment and instrument that the pickers can show to a client. A
 * fixed list is narrowed by the client's permissions and, for a few pairs, by a configuration
 * switch; the list for indices is then picked from that result, so it can never offer more than
 * the full one. Both lists are worked out anew on each call from the current configuration.
 */
import { C_S_ON } from '@/core/constants';
import * as segments from '@/core/constants/segments';
import { Global } from '@/core/Global';
import { segmentOf } from '@/core/segmentTable';
import { fn_Exchange } from '../fn_Exchange';
import { isOn, type Permissions } from './allowedExchanges';

/**
 * The optional last entry names a key in the configuration; a pair that has one is shown only
 * while that key is switched on.
 */
type Offer = [segment: number, shortName: string, instrument: string, onlyWith?: string];

/** The order is that of the pickers, whose first entry is the default. */
const offers: Offer[] = [
  [segments.C_V_NSE_CASH, 'E', 'EQUITIES'],
  [segments.C_V_NSE_DERIVATIVES, 'FUT', 'FUTURES'],
  [segments.C_V_NSE_DERIVATIVES, 'OPT', 'OPTIONS'],
  [segments.C_V_BSE_CASH, 'E', 'EQUITIES'],
  [segments.C_V_BSE_DERIVATIVES, 'FUT', 'FUTURES'],
  [segments.C_V_BSE_DERIVATIVES, 'OPT', 'OPTIONS'],
  [segments.C_V_MCX_DERIVATIVES, 'F COM', 'FUTCOM'],
  [segments.C_V_MCX_DERIVATIVES, 'F OPT', 'OPTFUT'],
  [segments.C_V_ICEX_DERIVATIVES, 'F COM', 'FUTCOM'],
  [segments.C_V_ICEX_DERIVATIVES, 'F OPT', 'OPTFUT'],
  [segments.C_V_NCDEX_DERIVATIVES, 'F COM', 'FUTCOM'],
  [segments.C_V_NCDEX_DERIVATIVES, 'F OPT', 'OPTFUT'],
  [segments.C_V_NSEL_DERIVATIVES, 'SCOM', 'SPTCOM'],
  [segments.C_V_MSX_DERIVATIVES, 'F CUR', 'FUTCUR'],
  [segments.C_V_MSX_DERIVATIVES, 'O CUR', 'OPTCUR', 'MCXSX_OPTCUR_ACTIVE'],
  [segments.C_V_MSX_DERIVATIVES, 'F INT', 'FUTINT', 'MCXSX_FUTINT_ACTIVE'],
  [segments.C_V_MSX_CASH, 'E', 'EQUITIES'],
  [segments.C_V_MSX_FAO, 'FUT', 'FUTURES'],
  [segments.C_V_MSX_FAO, 'OPT', 'OPTIONS'],
  [segments.C_V_BSECOMM_DERIVATIVES, 'F COM', 'FUTCOM'],
  [segments.C_V_NSX_DERIVATIVES, 'F CUR', 'FUTCUR'],
  [segments.C_V_NSX_DERIVATIVES, 'O CUR', 'OPTCUR'],
  [segments.C_V_BSECDX_DERIVATIVES, 'F CUR', 'FUTCUR'],
  [segments.C_V_BSECDX_DERIVATIVES, 'O CUR', 'OPTCUR'],
  [segments.C_V_NSECOMM_DERIVATIVES, 'F COM', 'FUTCOM'],
  [segments.C_V_NSECOMM_DERIVATIVES, 'O COM', 'OPTCOM'],
  [segments.C_V_DGCX_DERIVATIVES, 'F COM', 'FUTCOM'],
  [segments.C_V_DGCX_DERIVATIVES, 'O COM', 'OPTCOM'],
  [segments.C_V_BFX_DERIVATIVES, 'F IDX', 'FUTURES'],
  [segments.C_V_BFX_DERIVATIVES, 'O IDX', 'OPTIONS'],
  [segments.C_V_OFS_IPO_BONDS, 'E', 'EQUITIES'],
];

/**
 * The index list follows this order. A segment missing here gets no index entry, even if the
 * client may use it.
 */
const segmentsWithIndexDetails: number[] = [
  segments.C_V_NSE_CASH,
  segments.C_V_NSE_DERIVATIVES,
  segments.C_V_BSE_CASH,
  segments.C_V_MCX_DERIVATIVES,
  segments.C_V_ICEX_DERIVATIVES,
  segments.C_V_NCDEX_DERIVATIVES,
  segments.C_V_MSX_CASH,
  segments.C_V_NSECOMM_DERIVATIVES,
  segments.C_V_DGCX_DERIVATIVES,
  segments.C_V_BFX_DERIVATIVES,
  segments.C_V_OFS_IPO_BONDS,
];

/**
 * Filtering keeps the order of the fixed list, so the default is the first pair that the client is
 * allowed. Each segment in that list needs a row in the segment table, because its description is
 * read without a check.
 */
export function exchangeInstruments(allowed: Permissions): fn_Exchange[] {
  return offers
    .filter(([segment]) => isOn(allowed, segment))
    .filter(([, , , onlyWith]) => !onlyWith || Global.dConfigMaster[onlyWith] === C_S_ON)
    .map(
      ([segment, shortName, instrument]) =>
        new fn_Exchange(segment, segmentOf(segment)!.description, shortName, instrument),
    );
}

/** The first pair of each segment whose indices have details. */
export function indexInstruments(allowed: Permissions): fn_Exchange[] {
  const pairs = exchangeInstruments(allowed);
  // A segment with both futures and options yields its futures, as they are listed first. A
  // segment that the client may not use finds no pair, and the empty array makes flatMap drop it
  // instead of leaving a hole.
  return segmentsWithIndexDetails.flatMap(
    (segment) => pairs.find(({ MarketSegmentId }) => MarketSegmentId === segment) ?? [],
  );
}
