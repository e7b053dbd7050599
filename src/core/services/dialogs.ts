import { shallowReactive } from 'vue';

export interface DialogButton {
  text: string;
  /** What most clients will press. */
  kind?: 'main';
  /** Called before the popup closes; returning false keeps it open. */
  onTap?: () => unknown;
}

interface DialogOptions {
  title?: string;
  subTitle?: string;
  /** Plain text; line breaks are kept. */
  text?: string;
  /** A template under `templates/`, shown with `scope`. */
  template?: string;
  scope?: object;
  buttons?: DialogButton[];
  /** A popup that rises from the bottom of a phone; elsewhere it stands in the middle. */
  sheet?: boolean;
  /** A modal that only its owner closes. */
  mustAnswer?: boolean;
  /** It comes by itself, also over somebody who is typing. */
  comesUnasked?: boolean;
  /** A popup that means nothing once the session is over. */
  ofSession?: boolean;
}

/** A dialog over the screens: a small popup in the middle, or a modal that slides in from below. */
export interface OpenDialog extends DialogOptions {
  readonly id: number;
  readonly kind: 'popup' | 'modal';
  visible: boolean;
  /** Present when a tap outside closes the popup; called then. */
  closedOutside?: () => void;
  /** The position of the pressed button, from 1; 0 when it was closed otherwise. */
  close(button?: number): void;
}

/** Every dialog that exists, the newest last. One component draws them all. */
export const openDialogs = shallowReactive<OpenDialog[]>([]);

/** Those that the client sees, the one on top last. */
export const visibleDialogs = (): OpenDialog[] => openDialogs.filter(({ visible }) => visible);

let lastId = 0;

function addDialog(kind: OpenDialog['kind'], options: DialogOptions, close: OpenDialog['close']): OpenDialog {
  const dialog = shallowReactive({ ...options, id: ++lastId, kind, visible: false, close });
  openDialogs.push(dialog);
  return dialog;
}

function removeDialog(dialog: OpenDialog): void {
  dialog.visible = false;
  const index = openDialogs.indexOf(dialog);
  if (index >= 0) openDialogs.splice(index, 1);
  const next = openDialogs.find(isNotice);
  if (next) next.visible = true;
}

/** Notices are read one after another, in the order of what they tell. */
const isNotice = ({ kind, template, buttons }: OpenDialog): boolean =>
  kind === 'popup' && !template && buttons?.length === 1;

/** Closes every modal, every question and what belongs to the session. Notices stay until they have been read. */
export function closeModalsAndQuestions(): void {
  const closing = openDialogs.filter(
    ({ kind, buttons, ofSession }) => kind === 'modal' || ofSession || (buttons?.length ?? 0) > 1,
  );
  closing.forEach((dialog) => dialog.close());
}

/** Resolves with the position of the pressed button, from 1, or 0 when it was closed without one. */
export interface OpenPopup extends Promise<number> {
  readonly dialog: OpenDialog;
  close(): void;
}

export class PopupLayer {
  show(options: DialogOptions): OpenPopup {
    let answer!: (button: number) => void;
    const answered = new Promise<number>((resolve) => (answer = resolve));
    const dialog = addDialog('popup', options, (button = 0) => {
      removeDialog(dialog);
      answer(button);
    });
    dialog.visible = !isNotice(dialog) || openDialogs.find(isNotice) === dialog;
    return Object.assign(answered, { dialog, close: () => dialog.close() });
  }
}

/** A modal that its owner shows and hides as often as it likes, until it removes it. */
export interface ModalDialog {
  show(): void;
  hide(): void;
  remove(): void;
  isShown(): boolean;
}

export class ModalDialogService {
  /** The template is drawn over `scope`, which it gets as its property `scope`. */
  fromTemplateUrl(
    template: string,
    options: { scope?: object; mustAnswer?: boolean; onHidden?: () => void } = {},
  ): ModalDialog {
    const hide = () => {
      if (!dialog.visible) return;
      dialog.visible = false;
      options.onHidden?.();
    };
    const close = options.mustAnswer ? () => undefined : hide;
    const dialog = addDialog('modal', { ...options, template }, close);
    return {
      show: () => (dialog.visible = true),
      hide,
      remove: () => {
        hide();
        removeDialog(dialog);
      },
      isShown: () => dialog.visible,
    };
  }
}
