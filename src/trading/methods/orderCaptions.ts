/*
 * Translates the codes of order statuses and order types into the captions on the screen and back.
 * One table per kind serves both directions: a code is looked up directly, a caption by searching
 * the entries. For orders that are sent, the exchange also matters, since some codes mean a
 * regular order there.
 */
import {
  C_S_ICEX_EXCHANGE_TEXT,
  C_S_MCX_EXCHANGE_TEXT,
  C_S_MSX_EXCHANGE_TEXT,
  C_S_NSEL_EXCHANGE_TEXT,
} from '@/core/constants';
import * as statuses from '@/core/constants/orderStatuses';
import * as orders from '@/core/constants/orderTypes';

/**
 * Status codes are looked up as texts and type codes as numbers, so 5 and "5" find the same entry
 * in either table.
 */
type Code = number | string;

const statusCaptions = new Map<string, string>([
  [statuses.C_S_ORDERSTATUS_DEVICEXMITTED, statuses.C_S_ORDERSTATUS_DEVICEXMITTED_TEXT],
  [statuses.C_S_ORDERSTATUS_GATEWAYXMITTED, statuses.C_S_ORDERSTATUS_GATEWAYXMITTED_TEXT],
  [statuses.C_S_ORDERSTATUS_OMSXMITTED, statuses.C_S_ORDERSTATUS_OMSXMITTED_TEXT],
  [statuses.C_S_ORDERSTATUS_EXCHANGEXMITTED, statuses.C_S_ORDERSTATUS_EXCHANGEXMITTED_TEXT],
  [statuses.C_S_ORDERSTATUS_PENDING, statuses.C_S_ORDERSTATUS_PENDING_TEXT],
  [statuses.C_S_ORDERSTATUS_CANCELLED, statuses.C_S_ORDERSTATUS_CANCEL_TEXT],
  [statuses.C_S_ORDERSTATUS_EXECUTED, statuses.C_S_ORDERSTATUS_EXECUTED_TEXT],
  [statuses.C_S_ORDERSTATUS_ADMINPENDING, statuses.C_S_ORDERSTATUS_ADMINPENDING_TEXT],
  [statuses.C_S_ORDERSTATUS_GATEWAYREJECT, statuses.C_S_ORDERSTATUS_GATEWAYREJECT_TEXT],
  [statuses.C_S_ORDERSTATUS_OMSREJECT, statuses.C_S_ORDERSTATUS_OMSREJECT_TEXT],
  [statuses.C_S_ORDERSTATUS_ORDERERROR, statuses.C_S_ORDERSTATUS_ORDERERROR_TEXT],
  [statuses.C_S_ORDERSTATUS_FROZEN, statuses.C_S_ORDERSTATUS_FROZEN_TEXT],
  [statuses.C_S_ORDERSTATUS_MINIADMINPENDING, statuses.C_S_ORDERSTATUS_MINIADMINPENDING_TEXT],
  [statuses.C_S_ORDERSTATUS_ADMINACCEPT, statuses.C_S_ORDERSTATUS_ADMINACCEPT_TEXT],
  [statuses.C_S_ORDERSTATUS_ADMINREJECT, statuses.C_S_ORDERSTATUS_ADMINREJECT_TEXT],
  [statuses.C_S_ORDERSTATUS_ADMINMODIFY, statuses.C_S_ORDERSTATUS_ADMINMODIFY_TEXT],
  [statuses.C_S_ORDERSTATUS_ADMINCANCEL, statuses.C_S_ORDERSTATUS_ADMINCANCEL_TEXT],
  [statuses.C_S_ORDERSTATUS_AMOSUBMITTED, statuses.C_S_ORDERSTATUS_AMOSUBMITTED_TEXT],
  [statuses.C_S_ORDERSTATUS_AMOCANCELLED, statuses.C_S_ORDERSTATUS_AMOCANCELLED_TEXT],
]);

/** The caption ends in a blank, since an error text may follow it at once. */
export function GetOrderStatus(status: Code): string {
  // An unknown status gives a single blank, not the empty text, so a check for emptiness must trim
  // first.
  return `${statusCaptions.get(String(status)) ?? ''} `;
}

/**
 * Returns the code of the first entry with exactly this caption, or undefined. If two codes shared
 * a caption, the one listed earlier would win, so the order of the entries can matter.
 */
const codeOf = <Key>(captions: Map<Key, string>, wanted: string | undefined) =>
  [...captions].find(([, caption]) => caption === wanted)?.[0];

export function GetOrderStatusValue(caption: string): string {
  // Trimming takes off the blank that GetOrderStatus appends; without it a caption from there
  // would not be found again. An unknown caption gives the empty text.
  return codeOf(statusCaptions, caption.trim()) ?? '';
}

const orderTypeCaptions = new Map<number, string>([
  [orders.C_V_ORDER_REGULARLOT, orders.C_S_ORDER_REGULARLOT_TEXT],
  [orders.C_V_ORDER_REGULARLOT_MARKET, orders.C_S_ORDER_REGULARLOT_MARKET_TEXT],
  [orders.C_V_ORDER_STOPLOSS, orders.C_S_ORDER_STOPLOSS_TEXT],
  [orders.C_V_ORDER_STOPLOSS_MARKET, orders.C_S_ORDER_STOPLOSS_MARKET_TEXT],
  [orders.C_V_ORDER_CALLAUCTION, orders.C_S_ORDER_CALLAUCTION_TEXT],
]);

export function GetOrderType(type: Code): string {
  return orderTypeCaptions.get(Number(type)) ?? '';
}

/** The code as a text; an empty caption stands for a regular order. */
export function GetOrderTypeValue(caption: string | undefined): string {
  // Only the empty caption becomes a regular order. An undefined or unknown one finds no code and
  // gives "0".
  return String(codeOf(orderTypeCaptions, caption === '' ? orders.C_S_ORDER_REGULARLOT_TEXT : caption) ?? 0);
}

/** Exchanges on which these codes stand for a regular order, not for a call auction. */
const regularLots = new Map<number, string[]>([
  [orders.C_V_ORDER_CALLAUCTION, [C_S_NSEL_EXCHANGE_TEXT, C_S_MCX_EXCHANGE_TEXT, C_S_ICEX_EXCHANGE_TEXT]],
  [orders.C_V_ORDER_MCXSXEQ_CALLAUCTION, [C_S_MSX_EXCHANGE_TEXT]],
]);

/**
 * Gives a caption, not a code. Without an exchange no exception applies and the result is that of
 * GetOrderType, which is empty for an unknown code.
 */
export function orderTypeOnWire(type: Code, exchange = ''): string {
  const isRegular = regularLots.get(Number(type))?.includes(exchange);
  return isRegular ? orders.C_S_ORDER_REGULARLOT_TEXT : GetOrderType(type);
}
