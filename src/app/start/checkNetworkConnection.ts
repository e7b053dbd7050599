import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';

const question = 'No internet connection. Please ensure there is internet for the app to function properly.';

/** Waits until the device is online, asking as often as it takes; the client may leave the app instead. */
export async function checkNetworkConnection(): Promise<void> {
  while (!(await isOnline())) await askNetworkConfirmation();
  ViewGlobal.NetWorkCheck.startWatching();
}

/** A phone that can't say counts as online, and so does a browser: it has loaded the page. */
async function isOnline(): Promise<boolean> {
  if (!Device.isPhone) return true;
  ViewGlobal.isNetworkAvailable = await Device.network.isOnline().catch(() => true);
  return ViewGlobal.isNetworkAvailable;
}

/** Resolves when the client wants to try again, or has to: an iPhone lets no app close itself. */
async function askNetworkConfirmation(): Promise<void> {
  const title = ViewGlobal.ApplicationName ? Global.AppMsgBoxTitle : '';
  if (await Global.Popup.ask(title, question, { yes: 'Exit', no: 'Retry' })) Device.exitApp();
}
