import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { PushNotification } from '@/platform/push';

/** Shows a notification that arrives while the app is open. A client can switch these popups off. */
export function showNotification({ title, message }: PushNotification): void {
  if (!message) return;
  if (!Global.User.QCToken) return Global.Popup.showAlert(title, message);
  if (!ViewGlobal.isNotificationPopupAllowed) return;
  const open = () => ViewGlobal.State.go('Main.Notification');
  ViewGlobal.Popup.show({
    title,
    text: message,
    buttons: [{ text: 'Ok' }, { text: 'Go to Notification.', kind: 'main', onTap: open }],
  });
}
