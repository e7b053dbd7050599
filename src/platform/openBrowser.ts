import { AppLauncher } from '@capacitor/app-launcher';
import { Browser } from '@capacitor/browser';
import { ifPossible } from './ifPossible';
import { isPhone, platform } from './platform';

/** Servers name most addresses. One that holds a script, or names a file or another app, is no page to open. */
export const isWebPage = (address: string): boolean => /^https?:\/\//i.test(address);

/** As long as a second tap may take to make a double tap of two. */
const doubleTap = 500;
let openedAt = -doubleTap;

/**
 * Opens a page outside the app: in the phone's own browser, or in a browser window over the app that closes
 * back into it. A browser opens a tab for both. A double tap opens one page.
 */
export function openBrowser(address: string, how: 'system' | 'over the app'): void {
  if (!isWebPage(address) || performance.now() < openedAt + doubleTap) return;
  openedAt = performance.now();
  if (isPhone && how === 'over the app') void Browser.open({ url: address });
  // There, the web view opens nothing once a tap has waited for an answer.
  else if (platform === 'ios') ifPossible(AppLauncher.openUrl({ url: address }));
  else window.open(address, isPhone ? '_system' : '_blank', 'noopener');
}

/** Hands an address such as "tel:", "mailto:" or a store's to the app that serves it. */
export function openAddress(address: string): void {
  location.href = address;
}
