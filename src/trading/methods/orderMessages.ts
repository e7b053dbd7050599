import {
  C_S_ORDER_BUY_TEXT,
  C_S_ORDER_FOK,
  C_S_ORDER_SELL_TEXT,
  C_S_PRODUCTTYPE_BRACKET_VALUE,
  C_S_VALUE_AON,
  C_V_ADX_CASH,
  C_V_DFM_CASH,
  C_V_MSGCODES_ORDER_ACKNOWLEDGEMENT,
  C_V_ORDER_AON,
  C_V_ORDER_BUY,
  C_V_ORDER_FOK,
  C_V_ORDER_REQUEST_CANCEL,
  C_V_ORDER_REQUEST_ENTRY,
  C_V_ORDER_REQUEST_MODIFY,
  C_V_ORDER_SELL,
} from '@/core/constants';
import * as legs from '@/core/constants/bracketOrders';
import { afterName } from './fields';
import { GetOrderStatus } from './orderCaptions';

type Code = number | string;

const isAcknowledgement = (messageCode: Code) =>
  Number(messageCode) === Number(C_V_MSGCODES_ORDER_ACKNOWLEDGEMENT);

const requests = new Map<string, string>([
  [C_V_ORDER_REQUEST_ENTRY, 'New '],
  [C_V_ORDER_REQUEST_MODIFY, 'Modify '],
  [C_V_ORDER_REQUEST_CANCEL, 'Cancel '],
]);

/** How an order message begins: "New Order Resp. ". */
export function GetRequestType(requestType: Code, messageCode: Code): string {
  const request = requests.get(String(requestType)) ?? '';
  return `${request}Order ${isAcknowledgement(messageCode) ? 'Ack. ' : 'Resp. '}`;
}

/** How an order message ends: status and error text, or the error text alone. */
export function FormReqType(messageCode: Code, status: Code, error: string): string {
  return isAcknowledgement(messageCode) ? error : ` ${GetOrderStatus(status)}${error}`;
}

/** The blanks at the start keep these texts apart from what a message has before them. */
const legTexts = new Map<string, string>([
  [String(legs.C_V_BRACKET_MAIN_LEG_INDICATOR), ' MAIN LEG'],
  [String(legs.C_V_BRACKET_SL_LEG_INDICATOR), ' SL LEG'],
  [String(legs.C_V_BRACKET_PROFIT_LEG_INDICATOR), ' PROFIT LEG'],
  [String(legs.C_V_BRACKET_PARTIAL_PROFIT_LEG_INDICATOR), '  Square Off LEG'],
  [String(legs.C_V_BRACKET_SL_RESV_LEG_INDICATOR), '  SL LEG'],
  [String(legs.C_V_BRACKET_PROFIT_RESV_LEG_INDICATOR), ' PROFIT LEG'],
]);

export function GetLegIndicatorText(product: string, leg: Code): string {
  return (product === C_S_PRODUCTTYPE_BRACKET_VALUE && legTexts.get(String(leg))) || '';
}

/** How DFM and ADX orders are to be filled. */
export function GetFillDesc(segmentId: Code, validity: Code): string {
  if (![C_V_DFM_CASH, C_V_ADX_CASH].includes(Number(segmentId))) return '';
  if (Number(validity) === C_V_ORDER_FOK) return C_S_ORDER_FOK;
  return Number(validity) === C_V_ORDER_AON ? C_S_VALUE_AON : '';
}

const sides = new Map([
  [C_S_ORDER_BUY_TEXT, C_V_ORDER_BUY],
  [C_S_ORDER_SELL_TEXT, C_V_ORDER_SELL],
]);

export function SetBuySell(side: string): number | undefined {
  return sides.get(side);
}

/** The caption of a side; a leg without one keeps what the server sent. */
export function SetBuySellForML(side: Code): Code {
  return [...sides].find(([, code]) => code === Number(side))?.[0] ?? side;
}

export function GetBUYSELLColor(side: Code | undefined): 'buy' | 'sell' {
  return Number(side) === C_V_ORDER_BUY ? 'buy' : 'sell';
}

/** A server's text without its tag, and without the made-up expiry of commodity spot contracts. */
export function GetErrorMsg(data: string): string {
  const text = afterName(data);
  return text.includes(' COMDTY ') ? text.replace(' FUT ', ' ').replace(' 01JAN2025 ', ' ') : text;
}
