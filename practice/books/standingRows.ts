/*
 * Writes the two views of a good-till-date order: a row for the standing order as it is now, shown
 * through its order of today, and a row for each single order that it has had at the exchange.
 * Both split a quantity into open, filled and cancelled parts in the same way.
 */
import * as constants from '@/core/constants';
import { segmentOf } from '@/core/segmentTable';
import { productName } from '../accounts/products';
import { isOpen, type Order, remaining } from '../orders/orders';
import { daysLeft, type StandingOrder, todaysOrder, tradedBefore } from '../orders/StandingOrders';
import { row } from '../records';
import { orderTypeText, statusText } from './captions';
import { orderRecord, sideCode } from './orderRows';
import { dateText, rupees, timeText } from './texts';

const open = (order: Order): number => (isOpen(order) ? remaining(order) : 0);
/**
 * What is neither filled nor open any more: 100 ordered, 30 filled and then closed leaves 100 - 30
 * - 0 = 70.
 */
const cancelled = (order: Order): number => order.quantity - order.filled - open(order);

/** A row of the good-till-date book. */
export function standingRow(standing: StandingOrder, isUntidy?: boolean): string {
  const order = todaysOrder(standing);
  const { instrument } = order.quote;
  // A change needs today's order to be open as well; the field after it asks only that the
  // standing order is active.
  const canChange = standing.status === 'ACTIVE' && isOpen(order) ? 'True' : '';
  return row([
    canChange,
    standing.status === 'ACTIVE' ? 'True' : '',
    sideCode(order),
    '',
    '',
    rupees(order.price, instrument),
    statusText(order),
    '',
    order.exchangeNumber,
    productName(instrument.segment, order.product),
    order.trigger > 0 ? rupees(order.trigger, instrument) : '',
    orderTypeText(order),
    timeText(order.changedAt),
    order.reason,
    order.disclosed,
    '',
    'N',
    dateText(order.placedAt),
    '',
    'MOBILE',
    order.request === order.placedAs ? '' : 'MOBILE',
    '',
    '',
    instrument.segment,
    row(
      [
        ...orderRecord(order, isUntidy),
        standing.status,
        order.quantity,
        open(order),
        order.filled,
        cancelled(order),
        constants.C_V_ORDER_EQUITY_GTD,
        daysLeft(standing),
        standing.id,
        tradedBefore(standing),
      ],
      ',',
    ),
  ]);
}

/** One of the orders that a standing order has been at the exchange. */
export function dayRow(standing: StandingOrder, order: Order): string {
  const { instrument } = order.quote;
  // A shallow copy that ends with this order, so that tradedBefore counts as of that day and the
  // standing order itself stays whole. The list has to run from oldest to newest, and the order
  // must be the very object in it, since indexOf compares identity.
  const earlier = { ...standing, orders: standing.orders.slice(0, standing.orders.indexOf(order) + 1) };
  return row(
    [
      order.id,
      dateText(order.placedAt),
      timeText(order.placedAt),
      standing.id,
      order.exchangeNumber,
      order.clientOrderNumber,
      segmentOf(instrument.segment)!.exchange,
      instrument.symbol,
      instrument.series,
      sideCode(order),
      order.quantity,
      rupees(order.price, instrument),
      standing.status,
      statusText(order),
      open(order),
      order.filled,
      tradedBefore(earlier),
    ],
    '|&|',
  );
}
