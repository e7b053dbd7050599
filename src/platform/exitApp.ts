import { App } from '@capacitor/app';
import { isPhone } from './platform';

/** Closes the app. A browser lets a page close only what a script opened; the page then stays. */
export function exitApp(): void {
  if (isPhone) void App.exitApp();
  else window.close();
}
