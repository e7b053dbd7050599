import { configuredMilliseconds } from '@/core/configuredTimes';
import { Global } from '@/core/Global';

const usualInterval = 60_000;

/** Has the session checked again and again, until it ends. */
export function startSessionCheck(): void {
  clearInterval(Global.SessionCheckId);
  Global.SessionCheckId = setInterval(
    () => Global.pubsub.publish('CheckSessionValidity', 'ReconnectComplete'),
    configuredMilliseconds('EMBR_SOCKET_SESSIONTIMER', usualInterval),
  );
}
