import { C_V_TAG_LEGINDICATOR } from '@/core/constants';
import { multiLegRow } from '../../books/multiLegRows';
import { requestedPage } from '../../books/page';
import { answered, forClient } from '../handlers';

/** The orders of one kind for several contracts, the newest first, as a table with its number of pages. */
export const GetMultiOrderBookEmberonApp = forClient((call) => {
  const kind = call.fields[C_V_TAG_LEGINDICATOR];
  const orders = call.broker.multiLegOrders.all.filter(
    (order) => order.client === call.client && order.kind === kind,
  );
  const { rows, pages } = requestedPage(call, orders.reverse());
  const tables = {
    Table: rows.map((order) => multiLegRow(order, call.broker.market.spreads)),
    Table1: [{ TotalPages: pages }],
  };
  return answered(JSON.stringify(tables));
});
