import type { OrderIdentity } from '@/channel/orderIdentity';
import { refusalIn, refusalMark } from '@/channel/orderNotices';
import type { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import * as constants from '@/core/constants';
import type { Day } from '@/core/days';
import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { tradedQuantity } from './books/common/rowFacts';
import type { SeveralContracts } from './books/multiLeg/findMultiLegOrder';
import type { FoundOrder } from './books/orderBook/findOrder';
import type { SignsOfChange } from './changedTerms';

/**
 * What is known of an order that was sent. "queued" is one that waits for the market to open; "unknown" is one that got
 * no answer: the broker may have it.
 */
export type OrderOutcome =
  | 'sending'
  | 'sent'
  | 'queued'
  | 'open'
  | 'traded'
  | 'executed'
  | 'cancelled'
  | 'refused'
  | 'notSent'
  | 'unknown';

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

export interface ToldTrade {
  quantity: number;
  price: string;
  /** The exchange's, where the broker says it. */
  number?: string;
  /** Its message. */
  text: string;
}

/** Only `learn` writes down what becomes of it. */
export interface SentOrder extends OrderIdentity {
  request: fn_OrderEntryRequest | fn_MultiLegOrderRequest;
  /** Of an order for several contracts, which stands in a book of its own. */
  contracts?: SeveralContracts;
  /** It changes an order that stands. */
  isChange: boolean;
  /** How the order book shows the change. It has new exits of a bracket order as they were asked for. */
  signs?: SignsOfChange[];
  /** The broker has told of a change of this order, if not of this one. */
  isToldChanged: boolean;
  lines: readonly SentLine[];
  outcome: OrderOutcome;
  /** Whether its book has it; of a change, whether it shows. Not there while that is not known. */
  isInBook?: boolean;
  /** Why it was not sent or got no answer, in words for the client. */
  failure: string;
  /** What the broker said with a no that leaves it open. */
  denial: string;
  /** Why the broker refused it. */
  refusal: string;
  /** The trades that messages have told of. */
  trades: ToldTrade[];
  /** So much has traded at least. If these trades are fewer, the message of one was lost. */
  leastTraded: number;
  /** A part of it has traded, or one of its contracts. */
  hasTradedInPart: boolean;
  /** What the broker has said of it, the last at the end. */
  messages: string[];
  /** Its messages should have come by now. */
  isOverdue: boolean;
  /** The order was over when its book was asked for the change: for how much in all, and whether that was in time. */
  end?: { quantity: string; isAsChanged: boolean };
  /** Which other orders would close more of its position than it leaves. */
  others?: string;
  /** The broker's day on which it was sent. */
  day: Day;
  /** That day is over, and the book of today is not known to have it. */
  isOfEarlierDay: boolean;
}

/** What the statuses of an order mean, by their code in messages and their text in the order book. */
const statuses: [code: string, text: string, outcome: OrderOutcome][] = [
  [constants.C_S_ORDERSTATUS_PENDING, constants.C_S_ORDERSTATUS_PENDING_TEXT, 'open'],
  [constants.C_S_ORDERSTATUS_AMOSUBMITTED, constants.C_S_ORDERSTATUS_AMOSUBMITTED_TEXT, 'queued'],
  [constants.C_S_ORDERSTATUS_EXECUTED, constants.C_S_ORDERSTATUS_EXECUTED_TEXT, 'executed'],
  [constants.C_S_ORDERSTATUS_CANCELLED, constants.C_S_ORDERSTATUS_CANCEL_TEXT, 'cancelled'],
  [constants.C_S_ORDERSTATUS_AMOCANCELLED, constants.C_S_ORDERSTATUS_AMOCANCELLED_TEXT, 'cancelled'],
  [constants.C_S_ORDERSTATUS_GATEWAYREJECT, constants.C_S_ORDERSTATUS_GATEWAYREJECT_TEXT, 'refused'],
  [constants.C_S_ORDERSTATUS_OMSREJECT, constants.C_S_ORDERSTATUS_OMSREJECT_TEXT, 'refused'],
  [constants.C_S_ORDERSTATUS_ORDERERROR, constants.C_S_ORDERSTATUS_ORDERERROR_TEXT, 'refused'],
  [constants.C_S_ORDERSTATUS_ADMINREJECT, constants.C_S_ORDERSTATUS_ADMINREJECT_TEXT, 'refused'],
];

export function outcomeOf(message: fn_OnlineResponse): OrderOutcome {
  const { MsgCode, SubMsgCategory, MsgData } = message;
  if (MsgCode === constants.C_V_MSGCODES_TRADE_RESPONSE) return 'traded';
  if (MsgData.includes(refusalMark) || refusalIn(message)) return 'refused';
  if (SubMsgCategory === 'NOTSENT') return 'notSent';
  if (SubMsgCategory === 'UNKNOWN') return 'unknown';
  return statuses.find(([code]) => code === SubMsgCategory)?.[2] ?? 'sent';
}

export function outcomeInBook({ Status, Qty, Pending_Qty }: FoundOrder): OrderOutcome {
  const outcome = statuses.find(([, text]) => text === Status)?.[2] ?? 'sent';
  return outcome === 'open' && tradedQuantity(Qty, Pending_Qty) > 0 ? 'traded' : outcome;
}

/** From the first that can be known of an order to what nothing else takes back. */
const progress: OrderOutcome[] = [
  'sending',
  'notSent',
  'unknown',
  'sent',
  'queued',
  'open',
  'traded',
  'refused',
  'cancelled',
  'executed',
];
export const isAtLeast = (outcome: OrderOutcome, other: OrderOutcome): boolean =>
  progress.indexOf(outcome) >= progress.indexOf(other);

/** It may not have reached the broker, or the exchange. */
export const awaitsNews = ({ outcome }: SentOrder): boolean =>
  ['sending', 'sent', 'unknown'].includes(outcome);

/** Nothing more can become of it. */
export const isDone = ({ outcome }: SentOrder): boolean => isAtLeast(outcome, 'refused');

/** The broker has it, or its change, and has said so. */
export const hasArrived = ({ outcome }: SentOrder): boolean => isAtLeast(outcome, 'queued');
