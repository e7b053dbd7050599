import { onActivated, onMounted, onScopeDispose, type ShallowRef } from 'vue';
import { isFocusLost } from './lostFocus';

/** A screen slides in first while the menu closes, and may have a field of its own that takes the focus. */
const untilSettled = 450;

/**
 * Begins a new screen at its heading, so that a screen reader says where the user is and the keyboard goes on
 * from there. A screen that has put the focus elsewhere keeps it, and so does what has opened over it.
 */
export function useHeadingFocus(heading: Readonly<ShallowRef<HTMLElement | null>>): void {
  let due: ReturnType<typeof setTimeout> | undefined;

  function begin(): void {
    clearTimeout(due);
    due = setTimeout(() => {
      const isCovered = heading.value?.closest('[aria-hidden="true"]');
      if (isFocusLost() && !isCovered) heading.value?.focus({ preventScroll: true });
    }, untilSettled);
  }

  onMounted(begin);
  onActivated(begin);
  onScopeDispose(() => clearTimeout(due));
}
