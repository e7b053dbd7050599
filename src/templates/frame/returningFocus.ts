import { watch } from 'vue';
import { openDialogs } from '@/core/services/dialogs';

/** Gives the focus back to where it was when a dialog is gone: popups vanish without doing so. */
export function useReturningFocus(): void {
  const openers: (Element | null)[] = [];
  const countOpen = () => openDialogs.filter((dialog) => dialog.visible).length;
  watch(countOpen, (count) => {
    while (openers.length < count) openers.push(document.activeElement);
  });
  const giveBack = (count: number) => {
    const [opener] = openers.splice(count);
    const hasFocus = document.activeElement && document.activeElement !== document.body;
    if (!hasFocus && opener instanceof HTMLElement) opener.focus();
  };
  watch(countOpen, giveBack, { flush: 'post' });
}
