import { Capacitor } from '@capacitor/core';

/** Where the app runs: in the shell of a phone, or in a plain browser. */
export const platform = Capacitor.getPlatform() as 'android' | 'ios' | 'web';

export const isPhone = platform !== 'web';
