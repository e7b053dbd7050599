import { C_V_ORDER_REGULARLOT_MARKET, C_V_ORDER_STOPLOSS_MARKET } from '@/core/constants';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { numberOf } from '@/core/numbers';
import type { OrderBookRow } from './books/orderBook/OrderBookRow';
import { readOrderRecord } from './books/common/orderRecord';

export type OrderTerms = Record<'quantity' | 'price' | 'trigger', number>;

/** By what the order book shows that a change has reached an order. */
export interface SignsOfChange {
  price?: number;
  trigger?: number;
  /** More is left to trade than this. */
  moreThan?: number;
  /** The whole order is for less than was left of it. Less may be left by trades alone. */
  lessThan?: number;
}

const atMarket: unknown[] = [C_V_ORDER_REGULARLOT_MARKET, C_V_ORDER_STOPLOSS_MARKET];

/** A new price shows whatever has traded since; a new quantity is looked for without one. */
export function signsOfChange(request: fn_OrderEntryRequest, before: OrderTerms): SignsOfChange {
  const [quantity, price, trigger] = [request.Qty, request.Price, request.TriggerPrice].map(numberOf);
  const signs = {
    // What an order at market names as its price only bounds it.
    ...(price !== before.price && !atMarket.includes(request.OrderType) && { price }),
    ...(trigger !== before.trigger && { trigger }),
  };
  if (Object.keys(signs).length > 0 || quantity === before.quantity) return signs;
  return quantity! > before.quantity ? { moreThan: before.quantity } : { lessThan: before.quantity };
}

/** Whether the book is sure to show it: trades may hide a new quantity, and what is gone need not be told. */
export const mustBeSeen = ({ price, trigger }: SignsOfChange): boolean => !!(price || trigger);

export function isSeenIn({ ScriptData, Qty }: OrderBookRow, signs: SignsOfChange): boolean {
  const booked = readOrderRecord(ScriptData);
  const { price, trigger, moreThan, lessThan } = signs;
  if (moreThan !== undefined) return numberOf(booked.quantity) > moreThan;
  if (lessThan !== undefined) return numberOf(Qty) < lessThan;
  const shows = (text: string, wanted: number | undefined) =>
    wanted === undefined || numberOf(text) === wanted;
  return Object.keys(signs).length > 0 && shows(booked.price, price) && shows(booked.trigger, trigger);
}
