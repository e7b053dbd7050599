import { watch } from 'vue';
import { openDialogs } from '@/core/services/dialogs';

/** As long as a second tap may take to make a double tap of two, and as far as a thumb may slip meanwhile. */
const doubleTap = 500;
const slip = 50;

/**
 * The second tap of a hasty double tap lands on what the first has brought or uncovered: the answer to a question that
 * nobody has read, or a button below a dialog that is gone. It counts for neither. Browsers count the clicks of a
 * mouse, but to a phone each tap is a first one: there the place tells. A key's click has none. It is for what lives as long as the page.
 */
export function useHastyTaps(): void {
  let changedAt = 0;
  let last = {} as MouseEvent;
  const countOpen = () => openDialogs.filter((dialog) => dialog.visible).length;
  watch(countOpen, () => (changedAt = performance.now()), { flush: 'sync' });

  document.addEventListener(
    'click',
    (event: PointerEvent) => {
      const slipped = Math.hypot(event.x - last.x, event.y - last.y);
      const isTap = event.detail > 0 && event.pointerType !== 'mouse';
      const isRepeated = event.detail > 1 || (isTap && slipped < slip);
      last = event;
      if (isRepeated && event.timeStamp < changedAt + doubleTap) {
        // Who goes on tapping has still not read it.
        changedAt = event.timeStamp;
        event.stopPropagation();
        event.preventDefault();
      }
    },
    true,
  );
}
