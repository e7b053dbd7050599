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
      broker.streaming.faults.damaged = 1;
      broker.desk.open = false;
    },
  ],
  ['a connection that was lost', () => broker.streaming.drop()],
])('the books are to be read again after %s', async (_what, happen) => {
  openPracticeSession(broker);
  await connected(broker, 1);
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
  ['has no streaming', { StreamingAllowed: false }, ['clock', 'clock']],
  ['has live order updates', {}, []],
])('the books of a client who %s are to be read again every 10 seconds: %o', async (_who, user, expected) => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  openPracticeSession(broker, { user });
  const live = collect('LiveData');
  if (expected.length === 0) await eventually(() => expect(live.at(-1)?.prices).toBe(true));
  const changes = collect('AccountChanged');
  vi.advanceTimersByTime(20_000);
  await settled();
  expect(changes).toEqual(expected);
  vi.useRealTimers();
});
