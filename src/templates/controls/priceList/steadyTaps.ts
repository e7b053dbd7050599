import { onBeforeUnmount, onMounted, type ShallowRef } from 'vue';

const fingerMoves = 12;

/**
 * Lets a tap hit the button that was under the finger as it came down, also when the list has moved by the time
 * the finger goes up. The finger may then be over anything, so the whole page is listened to.
 */
export function useSteadyTaps(list: Readonly<ShallowRef<HTMLElement | null>>): void {
  let pressed: { button: HTMLElement; x: number; y: number } | undefined;

  function fingerDown({ target, clientX: x, clientY: y }: PointerEvent) {
    const button = list.value?.contains(target as Node) && (target as Element).closest('button');
    pressed = button ? { button, x, y } : undefined;
  }

  function click(event: MouseEvent) {
    const isFinger = event.detail > 0;
    if (!isFinger || !pressed) return;
    const { button, x, y } = pressed;
    pressed = undefined;
    if (button.contains(event.target as Node)) return;
    event.stopPropagation();
    if (Math.hypot(event.clientX - x, event.clientY - y) <= fingerMoves && button.isConnected) button.click();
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
