const fingerMoves = 12;

/**
 * Lets a tap hit the button that was under the finger as it came down, also when the list has moved by the time
 * the finger goes up. Give both to the element around the list.
 */
export function steadyTaps() {
  let pressed: { button: HTMLElement; x: number; y: number } | undefined;

  return {
    onPointerdown({ target, clientX: x, clientY: y }: PointerEvent) {
      const button = (target as Element).closest('button');
      pressed = button ? { button, x, y } : undefined;
    },
    onClickCapture(event: MouseEvent) {
      const before = pressed;
      pressed = undefined;
      if (!before || before.button.contains(event.target as Node)) return;
      const moved = Math.hypot(event.clientX - before.x, event.clientY - before.y);
      event.stopPropagation();
      if (moved <= fingerMoves && before.button.isConnected) before.button.click();
    },
  };
}
