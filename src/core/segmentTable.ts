import * as text from './constants/exchanges';
import * as ids from './constants/segments';

type Kind = 'cash' | 'derivatives' | 'spot';
type Asset = 'equity' | 'currency' | 'commodity';

/** Style classes of the small exchange label beside a symbol. */
export type ExchangeColour = 'nse' | 'bse' | 'mcx' | 'ncdex';

export interface Segment {
  /** The small number by which the app keys its tables. */
  id: number;
  /** One bit, or for most spot markets the bit of their derivatives plus 1; sets of segments are masks. */
  mapped: number;
  exchange: string;
  colour: ExchangeColour;
  description: string;
  kind: Kind;
  asset: Asset;
  /** Of derivatives the segment where their underlying has its price, of a spot market its derivatives. */
  companion?: number;
}

type Row = [id: number, mapped: number, kind: Kind, asset: Asset, description: string, companion?: number];

const exchange = (name: string, colour: ExchangeColour, rows: Row[]): Segment[] =>
  rows.map(([id, mapped, kind, asset, description, companion]) => ({
    id,
    mapped,
    exchange: name,
    colour,
    description,
    kind,
    asset,
    companion,
  }));

/**
 * Every market segment, once: all that depends on a segment is asked here. Ids stand as such and not as parts of
 * names, so that the first screen need not carry the names of all.
 */
// prettier-ignore
export const segmentTable: readonly Segment[] = [
  ...exchange(text.C_S_NSE_EXCHANGE_TEXT, 'nse', [
    [ids.C_V_NSE_CASH, ids.C_V_MAPPED_NSE_CASH, 'cash', 'equity', text.C_S_NSE_EQ_DESC],
    [ids.C_V_NSE_DERIVATIVES, ids.C_V_MAPPED_NSE_DERIVATIVES, 'derivatives', 'equity', text.C_S_NSE_DERV_DESC, ids.C_V_NSE_CASH],
  ]),
  ...exchange(text.C_S_BSE_EXCHANGE_TEXT, 'bse', [
    [ids.C_V_BSE_CASH, ids.C_V_MAPPED_BSE_CASH, 'cash', 'equity', text.C_S_BSE_EQ_DESC],
    [ids.C_V_BSE_DERIVATIVES, ids.C_V_MAPPED_BSE_DERIVATIVES, 'derivatives', 'equity', text.C_S_BSE_DERV_DESC, ids.C_V_BSE_CASH],
  ]),
  ...exchange(text.C_S_MCX_EXCHANGE_TEXT, 'mcx', [
    [ids.C_V_MCX_DERIVATIVES, ids.C_V_MAPPED_MCX_DERIVATIVES, 'derivatives', 'commodity', text.C_S_MCX_FUTURES_DESC, ids.C_V_MCX_SPOT],
    [ids.C_V_MCX_SPOT, ids.C_V_MAPPED_MCX_SPOT, 'spot', 'commodity', text.C_S_MCX_FUTURES_DESC, ids.C_V_MCX_DERIVATIVES],
  ]),
  ...exchange(text.C_S_ICEX_EXCHANGE_TEXT, 'mcx', [
    [ids.C_V_ICEX_DERIVATIVES, ids.C_V_MAPPED_ICEX_DERIVATIVES, 'derivatives', 'commodity', text.C_S_ICEX_FUTURES_DESC, ids.C_V_MCX_SPOT],
  ]),
  ...exchange(text.C_S_NCDEX_EXCHANGE_TEXT, 'ncdex', [
    [ids.C_V_NCDEX_DERIVATIVES, ids.C_V_MAPPED_NCDEX_DERIVATIVES, 'derivatives', 'commodity', text.C_S_NCDEX_FUTURES_DESC, ids.C_V_NCDEX_SPOT],
    [ids.C_V_NCDEX_SPOT, ids.C_V_MAPPED_NCDEX_SPOT, 'spot', 'commodity', text.C_S_NCDEX_FUTURES_DESC, ids.C_V_NCDEX_DERIVATIVES],
  ]),
  ...exchange(text.C_S_NSEL_EXCHANGE_TEXT, 'nse', [
    [ids.C_V_NSEL_DERIVATIVES, ids.C_V_MAPPED_NSEL_DERIVATIVES, 'derivatives', 'commodity', text.C_S_NSEL_SPTCOM_DESC, ids.C_V_NSEL_SPOT],
    [ids.C_V_NSEL_SPOT, ids.C_V_MAPPED_NSEL_SPOT, 'spot', 'commodity', text.C_S_NSEL_SPTCOM_DESC, ids.C_V_NSEL_DERIVATIVES],
  ]),
  ...exchange(text.C_S_MSX_EXCHANGE_TEXT, 'ncdex', [
    [ids.C_V_MSX_DERIVATIVES, ids.C_V_MAPPED_MSX_DERIVATIVES, 'derivatives', 'currency', text.C_S_MCXSX_FUTURES_DESC, ids.C_V_MSX_SPOT],
    [ids.C_V_MSX_SPOT, ids.C_V_MAPPED_MSX_SPOT, 'spot', 'currency', '', ids.C_V_MSX_DERIVATIVES],
    [ids.C_V_MSX_CASH, ids.C_V_MAPPED_MSX_CASH, 'cash', 'equity', text.C_S_MCXSX_EQUITIES_DESC],
    [ids.C_V_MSX_FAO, ids.C_V_MAPPED_MSX_FAO, 'derivatives', 'equity', text.C_S_MCXSX_FAO_DESC, ids.C_V_MSX_CASH],
  ]),
  ...exchange(text.C_S_NSX_EXCHANGE_TEXT, 'nse', [
    [ids.C_V_NSX_DERIVATIVES, ids.C_V_MAPPED_NSX_DERIVATIVES, 'derivatives', 'currency', text.C_S_NSX_FUTURES_DESC, ids.C_V_NSX_SPOT],
    [ids.C_V_NSX_SPOT, ids.C_V_MAPPED_NSX_SPOT, 'spot', 'currency', text.C_S_NSX_FUTURES_DESC, ids.C_V_NSX_DERIVATIVES],
  ]),
  ...exchange(text.C_S_BSECDX_EXCHANGE_TEXT, 'bse', [
    [ids.C_V_BSECDX_DERIVATIVES, ids.C_V_MAPPED_BSECDX_DERIVATIVES, 'derivatives', 'currency', text.C_S_BSECDX_FUTURES_DESC, ids.C_V_BSECDX_SPOT],
    [ids.C_V_BSECDX_SPOT, ids.C_V_MAPPED_BSECDX_SPOT, 'spot', 'currency', text.C_S_BSECDX_FUTURES_DESC, ids.C_V_BSECDX_DERIVATIVES],
  ]),
  ...exchange(text.C_S_DSE_EXCHANGE_TEXT, 'nse', [
    [ids.C_V_DSE_CASH, ids.C_V_MAPPED_DSE_CASH, 'cash', 'equity', text.C_S_DSE_EQUITIES_DESC],
  ]),
  ...exchange(text.C_S_BSECOMM_EXCHANGE_TEXT, 'bse', [
    [ids.C_V_BSECOMM_DERIVATIVES, ids.C_V_MAPPED_BSECOMM_DERIVATIVES, 'derivatives', 'commodity', text.C_S_BSECOMM_FUTURES_DESC],
  ]),
  ...exchange(text.C_S_NSECOMM_EXCHANGE_TEXT, 'nse', [
    [ids.C_V_NSECOMM_DERIVATIVES, ids.C_V_MAPPED_NSECOMM_DERIVATIVES, 'derivatives', 'commodity', text.C_S_NSECOMM_FUTURES_DESC],
    [ids.C_V_UCX_SPOT, ids.C_V_MAPPED_UCX_SPOT, 'spot', 'commodity', ''],
  ]),
  ...exchange(text.C_S_DGCX_EXCHANGE_TEXT, 'nse', [
    [ids.C_V_DGCX_DERIVATIVES, ids.C_V_MAPPED_DGCX_DERIVATIVES, 'derivatives', 'commodity', text.C_S_DGCX_FUTURES_DESC, ids.C_V_DGCX_SPOT],
    [ids.C_V_DGCX_SPOT, ids.C_V_MAPPED_DGCX_SPOT, 'spot', 'commodity', text.C_S_DGCX_FUTURES_DESC, ids.C_V_DGCX_DERIVATIVES],
  ]),
  ...exchange(text.C_S_BFX_EXCHANGE_TEXT, 'nse', [
    [ids.C_V_BFX_DERIVATIVES, ids.C_V_MAPPED_BFX_DERIVATIVES, 'derivatives', 'commodity', text.C_S_BFX_FUTURES_DESC, ids.C_V_BFX_SPOT],
    [ids.C_V_BFX_SPOT, ids.C_V_MAPPED_BFX_SPOT, 'spot', 'commodity', text.C_S_BFX_FUTURES_DESC, ids.C_V_BFX_DERIVATIVES],
  ]),
  ...exchange(text.C_S_DFM_EXCHANGE_TEXT, 'nse', [
    [ids.C_V_DFM_CASH, ids.C_V_MAPPED_DFM_CASH, 'cash', 'equity', text.C_S_DFM_EQ_DESC],
  ]),
  ...exchange(text.C_S_ADX_EXCHANGE_TEXT, 'nse', [
    [ids.C_V_ADX_CASH, ids.C_V_MAPPED_ADX_CASH, 'cash', 'equity', text.C_S_ADX_EQ_DESC],
  ]),
  ...exchange(text.C_S_OTSTXT_EXCHANGE_TEXT, 'nse', [
    [ids.C_V_OFS_IPO_BONDS, ids.C_V_MAPPED_OFS_IPO_BONDS, 'cash', 'equity', text.C_S_IPO_DESC],
  ]),
];

const byId = new Map(segmentTable.map((segment) => [segment.id, segment]));
const byMappedId = new Map(segmentTable.map((segment) => [segment.mapped, segment]));

/** The segment of a normal id. An id in a text matches nothing: read it as a number first. */
export function segmentOf(id: number): Segment | undefined {
  return byId.get(id);
}

export function segmentOfMapped(mapped: number): Segment | undefined {
  return byMappedId.get(mapped);
}

/** The normal id of a mapped one; an id that no screen has a place for counts as NSE cash. */
export function ConvertFromMappedSegmentIdToNormal(mapped: number): number {
  const id = byMappedId.get(mapped)?.id;
  return id === undefined || id === ids.C_V_UCX_SPOT ? ids.C_V_NSE_CASH : id;
}
