/*
 * Starts the push service and connects its events to the app: a new registration id, an arriving
 * notification, a press and an error. Topic wishes wait in `topics` until the start has succeeded,
 * and only then are carried out.
 */
import { Global } from '@/core/Global';
import { logFailure } from '@/core/logFailures';
import { settings } from '@/core/settings';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { pressNotification } from './pressNotification';
import { showNotification } from './showNotification';
import { GetUserSubscribeTopicList } from './topicList';
import { carryOutWaitingTopics } from './topics';

let initialized = false;

/** The app's side of the push service. */
export const appNotification = {
  /** Sets the push service up, once a run. */
  async initialize(): Promise<void> {
    if (initialized) return;
    // Set before anything is awaited, so that a second call during the start returns at once.
    initialized = true;
    // Stands outside the check of the setting because a client's login information carries the
    // version too, with or without notifications.
    lengthenPlatformVersion();
    const listeners = {
      registration: registered,
      notification: showNotification,
      pressed: pressNotification,
      error: (message: string) => logFailure(message, 'notify error', 'app'),
    };
    if (settings().notifications && (await Device.push.start(listeners))) carryOutWaitingTopics();
  },
};

/** The server knows Android's versions by three numbers. */
function lengthenPlatformVersion(): void {
  const version = ViewGlobal.DevicePlatformVersion;
  if (Device.platform === 'android' && version?.length === 3)
    ViewGlobal.DevicePlatformVersion = `${version}.0`;
}

/**
 * The id must be stored before `REGKEYSAVE` is published, because `SaveUserUDIDKey` reads it from
 * `ViewGlobal` and registers nothing without it.
 */
function registered(id: string): void {
  ViewGlobal.UserPushNotificationRegId = id;
  Global.pubsub.publish('REGKEYSAVE', 'A');
  GetUserSubscribeTopicList();
}
