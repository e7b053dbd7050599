import { markRaw, reactive } from 'vue';
import { identityOf, isAbout, type OrderIdentity } from '@/channel/instructions';
import type { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import * as constants from '@/core/constants';
import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { isLost, keepUpToDate, refusalIn, takesOutcome } from '@/core/lists/accountChanges';
import { Questions } from '@/core/Questions';
import { whenSessionEnds } from '@/core/session';
import { FormatNumber } from '@/trading/methods/numbers';
import { contractsOf, findMultiLegOrder, type SeveralContracts } from './books/multiLeg/findMultiLegOrder';
import { type FoundOrder, findOrder } from './books/orderBook/findOrder';
import type { OrderBookRow } from './books/orderBook/OrderBookRow';
import { changedTerms, type OrderTerms, showsChange } from './changedTerms';

/** What is known of an order that was sent. "unknown" is one that got no answer: the broker may have it. */
export type Outcome =
  'sending' | 'sent' | 'open' | 'traded' | 'executed' | 'cancelled' | 'refused' | 'notSent' | 'unknown';

/** What was sent for a contract, as the client has confirmed it. */
export interface SentLine {
  side: string;
  /** Named with its contract. */
  scrip: string;
  exchange: string;
  quantity: string;
  /** Empty for an order at market. */
  price: string;
}

interface SentOrder extends OrderIdentity {
  request: fn_OrderEntryRequest | fn_MultiLegOrderRequest;
  /** Of an order for several contracts, which stands in a book of its own. */
  contracts?: SeveralContracts;
  /** It changes an order that stands. */
  isChange: boolean;
  /** What the change makes new, as far as the order book can show it. */
  changes: Partial<OrderTerms>;
  lines: readonly SentLine[];
  outcome: Outcome;
  /** Why it was not sent or got no answer, in words for the client. */
  failure: string;
  /** Why the broker refused it. */
  refusal: string;
  /** What has traded so far. */
  trades: { quantity: number; price: string }[];
  /** A part of it has traded, or one of its contracts. */
  hasTradedInPart: boolean;
  /** What the broker has said of it, the last at the end. */
  messages: string[];
  /** Its messages should have come by now. */
  isOverdue: boolean;
}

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

const questions = new Questions();
const taken = new WeakSet<fn_OnlineResponse>();
let subscriptions: string[] = [];
let stopRereading = () => {};
let nextQuestion: ReturnType<typeof setInterval> | undefined;

/** What the statuses of an order mean, by their code in messages and their text in the order book. */
const statuses: [code: string, text: string, outcome: Outcome][] = [
  [constants.C_S_ORDERSTATUS_PENDING, constants.C_S_ORDERSTATUS_PENDING_TEXT, 'open'],
  [constants.C_S_ORDERSTATUS_AMOSUBMITTED, constants.C_S_ORDERSTATUS_AMOSUBMITTED_TEXT, 'open'],
  [constants.C_S_ORDERSTATUS_EXECUTED, constants.C_S_ORDERSTATUS_EXECUTED_TEXT, 'executed'],
  [constants.C_S_ORDERSTATUS_CANCELLED, constants.C_S_ORDERSTATUS_CANCEL_TEXT, 'cancelled'],
  [constants.C_S_ORDERSTATUS_AMOCANCELLED, constants.C_S_ORDERSTATUS_AMOCANCELLED_TEXT, 'cancelled'],
  [constants.C_S_ORDERSTATUS_GATEWAYREJECT, constants.C_S_ORDERSTATUS_GATEWAYREJECT_TEXT, 'refused'],
  [constants.C_S_ORDERSTATUS_OMSREJECT, constants.C_S_ORDERSTATUS_OMSREJECT_TEXT, 'refused'],
  [constants.C_S_ORDERSTATUS_ORDERERROR, constants.C_S_ORDERSTATUS_ORDERERROR_TEXT, 'refused'],
  [constants.C_S_ORDERSTATUS_ADMINREJECT, constants.C_S_ORDERSTATUS_ADMINREJECT_TEXT, 'refused'],
];

/** Messages come in any order: a late one never sets the order back, least of all from its end. */
const progress: Outcome[] = ['sending', 'notSent', 'unknown', 'sent', 'open', 'traded'];
const rank = (outcome: Outcome): number =>
  progress.includes(outcome) ? progress.indexOf(outcome) : progress.length;

/** `before` is the order that is changed, as it stood. */
export function followOrder(
  request: fn_OrderEntryRequest | fn_MultiLegOrderRequest,
  lines: readonly SentLine[],
  before?: OrderTerms,
): void {
  forgetOrder();
  lastOrder.isOnShow = true;
  lastOrder.order = {
    ...identityOf(request),
    contracts: contractsOf(request),
    request: markRaw(request),
    isChange: request.ModifyFlag === true,
    changes: before && !('Leg1' in request) ? changedTerms(request, before) : {},
    lines,
    outcome: 'sending',
    failure: '',
    refusal: '',
    trades: [],
    hasTradedInPart: false,
    messages: [],
    isOverdue: false,
  };
  subscriptions = [
    Global.pubsub.subscribe('OLRES', (_topic, message) => take(message)),
    Global.pubsub.subscribe('OrderUpdatesOn', () => void askBook()),
  ];
  // News of an order for several contracts need not say which one it is about.
  if (lastOrder.order.contracts) stopRereading = keepUpToDate(['order', 'trade'], askBook);
  let timesLeft = mostQuestions;
  nextQuestion = setInterval(() => {
    if (!awaitsNews() || timesLeft-- === 0) return clearInterval(nextQuestion);
    lastOrder.order!.isOverdue = true;
    void askBook();
  }, patience);
}

/** "300 at 420.65", the price being the average of all trades; nothing before the first. */
export function tradedText({ trades }: Pick<SentOrder, 'trades'>): string {
  const quantity = trades.reduce((sum, trade) => sum + trade.quantity, 0);
  if (!quantity) return '';
  const value = trades.reduce((sum, trade) => sum + trade.quantity * Number(trade.price), 0);
  const decimals = trades[0]!.price.split('.')[1]?.length ?? 0;
  return `${FormatNumber(quantity, 0)} at ${FormatNumber(value / quantity, decimals)}`;
}

/** Nothing became of it, or its session is over. */
export function forgetOrder(): void {
  questions.drop();
  subscriptions.forEach((token) => Global.pubsub.unsubscribe(token));
  subscriptions = [];
  stopRereading();
  clearInterval(nextQuestion);
  lastOrder.order = undefined;
  lastOrder.isOnShow = false;
}

whenSessionEnds(forgetOrder);

takesOutcome((message) => {
  const { order, isOnShow } = lastOrder;
  return isOnShow && !!order && (taken.has(message) || concerns(order, message));
});

function take(message: fn_OnlineResponse): void {
  const { order } = lastOrder;
  if (!order || !concerns(order, message)) return;
  taken.add(message);
  order.refusal = refusalIn(message) ?? order.refusal;
  if (isLost(message)) order.failure = message.MsgData;
  else if (message.MsgData) {
    const text = message.MsgData.trim();
    // After a reconnection the server may tell of a trade again.
    if (message.Trade && order.scripId && !order.messages.includes(text)) order.trades.push(message.Trade);
    order.messages.push(text);
  }
  advance(order, outcomeOf(message));
}

function advance(order: SentOrder, outcome: Outcome): void {
  if (outcome === 'traded') order.hasTradedInPart = true;
  if (rank(outcome) >= rank(order.outcome)) order.outcome = outcome;
}

function awaitsNews(): boolean {
  const outcome = lastOrder.order?.outcome;
  return outcome === 'sending' || outcome === 'sent' || outcome === 'unknown';
}

/** What the client calls the book in which an order stands. */
export const bookOf = ({ contracts }: Pick<SentOrder, 'contracts'>): string =>
  contracts ? 'multi-leg order book' : 'order book';

async function askBook(): Promise<void> {
  const { order } = lastOrder;
  if (order?.contracts) return askMultiLegBook(order, order.contracts);
  if (!order?.scripId || rank(order.outcome) === progress.length) return;
  const gatewayNumber = order.isChange ? String(order.request.GatewayOrderNo) : '';
  const wanted = { ...order, scripId: order.scripId, gatewayNumber };
  const answer = await findOrder(wanted, questions.newest());
  if (!answer?.reply) return;
  const { row } = answer.reply;
  if (order.isChange) judgeChange(order, row);
  else takeFromBook(order, row);
}

async function askMultiLegBook(order: SentOrder, contracts: SeveralContracts): Promise<void> {
  if (rank(order.outcome) === progress.length) return;
  const answer = await findMultiLegOrder({ ...order, ...contracts }, questions.newest());
  if (!answer?.reply) return;
  const { row } = answer.reply;
  // Of an order that was changed it tells no more than that all of it has traded.
  if (!order.isChange) takeFromBook(order, row);
  else if (row && outcomeInBook(row) === 'executed') advance(order, 'executed');
}

function takeFromBook(order: SentOrder, row: FoundOrder | undefined): void {
  if (row) {
    if (row.Reason && !order.messages.includes(row.Reason)) order.messages.push(row.Reason);
    // Of one that was cancelled too.
    if (isHalfFilled(row)) order.hasTradedInPart = true;
    advance(order, outcomeInBook(row));
  } else if (order.outcome === 'sending' || order.outcome === 'unknown') {
    order.failure = `It is not in the ${bookOf(order)} so far. Look there again before you repeat it.`;
  }
}

/** An order that stands as before may still be changed, so the book never says that a change was refused. */
function judgeChange(order: SentOrder, row: OrderBookRow | undefined): void {
  const hasArrived = rank(order.outcome) >= rank('open');
  const outcome = row && (hasArrived || showsChange(row, order.changes)) && outcomeInBook(row);
  // The row keeps its first quantity, so it does not say what has traded.
  if (outcome && outcome !== 'refused') return advance(order, outcome === 'traded' ? 'open' : outcome);
  const isInDoubt = order.outcome === 'unknown' || (order.outcome === 'sent' && order.isOverdue);
  if (!isInDoubt) return;
  order.outcome = 'unknown';
  order.failure = 'The order book does not show your change so far. Look there again before you repeat it.';
}

const isHalfFilled = ({ Qty, Pending_Qty }: FoundOrder): boolean =>
  Number(Pending_Qty) > 0 && Number(Pending_Qty) < Number(Qty);

function outcomeInBook({ Status, Qty, Pending_Qty }: FoundOrder): Outcome {
  const outcome = statuses.find(([, text]) => text === Status)?.[2] ?? 'sent';
  return outcome === 'open' && Number(Pending_Qty) < Number(Qty) ? 'traded' : outcome;
}

/** An order, its changes and its cancellation have one number, but each its own answer and refusal. */
function concerns(order: SentOrder, message: fn_OnlineResponse): boolean {
  const { MsgCode, Instruction, RequestType } = message;
  const isAnswer = MsgCode === constants.C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST;
  if (isAnswer && Instruction) return Instruction.request === order.request;
  const isOfAnother = !!RequestType && RequestType !== order.requestType && !!refusalIn(message);
  return !isOfAnother && isAbout(order, message);
}

function outcomeOf({ MsgCode, SubMsgCategory, MsgData }: fn_OnlineResponse): Outcome {
  if (MsgCode === constants.C_V_MSGCODES_TRADE_RESPONSE) return 'traded';
  if (MsgData.includes('Gateway Error:')) return 'refused';
  if (SubMsgCategory === 'NOTSENT') return 'notSent';
  if (SubMsgCategory === 'UNKNOWN') return 'unknown';
  return statuses.find(([code]) => code === SubMsgCategory)?.[2] ?? 'sent';
}
