/** The side menu opens from there. */
const edge = 50;
const shortest = 60;

interface Point {
  x: number;
  y: number;
}

const pointOf = ({ changedTouches: [touch] }: TouchEvent): Point => ({
  x: touch!.clientX,
  y: touch!.clientY,
});

/** What is wider than its place follows the finger instead: a row of tabs or indices, a wide table. */
function scrollsAcross(touched: EventTarget | null, within: HTMLElement): boolean {
  for (let at = touched as Element | null; at && at !== within; at = at.parentElement) {
    if (at.scrollWidth > at.clientWidth && getComputedStyle(at).overflowX === 'auto') return true;
  }
  return false;
}

/**
 * Hears of swipes across an element: 1 is one to the left, towards what comes next, and -1 one to the right.
 * Returns how to stop.
 */
export function onSwipe(element: HTMLElement, call: (step: 1 | -1) => void): () => void {
  let start: Point | undefined;
  const begin = (event: TouchEvent) => {
    const point = pointOf(event);
    const counts = event.touches.length === 1 && point.x > edge && !scrollsAcross(event.target, element);
    start = counts ? point : undefined;
  };
  const end = (event: TouchEvent) => {
    if (!start) return;
    const { x, y } = pointOf(event);
    const [across, down] = [x - start.x, y - start.y];
    start = undefined;
    if (Math.abs(across) >= shortest && Math.abs(across) > 2 * Math.abs(down)) call(across < 0 ? 1 : -1);
  };
  element.addEventListener('touchstart', begin, { passive: true });
  element.addEventListener('touchend', end, { passive: true });
  return () => {
    element.removeEventListener('touchstart', begin);
    element.removeEventListener('touchend', end);
  };
}
