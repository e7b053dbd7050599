/*
 * Checks how the outcome of the last sent order of several contracts follows from messages and
 * from its book. Each test follows an order, publishes news through the global pubsub, lets the
 * handlers finish and then reads lastOrder. That state is shared by the module, so the setup
 * before each test replaces both the session and the followed order. Where a message can't settle
 * the matter, a prepared book reply does, and the row in it has to match the order's contracts.
 */
import { beforeEach, expect, it } from 'vitest';
import { fn_WCFComm } from '@/channel/fn_WCFComm';
import { answered, awaitAnswer, hearOf, givenFor, givenOrder } from '@/channel/givenOrders';
import { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import * as constants from '@/core/constants';
import { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import { Global } from '@/core/Global';
import { startWithClient } from '@/testing/bookReplies';
import { eventually, settled } from '@/testing/fakeServices';
import { followOrder, lastOrder } from '../sentOrder';

let session: ReturnType<typeof startWithClient>;
// The order has number 41, buys 501 and sells 502, as the rows of booked do. Tests of a change
// follow another order in its place.
beforeEach(() => {
  session = startWithClient();
  const order = new fn_MultiLegOrderRequest();
  Object.assign(order, { ClientOrderNumber: 41, IsTwoLeg: true });
  Object.assign(order.Leg1, { TokenNo: '501', OrderSide: 'BUY' });
  Object.assign(order.Leg2, { TokenNo: '502', OrderSide: 'SELL' });
  followOrder(order, []);
});

/**
 * A row that fits the order from the setup. Pending quantities of 75 and 75 leave 75 of 150 traded
 * in each contract; what is given comes last and so replaces the defaults.
 */
const booked = (OrderStatus: number, pending: [number, number], given = {}) => ({
  OrderStatus,
  nMarketSegmentId: 2,
  nLegIndicator: 5,
  ClientOrdNo: 41,
  nL1TokenNumber: 501,
  nL2TokenNumber: 502,
  nL1BuyOrSell: 1,
  nL2BuyOrSell: 2,
  L1Quantity: 150,
  L2Quantity: 150,
  L1RemainingQty: pending[0],
  L2RemainingQty: pending[1],
  ...given,
});

// Pending 0 and 150 means that one contract is filled and the other untouched, which still counts
// as traded in part. In the last case the order number agrees but a token doesn't, so the row is
// passed over and the order stays as it was.
it.each([
  ['executed', 'executed', false, booked(7, [0, 0])],
  ['half-filled', 'traded', true, booked(5, [75, 75])],
  ['half-filled in one contract only', 'traded', true, booked(5, [0, 150])],
  ['cancelled when half of it had traded', 'cancelled', true, booked(6, [75, 75])],
  ['that of another device', 'sending', false, booked(7, [0, 0], { nL2TokenNumber: 503 })],
])(
  'finds an order in its book when news do not name it: %s',
  async (_case, outcome, hasTradedInPart, row) => {
    const reply = JSON.stringify({ Table: [row], Table1: [{ TotalPages: 1 }] });
    session.services.answer('GetMultiOrderBookEmberonApp', reply as never);
    // It carries no order number, so only the book can tell what became of the order.
    const news = Object.assign(new fn_OnlineResponse(), {
      MsgCode: constants.C_S_MSGCODES_MULTILEGORDER_RESPONSE,
    });
    Global.pubsub.publish('OLRES', news);
    await eventually(() => expect(session.services.sent('GetMultiOrderBookEmberonApp')).toHaveLength(1));
    expect(session.services.sent('GetMultiOrderBookEmberonApp')[0]).toContain('|513=5|');
    // That the request went out doesn't mean its reply has been read. Waiting for a change of
    // outcome wouldn't do either, as one case expects none.
    await settled(50);
    expect(lastOrder.order).toMatchObject({ outcome, hasTradedInPart });
  },
);

it('an order that the gateway has refused is told as that', async () => {
  const text = '63=FT3.0|64=323|19=Limit exceeded|22=1|10=41|471=5';
  const { QCParser } = new fn_WCFComm();
  Global.pubsub.publish('OLRES', QCParser.ProcessMultiLegAck(text)!);
  await settled(10);
  expect(lastOrder.order).toMatchObject({ outcome: 'refused', refusal: 'Limit exceeded' });
});

// For several contracts, either word is enough: the first marks the change as told by its
// RequestType, the second is let through by its MsgCode.
it.each([
  ['acknowledged', { RequestType: constants.C_V_ORDER_REQUEST_MODIFY }],
  ['answered', { MsgCode: constants.C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST }],
])('news of a spread tells of its change only once that is %s', async (_how, word) => {
  const change = new fn_MultiLegOrderRequest();
  followOrder(Object.assign(change, { ClientOrderNumber: 41, IsSpread: true, ModifyFlag: true }), []);
  const hear = async (message: Partial<fn_OnlineResponse>) => {
    const news = { ClientOrderNumber: '41', ...message };
    Global.pubsub.publish('OLRES', Object.assign(new fn_OnlineResponse(), news));
    await settled(10);
    return lastOrder.order?.outcome;
  };
  const stands = { SubMsgCategory: constants.C_S_ORDERSTATUS_PENDING };
  // The same message is heard twice. Before the change is confirmed it may describe the order as
  // it stood, so it must alter nothing.
  expect(await hear(stands)).toBe('sending');
  await hear(word);
  expect(await hear(stands)).toBe('open');
});

it('news of a spread that was changed twice tells of neither change until one is settled', async () => {
  // Registers a change as awaiting its answer without following it, so that two can be under way
  // for order 41 at once.
  const change = (price: number) => {
    const request = new fn_MultiLegOrderRequest();
    Object.assign(request, { ClientOrderNumber: 41, IsSpread: true, ModifyFlag: true });
    request.Leg1.Price = price;
    awaitAnswer(givenOrder(request));
    return request;
  };
  const first = change(100);
  followOrder(change(101), []);
  const hear = async (message: Partial<fn_OnlineResponse>) => {
    const news = Object.assign(new fn_OnlineResponse(), { ClientOrderNumber: '41', ...message });
    // The record of given orders hears the message before those who follow the order.
    hearOf(news);
    Global.pubsub.publish('OLRES', news);
    await settled(10);
    return lastOrder.order?.outcome;
  };
  const passedOn = {
    MsgCode: constants.C_V_MSGCODES_ORDER_ACKNOWLEDGEMENT,
    RequestType: constants.C_V_ORDER_REQUEST_MODIFY,
  };
  const stands = {
    MsgCode: constants.C_S_MSGCODES_MULTILEGORDER_RESPONSE,
    SubMsgCategory: constants.C_S_ORDERSTATUS_PENDING,
  };
  // The elements are awaited from left to right, so the confirmation is heard before the pending
  // news.
  expect([await hear(passedOn), await hear(stands)]).toEqual(['sending', 'sending']);
  // With the first change answered, only the followed one is left for the same two messages to be
  // about.
  answered(givenFor(first)!, { ResponseStatus: true, ResponseString: '64=121|5022=Gateway Error:No' });
  expect([await hear(passedOn), await hear(stands)]).toEqual(['sent', 'open']);
});

// The price in the book is in units of L1DecLoc: 12,000 / 100 is the 120.00 that was asked, while
// 10,000 gives 100. A pending 75 differs from the 150 asked. Either difference means that the row
// doesn't show the change yet.
it.each([
  ['as it was changed', 'open', {}],
  ['with another price', 'sending', { nPriceDiff: 10_000 }],
  ['with another quantity', 'sending', { L1RemainingQty: 75 }],
])('a spread that its book has %s is told as "%s"', async (_how, outcome, given) => {
  const spread = { nLegIndicator: 4, nPriceDiff: 12_000, L1DecLoc: 100, Validity: 1 };
  const row = booked(5, [150, 150], { ...spread, ...given });
  const reply = JSON.stringify({ Table: [row], Table1: [{ TotalPages: 1 }] });
  session.services.answer('GetMultiOrderBookEmberonApp', reply as never);
  const change = new fn_MultiLegOrderRequest();
  const terms = { ClientOrderNumber: 41, IsSpread: true, ModifyFlag: true, Validity: 1 } as const;
  Object.assign(change, terms, { MarketSegmentId: 2 });
  Object.assign(change.Leg1, { TokenNo: '501', OrderSide: 'BUY', Price: '120.00', Qty: 150 });
  Object.assign(change.Leg2, { TokenNo: '502', OrderSide: 'SELL' });
  followOrder(change, []);
  Global.pubsub.publish('AccountChanged', 'news');
  await eventually(() => expect(session.services.sent('GetMultiOrderBookEmberonApp')).toHaveLength(1));
  // 'sending' is also the outcome at the start, so without this pause two of the cases would pass
  // before the reply was read.
  await settled(50);
  expect(lastOrder.order?.outcome).toBe(outcome);
});
