/*
 * Turns the text fields of one order book entry into a row that the book can show and act on. The
 * order's own record is the last field, from which readOrderRecord gives the leg, the bracket id
 * and the gateway number; the other fields are read by position. What the row permits follows from
 * status, product and segment. BracketLegs then numbers the rows, hangs legs under their main row
 * and may change its isPending and posConvFlag, using isMainRow to tell the two kinds apart.
 */
import * as statuses from '@/core/constants/orderStatuses';
import { C_V_BRACKET_MAIN_LEG_INDICATOR } from '@/core/constants';
import { Global } from '@/core/Global';
import { orNone } from '@/core/texts';
import { captionNow } from '@/trading/methods/productCaptions';
import { type BookedOrder, termsFrom } from '../common/BookedOrder';
import { scripOf } from '../common/bookScrip';
import { readOrderRecord } from '../common/orderRecord';
import {
  isCancellableStatus,
  isDeviceAllowed,
  isOpenStatus,
  sideOfCode,
  sideStyle,
  type StatusStyle,
  statusStyle,
} from '../common/rowFacts';

/** One order of the book. A bracket order's other legs stand in its main leg's row, and have its place. */
export interface OrderBookRow extends BookedOrder {
  /** Further permissions, for bracket orders. */
  exitOptFlag: string;
  /**
   * Any text permits the conversion, only an empty one doesn't. BracketLegs sets it to 'True' on a
   * main row once an exit leg that is still pending is attached.
   */
  posConvFlag: string;
  isBracketOrder: boolean;
  bracketOrderStatus: string;
  BracketStatusColor: StatusStyle;
  /**
   * '--' when the field is empty; otherwise true for '1' and false for anything else.
   */
  Secondleg: boolean | '--';
  isMarginPlus: boolean;
  /** The order can still be changed. */
  isPending: boolean;
  /**
   * Lets an order be cancelled that can't be changed. It is false for bracket orders, so
   * cancelling those depends on isPending.
   */
  isOMXXmitted: boolean;
  isReorder: boolean;
  orderGatewayID: string;
  /**
   * Text from the record, so it is compared with the numeric leg constants only after String().
   */
  LegIndicator: string;
  BracketOrderId: string;
  /**
   * Empty until BracketLegs attaches legs, which then stand in the order they were attached.
   */
  BracketOrderData: OrderBookRow[];
  LegIndicatorText: string;
  SLJumpPrice: string;
  LTPJumpPrice: string;
  SLOrderPrice: string;
  SLTriggerPrice: string;
  ProfitOrderPrice: string;
}

/** 34 fields by position, then the record. */
export const fieldsOfRow = 35;

const bracketDone = [statuses.C_S_ORDERSTATUS_BOCOMPLETED_TEXT, statuses.C_S_ORDERSTATUS_BOCONVERTED_TEXT];

/**
 * Needs at least one field, as the last one is read as the record. Missing positions become empty
 * text, or what orNone makes of them in the columns that are shown.
 */
export function orderBookRow(fields: string[]): OrderBookRow {
  const field = (position: number) => fields[position] ?? '';
  const shown = (position: number) => orNone(fields[position]);
  const ScriptData = fields.at(-1)!;
  const order = readOrderRecord(ScriptData);
  const scrip = scripOf(order, Number.parseInt(field(25), 10));
  const isAllowed = isDeviceAllowed(scrip.ScripDet.MapMktSegId);
  const { Constants } = Global;
  // The status stays as it came here, because the checks below compare it with status texts, while
  // the row's Status has gone through orNone.
  const [status, product] = [field(8), captionNow(field(11))];
  const isBracketOrder = product === Constants.C_S_PRODUCTTYPE_BRACKET_ORDER_TXT;
  const isMarginPlus = product === Constants.C_S_PRODUCTTYPE_MP_TEXT;
  const Buy_Sell = sideOfCode(field(4));
  return {
    ModifyFlag: field(0),
    CancelFlag: field(1),
    exitOptFlag: field(2),
    posConvFlag: field(3),
    Buy_Sell,
    ScriptName: scrip,
    Qty: shown(6),
    Price: shown(7),
    Status: shown(8),
    Pending_Qty: shown(9),
    Time: field(14),
    ...termsFrom(10, fields),
    Script_Css: sideStyle(Buy_Sell),
    StatusColor: statusStyle(
      status,
      statuses.C_S_ORDERSTATUS_PENDING_TEXT,
      statuses.C_S_ORDERSTATUS_EXECUTED_TEXT,
    ),
    ScriptData,
    isBracketOrder,
    bracketOrderStatus: field(28),
    BracketStatusColor: statusStyle(field(28), statuses.C_S_ORDERSTATUS_PENDING_TEXT, ...bracketDone),
    Secondleg: field(24) === '' ? '--' : field(24) === '1',
    isMarginPlus,
    isPending: isOpenStatus(status) && isAllowed,
    isOMXXmitted:
      isCancellableStatus(status) &&
      isAllowed &&
      product.trim() !== Constants.C_S_PRODUCTTYPE_BRACKET_ORDER_TXT,
    isReorder: !isMarginPlus && !isBracketOrder && isAllowed,
    iRowSeq: 0,
    orderGatewayID: order.gatewayNumber,
    OrdDetailsVisible: false,
    LegIndicator: order.leg,
    BracketOrderId: order.bracketId,
    BracketOrderData: [],
    LegIndicatorText: '',
    SLJumpPrice: field(29),
    LTPJumpPrice: field(30),
    SLOrderPrice: field(31),
    SLTriggerPrice: field(32),
    ProfitOrderPrice: field(33),
  };
}

/** The order itself, or the leg that opened a bracket order. */
export const isMainRow = (row: OrderBookRow): boolean =>
  !row.isBracketOrder || row.LegIndicator === String(C_V_BRACKET_MAIN_LEG_INDICATOR);
