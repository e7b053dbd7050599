import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { amountOf, numberOf } from '@/core/numbers';
import { request } from '@/core/request';
import { GetValdDesc } from '@/trading/methods/validityCaptions';
import { findOnPages, type FoundOrder } from '../orderBook/findOrder';
import { type LegIndicator, multiLegBookMethod, multiLegBookRequest, readMultiLegBook } from './bookPages';
import type { MultiLegBookRow } from './MultiLegBookRow';
import { legNumbersOf } from './shownOrder';

/** What tells an order for several contracts from others in its book. */
export interface SeveralContracts {
  kind: LegIndicator;
  tokens: string[];
}

/** Nothing for an order that is for one contract. Some exchanges take a spread as one: its legs travel along. */
export function contractsOf(
  order: fn_OrderEntryRequest | fn_MultiLegOrderRequest,
): SeveralContracts | undefined {
  if (!('Leg1' in order)) {
    return order.IsSpread ? { kind: 4, tokens: [order.FIILimit, order.NRILimit].map(String) } : undefined;
  }
  const legs = [order.Leg1, order.Leg2, ...(order.IsThreeLeg ? [order.Leg3] : [])];
  const kind = order.IsSpread ? 4 : order.IsThreeLeg ? 6 : 5;
  return { kind, tokens: legs.map(({ TokenNo }) => String(TokenNo)) };
}

interface WantedOrder extends SeveralContracts {
  request: fn_OrderEntryRequest | fn_MultiLegOrderRequest;
  clientOrderNumber: string;
  /** That of the second leg. */
  side: string;
}

/** Looks for an order among the latest of its kind, or all of them. No reply when the book can't be had. */
export function findMultiLegOrder(
  { request: order, clientOrderNumber, side, kind, tokens }: WantedOrder,
  mostPages: number,
  signal: AbortSignal,
) {
  const isWanted = (row: MultiLegBookRow) =>
    String(row.ClientId).trim() === clientOrderNumber &&
    row.L2BUY_SELL === side &&
    legNumbersOf(row).every((leg, index) => String(row[`L${leg}Token`]) === tokens[index]);
  return findOnPages(mostPages, (page) =>
    request('trading', multiLegBookMethod, multiLegBookRequest(kind, page), {
      signal,
      read: (reply) => {
        const { rows, pages } = readMultiLegBook(reply);
        const row = rows.find(isWanted);
        return { row: row && { ...foundOrder(row), isAsAsked: isAsAsked(row, order) }, pages: Number(pages) };
      },
    }),
  );
}

/** It is done once all its legs are. */
function foundOrder(row: MultiLegBookRow): FoundOrder {
  const sum = (quantity: 'TotalQuantity' | 'PendingQuantity') =>
    legNumbersOf(row).reduce((all, leg) => all + amountOf(row[`L${leg}${quantity}`]), 0);
  return {
    Status: row.MLOrderStatus,
    Reason: row.Reason,
    Qty: sum('TotalQuantity'),
    Pending_Qty: sum('PendingQuantity'),
  };
}

/** Whether a spread stands as it was asked for. A change makes at least one of these terms new. */
function isAsAsked(row: MultiLegBookRow, order: WantedOrder['request']): boolean {
  const { Price, Qty } = 'Leg1' in order ? order.Leg1 : order;
  return (
    numberOf(row.SpreadPrice) === numberOf(Price) &&
    numberOf(row.L1PendingQuantity) === numberOf(Qty) &&
    row.Validity === GetValdDesc(row.MarketSegmentID, order.Validity)
  );
}
