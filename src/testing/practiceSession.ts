import { vi } from 'vitest';
import { WebSocket } from 'ws';
import type { Broker } from '../../practice/broker';
import { messages } from '../../practice/masters/messages';
import { fn_InitializeTrading } from '@/channel/fn_InitializeTrading';
import { ResponseStore } from '@/channel/ResponseStore';
import type { fn_User } from '@/core/fn_User';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually, startWithBroker } from './fakeServices';

/** Short for tests, but long enough for a busy machine to connect, and with tries to spare. */
const quickTimes = {
  SOCKET_RECONNECTION_TIME_VALUE: '100',
  SOCKET_RECONNECTION_RETRY_COUNT: '100',
  AUTOREFRESH_TIMER_VALUE: '20',
  KEEPALIVE_TIMER_VALUE: '0',
};

interface SessionOptions {
  user?: Partial<fn_User>;
  configuration?: Record<string, string>;
  /** Whether the shell answers the question if the session still stands. */
  answersSessionCheck?: boolean;
}

/** Logs a client in to a practice broker and opens the streaming channel, with short times. */
export function openPracticeSession(
  broker: Broker,
  { user = {}, configuration = {}, answersSessionCheck = true }: SessionOptions = {},
) {
  startWithBroker(broker);
  vi.stubGlobal('WebSocket', WebSocket);
  vi.spyOn(console, 'debug').mockReturnValue();
  Object.assign(Global.dConfigMaster, broker.configuration, quickTimes, configuration);
  Object.assign(Global.dMsgMaster, messages);
  ViewGlobal.isNetworkAvailable = true;

  const client = broker.clients[0]!;
  const session = broker.sessions.start(client, new Date());
  const { hostname, port } = new URL(broker.address);
  Global.IsGuestUser = false;
  Object.assign(Global.User, {
    UserId: client.userId,
    GroupId: client.groupId,
    QCToken: session.token,
    StreamingAllowed: true,
    LoginMode: 2,
    QC_INTERACTIVE_IP_ADDRESS: hostname,
    QC_INTERACTIVE_PORT: port,
    QC_BROADCAST_IP_ADDRESS: hostname,
    QC_BROADCAST_PORT: port,
    ...user,
  });
  if (answersSessionCheck) {
    Global.pubsub.subscribe('CheckSessionValidity', () => Global.pubsub.publish('CheckSessionComplete'));
  }
  ResponseStore.ClearStore();
  Global.isSocketInitialized = false;
  fn_InitializeTrading();
  return { client, session };
}

/** So many connections have logged on to the streaming servers. */
export const connected = (broker: Broker, count: number): Promise<void> =>
  eventually(() => {
    const loggedOn = [...broker.streaming.connections].filter(({ session }) => session);
    if (loggedOn.length !== count) throw new Error(`${loggedOn.length} of ${count} connections`);
  });

/** Closes the channel, then the broker. */
export async function closePracticeSession(broker: Broker): Promise<void> {
  Global.pubsub.publish('StopAutoRefresh');
  await connected(broker, 0);
  await broker.stop();
}
