/*
 * Chooses what a press leads to by whether the notification carries callback data. With it, the
 * order is read, a login under way is waited for, and the module that opens orders is loaded only
 * then.
 */
import type { RecommendedOrder } from '@/alerts/openRecommendedOrder';
import { Global } from '@/core/Global';
import { messageOf } from '@/core/logFailures';
import { loginIsOver } from '@/login/underWay';
import type { PushNotification } from '@/platform/push';
import { openNotifications, showNotification } from './showNotification';

/** A recommendation opens order entry, filled in; any other notification is shown, or else the list of all. */
export async function pressNotification(notification: PushNotification): Promise<void> {
  const { callbackData } = notification.data;
  if (callbackData === undefined) {
    if (!showNotification(notification)) void openNotifications();
    return;
  }
  // Data that is not valid JSON ends here as well, so the client sees an alert instead of a press
  // that does nothing.
  try {
    const order = typeof callbackData === 'string' ? JSON.parse(callbackData) : callbackData;
    await loginIsOver();
    const { openRecommendedOrder } = await import('@/alerts/openRecommendedOrder');
    void openRecommendedOrder(order as RecommendedOrder, true);
  } catch (error) {
    const text = `Error notificationCallback 2 ${messageOf(error)}`;
    Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
  }
}
