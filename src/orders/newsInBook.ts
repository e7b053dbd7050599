import { changesExits } from '@/channel/orderIdentity';
import { brokerDay } from '@/core/newDay';
import { numberOf } from '@/core/numbers';
import type { Answer } from '@/core/request';
import { findMultiLegOrder } from './books/multiLeg/findMultiLegOrder';
import { type FoundOrder, findOrder, findStandingOrder } from './books/orderBook/findOrder';
import type { OrderBookRow } from './books/orderBook/OrderBookRow';
import { isSeenIn } from './changedTerms';
import type { News } from './learn';
import { hasArrived, type OrderOutcome, outcomeInBook, type SentOrder } from './orderState';

/** What the book of an order says of it; nothing if that can't be had. */
export async function newsInBook(order: SentOrder, signal: AbortSignal): Promise<News | undefined> {
  const { contracts, scripId, request, isChange } = order;
  // What was sent today is among the latest.
  const mostPages = order.day === brokerDay() ? 1 : Infinity;
  if (contracts) {
    const answer = await findMultiLegOrder({ ...order, ...contracts }, mostPages, signal);
    return newsFrom(answer, order, isChange ? newsOfSpreadChange : newsOfOrder);
  }
  if (isChange) {
    const answer = await findStandingOrder(String(request.GatewayOrderNo), signal);
    return newsFrom(answer, order, (row) => newsOfChange(order, row));
  }
  if (!scripId) return undefined;
  return newsFrom(await findOrder({ ...order, scripId }, mostPages, signal), order, newsOfOrder);
}

/** Each day begins with an empty book: that an order of an earlier one is missing there says nothing of it. */
function newsFrom<Row>(
  answer: Answer<{ row: Row | undefined }> | undefined,
  order: SentOrder,
  read: (row: Row | undefined) => News,
): News | undefined {
  if (!answer?.reply) return undefined;
  const { row } = answer.reply;
  const isOfEarlierDay = !row && order.day !== brokerDay();
  return { isOfEarlierDay, ...(isOfEarlierDay ? {} : read(row)) };
}

function newsOfOrder(row: FoundOrder | undefined): News {
  if (!row) return { isInBook: false };
  const { Reason } = row;
  const outcome = outcomeInBook(row);
  const [all, pending] = [numberOf(row.Qty), numberOf(row.Pending_Qty)];
  return {
    isInBook: true,
    outcome,
    text: Reason,
    refusal: outcome === 'refused' ? Reason : undefined,
    // Of one that was cancelled too.
    leastTraded: pending > 0 && pending < all ? all - pending : undefined,
  };
}

const isOver = (outcome: OrderOutcome): boolean => ['executed', 'cancelled'].includes(outcome);

function newsOfSpreadChange(row: (FoundOrder & { isAsAsked: boolean }) | undefined): News {
  const outcome = row && outcomeInBook(row);
  return outcome && (isOver(outcome) || row.isAsAsked) ? { outcome, isInBook: true } : {};
}

/** The exits of a bracket order stand on when that itself has traded. */
const outcomeOfChanged = (order: SentOrder, row: OrderBookRow): OrderOutcome =>
  changesExits(order) && row.BracketStatusColor === 'pending' ? 'open' : outcomeInBook(row);

/** An order that stands as before may still be changed, so the book never says that a change was refused. */
function newsOfChange(order: SentOrder, row: OrderBookRow | undefined): News {
  // One that stands until a date may not be among those of today.
  if (!row && order.isToldChanged) return { outcome: 'open' };
  if (row) {
    const outcome = outcomeOfChanged(order, row);
    const isAsChanged = hasArrived(order) || isSeenIn(row, order);
    if (isOver(outcome)) return { outcome, isInBook: true, end: { quantity: row.Qty, isAsChanged } };
    // The row keeps its first quantity, so it does not say what has traded.
    if (isAsChanged && outcome !== 'refused') {
      return { outcome: outcome === 'traded' ? 'open' : outcome, isInBook: true };
    }
  }
  const isInDoubt = order.outcome === 'unknown' || (order.outcome === 'sent' && order.isOverdue);
  return isInDoubt ? { isInBook: false } : {};
}
