import { watch } from 'vue';
import { visibleDialogs } from '@/core/services/dialogs';
import { contentChange, contentChanges } from '../controls/contentChange';

/**
 * As long as a second tap may take to make a double tap of two, half a second and what a busy phone is late by, and as far
 * as a thumb may slip meanwhile.
 */
const doubleTap = 550;
const slip = 50;

/** In the bar of a screen or a modal. Who goes back twice means it. */
const wayBack = '.bar > :is([aria-label="Back"], [aria-label="Close"])';

/** Stands where the way back stood: a double tap on that one opens no menu, and who taps a little later means it. */
const menu = '.bar > [aria-label="Menu"]';
const menuCountsAfter = 300;

const buttonIn = (target: EventTarget | null) =>
  target instanceof Element ? (target.closest('button') ?? target) : undefined;

/**
 * The second tap of a hasty double tap lands on what the first has brought or uncovered: the answer to a question that
 * nobody has read, the other side of an order, or a button below a dialog that is gone. It counts for neither. Browsers
 * count the clicks of a mouse, but to a phone each tap is a first one: there the place tells. A key's click has none. It
 * is for what lives as long as the page.
 */
export function useHastyTaps(): void {
  /** The last tap that counted. */
  let last = { x: -slip, y: -slip, at: 0, button: undefined as Element | undefined };
  /** What it has hit stands there still, such as a tab or a shortcut: its neighbour may be tapped at once. */
  const isStillThere = () => !!last.button?.contains(document.elementFromPoint(last.x, last.y));

  function allIsCovered() {
    last.button = undefined;
    contentChanges();
  }
  watch(() => visibleDialogs().length, allIsCovered, { flush: 'sync' });
  // The side menu and the favourites. Who has tapped there while they were sliding in goes on there.
  document.addEventListener('ionWillOpen', allIsCovered);
  document.addEventListener('ionDidOpen', contentChanges);
  document.addEventListener('ionWillClose', allIsCovered);

  document.addEventListener(
    'click',
    (event: PointerEvent) => {
      const { x, y, timeStamp: at } = event;
      const button = buttonIn(event.target);
      const isTap = event.detail > 0 && event.pointerType !== 'mouse';
      const isRepeated = event.detail > 1 || (isTap && Math.hypot(x - last.x, y - last.y) < slip);
      const hasChanged = contentChange.at >= last.at && at < contentChange.at + doubleTap;
      // A star that is given and taken back at once is none.
      const isToggledBack = button === last.button && at < last.at + doubleTap && button?.ariaPressed;
      const isMenuMeant = at >= last.at + menuCountsAfter && button?.matches(menu);
      const isMeant = isMenuMeant || button?.matches(wayBack);
      if (isRepeated && !isMeant && (isToggledBack || (hasChanged && !isStillThere()))) {
        // Who goes on tapping has still not read it.
        contentChange.at = at;
        event.stopPropagation();
        event.preventDefault();
      } else {
        last = { x, y, at, button };
      }
    },
    true,
  );
}
