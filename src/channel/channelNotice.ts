/*
 * Wraps a text in an online response with the acknowledgement category and the login side, and
 * hands it to ResponseStore; a missing text becomes an empty one.
 */
import { C_S_MSGCAT_ACK, C_S_MSGCAT_LOGIN } from '@/core/constants';
import { fn_OnlineResponse } from './records/fn_OnlineResponse';
import { ResponseStore } from './ResponseStore';

/** Tells the client what happens to the connection. */
export function SendCommunicatorResponse(text: string | undefined): void {
  const notice = new fn_OnlineResponse();
  notice.MsgData = text ?? '';
  // toTimeString starts with the local time, so "14:05:09 GMT+0200" is cut to "14:05:09".
  notice.MsgTime = new Date().toTimeString().slice(0, 8);
  notice.MsgCategory = C_S_MSGCAT_ACK;
  notice.OrderSide = C_S_MSGCAT_LOGIN;
  ResponseStore.SendOnlineResponse(notice);
}
