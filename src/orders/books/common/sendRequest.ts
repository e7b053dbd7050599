import { Global } from '@/core/Global';
import { refuseOffline } from '@/core/refuseOffline';
import type { Topics } from '@/core/TopicBus';

/** Hands a request to the streaming channel and gives it back. When that can't take it the client hears so. */
export function sendRequest<Name extends 'OEREQ' | 'MLOEREQ' | 'POSCONVREQ'>(
  topic: Name,
  request: Topics[Name] | undefined,
): Topics[Name] | undefined {
  if (refuseOffline()) return undefined;
  if (request && Global.pubsub.publish(topic, request)) return request;
  Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Your request was not sent. Try again, or log in anew.');
  return undefined;
}
