import * as types from '@/core/constants/orderTypes';
import { C_V_TAG_COL } from '@/core/constants/tags';
import type { Dictionary } from '@/core/Global';
import type { Client } from '../accounts/clients';
import type { Quote } from '../market/Market';

export type Side = 'buy' | 'sell';

/** An after-market order is "queued" until the exchange opens. */
export type OrderStatus = 'queued' | 'pending' | 'executed' | 'cancelled' | 'refused';

/** An order "lapses" when the exchange, not the client, ends it. */
export type OrderEvent =
  'accepted' | 'triggered' | 'traded' | 'modified' | 'cancelled' | 'lapsed' | 'refused';

/** What a client asks for. Prices are whole numbers in the instrument's own units. */
export interface OrderTerms {
  quote: Quote;
  side: Side;
  quantity: number;
  disclosed: number;
  /** 0 takes the market's price. */
  price: number;
  /** Takes the market's price, but none worse than `price` where that is above 0. */
  atMarket?: boolean;
  /** Above 0: the order sleeps until the market reaches this price. */
  trigger: number;
  /** Product code: "D" delivery or carry forward, "M" margin or intraday ... */
  product: string;
  /** What is not filled at once is cancelled. */
  immediate: boolean;
}

/** A step of an order, as its terms were then. */
export interface Step {
  event: OrderEvent;
  quantity: number;
  price: number;
}

export interface Trade {
  id: string;
  order: Order;
  quantity: number;
  price: number;
  at: Date;
}

export interface Order extends OrderTerms {
  /** The broker's number. */
  id: string;
  exchangeNumber: string;
  client: Client;
  clientOrderNumber: string;
  status: OrderStatus;
  triggered: boolean;
  filled: number;
  trades: Trade[];
  steps: Step[];
  placedAt: Date;
  changedAt: Date;
  /** Why it was refused or cancelled. */
  reason: string;
  /** The fields that the order came with, and those of its last change. */
  placedAs: Dictionary;
  request: Dictionary;
  /** Of an order that brings its own exit, and of the orders that are this exit. */
  protection?: Protection;
  /** It trades one contract of an order for several, which has a book of its own. */
  isPartOfMultiLeg?: boolean;
  /** Which part of a bracket or margin-plus order it is. */
  leg?: number;
}

/** What leaves a position again: a stop loss, and for bracket orders a profit order beside it. */
export interface Protection {
  /** Empty for margin plus. */
  id: string;
  main?: Order;
  /** The orders that leave the position, as soon as there is one. */
  exits: Order[];
  stopLoss: Pick<OrderTerms, 'price' | 'trigger' | 'atMarket'>;
  profitPrice: number;
  /** How far the last price goes before the stop loss follows, and how far that follows; 0 for never. */
  lastPriceJump: number;
  stopLossJump: number;
  /** Where the last price was when the stop loss moved last. */
  reference: number;
  isConverted: boolean;
}

/** All trades of one client in one instrument under one product. */
export interface Position {
  client: Client;
  quote: Quote;
  product: string;
  bought: number;
  boughtValue: number;
  sold: number;
  soldValue: number;
  /** Of earlier days; below 0 when it was sold. */
  carried: number;
  carriedValue: number;
}

export const isOpen = ({ status }: Order): boolean => status === 'pending' || status === 'queued';

export const endsWithSession = ({ request }: Order): boolean => request[C_V_TAG_COL] === '2';

export function orderType({ trigger, price, atMarket }: OrderTerms): number {
  const market = atMarket || price === 0;
  if (trigger > 0) return market ? types.C_V_ORDER_STOPLOSS_MARKET : types.C_V_ORDER_STOPLOSS;
  return market ? types.C_V_ORDER_REGULARLOT_MARKET : types.C_V_ORDER_REGULARLOT;
}

/** Names the state of an order. A modification says which one the client saw. */
export const changeStamp = ({ placedAt, steps }: Order): string =>
  `${Math.floor(placedAt.getTime() / 1000)}${String(steps.length).padStart(4, '0')}`;

export const netQuantity = (position: Position): number => position.carried + position.bought - position.sold;

export const remaining = (order: Order): number => order.quantity - order.filled;

export function averagePrice(order: Order): number {
  const value = order.trades.reduce((sum, trade) => sum + trade.price * trade.quantity, 0);
  return order.filled > 0 ? value / order.filled : 0;
}
