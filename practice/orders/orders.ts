import type { Dictionary } from '@/core/Global';
import type { Client } from '../accounts/clients';
import type { Quote } from '../market/Market';

export type Side = 'buy' | 'sell';

export type OrderStatus = 'pending' | 'executed' | 'cancelled' | 'refused';

/** What a client asks for. Prices are whole numbers in the instrument's own units. */
export interface OrderTerms {
  quote: Quote;
  side: Side;
  quantity: number;
  disclosed: number;
  /** 0 takes the market's price. */
  price: number;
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
  /** Why it was refused or cancelled. */
  reason: string;
  /** The fields that the request carried, for the books that give them back. */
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
}

export const netQuantity = (position: Position): number => position.bought - position.sold;

export const remaining = (order: Order): number => order.quantity - order.filled;

export function averagePrice(order: Order): number {
  const value = order.trades.reduce((sum, trade) => sum + trade.price * trade.quantity, 0);
  return order.filled > 0 ? value / order.filled : 0;
}
