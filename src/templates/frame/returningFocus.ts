import { watch } from 'vue';
import { visibleDialogs } from '@/core/services/dialogs';
import { isFocusLost } from '../controls/lostFocus';

/** A dialog has the focus in a part of its own as long as no control in it has. */
function focused(): Element | null {
  let { activeElement: element } = document;
  while (element?.shadowRoot?.activeElement) element = element.shadowRoot.activeElement;
  return element;
}

/** Gives the focus back to where it was when a dialog is gone: popups vanish without doing so. */
export function useReturningFocus(): void {
  const openers: { element: Element | null; comesUnasked?: boolean }[] = [];
  const countOpen = () => visibleDialogs().length;
  watch(countOpen, (count) => {
    const comesUnasked = visibleDialogs().at(-1)?.comesUnasked;
    while (openers.length < count) openers.push({ element: focused(), comesUnasked });
  });
  const giveBack = (count: number) => {
    const [opener] = openers.splice(count);
    const element = opener?.element;
    if (!isFocusLost() || !(element instanceof HTMLElement)) return;
    const { selectionStart, selectionEnd } = element as HTMLInputElement;
    element.focus();
    // Who comes to a field replaces what is in it; who was kept from typing goes on.
    const wasTyping = opener?.comesUnasked && typeof selectionStart === 'number';
    if (wasTyping) (element as HTMLInputElement).setSelectionRange(selectionStart, selectionEnd);
  };
  watch(countOpen, giveBack, { flush: 'post' });
}
