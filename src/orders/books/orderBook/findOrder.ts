import { isSameScrip, type ScripId } from '@/channel/ScripMap';
import { request } from '@/core/request';
import { readOrderRecord } from '../common/orderRecord';
import { orderBookMethod, orderBookRequest, readOrders } from './OrderBookList';
import type { OrderBookRow } from './OrderBookRow';

export interface WantedOrder {
  /** The number that this app gave the order. Another device of the client's may have given the same. */
  clientOrderNumber: string;
  side: string;
  scripId: ScripId;
  /** The broker's own number, which is known once the order stands. */
  gatewayNumber?: string;
}

/** What a book says of an order that was looked for. */
export type FoundOrder = Pick<OrderBookRow, 'Status' | 'Reason'> &
  Record<'Qty' | 'Pending_Qty', number | string>;

/** Looks for an order among the latest of the order book. No reply when the book can't be had. */
export function findOrder(wanted: WantedOrder, signal: AbortSignal) {
  const isWanted = ({ ScriptData, Buy_Sell, ScriptName }: OrderBookRow) => {
    const { gatewayNumber, clientNumber } = readOrderRecord(ScriptData);
    if (wanted.gatewayNumber) return gatewayNumber.trim() === wanted.gatewayNumber;
    return (
      clientNumber.trim() === wanted.clientOrderNumber &&
      Buy_Sell === wanted.side &&
      isSameScrip(ScriptName.ScripDet, wanted.scripId)
    );
  };
  return request('trading', orderBookMethod, orderBookRequest('0', 1), {
    signal,
    read: (reply) => ({ row: readOrders(reply).find(isWanted) }),
  });
}
