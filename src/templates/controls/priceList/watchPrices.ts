import { onBeforeUnmount, onMounted, type ShallowRef } from 'vue';
import type { fn_MWData } from '@/market/priceList/fn_MWData';

const showsOf = new WeakMap<Element, (visible: boolean) => void>();
let observer: IntersectionObserver | undefined;

/**
 * Calls `draw` once, and then with each frame in which the row's prices have changed, for as long as the
 * element is on the screen. It writes to the element itself: a render a change would be too dear.
 */
export function watchPrices(
  row: () => fn_MWData,
  element: Readonly<ShallowRef<HTMLElement | null>>,
  draw: () => void,
): void {
  observer ??= new IntersectionObserver((entries) => {
    for (const { target, isIntersecting } of entries) showsOf.get(target)?.(isIntersecting);
  });
  const shown = row();

  onMounted(() => {
    draw();
    showsOf.set(element.value!, (visible) => {
      if (!visible) return void shown.viewers.delete(draw);
      shown.viewers.add(draw);
      draw();
    });
    observer!.observe(element.value!);
  });
  onBeforeUnmount(() => {
    observer!.unobserve(element.value!);
    shown.viewers.delete(draw);
  });
}

/** Changes a text in place: its element keeps the same node. */
export function setText(element: Element | null, text: string): void {
  const node = element?.firstChild as Text | null | undefined;
  if (!node) element?.append(text);
  else if (node.data !== text) node.data = text;
}
