import { ScreenOrientation } from '@capacitor/screen-orientation';
import { SplashScreen } from '@capacitor/splash-screen';
import { StatusBar } from '@capacitor/status-bar';
import { TextZoom } from '@capacitor/text-zoom';
import { ifPossible } from './ifPossible';
import { isPhone, platform } from './platform';

/** The picture that covers the app while it starts. */
export const splash = {
  show: () => ifPossible(SplashScreen.show({ autoHide: false })),
  hide: () => ifPossible(SplashScreen.hide()),
};

export const orientation = {
  lockPortrait: () => ifPossible(ScreenOrientation.lock({ orientation: 'portrait' })),
  unlock: () => ifPossible(ScreenOrientation.unlock()),
};

export const statusBar = {
  colour(color: string): void {
    if (isPhone) ifPossible(StatusBar.setBackgroundColor({ color }));
  },
  overlay(overlay: boolean): void {
    if (isPhone) ifPossible(StatusBar.setOverlaysWebView({ overlay }));
  },
};

export const textZoom = {
  /** Keeps the app's own text sizes, whatever size the phone's settings ask for. */
  ignorePhoneSetting(): void {
    if (platform === 'android') ifPossible(TextZoom.set({ value: 1 }));
  },
};
