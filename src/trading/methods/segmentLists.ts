import { C_S_ON } from '@/core/constants';
import * as ids from '@/core/constants/segments';
import type { fn_HashTable } from '@/core/fn_HashTable';
import { Global } from '@/core/Global';
import { segmentOf } from '@/core/segmentTable';

/** A segment that the client may choose. */
export interface AllowedSegmentEntry {
  ExchangeDesc: string;
  MappedMarketSegmentId: number;
  MarketSegmentId: number;
}

/** The order in which pickers show the segments; the first allowed one is their default. */
const pickerOrder = [
  ids.C_V_NSE_CASH,
  ids.C_V_NSE_DERIVATIVES,
  ids.C_V_BSE_CASH,
  ids.C_V_BSE_DERIVATIVES,
  ids.C_V_MCX_DERIVATIVES,
  ids.C_V_ICEX_DERIVATIVES,
  ids.C_V_NCDEX_DERIVATIVES,
  ids.C_V_NSEL_DERIVATIVES,
  ids.C_V_MSX_DERIVATIVES,
  ids.C_V_MSX_CASH,
  ids.C_V_MSX_FAO,
  ids.C_V_DSE_CASH,
  ids.C_V_BSECOMM_DERIVATIVES,
  ids.C_V_NSX_DERIVATIVES,
  ids.C_V_BSECDX_DERIVATIVES,
  ids.C_V_NSECOMM_DERIVATIVES,
  ids.C_V_DGCX_DERIVATIVES,
  ids.C_V_BFX_DERIVATIVES,
  ids.C_V_OFS_IPO_BONDS,
  ids.C_V_ADX_CASH,
  ids.C_V_DFM_CASH,
];

/** The segments that are "ON" in a table by normal id. */
export function GetExchangeswithMappedSegmentId(dcExchAllowed: fn_HashTable<string>): AllowedSegmentEntry[] {
  return pickerOrder
    .filter((id) => dcExchAllowed.getItem(id) === C_S_ON)
    .map((id) => segmentOf(id)!)
    .map(({ id, mapped, description }) => ({
      ExchangeDesc: description,
      MappedMarketSegmentId: mapped,
      MarketSegmentId: id,
    }));
}

/** The mask of the segments in which the client may use a facility. */
export function GetAllowedSegmentFromClientFacility(facility: string): number {
  const row = Global.User.ClientfacilityDic?.getItem(facility);
  return !row || String(row.nBitValue) === '0' ? 0 : Number(row.nAllowedSegment) || 0;
}

/** Derivatives whose quantities are counted in lots. */
export const derivativesInLots = [
  ids.C_V_MCX_DERIVATIVES,
  ids.C_V_ICEX_DERIVATIVES,
  ids.C_V_NSEL_DERIVATIVES,
  ids.C_V_MSX_DERIVATIVES,
  ids.C_V_NSX_DERIVATIVES,
  ids.C_V_BSECDX_DERIVATIVES,
  ids.C_V_DGCX_DERIVATIVES,
  ids.C_V_BFX_DERIVATIVES,
  ids.C_V_NSECOMM_DERIVATIVES,
];

export function GetMktSegmentsHavingLots(): string[] {
  return [...derivativesInLots, ids.C_V_MSX_CASH, ids.C_V_MSX_FAO, ids.C_V_GBOT_DERIVATIVES].map(String);
}
