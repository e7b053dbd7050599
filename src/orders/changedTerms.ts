import { changesBeside } from '@/channel/givenOrders';
import type { OrderTerms } from '@/channel/records/fn_OnlineResponse';
import { isAtMarket, termsOf } from '@/channel/severalChanges';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { numberOf } from '@/core/numbers';
import type { OrderBookRow } from './books/orderBook/OrderBookRow';
import type { SentOrder } from './orderState';
import { readOrderRecord } from './books/common/orderRecord';

/** By what the order book shows that an order does not stand as it may have stood without a change. */
export interface SignsOfChange {
  price?: number;
  trigger?: number;
  quantity?: { before: number; asked: number };
}

/**
 * What sets a change apart from the order as it stood, and from other changes of which it is not known yet whether they
 * have reached it.
 */
export const signsOfChange = (request: fn_OrderEntryRequest, before: OrderTerms): SignsOfChange[] => [
  signsSince(before, request),
  ...changesBeside(request)
    .filter((other) => !asksForTheSame(other, request))
    .map((other) => signsSince(termsOf(other), request)),
];

/** A new price shows whatever has traded since; a new quantity is looked for without one. */
function signsSince(before: OrderTerms, request: fn_OrderEntryRequest): SignsOfChange {
  const { quantity, price, trigger } = termsOf(request);
  const signs = {
    ...(price !== before.price && !isAtMarket(request) && { price }),
    ...(trigger !== before.trigger && { trigger }),
  };
  if (Object.keys(signs).length > 0 || quantity === before.quantity) return signs;
  return { quantity: { before: before.quantity, asked: quantity } };
}

function asksForTheSame(one: fn_OrderEntryRequest, other: fn_OrderEntryRequest): boolean {
  const [asked, wanted] = [one, other].map((request) => {
    const { OrderType, DiscQty, Validity, Days } = request;
    const { quantity, price, trigger } = termsOf(request);
    return [OrderType, DiscQty, Validity, Days, quantity, trigger, isAtMarket(request) || price].join();
  });
  return asked === wanted;
}

export const isSeenIn = (
  row: OrderBookRow,
  { request, signs }: Pick<SentOrder, 'request' | 'signs'>,
): boolean =>
  signs ? signs.every((each) => shows(row, each)) : !('Leg1' in request) && showsExits(row, request);

/** A change of the exits makes at least one of these new. */
function showsExits({ ScriptData }: OrderBookRow, request: fn_OrderEntryRequest): boolean {
  const booked = readOrderRecord(ScriptData);
  const terms: [booked: string, wanted: string | number][] = [
    [booked.stopLossPrice, request.SLOrderPrice],
    [booked.stopLossTrigger, request.SLTriggerPrice],
    [booked.profitPrice, request.ProfitOrderPrice],
    [booked.stopLossJump, request.SLJumpPrice],
    [booked.lastPriceJump, request.LTPJumpPrice],
  ];
  return terms.every(([has, wanted]) => numberOf(has) === numberOf(wanted));
}

function shows({ ScriptData, Qty }: OrderBookRow, signs: SignsOfChange): boolean {
  const booked = readOrderRecord(ScriptData);
  const { price, trigger, quantity } = signs;
  if (quantity) {
    const { before, asked } = quantity;
    const [left, whole] = [numberOf(booked.quantity), numberOf(Qty)];
    // Less may be left by trades alone, but not of the whole order.
    return asked > before ? left > before && left <= asked : whole < before && whole >= asked;
  }
  const names = (text: string, wanted: number | undefined) =>
    wanted === undefined || numberOf(text) === wanted;
  return Object.keys(signs).length > 0 && names(booked.price, price) && names(booked.trigger, trigger);
}
