import { watch } from 'vue';
import { openDialogs } from '@/core/services/dialogs';
import { isFocusLost } from '../controls/lostFocus';

/** Gives the focus back to where it was when the last dialog is gone: popups vanish without doing so. */
export function useReturningFocus(): void {
  let opener: Element | null = null;
  const isOpen = () => openDialogs.some((dialog) => dialog.visible);
  watch(isOpen, (open) => {
    if (open) opener = document.activeElement;
  });
  const giveBack = (open: boolean) => {
    if (!open && isFocusLost() && opener instanceof HTMLElement) opener.focus();
  };
  watch(isOpen, giveBack, { flush: 'post' });
}
