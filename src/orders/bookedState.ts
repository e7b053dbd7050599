import { numberOf } from '@/core/numbers';
import { findMultiLegOrder, type SeveralContracts } from './books/multiLeg/findMultiLegOrder';
import { type FoundOrder, findOrder, findStandingOrder } from './books/orderBook/findOrder';
import type { OrderBookRow } from './books/orderBook/OrderBookRow';
import { isSeenIn } from './changedTerms';
import { advance, hasArrived, outcomeInBook, type SentOrder } from './orderState';

/** What the client calls the book in which an order stands. */
export const bookOf = ({ contracts }: Pick<SentOrder, 'contracts'>): string =>
  contracts ? 'multi-leg order book' : 'order book';

/** Brings an order to where its book has it, if that can be had. */
export async function takeFromBook(order: SentOrder, signal: AbortSignal): Promise<void> {
  const { contracts, scripId, request, isChange } = order;
  if (contracts) return takeFromMultiLegBook(order, contracts, signal);
  if (!scripId || (isChange && !order.signs)) return;
  const answer = await (isChange
    ? findStandingOrder(String(request.GatewayOrderNo), signal)
    : findOrder({ ...order, scripId }, signal));
  if (!answer?.reply) return;
  const { row } = answer.reply;
  if (isChange) judgeChange(order, row);
  else judgeOrder(order, row);
}

async function takeFromMultiLegBook(
  order: SentOrder,
  contracts: SeveralContracts,
  signal: AbortSignal,
): Promise<void> {
  const answer = await findMultiLegOrder({ ...order, ...contracts }, signal);
  if (!answer?.reply) return;
  const { row } = answer.reply;
  // Of an order that was changed it tells no more than that all of it has traded.
  if (!order.isChange) judgeOrder(order, row);
  else if (row && outcomeInBook(row) === 'executed') advance(order, 'executed');
}

function judgeOrder(order: SentOrder, row: FoundOrder | undefined): void {
  if (row) {
    if (row.Reason && !order.messages.includes(row.Reason)) order.messages.push(row.Reason);
    const [all, pending] = [numberOf(row.Qty), numberOf(row.Pending_Qty)];
    // Of one that was cancelled too.
    if (pending > 0 && pending < all) {
      order.hasTradedInPart = true;
      order.leastTraded = Math.max(order.leastTraded, all - pending);
    }
    advance(order, outcomeInBook(row));
  } else if (order.outcome === 'sending' || order.outcome === 'unknown') {
    order.failure = `It is not in the ${bookOf(order)} so far. Look there again before you repeat it.`;
  }
}

/** An order that stands as before may still be changed, so the book never says that a change was refused. */
function judgeChange(order: SentOrder, row: OrderBookRow | undefined): void {
  // One that stands until a date may not be among those of today.
  if (!row && order.isToldChanged) return advance(order, 'open');
  const outcome = row && (hasArrived(order) || isSeenIn(row, order.signs!)) && outcomeInBook(row);
  // The row keeps its first quantity, so it does not say what has traded.
  if (outcome && outcome !== 'refused') return advance(order, outcome === 'traded' ? 'open' : outcome);
  const isInDoubt = order.outcome === 'unknown' || (order.outcome === 'sent' && order.isOverdue);
  if (!isInDoubt) return;
  order.outcome = 'unknown';
  order.failure = 'The order book does not show your change so far. Look there again before you repeat it.';
}
