import { onBeforeUnmount, onMounted, type ShallowRef, watch } from 'vue';

const fingerMoves = 12;
/** Nobody sees what stands under the finger now, and aims anew, in less. */
export const reaction = 500;

/** The first place whose content stood elsewhere before, or was gone from above others; -1 where none has moved. */
const firstMoved = (before: readonly string[], now: readonly string[]): number =>
  now.findIndex((what, place) => place < before.length && what !== before[place]);

/**
 * Lets a tap hit the button that was under the finger as it came down, also when the list has moved by the time
 * the finger goes up. One that comes down just after the list has moved was meant for something else, and counts for
 * nothing. The finger may then be over anything, so the whole page is listened to.
 *
 * `places` tells what stands in the list, from top to bottom. `placeOf` tells a button's place there: what moves below it
 * costs no tap then.
 */
export function useSteadyTaps(
  list: Readonly<ShallowRef<HTMLElement | null>>,
  places: () => readonly string[],
  placeOf: (button: HTMLElement) => number = () => Infinity,
): void {
  let pressed: { button: HTMLElement; x: number; y: number; isAimed: boolean } | undefined;
  /** From where on the list has moved, and when; as long as that matters. */
  let moves: { from: number; at: number }[] = [];
  const recentMoves = () => moves.filter(({ at }) => performance.now() < at + reaction);

  watch(
    places,
    (now, before) => {
      const from = firstMoved(before, now);
      if (from >= 0) moves = [...recentMoves(), { from, at: performance.now() }];
    },
    { flush: 'post' },
  );

  function fingerDown({ target, clientX: x, clientY: y }: PointerEvent) {
    const button = list.value?.contains(target as Node) && (target as Element).closest('button');
    const isAimed = !!button && recentMoves().every(({ from }) => from > placeOf(button));
    pressed = button ? { button, x, y, isAimed } : undefined;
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
