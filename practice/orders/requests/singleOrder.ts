/*
 * Handles requests for one order and answers each with a confirmation or a Refusal. Margin-plus
 * entries are handed to marginPlusOrder, and cancelling an order with a protection goes through
 * the protected orders instead of the desk. Modification is shared with standing orders.
 */
import * as constants from '@/core/constants';
import type { Session } from '../../accounts/Sessions';
import type { Call } from '../../services/handlers';
import {
  checkStamp,
  isRepeat,
  type OrderRequest,
  ownOrder,
  Refusal,
  placeOnce,
  requestType,
} from './OrderRequest';
import { marginPlusOrder } from './protectedOrder';
import { readTerms } from './readTerms';

/** A single order: a new one, a modification or a cancellation. */
export const singleOrder: OrderRequest = (call, session) => {
  switch (requestType(call)) {
    case constants.C_V_ORDER_REQUEST_ENTRY:
      return enter(call, session);
    case constants.C_V_ORDER_REQUEST_MODIFY:
      return modifyOrder(call, session);
    case constants.C_V_ORDER_REQUEST_CANCEL:
      return cancel(call, session);
    default:
      throw new Refusal('Nothing is known of this kind of request');
  }
};

function enter(call: Call, session: Session): string {
  const { broker, fields } = call;
  // Decided before placeOnce, because marginPlusOrder goes through placeOnce itself.
  if (fields[constants.C_V_TAG_PRODUCTTYPE] === constants.C_S_PRODUCTTYPE_MP_VALUE)
    return marginPlusOrder(call, session);
  return placeOnce(call, session, (number) =>
    broker.desk.place(session.client, number, readTerms(fields, broker.market), fields),
  );
}

export function modifyOrder(call: Call, session: Session): string {
  const { broker, fields } = call;
  const order = ownOrder(call, session);
  const done = `Modification of order ${order.id} submitted`;
  // A resent message carries an outdated stamp once its change is made, so it has to be recognised
  // before the stamp is checked.
  if (isRepeat(order.request, fields)) return done;
  checkStamp(order, fields);
  // The quantity is kept apart because it is not the total: with 6 filled and 4 asked, the desk
  // gets 10.
  const { quantity, ...terms } = readTerms(fields, broker.market);
  // Quotes are compared by identity, so this relies on the market handing out the same object for
  // a scrip each time.
  if (terms.quote !== order.quote || terms.side !== order.side) throw new Refusal('That is another order');
  // The request says how much shall still trade.
  const reason = broker.desk.modify(order, { ...terms, quantity: order.filled + quantity }, fields);
  if (reason) throw new Refusal(reason);
  return done;
}

function cancel(call: Call, session: Session): string {
  const order = ownOrder(call, session);
  // Cancelling twice gives the same confirmation and leaves the desk alone.
  if (order.status !== 'cancelled') {
    const { desk, protectedOrders } = call.broker;
    // Without its stop loss a position is given up as well.
    const reason = order.protection ? protectedOrders.exit(order.protection, 0) : desk.cancel(order);
    if (reason) throw new Refusal(reason);
  }
  return `Cancellation of order ${order.id} submitted`;
}
