import { beforeEach, expect, it } from 'vitest';
import { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import * as tags from '@/core/constants';
import { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { settled, startWithFakeServices } from '@/testing/fakeServices';
import { followOrder, lastOrder, tradedText } from './sentOrder';

beforeEach(() => {
  startWithFakeServices();
  const request = Object.assign(new fn_OrderEntryRequest(), {
    ClientOrderNumber: 41,
    OrderSide: 'BUY',
    Qty: 5,
  });
  followOrder(request, { scrip: 'ASTERA', quantity: '5', price: '' });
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
