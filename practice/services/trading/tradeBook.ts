import { notYours, reader, requestedPage, written } from '../../books/page';
import { tradeRow } from '../../books/tradeRows';
import type { Handler } from '../load';

/** The trades of a client, the newest first. */
export const GetTradeBookEmberonApp: Handler = (call) => {
  const client = reader(call);
  if (!client) return notYours;
  const trades = call.broker.desk.trades.filter(({ order }) => order.client === client).reverse();
  const { rows, pages } = requestedPage(call, trades);
  return written({ rows: rows.map(tradeRow), pages });
};
