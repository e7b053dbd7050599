import { onBeforeUnmount, onMounted, watch } from 'vue';
import { openDialogs } from '@/core/services/dialogs';

/** As long as a second tap may take to make a double tap of two. */
const doubleTap = 500;

/**
 * The second tap of a hasty double tap lands on what the first has brought or uncovered: the answer to a question that
 * nobody has read, or a button below a dialog that is gone. It counts for neither.
 */
export function useHastyTaps(): void {
  let changedAt = -doubleTap;
  const countOpen = () => openDialogs.filter((dialog) => dialog.visible).length;
  watch(countOpen, () => (changedAt = performance.now()), { flush: 'sync' });

  function click(event: MouseEvent) {
    if (event.detail < 2 || performance.now() - changedAt > doubleTap) return;
    event.stopPropagation();
    event.preventDefault();
  }
  onMounted(() => document.addEventListener('click', click, true));
  onBeforeUnmount(() => document.removeEventListener('click', click, true));
}
