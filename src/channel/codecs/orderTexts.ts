import * as constants from '@/core/constants';
import type { Dictionary } from '@/core/Global';
import { WWTradingMethods } from '@/trading/WWTradingMethods';

/** Segments whose order messages speak of lots in place of quantities. */
export const countedInLots: readonly number[] = [
  constants.C_V_MCX_DERIVATIVES,
  constants.C_V_MSX_DERIVATIVES,
  constants.C_V_MSX_SPOT,
  constants.C_V_NSX_DERIVATIVES,
  constants.C_V_NSX_SPOT,
  constants.C_V_MSX_FAO,
  constants.C_V_BSECOMM_DERIVATIVES,
  constants.C_V_NSECOMM_DERIVATIVES,
  constants.C_V_ICEX_DERIVATIVES,
  constants.C_V_BSECDX_DERIVATIVES,
  constants.C_V_BSECDX_SPOT,
];

/**
 * The time of day of a message time such as "12-Mar-2026 101500", by the client's clock; empty for a message
 * without one.
 */
export function timeOfDay(messageTime: string | undefined): string {
  if (!messageTime || messageTime === '0') return '';
  const time = messageTime.split(' ')[1];
  if (time === undefined) throw new Error('A message time has no time of day');
  return WWTradingMethods.AddQCDiffToQCTime(`${time.slice(0, 2)}:${time.slice(2, 4)}:${time.slice(4, 6)}`);
}

/** The error text of a reply, kept whole: "=" travels in it as "@^". */
export const errorText = (reply: Dictionary): string =>
  (reply[constants.C_V_TAG_ORDERRORSTRING] ?? '').replaceAll('@^', '=');

const refused: string[] = [
  constants.C_S_ORDERSTATUS_GATEWAYREJECT,
  constants.C_S_ORDERSTATUS_OMSREJECT,
  constants.C_S_ORDERSTATUS_ORDERERROR,
  constants.C_S_ORDERSTATUS_ADMINREJECT,
];

/** Why an order was refused, if its status says so; the status itself where no reason is given. */
export function refusalIn(reply: Dictionary): string {
  const status = reply[constants.C_V_TAG_ORDSTATUS] ?? '';
  return refused.includes(status) ? errorText(reply) || WWTradingMethods.GetOrderStatus(status) : '';
}

/** The category of an order message names its side too. */
export function orderCategory(messageCode: string, side: string): string {
  const isTrade = messageCode === constants.C_V_MSGCODES_TRADE_RESPONSE;
  return (isTrade ? constants.C_S_MSGCAT_TRADE : constants.C_S_MSGCAT_ORDER) + side;
}

export const sideName = (code: string | undefined): string =>
  code === String(constants.C_V_ORDER_BUY) ? constants.C_S_ORDER_BUY_TEXT : constants.C_S_ORDER_SELL_TEXT;
