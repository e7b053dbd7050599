import { AjaxCall } from '@/core/gateway';
import { Global } from '@/core/Global';
import { readOrderRecord } from '../common/orderRecord';
import { orderBookRequest, readOrders } from './OrderBookList';
import type { OrderBookRow } from './OrderBookRow';

/**
 * Looks for an order among the latest of the order book, by the number that this app gave it. `onAnswer` is not
 * called when the book can't be had.
 */
export function findOrder(
  clientOrderNumber: string,
  onAnswer: (row: OrderBookRow | undefined) => void,
): void {
  const isWanted = ({ ScriptData }: OrderBookRow) =>
    readOrderRecord(ScriptData).clientNumber.trim() === clientOrderNumber;
  AjaxCall(Global.URL_TRADINGWCF, 'GetOrderBookEmberonApp', orderBookRequest('0', 1), (reply) => {
    if (reply.ResponseString !== undefined) onAnswer(readOrders(reply).find(isWanted));
  });
}
