import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { numberOf } from '@/core/numbers';
import type { OrderBookRow } from './books/orderBook/OrderBookRow';
import { type OrderRecord, readOrderRecord } from './books/common/orderRecord';

/** The terms by which the order book shows that a change has reached an order, and where the request has them. */
const terms = { quantity: 'Qty', price: 'Price', trigger: 'TriggerPrice' } as const satisfies Partial<
  Record<keyof OrderRecord, keyof fn_OrderEntryRequest>
>;

type Term = keyof typeof terms;
export type OrderTerms = Record<Term, number>;

/** Those that a change makes new, as they shall be; `before` is the order as it stood. */
export function changedTerms(request: fn_OrderEntryRequest, before: OrderTerms): Partial<OrderTerms> {
  const wanted = Object.entries(terms).map(([term, field]) => [term, numberOf(request[field])] as const);
  return Object.fromEntries(wanted.filter(([term, value]) => value !== before[term as Term]));
}

/** Whether all of them are new. A change of other terms can't be seen there. */
export function showsChange({ ScriptData }: OrderBookRow, changed: Partial<OrderTerms>): boolean {
  const booked = readOrderRecord(ScriptData);
  const wanted = Object.entries(changed);
  return wanted.length > 0 && wanted.every(([term, value]) => numberOf(booked[term as Term]) === value);
}
