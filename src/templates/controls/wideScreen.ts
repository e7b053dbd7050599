import { onBeforeUnmount, type Ref, ref } from 'vue';

/** Whether there is room for two panels side by side, as on a tablet. */
export function useWideScreen(): Readonly<Ref<boolean>> {
  const query = matchMedia('(min-width: 900px)');
  const isWide = ref(query.matches);
  const look = () => (isWide.value = query.matches);
  query.addEventListener('change', look);
  onBeforeUnmount(() => query.removeEventListener('change', look));
  return isWide;
}
