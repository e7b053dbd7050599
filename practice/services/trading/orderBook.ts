/*
 * Shows a client's orders by tab and page. A bracket order is filtered, counted and paged as one,
 * through its main leg, and only afterwards spread into its legs, so a page can have more rows
 * than orders.
 */
import { C_S_OB_TABCODE } from '@/core/constants';
import { orderRow } from '../../books/orderRows';
import { requestedPage, written } from '../../books/page';
import { isOpen, type Order } from '../../orders/orders';
import { isBracket, isMainLeg } from '../../orders/ProtectedOrders';
import { row } from '../../records';
import { forClient, refused } from '../handlers';

/** The legs of a bracket order stand behind their main leg. */
const withLegs = (order: Order): Order[] =>
  isBracket(order) ? [order, ...(order.protection?.exits ?? [])] : [order];

/**
 * One open exit keeps the whole bracket in progress, even when its main leg is done.
 */
const isInProgress = (order: Order): boolean => withLegs(order).some(isOpen);

const tabs: Record<string, (order: Order) => boolean> = {
  '1': isInProgress,
  '2': (order) => !isInProgress(order),
  '0': () => true,
};

/** The orders of one tab, the newest first, with the number of orders on each. */
export const GetOrderBookEmberonApp = forClient((call) => {
  const tab = call.fields[C_S_OB_TABCODE] ?? '';
  const isShown = tabs[tab];
  if (!isShown) return refused;
  // Exits are dropped here because withLegs brings them back behind their main leg; otherwise they
  // would appear twice.
  const orders = call.broker.desk.orders
    .filter((order) => order.client === call.client && !order.isPartOfMultiLeg)
    .filter((order) => !isBracket(order) || isMainLeg(order))
    .reverse();
  // Counted before the tab is applied, so the numbers are the same on whichever tab is asked for.
  const counts = ['1', '2', '0'].map((code) => orders.filter(tabs[code]!).length);
  const { rows, pages } = requestedPage(call, orders.filter(isShown));
  const texts = rows.flatMap(withLegs).map((order) => orderRow(order, call.broker.isUntidy));
  const page = written({ rows: texts, pages });
  return { ...page, OBTabStatus: `${tab}$${row(counts)}` };
});
