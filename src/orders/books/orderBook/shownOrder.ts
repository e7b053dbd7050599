import * as types from '@/core/constants/orderTypes';
import { productName } from '@/orders/orderEntry/names';
import { contractOf } from '../shared/shownScrip';
import { none, numberOf } from '../shared/values';
import type { OrderBookRow } from './OrderBookRow';

const kinds: Record<string, string | undefined> = {
  [types.C_S_ORDER_REGULARLOT_TEXT]: 'Limit',
  [types.C_S_ORDER_REGULARLOT_MARKET_TEXT]: 'Market',
  [types.C_S_ORDER_STOPLOSS_TEXT]: 'Stop loss',
  [types.C_S_ORDER_STOPLOSS_MARKET_TEXT]: 'Stop loss market',
};

export const kindOf = (orderType: string): string => kinds[orderType.trim()] ?? orderType;

/** "40 of 100" while an order waits for more, and its quantity once it is over. */
function progressOf({ Qty, Pending_Qty, StatusColor }: OrderBookRow): string {
  return StatusColor === 'pending' ? `${numberOf(Qty) - numberOf(Pending_Qty)} of ${Qty}` : Qty;
}

/** The second line of an order. */
export function summaryOf(order: OrderBookRow): string {
  const parts = [
    progressOf(order),
    contractOf(order.ScriptName),
    productName(order.Product_Type),
    kindOf(order.Order_Type),
    order.Time,
  ];
  return parts.filter((part) => part !== '' && part !== none).join(' · ');
}

export type OrderAction = 'modify' | 'cancel' | 'exit' | 'convert' | 'repeat';

/** What the broker and the state of the order allow. */
export function actionsOf(order: OrderBookRow): OrderAction[] {
  const { isBracketOrder } = order;
  const offers: Record<OrderAction, boolean> = {
    modify: order.isPending && order.ModifyFlag !== '',
    cancel: (order.isOMXXmitted || order.isPending) && order.CancelFlag !== '',
    exit: isBracketOrder && order.exitOptFlag !== '',
    convert: isBracketOrder && order.posConvFlag !== '',
    repeat: order.isReorder,
  };
  return (Object.keys(offers) as OrderAction[]).filter((action) => offers[action]);
}
