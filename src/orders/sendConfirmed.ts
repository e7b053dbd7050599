import type { OrderTerms } from '@/channel/records/fn_OnlineResponse';
import { C_S_OPEN_TEXT, C_S_UNAVAILABLE_TEXT } from '@/core/constants';
import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { OrderValue } from '@/trading/exchanges/ExchangeRules';
import type { SentLine } from './orderState';
import { followOrder, forgetOrder } from './sentOrder';
import { goToResult } from './wayToResult';

export const wasNotSent = 'Your order was not sent. Try again, or log in anew.';
export const marketHasChanged =
  'The market has opened or closed since you were asked. Your order was not sent: read it again.';

/** Soon after the login it is not known yet how a market stands. Orders are taken then as in an open one. */
function stateOf(status: OrderValue): string {
  const isUnknown = status === '-' || status === C_S_UNAVAILABLE_TEXT;
  return String(isUnknown ? C_S_OPEN_TEXT : status).toUpperCase();
}

/** An order for the next day is not the one that the client has read, and the other way round. */
export const hasMarketChanged = (segmentId: OrderValue, confirmedStatus: OrderValue): boolean =>
  stateOf(Global.ExchManager?.GetMktStatus(segmentId)) !== stateOf(confirmedStatus);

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
