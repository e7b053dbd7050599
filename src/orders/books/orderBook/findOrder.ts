import { isSameScrip, type ScripId } from '@/channel/ScripMap';
import { C_S_ORDERSTATUS_AMOSUBMITTED_TEXT } from '@/core/constants/orderStatuses';
import { type Answer, request } from '@/core/request';
import { readOrderRecord } from '../common/orderRecord';
import { orderBookMethod, orderBookRequest, readOrders, type TabCode } from './OrderBookList';
import type { OrderBookRow } from './OrderBookRow';

export interface WantedOrder {
  /** The number that this app gave the order. Another device of the client's may have given the same. */
  clientOrderNumber: string;
  side: string;
  scripId: ScripId;
}

/** What a book says of an order that was looked for. */
export type FoundOrder = Pick<OrderBookRow, 'Status' | 'Reason'> &
  Record<'Qty' | 'Pending_Qty', number | string>;

/** Nothing when it isn't there. */
type Found = Answer<{ row: OrderBookRow | undefined }>;

/** Looks for an order among the latest of the book, or in all of it. No reply when the book can't be had. */
export function findOrder(
  wanted: WantedOrder,
  mostPages: number,
  signal: AbortSignal,
): Promise<Found | undefined> {
  return findIn('0', mostPages, signal, ({ ScriptData, Buy_Sell, ScriptName }) => {
    const { clientNumber } = readOrderRecord(ScriptData);
    return (
      clientNumber.trim() === wanted.clientOrderNumber &&
      Buy_Sell === wanted.side &&
      isSameScrip(ScriptName.ScripDet, wanted.scripId)
    );
  });
}

/** Looks for an order that has stood for a while, by the broker's number: it is open still, or anywhere in the book. */
export async function findStandingOrder(
  gatewayNumber: string,
  signal: AbortSignal,
): Promise<Found | undefined> {
  const isWanted = ({ orderGatewayID }: OrderBookRow) => orderGatewayID.trim() === gatewayNumber;
  const open = await findIn('1', Infinity, signal, isWanted);
  return open?.reply?.row ? open : findIn('0', Infinity, signal, isWanted);
}

/** Looks for an order that waits for the market to open. */
export const findWaitingOrder = (
  isWanted: (row: OrderBookRow) => boolean,
  signal: AbortSignal,
): Promise<Found | undefined> =>
  findIn('1', Infinity, signal, (row) => row.Status === C_S_ORDERSTATUS_AMOSUBMITTED_TEXT && isWanted(row));

/** All open orders that are wanted. No reply when the book can't be had. */
export async function findOpenOrders(
  isWanted: (row: OrderBookRow) => boolean,
): Promise<Answer<OrderBookRow[]> | undefined> {
  const rows: OrderBookRow[] = [];
  for (let page = 1; ; page++) {
    const answer = await request('trading', orderBookMethod, orderBookRequest('1', page), {
      read: (reply) => ({ found: readOrders(reply).filter(isWanted), pages: Number(reply.TotalRecords) }),
    });
    if (!answer?.reply) return answer;
    rows.push(...answer.reply.found);
    if (!(page < answer.reply.pages)) return { reply: rows };
  }
}

function findIn(
  tab: TabCode,
  mostPages: number,
  signal: AbortSignal,
  isWanted: (row: OrderBookRow) => boolean,
): Promise<Found | undefined> {
  return findOnPages(mostPages, (page) =>
    request('trading', orderBookMethod, orderBookRequest(tab, page), {
      signal,
      read: (reply) => ({ row: readOrders(reply).find(isWanted), pages: Number(reply.TotalRecords) }),
    }),
  );
}

/** Asks for one page of a book after the other, until a row is found or there are no more. */
export async function findOnPages<Row>(
  mostPages: number,
  askFor: (page: number) => Promise<Answer<{ row: Row | undefined; pages: number }> | undefined>,
): Promise<Answer<{ row: Row | undefined }> | undefined> {
  for (let page = 1; ; page++) {
    const answer = await askFor(page);
    if (!answer?.reply || answer.reply.row || !(page < Math.min(mostPages, answer.reply.pages)))
      return answer;
  }
}
