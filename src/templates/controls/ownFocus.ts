import { onMounted, onUpdated, ref, type Ref, type ShallowRef } from 'vue';

/**
 * The `tabindex` of what may be long and hold nothing to press: without the focus a keyboard could not scroll it.
 */
export function useOwnFocus(
  element: Readonly<ShallowRef<HTMLElement | null | undefined>>,
): Ref<0 | undefined> {
  const tabindex = ref<0>();
  const look = () => {
    const hasControls = element.value?.querySelector('a, button, input, select');
    tabindex.value = hasControls ? undefined : 0;
  };
  onMounted(look);
  onUpdated(look);
  return tabindex;
}
