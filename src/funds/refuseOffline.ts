import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';

/**
 * Says so when the device is offline. Money and shares are not moved on the off chance: whoever sent without a network
 * would not know what became of it.
 */
export function refuseOffline(title: string): boolean {
  if (ViewGlobal.isNetworkAvailable) return false;
  Global.Popup.showAlert(
    title,
    'Your device is offline, so nothing was sent. Try again once you are online.',
  );
  return true;
}

/** Asks whether something is to be sent. False also when the device is offline, before the question or after it. */
export const isSure = async (title: string, question: string): Promise<boolean> =>
  !refuseOffline(title) && (await Global.Popup.ask(title, question)) && !refuseOffline(title);
