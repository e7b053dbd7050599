import { onBeforeUnmount, onMounted, type ShallowRef, watch } from 'vue';

const fingerMoves = 12;
/** Nobody sees where things stand now, and aims anew, in less. */
const reaction = 500;

/** Something that stood there before stands elsewhere, or is gone from above others. */
const hasMoved = (before: readonly string[], now: readonly string[]): boolean =>
  now.some((what, place) => place < before.length && what !== before[place]);

/**
 * Lets a tap hit the button that was under the finger as it came down, also when the list has moved by the time
 * the finger goes up. One that comes down just after the list has moved was meant for something else, and counts for
 * nothing. The finger may then be over anything, so the whole page is listened to.
 *
 * `places` tells what stands in the list, from top to bottom.
 */
export function useSteadyTaps(
  list: Readonly<ShallowRef<HTMLElement | null>>,
  places: () => readonly string[],
): void {
  let pressed: { button: HTMLElement; x: number; y: number; isAimed: boolean } | undefined;
  let movedAt = -reaction;

  watch(
    places,
    (now, before) => {
      if (hasMoved(before, now)) movedAt = performance.now();
    },
    { flush: 'post' },
  );

  function fingerDown({ target, clientX: x, clientY: y }: PointerEvent) {
    const button = list.value?.contains(target as Node) && (target as Element).closest('button');
    pressed = button ? { button, x, y, isAimed: performance.now() >= movedAt + reaction } : undefined;
  }

  function click(event: MouseEvent) {
    const isFinger = event.detail > 0;
    if (!isFinger || !pressed) return;
    const { button, x, y, isAimed } = pressed;
    pressed = undefined;
    if (isAimed && button.contains(event.target as Node)) return;
    event.stopPropagation();
    const isTap = Math.hypot(event.clientX - x, event.clientY - y) <= fingerMoves;
    if (isAimed && isTap && button.isConnected) button.click();
  }

  onMounted(() => {
    document.addEventListener('pointerdown', fingerDown, true);
    document.addEventListener('click', click, true);
  });
  onBeforeUnmount(() => {
    document.removeEventListener('pointerdown', fingerDown, true);
    document.removeEventListener('click', click, true);
  });
}
