import { beforeEach, expect, it, vi } from 'vitest';
import { fn_WCFComm } from '@/channel/fn_WCFComm';
import { orderInstruction } from '@/channel/instructions';
import { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import * as tags from '@/core/constants';
import { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { watchAccount } from '@/core/lists/accountChanges';
import type { WebServiceResponse } from '@/core/request';
import { eventually, settled, startWithFakeServices } from '@/testing/fakeServices';
import { followOrder, lastOrder, type Outcome, tradedText } from './sentOrder';

beforeEach(() => {
  startWithFakeServices();
  const request = Object.assign(new fn_OrderEntryRequest(), {
    ClientOrderNumber: 41,
    OrderSide: 'BUY',
    Qty: 5,
    MarketSegID: 1,
    TokenNo: 2001,
  });
  followOrder(request, [{ side: 'BUY', scrip: 'ASTERA', exchange: 'NSE', quantity: '5', price: '' }]);
});

type Step = [about: string, code: string, status: string];

const answer: Step = ['', tags.C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST, ''];
const update = (status: string, about = '41'): Step => [
  about,
  tags.C_V_MSGCODES_ORDER_ACKNOWLEDGEMENT,
  status,
];
const trade: Step = ['41', tags.C_V_MSGCODES_TRADE_RESPONSE, ''];

it.each<[string, Step[]]>([
  ['sent', [answer]],
  ['open', [answer, update(tags.C_S_ORDERSTATUS_PENDING)]],
  [
    'executed',
    [
      update(tags.C_S_ORDERSTATUS_PENDING),
      trade,
      update(tags.C_S_ORDERSTATUS_EXECUTED),
      update(tags.C_S_ORDERSTATUS_PENDING),
      answer,
    ],
  ],
  ['refused', [answer, update(tags.C_S_ORDERSTATUS_OMSREJECT)]],
  ['sending', [update(tags.C_S_ORDERSTATUS_EXECUTED, '40')]],
  ['unknown', [update('UNKNOWN')]],
  ['executed', [update('UNKNOWN'), update(tags.C_S_ORDERSTATUS_EXECUTED)]],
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
    MsgCode: tags.C_V_MSGCODES_ORDER_ACKNOWLEDGEMENT,
    MsgData: 'said',
  };
  const executed = { ...update, SubMsgCategory: tags.C_S_ORDERSTATUS_EXECUTED, OrderSide: 'BUY' };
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
