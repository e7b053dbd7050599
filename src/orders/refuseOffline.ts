import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';

/**
 * Says so when the device is offline: then no order and nothing about one is sent, and what the client has open stays,
 * to be used once he is online again.
 */
export function refuseOffline(title = Global.AppMsgBoxTitle): boolean {
  if (ViewGlobal.isNetworkAvailable) return false;
  const text = 'Your device is offline, so nothing was sent. Try again once you are online.';
  Global.Popup.showAlert(title, text);
  return true;
}
