import { Global } from '@/core/Global';
import { refuseOffline } from '@/core/refuseOffline';
import type { Topics } from '@/core/TopicBus';

/** Hands a request to the streaming channel. When that can't take it the client hears so, and it is false. */
export function sendRequest<Name extends 'OEREQ' | 'MLOEREQ' | 'POSCONVREQ'>(
  topic: Name,
  request: Topics[Name] | undefined,
): boolean {
  if (refuseOffline()) return false;
  if (request && Global.pubsub.publish(topic, request)) return true;
  Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Your request was not sent. Try again, or log in anew.');
  return false;
}
