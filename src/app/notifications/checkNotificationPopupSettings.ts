import { logged } from '@/core/logFailures';
import { ViewGlobal } from '@/core/ViewGlobal';

const storageKey = 'isNotificationPopupAllowed';

/** Whether a client wants notifications to open a popup; until the preferences say otherwise, yes. */
export const checkNotificationPopupSettings = logged(
  () => {
    const { LocalStorage } = ViewGlobal;
    if (!LocalStorage.get(storageKey)) LocalStorage.set(storageKey, 'true');
    ViewGlobal.isNotificationPopupAllowed = LocalStorage.get(storageKey) === 'true';
  },
  'checkNotificationPopupSettings',
  'app',
);
