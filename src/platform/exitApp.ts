import { App } from '@capacitor/app';
import { backKey } from './backKey';
import { isPhone } from './platform';

const longestLeave = 500;

/**
 * Closes the app. A browser closes only what a script had opened; elsewhere it goes back to the page before. Whatever
 * brings this page back, or keeps it, would show it as it was left, without a session: it begins anew.
 */
export function exitApp(): void {
  if (isPhone) return void App.exitApp();
  addEventListener('pageshow', ({ persisted }) => persisted && location.reload());
  // A tab of its own has no page before.
  const stays = setTimeout(() => location.reload(), longestLeave);
  // The page before is on its way, which may take longer.
  addEventListener('beforeunload', () => clearTimeout(stays));
  window.close();
  backKey.leavePage();
}
