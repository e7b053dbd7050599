/*
 * Turns the codes and states of an order into the words that the books show. Status and order type
 * are looked up in tables, while validity depends on the market segment too, since BSE cash has
 * its own list. The functions keep no state, and a validity without a word gives an empty text.
 */
import * as constants from '@/core/constants';
import { C_V_BSE_CASH, C_V_NSE_CASH } from '@/core/constants/segments';
import { endsWithSession, type Order, orderType } from '../orders/orders';

/** What this broker calls the validity of a good-till-date order; the login reply says it too. */
export const tillDate = 'GTD';

/**
 * Typed by the order's status, so a new status doesn't compile until it has a text here.
 */
const statuses: Record<Order['status'], string> = {
  queued: constants.C_S_ORDERSTATUS_AMOSUBMITTED_TEXT,
  pending: constants.C_S_ORDERSTATUS_PENDING_TEXT,
  executed: constants.C_S_ORDERSTATUS_EXECUTED_TEXT,
  cancelled: constants.C_S_ORDERSTATUS_CANCEL_TEXT,
  refused: constants.C_S_ORDERSTATUS_OMSREJECT_TEXT,
};

export const statusText = ({ status }: Order): string => statuses[status];

const orderTypes: Record<number, string> = {
  [constants.C_V_ORDER_REGULARLOT]: constants.C_S_ORDER_REGULARLOT_TEXT,
  [constants.C_V_ORDER_REGULARLOT_MARKET]: constants.C_S_ORDER_REGULARLOT_MARKET_TEXT,
  [constants.C_V_ORDER_STOPLOSS]: constants.C_S_ORDER_STOPLOSS_TEXT,
  [constants.C_V_ORDER_STOPLOSS_MARKET]: constants.C_S_ORDER_STOPLOSS_MARKET_TEXT,
};

/**
 * The table must have every code that orderType returns, as the assertion hides a missing one from
 * the compiler.
 */
export const orderTypeText = (order: Order): string => orderTypes[orderType(order)]!;

/** By code, from 1. */
const validities = ['', 'DAY', 'GTD', 'GTC', 'IOC', 'EOS', 'FillOrKill'];
const validitiesOfBse = ['', 'EOSESS', 'EOTODY', 'EOSTLM', 'IOC'];

export function validityText(
  segment: number,
  code: string | number = constants.C_V_ORDER_VALID_TILL_DAY,
): string {
  const inCash = segment === C_V_NSE_CASH || segment === C_V_BSE_CASH;
  // Comes before the lists, so in both cash segments this code gives the broker's own word
  // whatever they hold at its place.
  if (inCash && Number(code) === constants.C_V_ORDER_EQUITY_GTD) return tillDate;
  // Code 1 is "EOSESS" in BSE cash and "DAY" elsewhere, unless the check above has answered. A
  // code beyond the list gives an empty text.
  return (segment === C_V_BSE_CASH ? validitiesOfBse : validities)[Number(code)] ?? '';
}

/** Whether the order is cancelled when its client logs out. */
export const cancelOnLogoutText = (order: Order): string =>
  endsWithSession(order) ? constants.C_S_ON : 'OFF';
