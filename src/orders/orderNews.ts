import { isLost, refusalIn, withSubject } from '@/channel/orderNotices';
import type { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import { C_S_STATE_NAME_NP } from '@/core/constants';
import * as codes from '@/core/constants/messageCodes';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';

const answerToOrder = codes.C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST;
const conversionResult = codes.C_V_MSGCODES_POSITION_CONVERSION_RESPONSE;

const tellers = new Set<(message: fn_OnlineResponse) => boolean>();

/** A screen that shows by itself what becomes of an order says which messages it takes. */
export function takesOutcome(takes: (message: fn_OnlineResponse) => boolean): void {
  tellers.add(takes);
}

function textOf(message: fn_OnlineResponse): string | false {
  const refusal = refusalIn(message);
  if (!refusal && !isLost(message)) return false;
  const text = refusal ? `Your request was refused: ${refusal}` : message.MsgData;
  return withSubject(text, message.Given);
}

/** The broker tells of a refusal in his answer, in an update or in both. The client reads of it once. */
function isToldAgain(message: fn_OnlineResponse): boolean {
  const { Given } = message;
  if (!Given || !refusalIn(message)) return false;
  const { isRefusalTold } = Given;
  Given.isRefusalTold = true;
  return isRefusalTold === true;
}

/**
 * Tells, on whatever screen the client is, that an order or its cancellation was refused or got no answer, and what
 * became of a conversion. In a book the order would look as if it were on its way, or cancelled. Updates are told
 * where they are about an order of this app: others have told their client.
 */
export function tellOfOrder(message: fn_OnlineResponse): void {
  if (isToldAgain(message) || message.isTold || [...tellers].some((takes) => takes(message))) return;
  if (message.MsgCode === conversionResult) {
    const isAtPositions = ViewGlobal.State.current.name === C_S_STATE_NAME_NP;
    const title = isAtPositions ? 'NetPosition' : 'Position Conversion';
    return Global.Popup.showAlert(title, withSubject(message.MsgData, message.Given));
  }
  const text = (message.MsgCode === answerToOrder || message.Given) && textOf(message);
  if (text) Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
}

/** The app listens for as long as it runs. */
export function watchOrders(): void {
  Global.pubsub.subscribe('OLRES', (_topic, message) => tellOfOrder(message));
}
