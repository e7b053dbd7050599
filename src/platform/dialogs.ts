import { Dialog } from '@capacitor/dialog';
import { isPhone } from './platform';

interface NativeDialogs {
  alert(title: string, text: string, button: string): Promise<void>;
  /** Resolves with the position of the pressed button, from 1. */
  confirm(title: string, text: string, buttons: [string, string]): Promise<number>;
}

/** The device's own dialogs; a browser has none that an app would show. */
export const dialogs: NativeDialogs | undefined = isPhone
  ? {
      alert: (title, message, buttonTitle) => Dialog.alert({ title, message, buttonTitle }),
      confirm: async (title, message, [cancelButtonTitle, okButtonTitle]) => {
        const answer = await Dialog.confirm({ title, message, cancelButtonTitle, okButtonTitle });
        return answer.value ? 2 : 1;
      },
    }
  : undefined;
