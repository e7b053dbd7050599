import { Global } from './Global';
import { ViewGlobal } from './ViewGlobal';

/**
 * Says so when the device is offline: no order is sent then, and neither money nor shares are moved. What the client
 * has open stays, to be used once he is online again.
 */
export function refuseOffline(title = Global.AppMsgBoxTitle): boolean {
  if (ViewGlobal.isNetworkAvailable) return false;
  const text = 'Your device is offline, so nothing was sent. Try again once you are online.';
  Global.Popup.showAlert(title, text);
  return true;
}
