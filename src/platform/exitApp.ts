import { App } from '@capacitor/app';
import { backKey } from './backKey';
import { isPhone } from './platform';

/** Closes the app. A browser closes only what a script had opened; elsewhere it goes back to the page before. */
export function exitApp(): void {
  if (isPhone) return void App.exitApp();
  window.close();
  backKey.leavePage();
}
