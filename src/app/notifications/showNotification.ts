import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { loginIsOver } from '@/login/underWay';
import type { PushNotification } from '@/platform/push';

const listOfAll = 'Main.Notification';

/** Opens the list of all notifications, or reads it again where it is on show. */
export async function openNotifications(): Promise<void> {
  const { State } = ViewGlobal;
  await loginIsOver();
  if (State.current.name === listOfAll) State.reenter();
  else State.go(listOfAll);
}

/**
 * Shows a notification that arrives while the app is open. A client can switch these popups off; false when nothing
 * was shown.
 */
export function showNotification({ title, message }: PushNotification): boolean {
  const isClient = Global.User.QCToken !== '';
  if (!message || (isClient && !ViewGlobal.isNotificationPopupAllowed)) return false;
  if (!isClient) {
    Global.Popup.showAlert(title, message);
    return true;
  }
  ViewGlobal.Popup.show({
    title,
    text: message,
    buttons: [{ text: 'Ok' }, { text: 'Go to Notification.', kind: 'main', onTap: openNotifications }],
  });
  return true;
}
