import { none } from '@/core/texts';
import { orderTypeName, productName } from '../../names';
import { tradedOf } from '../common/shownOrder';
import { contractOf } from '../common/shownScrip';
import type { OrderBookRow } from './OrderBookRow';

/** The second line of an order. */
export function summaryOf(order: OrderBookRow): string {
  const parts = [
    tradedOf(order.Qty, order.Pending_Qty, order.StatusColor),
    contractOf(order.ScriptName),
    productName(order.Product_Type),
    orderTypeName(order.Order_Type),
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
