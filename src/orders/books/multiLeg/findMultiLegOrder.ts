import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { numberOf } from '@/core/numbers';
import { request } from '@/core/request';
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
  clientOrderNumber: string;
  /** That of the second leg. */
  side: string;
}

/** Looks for an order among the latest of its kind, or all of them. No reply when the book can't be had. */
export function findMultiLegOrder(
  { clientOrderNumber, side, kind, tokens }: WantedOrder,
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
        return { row: row && foundOrder(row), pages: Number(pages) };
      },
    }),
  );
}

/** It is done once all its legs are. */
function foundOrder(row: MultiLegBookRow): FoundOrder {
  const sum = (quantity: 'TotalQuantity' | 'PendingQuantity') =>
    legNumbersOf(row).reduce((all, leg) => all + numberOf(row[`L${leg}${quantity}`]), 0);
  return {
    Status: row.MLOrderStatus,
    Reason: row.Reason,
    Qty: sum('TotalQuantity'),
    Pending_Qty: sum('PendingQuantity'),
  };
}
