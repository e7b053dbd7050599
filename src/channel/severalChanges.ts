import { C_V_ORDER_REGULARLOT_MARKET, C_V_ORDER_STOPLOSS_MARKET } from '@/core/constants';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { numberOf } from '@/core/numbers';
import type { GivenOrder } from './givenOrders';
import { changesExits, identityOf, type OrderRequest } from './orderIdentity';
import { refusalIn } from './orderNotices';
import type { fn_OnlineResponse, OrderTerms } from './records/fn_OnlineResponse';

const atMarket: unknown[] = [C_V_ORDER_REGULARLOT_MARKET, C_V_ORDER_STOPLOSS_MARKET];

/** What an order at market names as its price only bounds it. */
export const isAtMarket = ({ OrderType }: fn_OrderEntryRequest): boolean => atMarket.includes(OrderType);

export const termsOf = ({ Qty, Price, TriggerPrice }: fn_OrderEntryRequest): OrderTerms => ({
  quantity: numberOf(Qty),
  price: numberOf(Price),
  trigger: numberOf(TriggerPrice),
});

/** Whether an order may read so once it is changed. What has traded of it may count in its quantity. */
export function mayRead(change: OrderRequest, { quantity, price, trigger }: OrderTerms): boolean {
  if ('Leg1' in change) return false;
  // They are those of the leg that is told of.
  if (changesExits(identityOf(change))) return true;
  const asked = termsOf(change);
  const hasPrice = isAtMarket(change) || asked.price === price;
  return hasPrice && asked.trigger === trigger && asked.quantity <= quantity;
}

/** The broker has not said yet what became of it. */
export const isOpen = ({ isUpdated, refusal }: GivenOrder): boolean => !isUpdated && !refusal;

/**
 * Which of several orders or changes an update tells of; nothing where it may be more than one, or that of another
 * device.
 */
export function toldOf(given: readonly GivenOrder[], update: fn_OnlineResponse): GivenOrder | undefined {
  const reason = refusalIn(update);
  // The broker tells of a refusal in his answer, in an update or in both.
  const refused = given.find(({ refusal, isUpdated }) => refusal && refusal === reason && !isUpdated);
  if (refused) return refused;
  const open = given.filter(isOpen);
  if (open.length === 0) return given.at(-1);
  // With a refusal may come the terms of the change that stands.
  const { Terms } = update;
  const named = reason || !Terms ? open : open.filter(({ request }) => mayRead(request!, Terms));
  return named.length === 1 ? named[0] : undefined;
}
