import * as statuses from '@/core/constants/orderStatuses';
import { C_V_BRACKET_MAIN_LEG_INDICATOR } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { scripOf } from '../shared/bookScrip';
import { readOrderRecord } from '../shared/orderRecord';
import {
  isCancellableStatus,
  isDeviceAllowed,
  isOpenStatus,
  type SideStyle,
  sideOfCode,
  sideStyle,
  type StatusStyle,
  statusStyle,
} from '../shared/rowStyles';
import { orNone } from '../shared/values';

/** One order of the book. A bracket order's other legs stand in its main leg's row. */
export interface OrderBookRow {
  /** What the broker permits: each counts as given unless it is empty. */
  ModifyFlag: string;
  CancelFlag: string;
  exitOptFlag: string;
  posConvFlag: string;
  Buy_Sell: 'BUY' | 'SELL';
  ScriptName: fn_Scrip;
  /** The quantity that the order was first entered with. */
  Qty: string;
  Price: string;
  Status: string;
  Pending_Qty: string;
  Exc_Ord_No: string;
  Product_Type: string;
  Trigger_Price: string;
  Order_Type: string;
  Time: string;
  Reason: string;
  Dis_Qty: string;
  Validity: string;
  Col: string;
  Order_Date: string;
  Pre_Order: string;
  Initiated_From: string;
  Modified_From: string;
  Script_Css: SideStyle;
  StatusColor: StatusStyle;
  /** The order's whole record, for the actions. */
  ScriptData: string;
  isBracketOrder: boolean;
  bracketOrderStatus: string;
  BracketStatusColor: StatusStyle;
  Secondleg: boolean | '--';
  isMarginPlus: boolean;
  /** The order can still be changed. */
  isPending: boolean;
  isOMXXmitted: boolean;
  isReorder: boolean;
  /** The place of the order in the whole book; a leg has its main leg's. */
  iRowSeq: number;
  orderGatewayID: string;
  OrdDetailsVisible: boolean;
  LegIndicator: string;
  BracketOrderId: string;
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

export function orderBookRow(fields: string[]): OrderBookRow {
  const field = (position: number) => fields[position] ?? '';
  const shown = (position: number) => orNone(fields[position]);
  const ScriptData = fields.at(-1)!;
  const order = readOrderRecord(ScriptData);
  const scrip = scripOf(order, Number.parseInt(field(25), 10));
  const isAllowed = isDeviceAllowed(scrip.ScripDet.MapMktSegId);
  const { Constants } = Global;
  const [status, product] = [field(8), field(11)];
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
    Exc_Ord_No: shown(10),
    Product_Type: shown(11),
    Trigger_Price: shown(12),
    Order_Type: shown(13),
    Time: field(14),
    Reason: field(15),
    Dis_Qty: shown(16),
    Validity: shown(17),
    Col: shown(18),
    Order_Date: shown(19),
    Pre_Order: shown(20),
    Initiated_From: shown(21),
    Modified_From: shown(22),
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
