import type { OpenPopup } from './dialogs';

/** Lets a tap outside a popup close it. */
export const ViewClosePopupService = {
  register(popup: OpenPopup, afterClose?: () => void): void {
    popup.dialog.closedOutside = () => afterClose?.();
  },
};
