import { menuController } from '@ionic/vue';
import { onActivated, onBeforeUnmount, onDeactivated, onMounted } from 'vue';

/** Nothing leads away from these screens: the side menu can't be dragged open either. */
export function useLockedMenu(): void {
  const allow = (isAllowed: boolean) => () => void menuController.swipeGesture(isAllowed);
  onMounted(allow(false));
  onActivated(allow(false));
  onDeactivated(allow(true));
  onBeforeUnmount(allow(true));
}
