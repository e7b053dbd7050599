import { C_V_TAG_LEGINDICATOR } from '@/core/constants';
import { multiLegRow } from '../../books/multiLegRows';
import { notYours, reader, requestedPage } from '../../books/page';
import type { Handler } from '../load';

/** The orders of one kind for several contracts, the newest first, as a table with its number of pages. */
export const GetMultiOrderBookEmberonApp: Handler = (call) => {
  const client = reader(call);
  if (!client) return notYours;
  const kind = call.fields[C_V_TAG_LEGINDICATOR];
  const orders = call.broker.multiLegOrders.all.filter(
    (order) => order.client === client && order.kind === kind,
  );
  const { rows, pages } = requestedPage(call, orders.reverse());
  const tables = { Table: rows.map(multiLegRow), Table1: [{ TotalPages: pages }] };
  return { ResponseStatus: true, ResponseString: JSON.stringify(tables) };
};
