/*
 * Makes the extra rules that an order must meet during a special session. Each factory takes the
 * key of its message, some also the values they allow, and returns a rule that looks at the order
 * and gives either false or a field with its text. `sessionFaults` runs the chosen rules in the
 * order given and goes on after a fault, so one order can collect several.
 */
import { C_S_ORDER_STOPLOSS_TEXT } from '@/core/constants';
import { isNumber, isZero } from './amounts';
import type { Fault } from './Check';
import { message } from './messages';
import type { Order } from './Order';

/** What a special session asks of an order; each gives the field that is wrong, or nothing. */
type SessionRule = (order: Order) => Fault | false;

export const onlyOrderType =
  (allowed: string, key: string): SessionRule =>
  ({ orderType }) =>
    orderType !== allowed && ['OrderType', message(key)];

export const noStopLoss =
  (key: string): SessionRule =>
  ({ orderType }) =>
    orderType === C_S_ORDER_STOPLOSS_TEXT && ['OrderType', message(key)];

export const onlyValidity =
  (allowed: readonly string[], key: string): SessionRule =>
  ({ validity }) =>
    !allowed.includes(validity) && ['Validity', message(key)];

/**
 * A zero price means an order at market, so refusing zero leaves limit orders.
 */
export const onlyLimitOrders =
  (key: string): SessionRule =>
  ({ price }) =>
    isZero(price) && ['Price', message(key)];

/** All of the quantity is disclosed, or none. */
export const onlyWholeQuantity =
  (key: string): SessionRule =>
  ({ disclosedQuantity: disclosed, quantity }) =>
    isNumber(disclosed) &&
    !isZero(disclosed) &&
    disclosed.value !== quantity.value && ['DiscQty', message(key)];

export const noMarginPlus =
  (key: string): SessionRule =>
  ({ isMarginPlus }) =>
    isMarginPlus && ['ProductType', message(key)];

export function* sessionFaults(order: Order, rules: readonly SessionRule[]): Iterable<Fault> {
  for (const rule of rules) {
    const fault = rule(order);
    // A satisfied rule gives false through its `&&`, which is dropped here.
    if (fault) yield fault;
  }
}
