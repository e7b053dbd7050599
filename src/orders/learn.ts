import { numberOf } from '@/core/numbers';
import { hasArrived, isAtLeast, type OrderOutcome, type SentOrder, type ToldTrade } from './orderState';

/** What a message or a book says of an order. */
export interface News {
  outcome?: OrderOutcome;
  /** Why it was not sent or got no answer, in words for the client. */
  failure?: string;
  /** What the broker said with a no that leaves it open. */
  denial?: string;
  /** Why the broker refused it. */
  refusal?: string;
  text?: string;
  trade?: ToldTrade;
  /** So much has traded at least, and not all. */
  leastTraded?: number;
  /** The broker has told of a change of this order, if not of this one. */
  isToldChanged?: boolean;
  /** Whether its book has it; of a change, whether it shows. */
  isInBook?: boolean;
  end?: SentOrder['end'];
  isOfEarlierDay?: boolean;
}

const isSameTrade = (one: ToldTrade, other: ToldTrade): boolean =>
  one.quantity === other.quantity &&
  one.price === other.price &&
  (one.number ? one.number === other.number : one.text === other.text);

/**
 * Takes in what is said of an order. News comes late, twice and in any order: what it comes to is the same. Nothing
 * else writes down what becomes of an order.
 */
export function learn(order: SentOrder, news: News): void {
  const { outcome = order.outcome, trade, text, leastTraded = 0, isInBook } = news;
  // What the broker says tells more than that he did not answer.
  if (!order.failure || (news.denial && !order.denial)) order.failure = news.failure ?? order.failure;
  order.denial ||= news.denial ?? '';
  order.refusal ||= news.refusal ?? '';
  order.isToldChanged ||= news.isToldChanged ?? false;
  order.end = news.end ?? order.end;
  order.isOfEarlierDay = news.isOfEarlierDay ?? order.isOfEarlierDay;
  if (isInBook !== undefined) order.isInBook ||= isInBook;

  const isToldAgain = trade && order.trades.some((known) => isSameTrade(known, trade));
  if (trade && !isToldAgain) order.trades.push(trade);
  if (text && !isToldAgain && !order.messages.includes(text)) order.messages.push(text);
  order.hasTradedInPart ||= outcome === 'traded' || leastTraded > 0;
  const ordered = outcome === 'executed' && 'Qty' in order.request ? numberOf(order.request.Qty) : 0;
  order.leastTraded = Math.max(order.leastTraded, leastTraded, ordered);

  if (isAtLeast(outcome, order.outcome)) order.outcome = outcome;
  // That it was passed on does not take back what speaks against it.
  const isContested = order.denial !== '' || (order.isChange && order.isInBook === false);
  if (isContested && !hasArrived(order)) order.outcome = 'unknown';
}
