import * as types from '@/core/constants/orderTypes';
import type { Dictionary } from '@/core/Global';
import type { Client } from '../accounts/clients';
import type { Quote } from '../market/Market';

export type Side = 'buy' | 'sell';

/** An after-market order is "queued" until the exchange opens. */
export type OrderStatus = 'queued' | 'pending' | 'executed' | 'cancelled' | 'refused';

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
  placedAt: Date;
  changedAt: Date;
  /** Counts whatever happens to the order, so that a change made to an older state of it is noticed. */
  changes: number;
  /** Why it was refused or cancelled. */
  reason: string;
  /** The fields that the order came with, and those of its last change. */
  placedAs: Dictionary;
  request: Dictionary;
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

export function orderType({ trigger, price, atMarket }: OrderTerms): number {
  const market = atMarket || price === 0;
  if (trigger > 0) return market ? types.C_V_ORDER_STOPLOSS_MARKET : types.C_V_ORDER_STOPLOSS;
  return market ? types.C_V_ORDER_REGULARLOT_MARKET : types.C_V_ORDER_REGULARLOT;
}

/** Names the state of an order. A modification says which one the client saw. */
export const changeStamp = ({ placedAt, changes }: Order): string =>
  `${Math.floor(placedAt.getTime() / 1000)}${String(changes).padStart(4, '0')}`;

export const netQuantity = (position: Position): number => position.carried + position.bought - position.sold;

export const remaining = (order: Order): number => order.quantity - order.filled;

export function averagePrice(order: Order): number {
  const value = order.trades.reduce((sum, trade) => sum + trade.price * trade.quantity, 0);
  return order.filled > 0 ? value / order.filled : 0;
}
