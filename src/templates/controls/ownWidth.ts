import { onBeforeUnmount, onMounted, type Ref, ref } from 'vue';

/** How wide an element is, before it is first drawn: the same list stands on a whole screen and in a narrow drawer. */
export function useOwnWidth(element: Readonly<Ref<HTMLElement | null>>): Readonly<Ref<number>> {
  const width = ref(0);
  // On a screen that is hidden nothing has a width.
  const sizes = new ResizeObserver(([entry]) => (width.value = entry!.contentRect.width || width.value));
  onMounted(() => {
    width.value = element.value!.clientWidth;
    sizes.observe(element.value!);
  });
  onBeforeUnmount(() => sizes.disconnect());
  return width;
}
