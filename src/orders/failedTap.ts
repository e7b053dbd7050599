import { Global } from '@/core/Global';
import { logFailure } from '@/core/logFailures';

/** Logs why a tap has led nowhere, and tells the client that it has. */
export function tellFailedTap(...failure: Parameters<typeof logFailure>): void {
  logFailure(...failure);
  Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Something went wrong, and nothing was sent. Try again.');
}
