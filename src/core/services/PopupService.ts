import { Device } from '@/platform/Device';
import { C_S_STATE_NAME_CA, C_S_STATE_NAME_LOGIN } from '../constants';
import { Global } from '../Global';
import { logOffBeforeExit } from '../session';
import { ViewGlobal } from '../ViewGlobal';

const exitQuestion = 'Are you sure you want to exit the application?';

interface QuestionOptions {
  yes?: string;
  no?: string;
  about?: string;
  signal?: AbortSignal;
}

/** Alerts and questions: the device's own dialogs where it has some, else the app's, titled with its name. */
export class PopupService {
  showAlert(title: string, text = '', callback?: () => void): void {
    void (
      Device.dialogs?.alert(title, text, 'OK') ??
      ViewGlobal.Popup.show({ title: Global.AppMsgBoxTitle, text, buttons: [{ text: 'OK', kind: 'main' }] })
    ).then(() => callback?.());
  }

  /**
   * True only when the button that means yes was pressed, by the one who was asked: a dismissal is a no, and so is
   * an answer that comes after the session's end. `about` names what is asked about. Aborted, a question is taken back
   * where the device lets it be.
   */
  async ask(title: string, text: string, options: QuestionOptions = {}): Promise<boolean> {
    const { yes = 'Yes', no = 'No', about = '', signal } = options;
    const asked = Global.User;
    const wholeText = about ? `${about}\n\n${text}` : text;
    const agreed = await (Device.dialogs?.confirm(title, wholeText, yes, no) ??
      askInApp(about, text, [no, yes], signal));
    return agreed && asked === Global.User;
  }

  async showConfirmExit(title: string): Promise<void> {
    if (await this.ask(title, exitQuestion, { yes: 'Ok', no: 'Cancel' })) logOffBeforeExit(Device.exitApp);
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

async function askInApp(
  subTitle: string,
  text: string,
  [no, yes]: [string, string],
  signal?: AbortSignal,
): Promise<boolean> {
  const buttons = [{ text: no }, { text: yes, kind: 'main' as const }];
  const popup = ViewGlobal.Popup.show({ title: Global.AppMsgBoxTitle, subTitle, text, buttons });
  signal?.addEventListener('abort', popup.close);
  const button = await popup;
  signal?.removeEventListener('abort', popup.close);
  return button === 2;
}
