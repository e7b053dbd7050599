import { onScopeDispose, type Ref, ref } from 'vue';

/** Whether a form has room for something beside it, also after the device is turned. */
export function useWideScreen(): Ref<boolean> {
  const wide = matchMedia('(min-width: 960px)');
  const isWide = ref(wide.matches);
  const look = () => (isWide.value = wide.matches);
  wide.addEventListener('change', look);
  onScopeDispose(() => wide.removeEventListener('change', look));
  return isWide;
}
