import { App } from '@capacitor/app';
import { backKey } from './backKey';
import { isPhone } from './platform';

/**
 * Closes the app. A browser closes only what a script had opened; elsewhere it goes back to the page before. Its forward
 * button would bring this page back as it was left, without a session: that begins anew.
 */
export function exitApp(): void {
  if (isPhone) return void App.exitApp();
  addEventListener('pageshow', ({ persisted }) => persisted && location.reload());
  window.close();
  backKey.leavePage();
}
