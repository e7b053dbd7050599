import { givenFor } from '@/channel/givenOrders';
import { changesExits } from '@/channel/orderIdentity';
import { brokerDay } from '@/core/newDay';
import { numberOf } from '@/core/numbers';
import type { Answer } from '@/core/request';
import { findMultiLegOrder } from './books/multiLeg/findMultiLegOrder';
import { type FoundOrder, findOrder, findStandingOrder } from './books/orderBook/findOrder';
import type { OrderBookRow } from './books/orderBook/OrderBookRow';
import { isSeenIn } from './changedTerms';
import { advance, hasArrived, isKnown, type OrderOutcome, outcomeInBook, type SentOrder } from './orderState';

/** What the client calls the book in which an order stands. */
export const bookOf = ({ contracts }: Pick<SentOrder, 'contracts'>): string =>
  contracts ? 'multi-leg order book' : 'order book';

/** Brings an order to where its book has it, if that can be had. True if it was not there before. */
export async function takeFromBook(order: SentOrder, signal: AbortSignal): Promise<boolean> {
  const { contracts, scripId, request, isChange } = order;
  // What was sent today is among the latest.
  const mostPages = order.day === brokerDay() ? 1 : Infinity;
  if (contracts) {
    const answer = await findMultiLegOrder({ ...order, ...contracts }, mostPages, signal);
    return judge(order, answer, isChange ? judgeSpreadChange : judgeOrder);
  }
  if (isChange) {
    const answer = await findStandingOrder(String(request.GatewayOrderNo), signal);
    return judge(order, answer, judgeChange);
  }
  if (!scripId) return false;
  return judge(order, await findOrder({ ...order, scripId }, mostPages, signal), judgeOrder);
}

/** Each day begins with an empty book: that an order of an earlier one is missing there says nothing of it. */
function judge<Row>(
  order: SentOrder,
  answer: Answer<{ row: Row | undefined }> | undefined,
  take: (order: SentOrder, row: Row | undefined) => void,
): boolean {
  if (!answer?.reply) return false;
  const { outcome } = order;
  const { row } = answer.reply;
  order.isOfEarlierDay = !row && order.day !== brokerDay();
  if (!order.isOfEarlierDay) take(order, row);
  const given = givenFor(order.request);
  if (given && isKnown(order)) given.isHeardOf = true;
  return order.outcome !== outcome;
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
    order.failure = `${said(order)}It is not in the ${bookOf(order)} so far. Look there again before you repeat it.`;
  }
}

/** The client goes on reading what the broker has against an order that is in doubt. */
const said = ({ denial }: SentOrder): string => (denial ? `The broker said “${denial}”. ` : '');

const isOver = (outcome: OrderOutcome): boolean => ['executed', 'cancelled'].includes(outcome);

function judgeSpreadChange(order: SentOrder, row: (FoundOrder & { isAsAsked: boolean }) | undefined): void {
  const outcome = row && outcomeInBook(row);
  if (outcome && (isOver(outcome) || row.isAsAsked)) advance(order, outcome);
}

/** The exits of a bracket order stand on when that itself has traded. */
const outcomeOfChanged = (order: SentOrder, row: OrderBookRow): OrderOutcome =>
  changesExits(order) && row.BracketStatusColor === 'pending' ? 'open' : outcomeInBook(row);

/** An order that stands as before may still be changed, so the book never says that a change was refused. */
function judgeChange(order: SentOrder, row: OrderBookRow | undefined): void {
  // One that stands until a date may not be among those of today.
  if (!row && order.isToldChanged) return advance(order, 'open');
  if (row) {
    const outcome = outcomeOfChanged(order, row);
    const isAsChanged = hasArrived(order) || isSeenIn(row, order);
    if (isOver(outcome)) {
      order.end = { quantity: row.Qty, isAsChanged };
      return advance(order, outcome);
    }
    // The row keeps its first quantity, so it does not say what has traded.
    if (isAsChanged && outcome !== 'refused') return advance(order, outcome === 'traded' ? 'open' : outcome);
  }
  const isInDoubt = order.outcome === 'unknown' || (order.outcome === 'sent' && order.isOverdue);
  if (!isInDoubt) return;
  order.outcome = 'unknown';
  order.failure = `${said(order)}The order book does not show your change so far. Look there again before you repeat it.`;
}
