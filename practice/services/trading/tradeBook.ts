/*
 * Picks the desk's trades whose order belongs to the calling client and writes the requested page
 * of them as rows.
 */
import { requestedPage, written } from '../../books/page';
import { tradeRow } from '../../books/tradeRows';
import { forClient } from '../handlers';

/** The trades of a client, the newest first. */
export const GetTradeBookEmberonApp = forClient((call) => {
  // The filter makes a new array, so reversing it leaves the desk's own order alone.
  const trades = call.broker.desk.trades.filter(({ order }) => order.client === call.client).reverse();
  const { rows, pages } = requestedPage(call, trades);
  return written({ rows: rows.map((trade) => tradeRow(trade, call.broker.isUntidy)), pages });
});
