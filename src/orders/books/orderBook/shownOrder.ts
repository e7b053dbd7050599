/*
 * Puts an order of the book into words and lists the actions it offers. Both functions only read
 * the row, whose flags were set when it was built and when its legs were attached.
 */
import { orderTypeName, productName } from '../../names';
import { tradedQuantity } from '../common/rowFacts';
import { hasTriggerOnly, noteOf, priceOf, tradedOf } from '../common/shownOrder';
import type { OrderBookRow } from './OrderBookRow';

export function summaryOf(order: OrderBookRow): string {
  const isSetOff = hasTriggerOnly(order);
  const note = noteOf(order.ScriptName, [
    tradedOf(order.Qty, order.Pending_Qty, order.StatusColor),
    productName(order.Product_Type),
    isSetOff ? '' : orderTypeName(order.Order_Type),
    order.Time,
  ]);
  // On a line for itself no trigger is cut short.
  return isSetOff ? `${note}\nat ${priceOf(order)}` : note;
}

export type OrderAction = 'modify' | 'cancel' | 'exit' | 'convert' | 'repeat';

/** What the broker and the state of the order allow. */
export function actionsOf(order: OrderBookRow): OrderAction[] {
  const { isBracketOrder } = order;
  // While the traded quantity is NaN nobody can say how much there is to convert, so no conversion
  // is offered.
  const isTradedKnown = !Number.isNaN(tradedQuantity(order.Qty, order.Pending_Qty));
  const offers: Record<OrderAction, boolean> = {
    modify: order.isPending && order.ModifyFlag !== '',
    cancel: (order.isOMXXmitted || order.isPending) && order.CancelFlag !== '',
    exit: isBracketOrder && order.exitOptFlag !== '',
    convert: isBracketOrder && order.posConvFlag !== '' && isTradedKnown,
    repeat: order.isReorder,
  };
  // Object.keys keeps the order in which the offers are written, so modify comes first and repeat
  // last.
  return (Object.keys(offers) as OrderAction[]).filter((action) => offers[action]);
}
