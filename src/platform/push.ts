import { FCM } from '@capacitor-community/fcm';
import { PushNotifications, type PushNotificationSchema } from '@capacitor/push-notifications';
import { isPhone } from './platform';

export interface PushNotification {
  title: string;
  message: string;
  data: Record<string, unknown>;
}

interface PushListeners {
  registration(id: string): void;
  notification(notification: PushNotification): void;
  /** The client pressed a notification, or one of its buttons. */
  pressed(notification: PushNotification): void;
  error(message: string): void;
}

/** One that was pressed in Android's list comes with its data alone, which may repeat the texts. */
function read({ title, body, data }: PushNotificationSchema): PushNotification {
  const own = (data ?? {}) as Record<string, unknown>;
  const textOf = (value: unknown) => (typeof value === 'string' ? value : '');
  return { title: title ?? textOf(own.title), message: body ?? textOf(own.message), data: own };
}

export const push = {
  /** False where no notifications arrive: in a browser, or when the client doesn't want them. */
  async start(listeners: PushListeners): Promise<boolean> {
    if (!isPhone) return false;
    await PushNotifications.addListener('registration', ({ value }) => listeners.registration(value));
    await PushNotifications.addListener('registrationError', ({ error }) => listeners.error(error));
    await PushNotifications.addListener('pushNotificationReceived', (notification) =>
      listeners.notification(read(notification)),
    );
    await PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) =>
      listeners.pressed(read(notification)),
    );
    if ((await PushNotifications.requestPermissions()).receive !== 'granted') return false;
    await PushNotifications.register();
    return true;
  },

  /** Joins or leaves a topic that the server sends to. */
  async topic(topic: string, join: boolean): Promise<void> {
    if (!isPhone) return;
    await (join ? FCM.subscribeTo({ topic }) : FCM.unsubscribeFrom({ topic }));
  },
};
