/*
 * Places, changes and withdraws orders that stand for a number of days. Entry and withdrawal go to
 * the broker's standing orders, while a modification takes the same path as that of a single
 * order, after the days have been checked.
 */
import * as constants from '@/core/constants';
import type { Session } from '../../accounts/Sessions';
import type { Call } from '../../services/handlers';
import { type OrderRequest, ownOrder, placeOnce, Refusal, requestType } from './OrderRequest';
import { readTerms } from './readTerms';
import { modifyOrder } from './singleOrder';

/** The client's broker lets an order stand for so many days. */
export const mostDays = 30;

/** An order that stands until its date. One that is made an order for the day names no days. */
export const standingOrder: OrderRequest = (call, session) => {
  const { fields } = call;
  const isTillDate = Number(fields[constants.C_V_TAG_VALIDITY]) === constants.C_V_ORDER_EQUITY_GTD;
  // With any other validity the days count as 0, whatever the message says. A till-date order
  // without the field gives NaN.
  const days = isTillDate ? Number(fields[constants.C_V_TAG_ORDGTD]) : 0;
  const type = requestType(call);
  // Withdrawal comes before the check of the days, so they cannot block it.
  if (type === constants.C_V_ORDER_REQUEST_CANCEL) return withdraw(call, session);
  // The negated range refuses NaN as well, since both comparisons with it are false. 0 and 30
  // pass, 31 does not.
  if (!(days >= 0 && days <= mostDays)) throw new Refusal(`An order stands for ${mostDays} days at most`);
  return type === constants.C_V_ORDER_REQUEST_MODIFY ? modifyOrder(call, session) : enter(call, session);
};

function enter(call: Call, session: Session): string {
  const { broker, fields } = call;
  return placeOnce(call, session, (number) =>
    broker.standingOrders.place(session.client, number, readTerms(fields, broker.market), fields),
  );
}

function withdraw(call: Call, session: Session): string {
  const order = ownOrder(call, session);
  const standing = call.broker.standingOrders.of(order);
  if (!standing) throw new Refusal('There is no such good-till-date order');
  // An order that is withdrawn already gets the same confirmation again.
  if (standing.status !== 'WITHDRAWN') {
    const reason = call.broker.standingOrders.withdraw(standing);
    if (reason) throw new Refusal(reason);
  }
  return `Withdrawal of order ${order.id} submitted`;
}
