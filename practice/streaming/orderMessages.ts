import * as statuses from '@/core/constants/orderStatuses';
import * as types from '@/core/constants/orderTypes';
import type { OrderEvent } from '../orders/OrderDesk';
import type { Order, Trade } from '../orders/orders';
import { type Fields, message, orderTime } from './message';

const [newOrder, modification, cancellation] = [1, 2, 3];

const statusCodes: Record<Order['status'], string> = {
  pending: statuses.C_S_ORDERSTATUS_PENDING,
  executed: statuses.C_S_ORDERSTATUS_EXECUTED,
  cancelled: statuses.C_S_ORDERSTATUS_CANCELLED,
  refused: statuses.C_S_ORDERSTATUS_OMSREJECT,
};

/** What the interactive server sends at each step of an order. */
export function orderMessages(event: OrderEvent, order: Order, trade?: Trade): string[] {
  const update = (requestType: number) => response(122, order, [[23, requestType]]);
  switch (event) {
    case 'accepted':
      return [acknowledgement(order, newOrder), update(newOrder)];
    case 'modified':
      return [acknowledgement(order, modification), update(modification)];
    case 'cancelled':
      return [update(cancellation)];
    case 'refused':
      return [update(newOrder)];
    case 'triggered':
      return [response(150, order, [[23, newOrder]])];
    case 'traded':
      return [tradeMessage(order, trade!), ...(order.status === 'executed' ? [update(newOrder)] : [])];
  }
}

const acknowledgement = (order: Order, requestType: number): string =>
  message(123, orderTime(order.changedAt), [
    [22, requestType],
    [28, order.id],
  ]);

const response = (code: number, order: Order, fields: Fields): string =>
  message(code, orderTime(order.changedAt), [
    ...details(order, order.quantity, order.price),
    [13, order.disclosed],
    [15, order.trigger],
    [19, order.reason],
    [20, statusCodes[order.status]],
    ...fields,
  ]);

const tradeMessage = (order: Order, { id, quantity, price, at }: Trade): string =>
  message(124, orderTime(at), [
    ...details(order, quantity, price),
    [25, id],
    [101, ((quantity * price) / order.quote.instrument.locator).toFixed(2)],
  ]);

function details(order: Order, quantity: number, price: number): Fields {
  const { instrument } = order.quote;
  return [
    [1, instrument.segment],
    [7, instrument.token],
    [11, order.side === 'buy' ? types.C_V_ORDER_BUY : types.C_V_ORDER_SELL],
    [12, quantity],
    [14, price],
    [16, order.request['16'] ?? types.C_V_ORDER_VALID_TILL_DAY],
    [18, order.exchangeNumber],
    [31, instrument.symbol],
    [32, instrument.series],
    [33, instrument.expiry ? contractDate(instrument.expiry) : ''],
    [34, instrument.strike ?? 0],
    [35, instrument.optionType ?? 'XX'],
    [43, instrument.kind],
    [72, orderType(order)],
    [368, order.product],
    [399, instrument.locator],
  ];
}

/** "30JAN2027" */
const contractDate = (date: Date): string => orderTime(date).slice(0, 11).replaceAll('-', '').toUpperCase();

function orderType({ trigger, price }: Order): number {
  if (trigger > 0) return price > 0 ? types.C_V_ORDER_STOPLOSS : types.C_V_ORDER_STOPLOSS_MARKET;
  return price > 0 ? types.C_V_ORDER_REGULARLOT : types.C_V_ORDER_REGULARLOT_MARKET;
}
