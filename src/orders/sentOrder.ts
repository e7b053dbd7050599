import { markRaw, reactive } from 'vue';
import { identityOf, instructionFor, isAbout } from '@/channel/instructions';
import { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import { C_V_ORDER_REQUEST_MODIFY } from '@/core/constants';
import { C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST as answerToOrder } from '@/core/constants/messageCodes';
import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { isLost, keepUpToDate, refusalIn, takesOutcome, tell } from '@/core/lists/accountChanges';
import { numberOf } from '@/core/numbers';
import { Questions } from '@/core/Questions';
import { whenSessionEnds } from '@/core/session';
import { FormatNumber } from '@/trading/methods/numbers';
import { takeFromBook } from './bookedState';
import { contractsOf } from './books/multiLeg/findMultiLegOrder';
import { mustBeSeen, type OrderTerms, signsOfChange } from './changedTerms';
import { advance, hasArrived, isDone, outcomeOf, type SentLine, type SentOrder } from './orderState';

/**
 * The order sent last, as the result screen follows it. It outlives the form. While its screen is on show, or about
 * to be, nobody else tells what becomes of it.
 */
export const lastOrder = reactive<{ order: SentOrder | undefined; isOnShow: boolean }>({
  order: undefined,
  isOnShow: false,
});

/** Messages that take longer may have been missed: the order book is asked, and a few times again. */
const patience = 5_000;
const mostQuestions = 12;

/** How to leave each order alone that is followed: the last one, and those before it that were in doubt. */
const followed = new Map<SentOrder, () => void>();

/** `before` is the order that is changed, as it stood. */
export function followOrder(
  request: fn_OrderEntryRequest | fn_MultiLegOrderRequest,
  lines: readonly SentLine[],
  before?: OrderTerms,
): void {
  const identity = identityOf(request);
  for (const [earlier, leave] of followed) {
    // Who changes an order has seen what became of it.
    const isSame = earlier.clientOrderNumber === identity.clientOrderNumber;
    if (isSame || !awaitsNews(earlier)) leave();
  }
  const isChange = request.ModifyFlag === true;
  lastOrder.isOnShow = true;
  lastOrder.order = {
    ...identity,
    contracts: contractsOf(request),
    request: markRaw(request),
    isChange,
    signs: before && !('Leg1' in request) ? signsOfChange(request, before) : undefined,
    isToldChanged: false,
    lines,
    outcome: 'sending',
    failure: '',
    refusal: '',
    trades: [],
    // What had traded before a change is not known here.
    leastTraded: isChange && 'Qty' in request ? numberOf(request.Qty) : 0,
    hasTradedInPart: false,
    messages: [],
    isOverdue: false,
  };
  follow(lastOrder.order);
}

function follow(order: SentOrder): void {
  const questions = new Questions();
  const ask = () => askBook(order, questions);
  const token = Global.pubsub.subscribe('OLRES', (_topic, message) => {
    if (concerns(order, message) && !take(order, message)) void ask();
  });
  const stopRereading = keepUpToDate('AccountChanged', ask);
  let timesLeft = mostQuestions;
  const nextQuestion = setInterval(() => {
    if (!awaitsNews(order) || timesLeft-- === 0) return clearInterval(nextQuestion);
    order.isOverdue = true;
    void ask();
  }, patience);
  followed.set(order, () => {
    questions.drop();
    Global.pubsub.unsubscribe(token);
    stopRereading();
    clearInterval(nextQuestion);
    followed.delete(order);
  });
}

/** "300 at 420.65", the price being the average of all trades; nothing before the first, nor if one was not told. */
export function tradedText({ trades, leastTraded }: Pick<SentOrder, 'trades' | 'leastTraded'>): string {
  const quantity = trades.reduce((sum, trade) => sum + trade.quantity, 0);
  if (!quantity || quantity < leastTraded) return '';
  const value = trades.reduce((sum, trade) => sum + trade.quantity * Number(trade.price), 0);
  const decimals = trades[0]!.price.split('.')[1]?.length ?? 0;
  return `${FormatNumber(quantity, 0)} at ${FormatNumber(value / quantity, decimals)}`;
}

/** Nothing became of the last one. */
export function forgetOrder(): void {
  if (lastOrder.order) followed.get(lastOrder.order)?.();
  lastOrder.order = undefined;
  lastOrder.isOnShow = false;
}

whenSessionEnds(() => {
  forgetOrder();
  followed.forEach((leave) => leave());
});

const isOnShow = (order: SentOrder): boolean => lastOrder.isOnShow && lastOrder.order === order;

takesOutcome((message) => {
  const { order } = lastOrder;
  return !!order && isOnShow(order) && concerns(order, message);
});

/** False if only the book can tell what the message means for the order. */
function take(order: SentOrder, message: fn_OnlineResponse): boolean {
  order.refusal = refusalIn(message) ?? order.refusal;
  if (isLost(message)) order.failure = message.MsgData;
  else if (message.MsgData) {
    const text = message.MsgData.trim();
    // After a reconnection the server may tell of a trade again.
    if (message.Trade && order.scripId && !order.messages.includes(text)) order.trades.push(message.Trade);
    order.messages.push(text);
  }
  if (message.RequestType === C_V_ORDER_REQUEST_MODIFY) order.isToldChanged = true;
  const isNews = isNewsOf(order, message);
  if (isNews) advance(order, outcomeOf(message));
  return isNews;
}

/**
 * What is told of an order says nothing of a change that is on its way. The book shows if that has arrived; the broker's
 * word counts for what the book may not show.
 */
function isNewsOf(order: SentOrder, message: fn_OnlineResponse): boolean {
  if (!order.isChange || hasArrived(order)) return true;
  if (message.MsgCode === answerToOrder || refusalIn(message)) return true;
  // That of an order for several contracts doesn't name what it tells of, but follows on what does.
  if (order.contracts) return order.isToldChanged || order.outcome === 'sent';
  const mustBeBooked = order.signs && mustBeSeen(order.signs);
  return message.RequestType === C_V_ORDER_REQUEST_MODIFY && !mustBeBooked;
}

const awaitsNews = ({ outcome }: SentOrder): boolean => ['sending', 'sent', 'unknown'].includes(outcome);

async function askBook(order: SentOrder, questions: Questions): Promise<void> {
  if (isDone(order) || !(isOnShow(order) || awaitsNews(order))) return;
  const { outcome } = order;
  await takeFromBook(order, questions.newest());
  if (order.outcome !== outcome && !isOnShow(order)) tellFailure(order);
}

/** The result screen does not open after all: what it was to tell is told where the client is. */
export function missResult(): void {
  lastOrder.isOnShow = false;
  const { order } = lastOrder;
  const instruction = order && instructionFor(order.request);
  if (instruction) instruction.isRefusalTold = false;
  if (order) tellFailure(order);
}

function tellFailure({ request, outcome, refusal, messages, failure }: SentOrder): void {
  if (!['refused', 'notSent', 'unknown'].includes(outcome)) return;
  const reason = refusal || messages.at(-1) || 'the broker gave no reason';
  const message = {
    MsgCode: answerToOrder,
    MsgData: outcome === 'refused' ? `Gateway Error:${reason}` : failure,
    SubMsgCategory: outcome.toUpperCase(),
    Instruction: instructionFor(request),
  };
  tell(Object.assign(new fn_OnlineResponse(), message));
}

/** An order, its changes and its cancellation have one number, but each its own answer and refusal. */
function concerns(order: SentOrder, message: fn_OnlineResponse): boolean {
  const { MsgCode, Instruction, RequestType } = message;
  if (MsgCode === answerToOrder && Instruction) return Instruction.request === order.request;
  const isOfAnother = !!RequestType && RequestType !== order.requestType && !!refusalIn(message);
  return !isOfAnother && isAbout(order, message);
}
