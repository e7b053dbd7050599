import type { OrderTerms } from '@/channel/records/fn_OnlineResponse';
import { C_S_OPEN_TEXT, C_S_UNAVAILABLE_TEXT } from '@/core/constants';
import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { brokerDay } from '@/core/newDay';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { OrderDetails, OrderValue } from '@/trading/exchanges/ExchangeRules';
import type { SentLine } from './orderState';
import { followOrder, forgetOrder } from './sentOrder';
import { goToResult } from './wayToResult';

export const wasNotSent = 'Your order was not sent. Try again, or log in anew.';

/** Soon after the login it is not known yet how a market stands. Orders are taken then as in an open one. */
function stateOf(status: OrderValue): string {
  const isUnknown = status === '-' || status === C_S_UNAVAILABLE_TEXT;
  return String(isUnknown ? C_S_OPEN_TEXT : status).toUpperCase();
}

const stateNow = (segmentId: OrderValue): string => stateOf(Global.ExchManager?.GetMktStatus(segmentId));

export const isMarketOpen = (segmentId: OrderValue): boolean =>
  stateNow(segmentId) === C_S_OPEN_TEXT.toUpperCase();

const dayOfCheck = 'CheckedOn';

/** The days that an order stands for count from the one on which it was checked. */
export const noteDay = (details: OrderDetails): void => void details.Add(dayOfCheck, brokerDay());

/**
 * Why an order has to be read again before it is sent, if so. One for the next day is not the one that the client has
 * read, and the other way round.
 */
export function reasonToReadAgain(details: OrderDetails, segmentId: OrderValue): string | undefined {
  const isOfToday = details.getItem(dayOfCheck) === brokerDay();
  if (isOfToday && stateNow(segmentId) === stateOf(details.getItem('MarketStatus'))) return undefined;
  const change = isOfToday ? 'The market has opened or closed' : 'A new day has begun';
  return `${change} since you were asked. Your order was not sent: read it again.`;
}

/**
 * Hands the order that the client has confirmed to the channel, and goes on to its result. False when nothing could be
 * sent: the client stays where he is.
 */
export function sendConfirmed(
  request: fn_OrderEntryRequest | fn_MultiLegOrderRequest | undefined,
  lines: readonly SentLine[] = [],
  resultScreen: string,
  before?: OrderTerms,
): boolean {
  if (!request) return false;
  followOrder(request, lines, before);
  if (!Global.pubsub.publish('Leg1' in request ? 'MLOEREQ' : 'OEREQ', request)) {
    forgetOrder();
    return false;
  }
  ViewGlobal.Progress.showLoader();
  goToResult(resultScreen);
  return true;
}
