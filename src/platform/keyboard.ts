import { Keyboard } from '@capacitor/keyboard';
import { ifPossible } from './ifPossible';
import { isPhone } from './platform';

export const keyboard = {
  /** The bar with "Done" above the soft keyboard. */
  accessoryBar(isVisible: boolean): void {
    if (isPhone) ifPossible(Keyboard.setAccessoryBarVisible({ isVisible }));
  },
};
