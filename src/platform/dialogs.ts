import { Dialog } from '@capacitor/dialog';
import { isPhone } from './platform';

interface NativeDialogs {
  alert(title: string, text: string, button: string): Promise<void>;
  /** Whether the button that means yes was pressed; a dismissal is none. */
  confirm(title: string, text: string, yes: string, no: string): Promise<boolean>;
}

/** The device's own dialogs; a browser has none that an app would show. */
export const dialogs: NativeDialogs | undefined = isPhone
  ? {
      alert: (title, message, buttonTitle) => Dialog.alert({ title, message, buttonTitle }),
      confirm: async (title, message, okButtonTitle, cancelButtonTitle) =>
        (await Dialog.confirm({ title, message, okButtonTitle, cancelButtonTitle })).value,
    }
  : undefined;
