import { changesExits } from '@/channel/orderIdentity';
import { isLost, refusalIn } from '@/channel/orderNotices';
import type { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import { mayRead } from '@/channel/severalChanges';
import { C_V_ORDER_REQUEST_MODIFY } from '@/core/constants';
import { C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST as answerToOrder } from '@/core/constants/messageCodes';
import type { News } from './learn';
import { hasArrived, outcomeOf, type SentOrder } from './orderState';

/** What a message says of an order that it is about. Without an outcome only the book can tell what it means. */
export function newsIn(order: SentOrder, message: fn_OnlineResponse): News {
  const { MsgData, Denial, isOfSeveral } = message;
  const text = MsgData.trim();
  const isToldChanged = order.isToldChanged || tellsOfChange(order, message);
  return {
    outcome: isNewsOf({ ...order, isToldChanged }, message) ? outcomeOf(message) : undefined,
    refusal: isOfSeveral ? undefined : refusalIn(message),
    denial: Denial,
    isToldChanged,
    ...(isLost(message) ? { failure: MsgData } : { text, trade: tradeIn(order, message) }),
  };
}

/** Of an order for several contracts it isn't said which of them has traded. */
const tradeIn = ({ scripId }: SentOrder, { Trade, MsgData }: fn_OnlineResponse): News['trade'] =>
  Trade && scripId && { ...Trade, text: MsgData.trim() };

/** News of a change may be about that of another device, which its terms tell. That one was passed on names none. */
function tellsOfChange({ request, contracts }: SentOrder, message: fn_OnlineResponse): boolean {
  const { RequestType, Terms, isOfSeveral } = message;
  if (RequestType !== C_V_ORDER_REQUEST_MODIFY || isOfSeveral || refusalIn(message)) return false;
  return !!contracts || (!!Terms && mayRead(request, Terms));
}

/** What is told of an order says nothing of a change that is on its way. */
function isNewsOf(order: SentOrder, message: fn_OnlineResponse): boolean {
  if (message.isOfSeveral) return false;
  // An exit of a bracket order also ends because the other has traded: the book has what became of the whole.
  if (changesExits(order) && outcomeOf(message) === 'cancelled') return false;
  if (!order.isChange || hasArrived(order)) return true;
  if (message.MsgCode === answerToOrder || refusalIn(message)) return true;
  // That of an order for several contracts doesn't name what it tells of, but follows on what does.
  if (order.contracts) return order.isToldChanged || order.outcome === 'sent';
  return tellsOfChange(order, message);
}
