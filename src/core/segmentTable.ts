import * as ids from './constants/segments';

export interface Segment {
  /** The small number by which the app keys its tables. */
  id: number;
  /** One bit, or for most spot markets the bit of their derivatives plus 1; sets of segments are masks. */
  mapped: number;
}

const segment = (id: number, mapped: number): Segment => ({ id, mapped });

/** Every market segment, once: all that depends on a segment is asked here. */
export const segmentTable: readonly Segment[] = [
  segment(ids.C_V_NSE_CASH, ids.C_V_MAPPED_NSE_CASH),
  segment(ids.C_V_NSE_DERIVATIVES, ids.C_V_MAPPED_NSE_DERIVATIVES),
  segment(ids.C_V_BSE_CASH, ids.C_V_MAPPED_BSE_CASH),
  segment(ids.C_V_BSE_DERIVATIVES, ids.C_V_MAPPED_BSE_DERIVATIVES),
  segment(ids.C_V_MCX_DERIVATIVES, ids.C_V_MAPPED_MCX_DERIVATIVES),
  segment(ids.C_V_MCX_SPOT, ids.C_V_MAPPED_MCX_SPOT),
  segment(ids.C_V_NCDEX_DERIVATIVES, ids.C_V_MAPPED_NCDEX_DERIVATIVES),
  segment(ids.C_V_NCDEX_SPOT, ids.C_V_MAPPED_NCDEX_SPOT),
  segment(ids.C_V_NSEL_DERIVATIVES, ids.C_V_MAPPED_NSEL_DERIVATIVES),
  segment(ids.C_V_NSEL_SPOT, ids.C_V_MAPPED_NSEL_SPOT),
  segment(ids.C_V_MSX_DERIVATIVES, ids.C_V_MAPPED_MSX_DERIVATIVES),
  segment(ids.C_V_MSX_SPOT, ids.C_V_MAPPED_MSX_SPOT),
  segment(ids.C_V_NSX_DERIVATIVES, ids.C_V_MAPPED_NSX_DERIVATIVES),
  segment(ids.C_V_NSX_SPOT, ids.C_V_MAPPED_NSX_SPOT),
  segment(ids.C_V_MSX_CASH, ids.C_V_MAPPED_MSX_CASH),
  segment(ids.C_V_MSX_FAO, ids.C_V_MAPPED_MSX_FAO),
  segment(ids.C_V_DSE_CASH, ids.C_V_MAPPED_DSE_CASH),
  segment(ids.C_V_BSECOMM_DERIVATIVES, ids.C_V_MAPPED_BSECOMM_DERIVATIVES),
  segment(ids.C_V_NSECOMM_DERIVATIVES, ids.C_V_MAPPED_NSECOMM_DERIVATIVES),
  segment(ids.C_V_UCX_SPOT, ids.C_V_MAPPED_UCX_SPOT),
  segment(ids.C_V_DGCX_DERIVATIVES, ids.C_V_MAPPED_DGCX_DERIVATIVES),
  segment(ids.C_V_DGCX_SPOT, ids.C_V_MAPPED_DGCX_SPOT),
  segment(ids.C_V_BFX_DERIVATIVES, ids.C_V_MAPPED_BFX_DERIVATIVES),
  segment(ids.C_V_BFX_SPOT, ids.C_V_MAPPED_BFX_SPOT),
  segment(ids.C_V_GBOT_DERIVATIVES, ids.C_V_MAPPED_GBOT_DERIVATIVES),
  segment(ids.C_V_GBOT_SPOT, ids.C_V_MAPPED_GBOT_SPOT),
  segment(ids.C_V_DFM_CASH, ids.C_V_MAPPED_DFM_CASH),
  segment(ids.C_V_ADX_CASH, ids.C_V_MAPPED_ADX_CASH),
  segment(ids.C_V_OFS_IPO_BONDS, ids.C_V_MAPPED_OFS_IPO_BONDS),
  segment(ids.C_V_ICEX_DERIVATIVES, ids.C_V_MAPPED_ICEX_DERIVATIVES),
  segment(ids.C_V_BSECDX_DERIVATIVES, ids.C_V_MAPPED_BSECDX_DERIVATIVES),
  segment(ids.C_V_BSECDX_SPOT, ids.C_V_MAPPED_BSECDX_SPOT),
];

const byMappedId = new Map(segmentTable.map((entry) => [entry.mapped, entry]));

/** The normal id of a mapped one; an id that is no segment counts as NSE cash. */
export function normalSegmentId(mapped: number): number {
  return byMappedId.get(mapped)?.id ?? ids.C_V_NSE_CASH;
}
