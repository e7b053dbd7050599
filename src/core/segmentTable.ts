import * as text from './constants/exchanges';
import * as ids from './constants/segments';

type Kind = 'cash' | 'derivatives' | 'spot';
type Asset = 'equity' | 'currency' | 'commodity';
type SegmentName = {
  [Key in keyof typeof ids]: Key extends `C_V_MAPPED_${infer Name}` ? Name : never;
}[keyof typeof ids];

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

type Row = [name: SegmentName, kind: Kind, asset: Asset, description: string, companion?: SegmentName];

const exchange = (name: string, colour: ExchangeColour, rows: Row[]): Segment[] =>
  rows.map(([segment, kind, asset, description, companion]) => ({
    id: ids[`C_V_${segment}`],
    mapped: ids[`C_V_MAPPED_${segment}`],
    exchange: name,
    colour,
    description,
    kind,
    asset,
    companion: companion && ids[`C_V_${companion}`],
  }));

/**
 * Every market segment, once, with what it is called and the groups that it belongs to. What holds for some segments
 * only, as their exchanges would have it, is listed where it is asked; the test beside this file tells which of these
 * places don't know a segment.
 */
export const segmentTable: readonly Segment[] = [
  ...exchange(text.C_S_NSE_EXCHANGE_TEXT, 'nse', [
    ['NSE_CASH', 'cash', 'equity', text.C_S_NSE_EQ_DESC],
    ['NSE_DERIVATIVES', 'derivatives', 'equity', text.C_S_NSE_DERV_DESC, 'NSE_CASH'],
  ]),
  ...exchange(text.C_S_BSE_EXCHANGE_TEXT, 'bse', [
    ['BSE_CASH', 'cash', 'equity', text.C_S_BSE_EQ_DESC],
    ['BSE_DERIVATIVES', 'derivatives', 'equity', text.C_S_BSE_DERV_DESC, 'BSE_CASH'],
  ]),
  ...exchange(text.C_S_MCX_EXCHANGE_TEXT, 'mcx', [
    ['MCX_DERIVATIVES', 'derivatives', 'commodity', text.C_S_MCX_FUTURES_DESC, 'MCX_SPOT'],
    ['MCX_SPOT', 'spot', 'commodity', text.C_S_MCX_FUTURES_DESC, 'MCX_DERIVATIVES'],
  ]),
  ...exchange(text.C_S_ICEX_EXCHANGE_TEXT, 'mcx', [
    ['ICEX_DERIVATIVES', 'derivatives', 'commodity', text.C_S_ICEX_FUTURES_DESC, 'MCX_SPOT'],
  ]),
  ...exchange(text.C_S_NCDEX_EXCHANGE_TEXT, 'ncdex', [
    ['NCDEX_DERIVATIVES', 'derivatives', 'commodity', text.C_S_NCDEX_FUTURES_DESC, 'NCDEX_SPOT'],
    ['NCDEX_SPOT', 'spot', 'commodity', text.C_S_NCDEX_FUTURES_DESC, 'NCDEX_DERIVATIVES'],
  ]),
  ...exchange(text.C_S_NSEL_EXCHANGE_TEXT, 'nse', [
    ['NSEL_DERIVATIVES', 'derivatives', 'commodity', text.C_S_NSEL_SPTCOM_DESC, 'NSEL_SPOT'],
    ['NSEL_SPOT', 'spot', 'commodity', text.C_S_NSEL_SPTCOM_DESC, 'NSEL_DERIVATIVES'],
  ]),
  ...exchange(text.C_S_MSX_EXCHANGE_TEXT, 'ncdex', [
    ['MSX_DERIVATIVES', 'derivatives', 'currency', text.C_S_MCXSX_FUTURES_DESC, 'MSX_SPOT'],
    ['MSX_SPOT', 'spot', 'currency', '', 'MSX_DERIVATIVES'],
    ['MSX_CASH', 'cash', 'equity', text.C_S_MCXSX_EQUITIES_DESC],
    ['MSX_FAO', 'derivatives', 'equity', text.C_S_MCXSX_FAO_DESC, 'MSX_CASH'],
  ]),
  ...exchange(text.C_S_NSX_EXCHANGE_TEXT, 'nse', [
    ['NSX_DERIVATIVES', 'derivatives', 'currency', text.C_S_NSX_FUTURES_DESC, 'NSX_SPOT'],
    ['NSX_SPOT', 'spot', 'currency', text.C_S_NSX_FUTURES_DESC, 'NSX_DERIVATIVES'],
  ]),
  ...exchange(text.C_S_BSECDX_EXCHANGE_TEXT, 'bse', [
    ['BSECDX_DERIVATIVES', 'derivatives', 'currency', text.C_S_BSECDX_FUTURES_DESC, 'BSECDX_SPOT'],
    ['BSECDX_SPOT', 'spot', 'currency', text.C_S_BSECDX_FUTURES_DESC, 'BSECDX_DERIVATIVES'],
  ]),
  ...exchange(text.C_S_DSE_EXCHANGE_TEXT, 'nse', [
    ['DSE_CASH', 'cash', 'equity', text.C_S_DSE_EQUITIES_DESC],
  ]),
  ...exchange(text.C_S_BSECOMM_EXCHANGE_TEXT, 'bse', [
    ['BSECOMM_DERIVATIVES', 'derivatives', 'commodity', text.C_S_BSECOMM_FUTURES_DESC],
  ]),
  ...exchange(text.C_S_NSECOMM_EXCHANGE_TEXT, 'nse', [
    ['NSECOMM_DERIVATIVES', 'derivatives', 'commodity', text.C_S_NSECOMM_FUTURES_DESC],
    ['UCX_SPOT', 'spot', 'commodity', ''],
  ]),
  ...exchange(text.C_S_DGCX_EXCHANGE_TEXT, 'nse', [
    ['DGCX_DERIVATIVES', 'derivatives', 'commodity', text.C_S_DGCX_FUTURES_DESC, 'DGCX_SPOT'],
    ['DGCX_SPOT', 'spot', 'commodity', text.C_S_DGCX_FUTURES_DESC, 'DGCX_DERIVATIVES'],
  ]),
  ...exchange(text.C_S_BFX_EXCHANGE_TEXT, 'nse', [
    ['BFX_DERIVATIVES', 'derivatives', 'commodity', text.C_S_BFX_FUTURES_DESC, 'BFX_SPOT'],
    ['BFX_SPOT', 'spot', 'commodity', text.C_S_BFX_FUTURES_DESC, 'BFX_DERIVATIVES'],
  ]),
  ...exchange(text.C_S_DFM_EXCHANGE_TEXT, 'nse', [['DFM_CASH', 'cash', 'equity', text.C_S_DFM_EQ_DESC]]),
  ...exchange(text.C_S_ADX_EXCHANGE_TEXT, 'nse', [['ADX_CASH', 'cash', 'equity', text.C_S_ADX_EQ_DESC]]),
  ...exchange(text.C_S_OTSTXT_EXCHANGE_TEXT, 'nse', [['OFS_IPO_BONDS', 'cash', 'equity', text.C_S_IPO_DESC]]),
];

/** The ids of all segments of a kind, or of those for one asset. */
export const segmentIds = (kind: Kind, asset?: Asset, form: 'id' | 'mapped' = 'id'): number[] =>
  segmentTable
    .filter((segment) => segment.kind === kind && (!asset || segment.asset === asset))
    .map((segment) => segment[form]);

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
