import { Global } from '@/core/Global';

const usualInterval = 60_000;

/** Has the session checked again and again, until it ends. */
export function startSessionCheck(): void {
  const configured = Number.parseInt(Global.dConfigMaster.EMBR_SOCKET_SESSIONTIMER ?? '', 10);
  clearInterval(Global.SessionCheckId);
  Global.SessionCheckId = setInterval(
    () => Global.pubsub.publish('CheckSessionValidity', 'ReconnectComplete'),
    configured > 0 ? configured : usualInterval,
  );
}
