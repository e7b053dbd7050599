import * as tags from '@/core/constants';
import { notYours, pageOf, reader, requestedPage, written } from '../../books/page';
import { rupees } from '../../books/texts';
import { dayRow, standingRow } from '../../books/standingRows';
import type { OrderEvent } from '../../orders/orders';
import type { Handler } from '../load';

/** The good-till-date orders of a client, the newest first. */
export const GetGTDBookEmberonApp: Handler = (call) => {
  const client = reader(call);
  if (!client) return notYours;
  const orders = call.broker.standingOrders.all.filter((standing) => standing.client === client).reverse();
  const { rows, pages } = requestedPage(call, orders);
  return written({ rows: rows.map(standingRow), pages });
};

/** What a good-till-date order has been at the exchange, day by day. The request has no tags. */
export const GetGTDOrderSummary: Handler = ({ broker, text }) => {
  const [userId, id, page, size, , token = ''] = text.split('|');
  const client = broker.sessions.find(token)?.client;
  const standing = broker.standingOrders.all.find((order) => order.id === id && order.client === client);
  if (!client || client.userId !== userId || !standing) return notYours;
  const { rows, pages } = pageOf([...standing.orders].reverse(), Number(page), Number(size));
  return written({ rows: rows.map((order) => dayRow(standing, order)), pages });
};

const words: Record<OrderEvent, string> = {
  accepted: 'PENDING',
  triggered: 'TRIGGERED',
  traded: 'TRADED',
  modified: 'MODIFIED',
  cancelled: tags.C_S_ORDERSTATUS_CANCEL_TEXT,
  lapsed: tags.C_S_ORDERSTATUS_CANCEL_TEXT,
  refused: tags.C_S_ORDERSTATUS_OMSREJECT_TEXT,
};

/** What has happened to an order: status, quantity and price of each step. */
export const GetOrderActivityForApps: Handler = (call) => {
  const client = reader(call);
  if (!client) return notYours;
  const number = call.fields[tags.C_V_TAG_ORDEXCHORDERNO];
  const order = call.broker.desk.orders.find(
    (known) => known.client === client && known.exchangeNumber === number,
  );
  const rows = (order?.steps ?? []).map(({ event, quantity, price }) =>
    [words[event], quantity, rupees(price, order!.quote.instrument)].join('|'),
  );
  return { ResponseStatus: true, ResponseString: rows.join('$') };
};
