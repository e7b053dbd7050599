import { C_S_OB_TABCODE } from '@/core/constants';
import { orderRow } from '../../books/orderRows';
import { notYours, reader, requestedPage, written } from '../../books/page';
import { isOpen, type Order } from '../../orders/orders';
import type { Handler } from '../load';

const tabs: Record<string, (order: Order) => boolean> = {
  '1': isOpen,
  '2': (order) => !isOpen(order),
  '0': () => true,
};

/** The orders of one tab, the newest first, with the number of orders on each. */
export const GetOrderBookEmberonApp: Handler = (call) => {
  const client = reader(call);
  const tab = call.fields[C_S_OB_TABCODE] ?? '';
  const isShown = tabs[tab];
  if (!client || !isShown) return notYours;
  const orders = call.broker.desk.orders.filter((order) => order.client === client).reverse();
  const counts = ['1', '2', '0'].map((code) => orders.filter(tabs[code]!).length);
  const { rows, pages } = requestedPage(call, orders.filter(isShown));
  return { ...written({ rows: rows.map(orderRow), pages }), OBTabStatus: `${tab}$${counts.join('|')}` };
};
