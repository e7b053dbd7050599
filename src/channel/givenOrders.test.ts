import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type Broker, startBroker } from '../../practice/broker';
import { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { watchOrders } from '@/orders/orderNews';
import { endSession } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually, settled } from '@/testing/fakeServices';
import { closePracticeSession, connected, openPracticeSession } from '@/testing/practiceSession';
import { collect } from '@/testing/topics';
import {
  answered,
  awaitAnswer,
  givenConversion,
  hearOf,
  type GivenOrder,
  givenOrder,
  isBeingOrdered,
  tellFailure,
} from './givenOrders';
import { fn_OnlineResponse } from './records/fn_OnlineResponse';
import { PosConvRequest } from './records/PosConvRequest';

vi.setConfig({ testTimeout: 30_000 });

let broker: Broker;
beforeEach(async () => {
  broker = await startBroker({ updatesPerSecond: 0 });
});
afterEach(() => closePracticeSession(broker));

const posted = () => broker.calls.filter((method) => method === 'ProcessCommRequest').length;

const buy = { OrderSide: 'BUY', Exchange: 'NSE', Symbol: 'ASTERA', ClientOrderNumber: 7 };
const order = (details: Partial<fn_OrderEntryRequest> = {}) =>
  Global.pubsub.publish('OEREQ', Object.assign(new fn_OrderEntryRequest(), buy, details));

it.each([
  ['streams from one server', { MULTIQC: '' }],
  ['has a broadcast server', { MULTIQC: 'ON' }],
  ['polls', { StreamingAllowed: false }],
])('orders and conversions of a client who %s go to the web service', async (_case, user) => {
  const configuration = { ORDER_VIA_SOCKET: 'Y', AUTOREFRESH_TIMER_VALUE: '5000' };
  openPracticeSession(broker, { user, configuration });
  const atLogin = 'StreamingAllowed' in user ? 2 : 1;
  await eventually(() => expect(posted()).toBe(atLogin));
  order();
  Global.pubsub.publish('MLOEREQ', new fn_MultiLegOrderRequest());
  Global.pubsub.publish('POSCONVREQ', new PosConvRequest());
  await eventually(() => expect(posted()).toBe(atLogin + 3));
});

const goAstray = () => broker.faults.plan('ProcessCommRequest', 'dropped');
const [mayHaveArrived, neverArrived] = ['may have arrived. Look in the', 'was not sent: '];

it.each<[string, string, () => void, Partial<fn_OrderEntryRequest>?]>([
  ['goes astray', `your order ${mayHaveArrived} order book`, goAstray],
  [
    'gets a reply that says nothing',
    mayHaveArrived,
    () => broker.faults.plan('ProcessCommRequest', 'nonsense'),
  ],
  ['can not be written', `${neverArrived}a detail of it`, () => undefined, { Symbol: 'A|64=1' }],
  [
    'is given without a network',
    `Your order change ${neverArrived}there is no connection`,
    () => void (ViewGlobal.isNetworkAvailable = false),
    { ModifyFlag: true },
  ],
])('an order that %s is told of', async (_case, text, spoil, details) => {
  openPracticeSession(broker);
  await connected(broker, 1);
  await eventually(() => expect(posted()).toBe(1));
  const told = collect('OLRES');
  spoil();
  order(details);
  const notice = {
    MsgCode: '121',
    ClientOrderNumber: '7',
    SubMsgCategory: text.includes(neverArrived) ? 'NOTSENT' : 'UNKNOWN',
    MsgData: expect.stringContaining(text),
  };
  await eventually(() => expect(told).toContainEqual(expect.objectContaining(notice)));
});

it('an alert tells of an order whose answer the session did not live to see', async () => {
  openPracticeSession(broker);
  ViewGlobal.viewHistory = { clearHistory: vi.fn(), clearCache: vi.fn() } as never;
  const alert = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
  broker.faults.plan('ProcessCommRequest', 'late', { milliseconds: 60_000 });
  order();
  await settled();
  endSession();
  expect(alert.mock.calls[0]?.[1]).toContain('You were logged off before the broker answered, so your order');
});

it('an alert tells of a cancellation that fails, for no screen waits for its end', async () => {
  openPracticeSession(broker);
  await eventually(() => expect(posted()).toBe(1));
  const alert = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
  goAstray();
  order({ CancelFlag: true });
  await eventually(() => expect(alert.mock.calls[0]?.[1]).toContain(`your cancellation ${mayHaveArrived}`));
});

const cancelled = { ClientOrderNumber: '7', RequestType: '3' };
const converted = { MsgCode: '252', Scrip: { MktSegId: 1, Token: '22' } };

it.each([
  ['cancellation', 'its end', cancelled, 0],
  ['cancellation', 'the order itself', { ...cancelled, RequestType: '1' }, 1],
  ['conversion', 'its end', converted, 0],
  ['conversion', 'that of another contract', { ...converted, Scrip: { MktSegId: 1, Token: '23' } }, 1],
])('of a %s whose answer is lost after news of %s, doubts are told: %o', (kind, _news, news, doubts) => {
  openPracticeSession(broker);
  const alert = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
  const given =
    kind === 'conversion'
      ? givenConversion(Object.assign(new PosConvRequest(), { MktSegID: 1, Token: 22 }))
      : givenOrder(Object.assign(new fn_OrderEntryRequest(), buy, { CancelFlag: true }));
  awaitAnswer(given);
  hearOf(Object.assign(new fn_OnlineResponse(), news));
  tellFailure(given, 'logged off');
  expect(alert).toHaveBeenCalledTimes(doubts);
});

it.each(['Not allowed', '64=250|5022=Not allowed'])(
  'a conversion to which the broker says no is in doubt until he tells more, and is named: %s',
  async (ResponseString) => {
    openPracticeSession(broker);
    const alert = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
    watchOrders();
    ViewGlobal.State = { go: vi.fn(), reenter: vi.fn(), current: { name: '' } };
    const request = { MktSegID: 1, Token: 22, Symbol: 'ASTERA', Quantity: 6 };
    const given = givenConversion(Object.assign(new PosConvRequest(), request));
    awaitAnswer(given);
    expect(answered(given, { ResponseStatus: false, ResponseString })).toBe(false);
    await settled();
    const text = 'The broker said “Not allowed”. Your position conversion may have arrived all the same';
    expect(alert.mock.calls.map(([, told]) => told)).toEqual([expect.stringContaining(text)]);
    expect(alert.mock.calls[0]![1]).toMatch(/\n\(position conversion: 6 ASTERA\)$/);
  },
);

const no = { ResponseStatus: false, ResponseString: 'Not allowed' };
const minutes = (count: number) => vi.setSystemTime(Date.now() + count * 60_000);
let number = 100;
const hearOfOrder = (news: Partial<fn_OnlineResponse>) =>
  hearOf(Object.assign(new fn_OnlineResponse(), { ClientOrderNumber: `${number}`, OrderSide: 'BUY' }, news));

it.each<[string, boolean, (given: GivenOrder) => void]>([
  ['a minute after it got no answer', true, (given) => (tellFailure(given, 'unanswered'), minutes(1))],
  ['two minutes after that', false, (given) => (tellFailure(given, 'unanswered'), minutes(2))],
  [
    'after words that say neither yes nor no',
    true,
    (given) => answered(given, { ResponseStatus: true, ResponseString: 'Thank you' }),
  ],
  ['after a no', false, (given) => answered(given, no)],
  ['if it was not sent', false, (given) => tellFailure(given, 'not sent')],
  [
    'after an update',
    false,
    (given) => (tellFailure(given, 'unanswered'), hearOfOrder({ MsgCode: '122', RequestType: '1' })),
  ],
  [
    'after a trade, told before its answer was lost',
    false,
    (given) => (hearOfOrder({ MsgCode: '124' }), tellFailure(given, 'unanswered')),
  ],
])('an order may still trade unseen %s: %s', (_when, isExpected, happen) => {
  openPracticeSession(broker);
  vi.useFakeTimers({ toFake: ['Date'] });
  // The other orders of this session are in doubt, too.
  const own = { ClientOrderNumber: ++number, TokenNo: number, MarketSegID: '1', ProductType: 'D' };
  const given = givenOrder(Object.assign(new fn_OrderEntryRequest(), buy, own));
  awaitAnswer(given);
  happen(given);
  expect(isBeingOrdered({ MktSegId: 1, Token: String(number) }, 'BUY', 'D')).toBe(isExpected);
  vi.useRealTimers();
});

it('news of a change that another device has made is not taken for that of the one on its way', () => {
  openPracticeSession(broker);
  const change = { ...buy, ModifyFlag: true, Qty: 10, Price: '401' } as const;
  const given = givenOrder(Object.assign(new fn_OrderEntryRequest(), change));
  awaitAnswer(given);
  const news = { MsgCode: '122', RequestType: '2', ClientOrderNumber: '7', OrderSide: 'BUY' };
  hearOf(Object.assign(new fn_OnlineResponse(), news, { Terms: { quantity: 20, price: 400, trigger: 0 } }));
  const no = { ResponseStatus: false, ResponseString: '64=121|5022=The order has changed' };
  expect(answered(given, no)).toBe(false);
});

it('a message of the broker reaches the client once', async () => {
  const { client } = openPracticeSession(broker);
  await connected(broker, 1);
  const told = collect('OLRES');
  broker.streaming.announce('Holiday', 'Closed on Friday', client);
  broker.streaming.announce('Holiday', 'Closed on Friday', client);
  broker.streaming.announce('Holiday', 'Open on Monday', client);
  const messagesWith = (text: string) => told.filter(({ MsgData }) => MsgData.includes(text));
  await eventually(() => expect(messagesWith('Open on Monday')).toHaveLength(1));
  expect(messagesWith('Closed on Friday')).toHaveLength(1);
});
