import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { numberOf } from '@/core/numbers';
import type { OrderBookRow } from './books/orderBook/OrderBookRow';
import { readOrderRecord } from './books/common/orderRecord';

export type OrderTerms = Record<'quantity' | 'price' | 'trigger', number>;

/** By what the order book shows that a change has reached an order. */
export interface SignsOfChange {
  price?: number;
  trigger?: number;
  /** More is left to trade than this. Less may be left by trades alone. */
  moreThan?: number;
}

/** A new price shows whatever has traded since; a new quantity is looked for without one. */
export function signsOfChange(request: fn_OrderEntryRequest, before: OrderTerms): SignsOfChange {
  const [price, trigger] = [numberOf(request.Price), numberOf(request.TriggerPrice)];
  const signs = {
    ...(price !== before.price && { price }),
    ...(trigger !== before.trigger && { trigger }),
  };
  const isMore = numberOf(request.Qty) > before.quantity;
  return Object.keys(signs).length === 0 && isMore ? { moreThan: before.quantity } : signs;
}

/** Other terms don't show there, nor need it be told that an order has no price or no trigger any more. */
export const canBeSeen = (signs: SignsOfChange): boolean => Object.values(signs).some((value) => value > 0);

export function isSeenIn({ ScriptData }: OrderBookRow, signs: SignsOfChange): boolean {
  const booked = readOrderRecord(ScriptData);
  const { price, trigger, moreThan } = signs;
  if (moreThan !== undefined) return numberOf(booked.quantity) > moreThan;
  const shows = (text: string, wanted: number | undefined) =>
    wanted === undefined || numberOf(text) === wanted;
  return Object.keys(signs).length > 0 && shows(booked.price, price) && shows(booked.trigger, trigger);
}
