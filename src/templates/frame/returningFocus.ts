import { watch } from 'vue';
import { openDialogs } from '@/core/services/dialogs';
import { isFocusLost } from '../controls/lostFocus';

/** A dialog has the focus in a part of its own as long as no control in it has. */
function focused(): Element | null {
  let { activeElement: element } = document;
  while (element?.shadowRoot?.activeElement) element = element.shadowRoot.activeElement;
  return element;
}

/** Gives the focus back to where it was when a dialog is gone: popups vanish without doing so. */
export function useReturningFocus(): void {
  const openers: (Element | null)[] = [];
  const countOpen = () => openDialogs.filter((dialog) => dialog.visible).length;
  watch(countOpen, (count) => {
    while (openers.length < count) openers.push(focused());
  });
  const giveBack = (count: number) => {
    const [opener] = openers.splice(count);
    if (isFocusLost() && opener instanceof HTMLElement) opener.focus();
  };
  watch(countOpen, giveBack, { flush: 'post' });
}
