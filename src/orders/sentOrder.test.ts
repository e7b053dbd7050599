import { beforeEach, describe, expect, it, vi } from 'vitest';
import { fn_WCFComm } from '@/channel/fn_WCFComm';
import { orderInstruction } from '@/channel/instructions';
import { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import { dispatch } from '@/channel/socket/dispatch';
import * as constants from '@/core/constants';
import { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { watchAccount } from '@/core/lists/accountChanges';
import type { WebServiceResponse } from '@/core/request';
import { orderRow, startWithClient } from '@/testing/bookReplies';
import { eventually, type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { followOrder, lastOrder, type Outcome, tradedText } from './sentOrder';

const bought = {
  ClientOrderNumber: 41,
  OrderSide: 'BUY',
  Symbol: 'ASTERA',
  Qty: 5,
  MarketSegID: 1,
  TokenNo: 2001,
};
const orderOf = (given: Partial<fn_OrderEntryRequest> = {}) =>
  Object.assign(new fn_OrderEntryRequest(), bought, given);

let services: FakeServices;

beforeEach(() => {
  services = startWithFakeServices();
  followOrder(orderOf(), [{ side: 'BUY', scrip: 'ASTERA', exchange: 'NSE', quantity: '5', price: '' }]);
});

type Step = [about: string, code: string, status: string];

const answer: Step = ['41', constants.C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST, ''];
const update = (status: string, about = '41'): Step => [
  about,
  constants.C_V_MSGCODES_ORDER_ACKNOWLEDGEMENT,
  status,
];
const trade: Step = ['41', constants.C_V_MSGCODES_TRADE_RESPONSE, ''];

it.each<[string, Step[]]>([
  ['sent', [answer]],
  ['open', [answer, update(constants.C_S_ORDERSTATUS_PENDING)]],
  [
    'executed',
    [
      update(constants.C_S_ORDERSTATUS_PENDING),
      trade,
      update(constants.C_S_ORDERSTATUS_EXECUTED),
      update(constants.C_S_ORDERSTATUS_PENDING),
      answer,
    ],
  ],
  ['refused', [answer, update(constants.C_S_ORDERSTATUS_OMSREJECT)]],
  ['sending', [update(constants.C_S_ORDERSTATUS_EXECUTED, '40')]],
  ['unknown', [update('UNKNOWN')]],
  ['executed', [update('UNKNOWN'), update(constants.C_S_ORDERSTATUS_EXECUTED)]],
  ['notSent', [update('NOTSENT')]],
])('an order is %s after its messages', async (outcome, steps) => {
  for (const [ClientOrderNumber, MsgCode, SubMsgCategory] of steps) {
    const message = { ClientOrderNumber, MsgCode, SubMsgCategory, MsgData: 'said' };
    Global.pubsub.publish('OLRES', Object.assign(new fn_OnlineResponse(), message));
    await settled(10);
  }
  expect(lastOrder.order?.outcome).toBe(outcome);
});

it('an order tells at what price it has traded, each trade once', async () => {
  const [ClientOrderNumber, MsgCode] = trade;
  for (const [MsgData, quantity, price] of [
    ['Trade No 1', 3, '420.60'],
    ['Trade No 2', 1, '421.00'],
    ['Trade No 2', 1, '421.00'],
  ] as const) {
    const message = { ClientOrderNumber, MsgCode, MsgData, Trade: { quantity, price } };
    Global.pubsub.publish('OLRES', Object.assign(new fn_OnlineResponse(), message));
    await settled(10);
  }
  expect(tradedText(lastOrder.order!)).toBe('4 at 420.70');
});

it('updates for the order of another device, which has the same number, change nothing', async () => {
  const update = {
    ClientOrderNumber: '41',
    MsgCode: constants.C_V_MSGCODES_ORDER_ACKNOWLEDGEMENT,
    MsgData: 'said',
  };
  const executed = { ...update, SubMsgCategory: constants.C_S_ORDERSTATUS_EXECUTED, OrderSide: 'BUY' };
  const Scrip = { MktSegId: 1, Token: '2001' };
  for (const other of [{ Scrip: { ...Scrip, Token: '2002' } }, { Scrip, OrderSide: 'SELL' }]) {
    Global.pubsub.publish('OLRES', Object.assign(new fn_OnlineResponse(), executed, other));
  }
  await settled();
  expect(lastOrder.order?.outcome).toBe('sending');
  Global.pubsub.publish('OLRES', Object.assign(new fn_OnlineResponse(), executed, { Scrip }));
  await settled();
  expect(lastOrder.order?.outcome).toBe('executed');
});

it('a refusal is told by the result screen while that is on show, and else wherever the client is', async () => {
  const alert = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
  watchAccount();
  const refusal = { ClientOrderNumber: '41', MsgCode: answer[1], MsgData: 'Gateway Error:Margin shortfall' };
  const hear = async () => {
    Global.pubsub.publish('OLRES', Object.assign(new fn_OnlineResponse(), refusal));
    await settled();
  };
  await hear();
  expect([lastOrder.order?.outcome, alert.mock.calls.length]).toEqual(['refused', 0]);
  lastOrder.isOnShow = false;
  await hear();
  expect(alert.mock.calls.map(([, text]) => text)).toEqual(['Your request was refused: Margin shortfall']);
});

it.each<[string, WebServiceResponse, Outcome, string]>([
  [
    'a refusal in plain words',
    { ResponseStatus: false, ResponseString: 'Blocked' },
    'refused',
    'Gateway Error:Blocked',
  ],
  ['nothing', { ResponseStatus: true, ResponseString: '' }, 'unknown', 'The broker did not answer'],
  ['words that say neither', { ResponseStatus: true, ResponseString: 'Thank you' }, 'unknown', '“Thank you”'],
])('an order that is answered with %s does not stay on its way', async (_name, reply, outcome, text) => {
  startWithFakeServices().answer('ProcessCommRequest', reply);
  Global.User.QCToken = 'token';
  const request = Object.assign(new fn_OrderEntryRequest(), { ClientOrderNumber: 42, OrderSide: 'BUY' });
  followOrder(request, []);
  new fn_WCFComm().SendMessage('64=121', orderInstruction(request));
  await eventually(() => expect(lastOrder.order?.outcome).toBe(outcome));
  expect([...lastOrder.order!.messages, lastOrder.order!.failure].join()).toContain(text);
});

/** Sends orders as the result screen follows them, the last one at the end; the broker answers when the test says. */
function sendAll(...orders: fn_OrderEntryRequest[]) {
  const waiting: ((reply: WebServiceResponse) => void)[] = [];
  services.answer('ProcessCommRequest', () => new Promise((reply) => waiting.push(reply)));
  Global.User.QCToken = 'token';
  const alert = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
  watchAccount();
  const channel = new fn_WCFComm();
  orders.forEach((order, index) => {
    followOrder(order, []);
    channel.SendMessage(`64=121|10=${index}`, orderInstruction(order));
  });
  return {
    told: () => alert.mock.calls.map(([, text]) => text),
    answer: async (index: number, text: string) => {
      await eventually(() => expect(waiting).toHaveLength(orders.length));
      waiting[index]!({ ResponseStatus: true, ResponseString: `64=121|5022=${text}` });
      await settled();
    },
  };
}

it.each<[string, Partial<fn_OrderEntryRequest>]>([
  ['the order before it', { ClientOrderNumber: 40, Symbol: 'CALDERA' }],
  ['a cancellation of the same order', { CancelFlag: true, Symbol: 'CALDERA' }],
])('the late refusal of %s is told as that, and not taken for its own', async (_name, given) => {
  const { answer, told } = sendAll(orderOf(given), orderOf({ ModifyFlag: true }));
  await answer(0, 'Gateway Error:Margin shortfall');
  expect(lastOrder.order?.outcome).toBe('sending');
  expect(told()).toEqual([expect.stringMatching(/Margin shortfall\n.*BUY 5 CALDERA/)]);
  await answer(1, 'Submitted');
  expect([lastOrder.order?.outcome, told().length]).toEqual(['sent', 1]);
});

it('a refusal that comes as an update after the result was closed is told once', async () => {
  const { answer, told } = sendAll(orderOf());
  const { QCParser } = new fn_WCFComm();
  const hear = async (text: string) => {
    dispatch(text, { QCParser } as never);
    await settled();
  };
  await answer(0, 'Submitted');
  lastOrder.isOnShow = false;
  const refused = '63=FT3.0|64=122|66=0|1=1|7=2001|10=41|11=1|12=5|20=10|23=1|19=Margin shortfall';
  await hear(refused.replace('7=2001', '7=2002'));
  expect(told()).toEqual([]);
  await hear(refused);
  await hear('63=FT3.0|64=123|66=0|10=41|22=1|19=Margin shortfall');
  expect(told()).toEqual([expect.stringContaining('refused: Margin shortfall')]);
});

describe('a change whose messages were lost', () => {
  const before = { quantity: 60, price: 410.5, trigger: 0 };
  const change = { ModifyFlag: true, GatewayOrderNo: 'G1', Price: '410.50', Qty: '60', TriggerPrice: '' };
  const bookHas = (...rows: string[]) =>
    startWithClient().services.answer('GetOrderBookEmberonApp', {
      ResponseStatus: true,
      ResponseString: rows.join('$'),
    });

  it.each<[Outcome, string, Partial<fn_OrderEntryRequest>, string[]]>([
    ['open', 'all new terms', { Qty: '80', Price: '412' }, [orderRow({ 9: 80 }, { 9: 80, 11: '412.00' })]],
    ['executed', 'them and has traded', { Price: '412' }, [orderRow({ 8: 'EXECUTED' }, { 11: '412.00' })]],
    ['unknown', 'only one of them', { Qty: '80', Price: '412' }, [orderRow({}, { 11: '412.00' })]],
    ['unknown', 'a refused order', { Price: '412' }, [orderRow({ 8: 'OMS REJECT' }, { 11: '412.00' })]],
    ['unknown', 'terms that it has left alone', { DiscQty: 10 }, [orderRow()]],
    ['unknown', 'another order', { Price: '412' }, [orderRow({}, { 11: '412.00', 22: 'G2' })]],
  ])('is %s when the order book shows %s', async (outcome, _name, given, rows) => {
    vi.useFakeTimers();
    bookHas(...rows);
    followOrder(orderOf({ ...change, ...given }), [], before);
    Global.pubsub.publish('OrderUpdatesOn');
    await vi.advanceTimersByTimeAsync(100);
    expect(lastOrder.order?.outcome).toBe(outcome === 'unknown' ? 'sending' : outcome);
    const sent = { ClientOrderNumber: '41', MsgCode: answer[1], MsgData: 'Submitted' };
    Global.pubsub.publish('OLRES', Object.assign(new fn_OnlineResponse(), sent));
    await vi.advanceTimersByTimeAsync(5_000);
    expect(lastOrder.order?.outcome).toBe(outcome);
    vi.useRealTimers();
  });

  it('stays known though the order has traded since', async () => {
    bookHas(orderRow({ 9: 20 }, { 9: 20 }));
    followOrder(orderOf({ ...change, Qty: '80' }), [], before);
    const [ClientOrderNumber, MsgCode, SubMsgCategory] = update(constants.C_S_ORDERSTATUS_PENDING);
    const pending = { ClientOrderNumber, MsgCode, SubMsgCategory };
    Global.pubsub.publish('OLRES', Object.assign(new fn_OnlineResponse(), pending));
    await settled(10);
    Global.pubsub.publish('OrderUpdatesOn');
    await settled();
    expect(lastOrder.order?.outcome).toBe('open');
  });
});
