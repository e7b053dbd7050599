import { standsTillDate } from '@/channel/codecs/orderRequest';
import { C_V_ORDER_IOC } from '@/core/constants';
import { dateOfDay, writeDay } from '@/core/days';
import { FormatNumber } from '@/trading/methods/numbers';
import type { OrderOutcome, SentOrder } from './orderState';

/** What the client calls the book in which an order stands. */
const bookOf = ({ contracts }: SentOrder): string => (contracts ? 'multi-leg order book' : 'order book');

const titles: Record<OrderOutcome, string> = {
  sending: 'Sending your order',
  sent: 'Order sent',
  queued: 'Order placed',
  open: 'Order placed',
  traded: 'Order trading',
  executed: 'Order executed',
  cancelled: 'Order cancelled',
  refused: 'Order refused',
  notSent: 'Order not sent',
  unknown: 'It is not known if your order was placed',
};

/** A change that fails leaves the order as it was. */
const titlesOfChanges: Partial<Record<OrderOutcome, string>> = {
  sending: 'Sending your change',
  sent: 'Change sent',
  queued: 'Order changed',
  open: 'Order changed',
  refused: 'Change refused',
  notSent: 'Change not sent',
  unknown: 'It is not known if your order was changed',
};

const hints: Partial<Record<OrderOutcome, string>> = {
  sent: 'Waiting for the exchange.',
  queued: 'It goes to the exchange when the market opens.',
  open: 'It stands at the exchange and trades when the market comes to it.',
  executed: 'Its prices stand in the trade book.',
};

/** What became of an order, in a few words. */
export function titleOf({ isChange, outcome, isOfEarlierDay, day }: SentOrder): string {
  if (isOfEarlierDay) return `Your ${isChange ? 'change' : 'order'} is of ${dayInWords(day)}`;
  return (isChange && titlesOfChanges[outcome]) || titles[outcome];
}

const dayInWords = (day: string): string =>
  `${dateOfDay(day)!.toLocaleDateString('en', { weekday: 'long' })}, ${writeDay(day, 'd mmmm')}`;

/** Why it isn't known what became of an order, or why it was not sent; nothing without such a cause. */
export function doubtOf(order: SentOrder): string {
  const { outcome, isInBook, isChange, denial, failure } = order;
  if (outcome === 'notSent' || isInBook !== false) return failure;
  const said = denial && `The broker said “${denial}”. `;
  const book = bookOf(order);
  const state = isChange ? `The ${book} does not show your change` : `It is not in the ${book}`;
  return `${said}${state} so far. Look there again before you repeat it.`;
}

/** What the client has to know of it besides. */
export function hintOf(order: SentOrder): string | undefined {
  const { outcome, isOverdue, hasTradedInPart, end } = order;
  const book = bookOf(order);
  const traded = tradedText(order);
  if (order.isOfEarlierDay) return `${traded && `Traded ${traded}. `}${placeOfEarlier(order)}`;
  if (outcome === 'notSent' || outcome === 'unknown') return doubtOf(order);
  if ((outcome === 'sending' || outcome === 'sent') && isOverdue) {
    return doubtOf(order) || `No news of it yet. The ${book} shows how it stands.`;
  }
  const isAsChanged = end?.isAsChanged || order.isToldChanged;
  if (end && !(isAsChanged && traded)) {
    const prices = outcome === 'executed' ? ` ${hints.executed}` : '';
    const isTooLate = isAsChanged ? '' : ' Your change may have come too late.';
    return `The ${book} has it with ${end.quantity} in all.${prices}${isTooLate}`;
  }
  if (traded) return `Traded ${traded}.`;
  const isPartly = hasTradedInPart && outcome !== 'executed';
  if (isPartly) return `At least a part of it has traded. The ${book} shows how much.`;
  return hasMissedItsMoment(order) ? 'It could not trade at once.' : hints[outcome];
}

/**
 * An "Immediate or cancel" of which nothing has traded is over before its book is asked. One that was found there may
 * have been cancelled while it waited for the market to open, and the book need not say how much of it had traded.
 */
const hasMissedItsMoment = ({ outcome, request, isChange, isInBook }: SentOrder): boolean =>
  outcome === 'cancelled' && Number(request.Validity) === C_V_ORDER_IOC && !isChange && !isInBook;

/** Shares that are ordered until a date have a book of their own. */
export const hasOwnBook = ({ request }: SentOrder): boolean =>
  !('Leg1' in request) && standsTillDate(request);

const placeOfEarlier = (order: SentOrder): string =>
  hasOwnBook(order)
    ? 'Orders until a date have a book of their own. Look there before you repeat it.'
    : `Today’s ${bookOf(order)} need not have it. Your positions and holdings show if it has traded: look there before you repeat it.`;

/**
 * "300 at 420.65", the price being the average of all trades; nothing before the first, nor if one was not told. After a
 * change there may be some from before it, which are told late.
 */
export function tradedText({ trades, leastTraded, isChange }: SentOrder): string {
  const quantity = trades.reduce((sum, trade) => sum + trade.quantity, 0);
  const mayBeLess = isChange || hasLookAlikes(trades);
  if (!quantity || quantity < leastTraded || (mayBeLess && quantity > leastTraded)) return '';
  const value = trades.reduce((sum, trade) => sum + trade.quantity * Number(trade.price), 0);
  const decimals = trades[0]!.price.split('.')[1]?.length ?? 0;
  return `${FormatNumber(quantity, 0)} at ${FormatNumber(value / quantity, decimals)}`;
}

/** Without a number nobody can tell a second trade from the first one that is told again. */
function hasLookAlikes(trades: SentOrder['trades']): boolean {
  const unnumbered = trades.filter(({ number }) => !number);
  return new Set(unnumbered.map(({ quantity, price }) => `${quantity} ${price}`)).size < unnumbered.length;
}
