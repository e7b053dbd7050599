/*
 * Runs two changes of one order in quick succession against the practice broker, with the first
 * held back until the second has its result. Late news of the first must then leave the title of
 * the second alone, whether that one stands or was lost. Before each test a new broker and session
 * are set up, and the popup is replaced by a spy so that refusals can be read as text.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type Broker, startBroker } from '../../practice/broker';
import { Global } from '@/core/Global';
import { watchAccount } from '@/core/lists/accountChanges';
import { eventually, settled } from '@/testing/fakeServices';
import { asBooked, changeOrder, placeOrder } from '@/testing/orderChanges';
import { closePracticeSession, connected, openPracticeSession } from '@/testing/practiceSession';
import { hintOf, titleOf } from './resultTexts';
import { lastOrder } from './sentOrder';

let broker: Broker;
let told: () => string[];
beforeEach(async () => {
  broker = await startBroker({ updatesPerSecond: 0 });
  openPracticeSession(broker, { user: { SITemplateId: 'HTML5' } });
  await connected(broker, 1);
  // Each session begins with one.
  await eventually(() => expect(requests()).toBe(1));
  const alert = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
  told = () => alert.mock.calls.map(([, text]) => text);
  watchAccount();
});
afterEach(() => closePracticeSession(broker));

const title = () => titleOf(lastOrder.order!);
const requests = () => broker.calls.filter((method) => method === 'ProcessCommRequest').length;

it('the refusal of a slow change is not taken for that of the next, which stands', async () => {
  const order = placeOrder(broker, {});
  const booked = asBooked(order);
  // The hold must be in place before the first change goes out. Both changes carry the same
  // `booked` state, so whichever takes effect later finds the order different from it.
  const answerFirst = broker.faults.hold('ProcessCommRequest');
  changeOrder(order, { Price: 401 }, booked);
  await settled(50);
  changeOrder(order, { Price: 402 }, booked);
  await eventually(() => expect(title()).toBe('Order changed'));
  answerFirst();
  await eventually(() => expect(told()).toEqual([expect.stringContaining('has changed since you opened it')]));
  await settled(50);
  expect([title(), order.price]).toEqual(['Order changed', 40_200]);
});

it('news of a slow change is not taken for that of the next, which was lost', async () => {
  const order = placeOrder(broker, {});
  const booked = asBooked(order);
  const answerFirst = broker.faults.hold('ProcessCommRequest');
  changeOrder(order, { Qty: 80 }, booked);
  await settled(50);
  broker.faults.plan('ProcessCommRequest', 'dropped');
  changeOrder(order, { Qty: 100 }, booked);
  await eventually(() => expect(title()).toBe('It is not known if your order was changed'));
  answerFirst();
  await eventually(() => expect(order.quantity).toBe(80));
  // The title has to last for six more seconds, not just for the moment in which the 80 arrives.
  await settled(6_000);
  expect(title()).toBe('It is not known if your order was changed');
  expect(requests()).toBe(2);
});
