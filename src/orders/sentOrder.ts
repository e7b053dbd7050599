import { reactive } from 'vue';
import type { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import * as tags from '@/core/constants';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { whenSessionEnds } from '@/core/session';
import { FormatNumber } from '@/trading/methods/numbers';
import { findOrder } from './books/orderBook/findOrder';
import type { OrderBookRow } from './books/orderBook/OrderBookRow';

/** What is known of an order that was sent. "unknown" is one that got no answer: the broker may have it. */
export type Outcome =
  'sending' | 'sent' | 'open' | 'traded' | 'executed' | 'cancelled' | 'refused' | 'notSent' | 'unknown';

interface SentOrder {
  /** It changes an order that stands. */
  isChange: boolean;
  clientOrderNumber: string;
  side: string;
  /** Named with its contract, as the client has confirmed it. */
  scrip: string;
  exchange: string;
  quantity: string;
  /** Empty for an order at market. */
  price: string;
  outcome: Outcome;
  /** Why it was not sent or got no answer, in words for the client. */
  failure: string;
  /** What has traded so far. */
  trades: { quantity: number; price: string }[];
  /** What the broker has said of it, the last at the end. */
  messages: string[];
  /** Its messages should have come by now. */
  isOverdue: boolean;
}

/** The order sent last, as the result screen follows it. It outlives the form. */
export const lastOrder = reactive<{ order: SentOrder | undefined }>({ order: undefined });

/** Messages that take longer may have been missed: the order book is asked, and a few times again. */
const patience = 5_000;
const mostQuestions = 12;

let subscriptions: string[] = [];
let nextQuestion: ReturnType<typeof setInterval> | undefined;

/** What the statuses of an order mean, by their code in messages and their text in the order book. */
const statuses: [code: string, text: string, outcome: Outcome][] = [
  [tags.C_S_ORDERSTATUS_PENDING, tags.C_S_ORDERSTATUS_PENDING_TEXT, 'open'],
  [tags.C_S_ORDERSTATUS_AMOSUBMITTED, tags.C_S_ORDERSTATUS_AMOSUBMITTED_TEXT, 'open'],
  [tags.C_S_ORDERSTATUS_EXECUTED, tags.C_S_ORDERSTATUS_EXECUTED_TEXT, 'executed'],
  [tags.C_S_ORDERSTATUS_CANCELLED, tags.C_S_ORDERSTATUS_CANCEL_TEXT, 'cancelled'],
  [tags.C_S_ORDERSTATUS_AMOCANCELLED, tags.C_S_ORDERSTATUS_AMOCANCELLED_TEXT, 'cancelled'],
  [tags.C_S_ORDERSTATUS_GATEWAYREJECT, tags.C_S_ORDERSTATUS_GATEWAYREJECT_TEXT, 'refused'],
  [tags.C_S_ORDERSTATUS_OMSREJECT, tags.C_S_ORDERSTATUS_OMSREJECT_TEXT, 'refused'],
  [tags.C_S_ORDERSTATUS_ORDERERROR, tags.C_S_ORDERSTATUS_ORDERERROR_TEXT, 'refused'],
  [tags.C_S_ORDERSTATUS_ADMINREJECT, tags.C_S_ORDERSTATUS_ADMINREJECT_TEXT, 'refused'],
];

/** Messages come in any order: a late one never sets the order back, least of all from its end. */
const progress: Outcome[] = ['sending', 'notSent', 'unknown', 'sent', 'open', 'traded'];
const rank = (outcome: Outcome): number =>
  progress.includes(outcome) ? progress.indexOf(outcome) : progress.length;

export function followOrder(
  request: fn_OrderEntryRequest,
  confirmed: Pick<SentOrder, 'scrip' | 'quantity' | 'price'>,
): void {
  forget();
  lastOrder.order = {
    isChange: request.ModifyFlag === true,
    clientOrderNumber: String(request.ClientOrderNumber),
    side: request.OrderSide,
    exchange: request.Exchange,
    ...confirmed,
    outcome: 'sending',
    failure: '',
    trades: [],
    messages: [],
    isOverdue: false,
  };
  subscriptions = [
    Global.pubsub.subscribe<fn_OnlineResponse>('OLRES', (_topic, message) => take(message)),
    Global.pubsub.subscribe('OrderUpdatesOn', askBook),
  ];
  let timesLeft = mostQuestions;
  nextQuestion = setInterval(() => {
    if (!awaitsNews() || timesLeft-- === 0) return clearInterval(nextQuestion);
    lastOrder.order!.isOverdue = true;
    askBook();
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

function forget(): void {
  subscriptions.forEach((token) => Global.pubsub.unsubscribe(token));
  subscriptions = [];
  clearInterval(nextQuestion);
  lastOrder.order = undefined;
}

whenSessionEnds(forget);

function take(message: fn_OnlineResponse): void {
  const { order } = lastOrder;
  if (!order || !isAbout(order, message)) return;
  const isFailure = ['NOTSENT', 'UNKNOWN'].includes(message.SubMsgCategory);
  if (isFailure) order.failure = message.MsgData;
  else if (message.MsgData) {
    const text = message.MsgData.trim();
    // After a reconnection the server may tell of a trade again.
    if (message.Trade && !order.messages.includes(text)) order.trades.push(message.Trade);
    order.messages.push(text);
  }
  advance(order, outcomeOf(message));
}

function advance(order: SentOrder, outcome: Outcome): void {
  if (rank(outcome) >= rank(order.outcome)) order.outcome = outcome;
}

function awaitsNews(): boolean {
  const outcome = lastOrder.order?.outcome;
  return outcome === 'sending' || outcome === 'sent' || outcome === 'unknown';
}

/** The book doesn't tell whether a change has reached an order that was there before. */
function askBook(): void {
  const { order } = lastOrder;
  if (!order || order.isChange || rank(order.outcome) === progress.length) return;
  findOrder(order.clientOrderNumber, (row) => {
    if (row) {
      if (row.Reason && !order.messages.includes(row.Reason)) order.messages.push(row.Reason);
      advance(order, outcomeInBook(row));
    } else if (order.outcome === 'unknown') {
      order.failure = 'It is not in the order book so far. Look there again before you repeat it.';
    }
  });
}

function outcomeInBook({ Status, Qty, Pending_Qty }: OrderBookRow): Outcome {
  const outcome = statuses.find(([, text]) => text === Status)?.[2] ?? 'sent';
  return outcome === 'open' && Number(Pending_Qty) < Number(Qty) ? 'traded' : outcome;
}

/** The web service answers the request itself, so its answer may leave the order's number out. */
function isAbout({ clientOrderNumber, outcome }: SentOrder, message: fn_OnlineResponse): boolean {
  const isAnswer = message.MsgCode === tags.C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST;
  return (
    message.ClientOrderNumber === clientOrderNumber ||
    (isAnswer && !message.ClientOrderNumber && outcome === 'sending')
  );
}

function outcomeOf({ MsgCode, SubMsgCategory, MsgData }: fn_OnlineResponse): Outcome {
  if (MsgCode === tags.C_V_MSGCODES_TRADE_RESPONSE) return 'traded';
  if (MsgData.includes('Gateway Error:')) return 'refused';
  if (SubMsgCategory === 'NOTSENT') return 'notSent';
  if (SubMsgCategory === 'UNKNOWN') return 'unknown';
  return statuses.find(([code]) => code === SubMsgCategory)?.[2] ?? 'sent';
}
