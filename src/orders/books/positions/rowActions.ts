/*
 * Decides what a client may do with a row of the position book and prepares it: squaring off opens
 * an order form, converting yields a record for the conversion. Both first pass a chain of
 * refusals that give either a message or undefined, which means go ahead. Details that the row
 * lacks are read from its ScriptData.
 */
import * as segments from '@/core/constants/segments';
import { C_S_FACILITY_POSITIONCONVERSION } from '@/core/constants/facilities';
import { C_S_STATE_NAME_NP, C_V_NETPOSITION_PAGENO, C_V_ORDER_BUY, C_V_TAG_NETQTY } from '@/core/constants';
import { IsAllowedClientFacility, isLoginAllowed } from '@/core/permissions';
import { Global } from '@/core/Global';
import { numberOf } from '@/core/numbers';
import { ViewGlobal } from '@/core/ViewGlobal';
import { openOrder } from '@/trading/openOrder';
import { contractTermsOf } from '../common/draftOf';
import type { PosConvObj } from '../fn_PosConvModel';
import { type NetPositionRow, readPositionRecord } from './NetPositionRow';

const auction = 'AUC';

/**
 * Without an ExchManager the comparison is with undefined, so nothing may be ordered then.
 */
const mayOrder = ({ SegmentId }: NetPositionRow): boolean =>
  Global.ExchManager?.LoginAllowed.getItem(SegmentId) === 'ON';

/** Opens the order form with the order that closes a position, or says why there is none. */
export function squareOff(row: NetPositionRow, alertTitle: string): void {
  const record = readPositionRecord(row.ScriptData);
  // The sign carries the side: -75 leads to a BUY of 75, and 75 to a SELL of 75.
  const quantity = Math.trunc(numberOf(record.netQuantity));
  // Ends here without an alert from this function, before any reason is looked for.
  if (!isLoginAllowed(row.SegmentId)) return;
  const refusal = refuseSquareOff(row, record.instrument, quantity);
  if (refusal) return Global.Popup.showAlert(alertTitle, refusal);
  ViewGlobal.LastVisitedMenu.push(C_S_STATE_NAME_NP);
  // Order matters: the contract terms replace equal names of the record, and the fields below
  // replace both, so that the form gets the trimmed symbol and quantities without a sign.
  void openOrder({
    ...record,
    ...contractTermsOf(record, row.ScriptName),
    side: quantity > 0 ? 'SELL' : 'BUY',
    symbol: record.symbol.trim(),
    quantity: String(Math.abs(quantity)),
    disclosed: String(Math.abs(Math.trunc(numberOf(record.disclosed)))),
    segmentId: row.SegmentId,
    from: C_V_NETPOSITION_PAGENO,
    lastPrice: row.LTP,
  });
}

/**
 * The first reason wins, so an auction position with nothing left is refused for being an auction.
 * The quantity comes in already cut to a whole number: 0.5 counts as 0 and is refused too.
 */
function refuseSquareOff(row: NetPositionRow, instrument: string, quantity: number): string | undefined {
  if (!mayOrder(row)) return 'You are currently not allowed to square off for this Product Type';
  if (instrument.startsWith(auction)) return 'Square off not allowed';
  return quantity === 0 ? 'No quantity available to square off' : undefined;
}

const neverConverted = [
  segments.C_V_MCX_DERIVATIVES,
  segments.C_V_NSEL_DERIVATIVES,
  segments.C_V_DGCX_DERIVATIVES,
  segments.C_V_BFX_DERIVATIVES,
];

/** Whether the exchange's positions can change their product at all. */
export const isConvertible = ({ SegmentId }: NetPositionRow): boolean => !neverConverted.includes(SegmentId);

/** Why a position can't be converted to another product, if so. */
export function refuseConversion(row: NetPositionRow): string | undefined {
  // Both are needed: the client's facility for conversions and the right to order in the row's
  // segment.
  if (!IsAllowedClientFacility(C_S_FACILITY_POSITIONCONVERSION) || !mayOrder(row)) {
    return 'You are currently not allowed to convert the position for this Segment';
  }
  if (!isConvertible(row)) return 'Position conversion not allowed';
  // MTF positions are refused with or without a quantity; Net_Qty only chooses the message. Other
  // products pass at this point.
  if (row.Product_Type !== Global.Constants.C_S_PRODUCTTYPE_MTF_TEXT) return undefined;
  return row.Net_Qty === 0 ? 'No position available for conversion' : 'Position conversion not allowed';
}

/**
 * Checks nothing itself, so ask refuseConversion first. Quantities and product come from the row,
 * while exchange, series and symbol come from its ScriptData, the last two trimmed of padding.
 */
export function conversionRecord(row: NetPositionRow): PosConvObj {
  const record = readPositionRecord(row.ScriptData);
  return {
    scrip: row.ScriptName,
    OrderSide: String(C_V_ORDER_BUY),
    NetQuantity: row.Net_Qty,
    BuyQuantity: row.Buy_Qty,
    SellQuantity: row.Sell_Qty,
    SelectedQty: String(C_V_TAG_NETQTY),
    ExchName: record.exchange,
    Value: row.Product_Type,
    Series: record.series.trim(),
    MktSegId: row.SegmentId,
    Token: row.Token,
    Symbol: record.symbol.trim(),
    MktLot: row.nRegLot,
    ExpiryDate: row.ScriptName.ExpiryDate,
  };
}
