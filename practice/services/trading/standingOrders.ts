/*
 * Shows a client's good-till-date orders, the daily orders that belong to one of them, and the
 * steps that a single order at the desk has gone through. Each lookup compares the client as well,
 * so nobody sees the orders of another. The first two replies are paged, the last is a plain
 * table.
 */
import * as constants from '@/core/constants';
import { pageOf, requestedPage, written } from '../../books/page';
import { rupees } from '../../books/texts';
import { dayRow, standingRow } from '../../books/standingRows';
import type { OrderEvent } from '../../orders/orders';
import { table } from '../../records';
import { answered, forClient, refused } from '../handlers';

/** The good-till-date orders of a client, the newest first. */
export const GetGTDBookEmberonApp = forClient((call) => {
  const orders = call.broker.standingOrders.all.filter(({ client }) => client === call.client).reverse();
  const { rows, pages } = requestedPage(call, orders);
  return written({ rows: rows.map((order) => standingRow(order, call.broker.isUntidy)), pages });
});

/** What a good-till-date order has been at the exchange, day by day. The request has no tags. */
export const GetGTDOrderSummary = forClient(
  ({ broker, client, text }) => {
    const [, id, page, size] = text.split('|');
    // The id of another client's order is refused just like an unknown one.
    const standing = broker.standingOrders.all.find((order) => order.id === id && order.client === client);
    if (!standing) return refused;
    // Copied first, since reverse works in place and would turn the standing order's own list
    // around at each request.
    const { rows, pages } = pageOf([...standing.orders].reverse(), Number(page), Number(size));
    return written({ rows: rows.map((order) => dayRow(standing, order)), pages });
  },
  ({ text }) => {
    // Without tags, the user and token have to be picked out by position, the token being the
    // sixth field.
    const [userId, , , , , token] = text.split('|');
    return { userId, token };
  },
);

/**
 * The type demands a word for every event. A lapsed order reads as cancelled.
 */
const words: Record<OrderEvent, string> = {
  accepted: 'PENDING',
  triggered: 'TRIGGERED',
  traded: 'TRADED',
  modified: 'MODIFIED',
  cancelled: constants.C_S_ORDERSTATUS_CANCEL_TEXT,
  lapsed: constants.C_S_ORDERSTATUS_CANCEL_TEXT,
  refused: constants.C_S_ORDERSTATUS_OMSREJECT_TEXT,
};

/** What has happened to an order: status, quantity and price of each step. */
export const GetOrderActivityForApps = forClient(({ broker, client, fields }) => {
  const number = fields[constants.C_V_TAG_ORDEXCHORDERNO];
  const order = broker.desk.orders.find(
    (known) => known.client === client && known.exchangeNumber === number,
  );
  // An unknown number gives an empty table, not a refusal. Inside the callback the order surely
  // exists, as without it there are no steps to go through.
  const steps = (order?.steps ?? []).map(({ event, quantity, price }) => [
    words[event],
    quantity,
    rupees(price, order!.quote.instrument),
  ]);
  return answered(table(steps));
});
