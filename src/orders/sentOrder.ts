import { reactive } from 'vue';
import type { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import * as tags from '@/core/constants';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { whenSessionEnds } from '@/core/session';

/** What is known of an order that was sent. "unknown" is one that got no answer: the broker may have it. */
export type Outcome =
  'sending' | 'sent' | 'open' | 'traded' | 'executed' | 'cancelled' | 'refused' | 'notSent' | 'unknown';

interface SentOrder {
  /** It changes an order that stands. */
  isChange: boolean;
  clientOrderNumber: string;
  side: string;
  symbol: string;
  exchange: string;
  quantity: string;
  /** Empty for an order at market. */
  price: string;
  outcome: Outcome;
  /** Why it was not sent or got no answer, in words for the client. */
  failure: string;
  /** What the broker has said of it, the last at the end. */
  messages: string[];
}

/** The order sent last, as the result screen follows it. It outlives the form. */
export const lastOrder = reactive<{ order: SentOrder | undefined }>({ order: undefined });

let subscription: string | undefined;

const outcomes: Record<string, Outcome | undefined> = {
  NOTSENT: 'notSent',
  UNKNOWN: 'unknown',
  [tags.C_S_ORDERSTATUS_PENDING]: 'open',
  [tags.C_S_ORDERSTATUS_AMOSUBMITTED]: 'open',
  [tags.C_S_ORDERSTATUS_EXECUTED]: 'executed',
  [tags.C_S_ORDERSTATUS_CANCELLED]: 'cancelled',
  [tags.C_S_ORDERSTATUS_AMOCANCELLED]: 'cancelled',
  [tags.C_S_ORDERSTATUS_GATEWAYREJECT]: 'refused',
  [tags.C_S_ORDERSTATUS_OMSREJECT]: 'refused',
  [tags.C_S_ORDERSTATUS_ORDERERROR]: 'refused',
  [tags.C_S_ORDERSTATUS_ADMINREJECT]: 'refused',
};

/** Messages come in any order: a late one never sets the order back, least of all from its end. */
const progress: Outcome[] = ['sending', 'notSent', 'unknown', 'sent', 'open', 'traded'];
const rank = (outcome: Outcome): number =>
  progress.includes(outcome) ? progress.indexOf(outcome) : progress.length;

/** `quantity` and `price` are as the client has confirmed them. */
export function followOrder(request: fn_OrderEntryRequest, quantity: string, price: string): void {
  forget();
  lastOrder.order = {
    isChange: request.ModifyFlag === true,
    clientOrderNumber: String(request.ClientOrderNumber),
    side: request.OrderSide,
    symbol: request.Symbol,
    exchange: request.Exchange,
    quantity,
    price,
    outcome: 'sending',
    failure: '',
    messages: [],
  };
  subscription = Global.pubsub.subscribe<fn_OnlineResponse>('OLRES', (_topic, message) => take(message));
}

function forget(): void {
  if (subscription !== undefined) Global.pubsub.unsubscribe(subscription);
  subscription = undefined;
  lastOrder.order = undefined;
}

whenSessionEnds(forget);

function take(message: fn_OnlineResponse): void {
  const { order } = lastOrder;
  if (!order || !isAbout(order, message)) return;
  const isFailure = ['NOTSENT', 'UNKNOWN'].includes(message.SubMsgCategory);
  if (isFailure) order.failure = message.MsgData;
  else if (message.MsgData) order.messages.push(message.MsgData.trim());
  const outcome = outcomeOf(message);
  if (rank(outcome) >= rank(order.outcome)) order.outcome = outcome;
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
  return outcomes[SubMsgCategory] ?? 'sent';
}
