/*
 * Turns the fields of one position in the broker's reply into the row that the list shows, filters
 * and prices. Field 23 is itself a comma-separated record of the scrip; readPositionRecord gives
 * its parts names, and netPositionRow joins them with the other fields. Price and gain start at
 * zero here, and PositionList fills them in later through applyPrice.
 */
import { C_S_COMMA_DELIMITER } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { amountOf, fixedDecimals, numberOf } from '@/core/numbers';
import { GetPriceFormatter } from '@/trading/methods/priceDecimals';
import { captionNow } from '@/trading/methods/productCaptions';
import { GetMarketSegmentID } from '@/trading/methods/segments';
import { scripOf } from '../common/bookScrip';
import { isDeviceAllowed } from '../common/rowFacts';
import { GetGroupedSegement, type SegmentGroup } from './segmentGroups';

/** What the client holds in one scrip under one product. */
export interface NetPositionRow {
  ScriptName: fn_Scrip;
  /** No number where the broker names none. */
  Net_Qty: number;
  /**
   * Once part of the position has been closed, this is the price at which all of it comes out
   * even, not what was paid.
   */
  Net_Price: string;
  /** The last price, and what the position has gained at it. */
  LTP: string;
  MTM: string;
  MTM_Base_CSS: '' | 'S-status' | 'B-status' | 'N-status';
  /**
   * The caption after captionNow. Together with the scrip it identifies the row in PositionList,
   * since one scrip may be held under several products.
   */
  Product_Type: string;
  Buy_Value: string;
  Sell_Value: string;
  Buy_Qty: string;
  Sell_Qty: string;
  Avg_Buy_Pr: string;
  Avg_Sell_Pr: string;
  Net_Val: string;
  nDecimalLocator: string;
  /** Normal segment id. */
  SegmentId: number;
  Token: string;
  InstrumentId: string;
  nRegLot: number;
  nPriceNum: number;
  nPriceDen: number;
  nGenNum: number;
  nGenDen: number;
  /** Of contracts in a foreign currency. */
  nRefRate?: number;
  /** The scrip's record, for the actions. */
  ScriptData: string;
  NetPosDetailsVisible: boolean;
  ExchangeAllowed: boolean;
  /**
   * Rows with an empty group add no entry to the segment filter.
   */
  GroupedSegment: SegmentGroup;
  IsBracketOrder: boolean;
}

export const fieldsOfPosition = 24;
/**
 * One field more than usual, at position 24. The rate is read only at exactly this length and when
 * that field isn't empty; otherwise the row has no nRefRate at all.
 */
const withReferenceRate = 25;

/**
 * Places in the scrip's record, counted from 0. Place 13 is not read. The highest place,
 * disclosed, also sets how long a record must be.
 */
const positions = {
  exchange: 0,
  instrument: 1,
  symbol: 2,
  series: 3,
  expiry: 4,
  strike: 5,
  optionType: 6,
  product: 7,
  lot: 8,
  tick: 9,
  sellPrice: 10,
  buyPrice: 11,
  locator: 12,
  token: 14,
  netQuantity: 15,
  disclosed: 16,
} as const;

type PositionScripRecord = Record<keyof typeof positions, string>;

/**
 * Throws when the record has fewer than 17 parts, so that no named part can be undefined.
 */
export function readPositionRecord(text: string): PositionScripRecord {
  const fields = text.split(C_S_COMMA_DELIMITER);
  if (fields.length <= positions.disclosed) throw new Error('its scrip record is cut short');
  const entries = Object.entries(positions).map(([name, position]) => [name, fields[position]]);
  const record = Object.fromEntries(entries) as PositionScripRecord;
  return { ...record, product: captionNow(record.product) };
}

/**
 * The net quantity is field 1 or, if that is no number, the record's: '' and '100' give 100, and
 * NaN remains when neither can be read. A 0 counts as a number, so a closed position stays closed
 * and doesn't fall back to the record.
 */
export function netPositionRow(fields: string[]): NetPositionRow {
  const field = (position: number) => fields[position] ?? '';
  const number = (position: number) => numberOf(fields[position]);
  const record = readPositionRecord(field(23));
  const product = captionNow(field(5));
  const SegmentId = GetMarketSegmentID(Number.parseInt(field(15), 10));
  const Token = field(16);
  // The scrip is built without the record's lot and tick, and with the token of field 16 in place
  // of the record's own.
  const { lot: _lot, tick: _tick, ...contract } = record;
  const ScriptName = scripOf({ ...contract, token: Token }, SegmentId);
  return {
    ScriptName,
    Net_Qty: [field(1), record.netQuantity].map(amountOf).find((held) => !Number.isNaN(held)) ?? NaN,
    Net_Price: field(2),
    LTP: fixedDecimals(0, GetPriceFormatter(field(14), SegmentId, '')),
    MTM: '0.00',
    MTM_Base_CSS: '',
    Product_Type: product,
    Buy_Value: field(6),
    Sell_Value: field(7),
    Buy_Qty: field(8),
    Sell_Qty: field(9),
    Avg_Buy_Pr: field(10),
    Avg_Sell_Pr: field(11),
    Net_Val: field(12),
    nDecimalLocator: field(14),
    SegmentId,
    Token,
    InstrumentId: field(17),
    nRegLot: number(18),
    nPriceNum: number(19),
    nPriceDen: number(20),
    nGenNum: number(21),
    nGenDen: number(22),
    ...(fields.length === withReferenceRate && field(24) !== '' ? { nRefRate: number(24) } : {}),
    ScriptData: field(23),
    NetPosDetailsVisible: false,
    ExchangeAllowed: isDeviceAllowed(ScriptName.ScripDet.MapMktSegId),
    GroupedSegment: GetGroupedSegement(record.exchange, field(17)),
    IsBracketOrder: product === Global.Constants.C_S_PRODUCTTYPE_BRACKET_ORDER_TXT,
  };
}
