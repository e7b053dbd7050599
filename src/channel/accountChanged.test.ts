/*
 * Checks when the app says that orders and positions have to be read again, against a practice
 * broker that is started for each test. A session is opened and connected, a collector is put on
 * the bus, and then a fault or the clock sets off what is expected: 'news' after a loss, 'clock'
 * at regular times.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type Broker, startBroker } from '../../practice/broker';
import { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import { Global } from '@/core/Global';
import { eventually, settled } from '@/testing/fakeServices';
import { closePracticeSession, connected, openPracticeSession } from '@/testing/practiceSession';
import { collect } from '@/testing/topics';
import { PosConvRequest } from './records/PosConvRequest';

vi.setConfig({ testTimeout: 30_000 });

let broker: Broker;
beforeEach(async () => {
  broker = await startBroker({ updatesPerSecond: 0, untidy: true });
});
afterEach(() => closePracticeSession(broker));

const sendsNothing = () => (broker.streaming.faults.silent = true);

it.each<[string, () => void]>([
  [
    'a conversion that is answered with nothing',
    () => {
      sendsNothing();
      Global.pubsub.publish('POSCONVREQ', new PosConvRequest());
    },
  ],
  [
    'an order for several contracts whose answer says nothing to the app',
    () => {
      sendsNothing();
      Global.pubsub.publish('MLOEREQ', new fn_MultiLegOrderRequest());
    },
  ],
  [
    'a message that arrives damaged',
    () => {
      // The fault comes first, so that it hits the message about the closing desk.
      broker.streaming.faults.damaged = 1;
      broker.desk.open = false;
    },
  ],
  ['a connection that was lost', () => broker.streaming.drop()],
])('the books are to be read again after %s', async (_what, happen) => {
  openPracticeSession(broker);
  await connected(broker, 1);
  // What the start of the session sets off shall be over before the collector listens.
  await settled(50);
  const changes = collect('AccountChanged');
  happen();
  await eventually(() => expect(changes).toContain('news'));
});

it('the status of the markets is asked for when a message was lost that may have told it', async () => {
  openPracticeSession(broker);
  await connected(broker, 1);
  await settled(50);
  const statuses = collect('MKTSTATUSRES');
  broker.streaming.faults.damaged = 1;
  broker.desk.open = false;
  await eventually(() => expect(statuses.at(-1)?.ResponseString).toMatch(/=AMO|=Close/));
});

it.each([
  ['has no streaming', { StreamingAllowed: false }, 6],
  ['has live order updates', {}, 1],
])('the books of a client who %s are to be read again %o times a minute', async (_who, user, times) => {
  // Timeouts stay real, so waiting still works; the session has to open after this for its
  // intervals to be faked.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  openPracticeSession(broker, { user });
  const live = collect('LiveData');
  if (times === 1) await eventually(() => expect(live.at(-1)?.prices).toBe(true));
  const changes = collect('AccountChanged');
  vi.advanceTimersByTime(60_000);
  await settled();
  // Six in 60 seconds is one every 10 seconds; comparing the whole list also rules out any 'news'.
  expect(changes).toEqual(Array(times).fill('clock'));
  vi.useRealTimers();
});
