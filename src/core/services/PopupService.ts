import { Device } from '@/platform/Device';
import { C_S_STATE_NAME_CA, C_S_STATE_NAME_LOGIN } from '../constants';
import { Global } from '../Global';
import { logOffBeforeExit } from '../session';
import { ViewGlobal } from '../ViewGlobal';

type Answer = (button?: number) => void;

/**
 * Whether a question was answered with the button that means yes. A device's dialog says which was pressed; the
 * app's own calls back on yes only, without a number.
 */
export const choseFirst = (button = 1): boolean => button === 1;
export const choseSecond = (button = 2): boolean => button === 2;

const exitQuestion = 'Are you sure you want to exit the application?';

/**
 * Alerts and questions. The device's own dialogs come first; elsewhere the app's popup asks, always titled
 * with the app's name. A yes callback hears which button a native dialog had pressed, and nothing from the
 * app's popup, where only "OK" leads to it.
 */
export class PopupService {
  showAlert(title: string, text = '', callback?: () => void): void {
    void (
      Device.dialogs?.alert(title, text, 'OK') ??
      ViewGlobal.Popup.show({ title: Global.AppMsgBoxTitle, text, buttons: [{ text: 'OK', kind: 'main' }] })
    ).then(() => callback?.());
  }

  showAlertAction(title: string, text: string, callback?: () => void): void {
    this.showAlert(title, text, callback);
  }

  showConfirm(title: string, text: string, onYes?: Answer, onNo?: () => void, labels: string[] = []): void {
    if (Device.dialogs) {
      const [first = 'Cancel', second = 'OK'] = labels;
      void Device.dialogs.confirm(title, text, [first, second]).then((button) => onYes?.(button));
      return;
    }
    const buttons = [{ text: 'Cancel' }, { text: 'OK', kind: 'main' as const }];
    void ViewGlobal.Popup.show({ title: Global.AppMsgBoxTitle, text, buttons }).then((button) =>
      button === 2 ? onYes?.() : onNo?.(),
    );
  }

  showConfirmExit(title: string): void {
    const buttons = [{ text: 'Cancel' }, { text: 'Ok', kind: 'main' as const }];
    void (
      Device.dialogs?.confirm(title, exitQuestion, ['Cancel', 'Ok']) ??
      ViewGlobal.Popup.show({ title, text: exitQuestion, buttons })
    ).then((button) => this.ExitCallBack(button));
  }

  ExitCallBack(button: number): void {
    if (button === 2) logOffBeforeExit(Device.exitApp);
  }

  /** The log-in-first window: asks a guest to log in or register. */
  showConfirmAction(_title?: string, _kind?: unknown, onYes?: () => void, onNo?: () => void): void {
    const texts = Global.Constants;
    const buttons = [
      { text: texts.C_S_SORRYWINDOW_SKIP_BUTTON },
      { text: texts.C_S_SORRYWINDOW_LOGIN_BUTTON, kind: 'main' as const },
      { text: texts.C_S_SORRYWINDOW_REGISTER_BUTTON },
    ];
    void ViewGlobal.Popup.show({
      title: texts.C_S_SORRYWINDOW_HEADER,
      text: texts.C_S_SORRYWINDOW_MSG,
      buttons,
    }).then((button) => {
      this.OrderCallBack(button);
      if (button >= 2) onYes?.();
      else onNo?.();
    });
  }

  /** 2 opens the login, 3 the creation of an account. */
  OrderCallBack(button: number): void {
    if (button === 2) ViewGlobal.State.go(C_S_STATE_NAME_LOGIN);
    if (button !== 3) return;
    ViewGlobal.LastVisitedMenu = [C_S_STATE_NAME_CA];
    ViewGlobal.State.go(C_S_STATE_NAME_CA);
  }
}
