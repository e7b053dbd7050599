import { Global } from '@/core/Global';
import { refuseOffline } from '@/core/refuseOffline';

/** Hands a request to the streaming channel. When that can't take it the client hears so, and it is false. */
export function sendRequest(topic: 'OEREQ' | 'MLOEREQ' | 'POSCONVREQ', request: object | undefined): boolean {
  if (refuseOffline()) return false;
  if (request && Global.pubsub.publish(topic, request)) return true;
  Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Your request was not sent. Try again, or log in anew.');
  return false;
}
