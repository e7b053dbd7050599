import { openDialogs } from './dialogs';

/** Lets a tap outside the one open popup close it. */
export class ViewClosePopupService {
  private popup: { close(): void } | undefined;
  private afterClose: (() => void) | undefined;

  /** Makes this popup the one that an outside tap closes. */
  register(popup: { close(): void }, afterClose?: () => void): void {
    this.popup = popup;
    this.afterClose = afterClose;
  }

  tappedOutside(): void {
    if (openDialogs.filter((dialog) => dialog.visible).length !== 1 || !this.popup) return;
    const { popup, afterClose } = this;
    this.popup = this.afterClose = undefined;
    popup.close();
    afterClose?.();
  }
}
