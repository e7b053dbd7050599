/*
 * Feeds news to the order that was sent last and checks what becomes of its outcome and what the
 * client is told. The news comes as messages on OLRES, as replies to a sent request, as raw texts
 * through dispatch, or as rows of the order book, which is read after AccountChanged or after some
 * time. An order has to be followed before its news arrives, and lastOrder is shared, so a new one
 * is followed before a test. While lastOrder.isOnShow holds, the result screen tells a refusal;
 * otherwise an alert does.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { fn_WCFComm } from '@/channel/fn_WCFComm';
import { awaitAnswer, givenFor, givenOrder, isBeingOrdered, tellFailure } from '@/channel/givenOrders';
import { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import { dispatch } from '@/channel/socket/dispatch';
import * as constants from '@/core/constants';
import { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { watchOrders } from '@/orders/orderNews';
import type { WebServiceResponse } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { orderRow, startWithClient } from '@/testing/bookReplies';
import { eventually, type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import type { OrderOutcome } from './orderState';
import { hintOf, tradedText } from './resultTexts';
import { followOrder, lastOrder } from './sentOrder';
import { arriveAtResult, goToResult } from './wayToResult';

/**
 * News is matched to an order by more than its number: side, segment and token count too. Messages
 * carry the number and the token as texts, '41' and '2001', where the request has them as numbers.
 */
const bought = {
  ClientOrderNumber: 41,
  OrderSide: 'BUY',
  Symbol: 'ASTERA',
  Qty: 5,
  MarketSegID: 1,
  TokenNo: 2001,
};
/**
 * What is given wins over the common fields, so a test names just what differs, such as a flag or
 * another number.
 */
const orderOf = (given: Partial<fn_OrderEntryRequest> = {}) =>
  Object.assign(new fn_OrderEntryRequest(), bought, given);

/**
 * Set anew before a test. Tests that start services of their own don't use this one's answers any
 * more.
 */
let services: FakeServices;

beforeEach(() => {
  services = startWithFakeServices();
  // From here the order is "sending", which is also what remains when news turns out to be about
  // another one.
  followOrder(orderOf(), [{ side: 'BUY', scrip: 'ASTERA', exchange: 'NSE', quantity: '5', price: '' }]);
});

type Step = [about: string, code: string, status: string];

/**
 * The broker's first word on a request. Without a status it says no more than that the request has
 * arrived, which makes the order "sent".
 */
const answer: Step = ['41', constants.C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST, ''];
const update = (status: string, about = '41'): Step => [
  about,
  constants.C_V_MSGCODES_ORDER_ACKNOWLEDGEMENT,
  status,
];
const trade: Step = ['41', constants.C_V_MSGCODES_TRADE_RESPONSE, ''];

// Messages may come in another order than the events, so an outcome must not fall back: a late
// answer leaves "queued" alone, and after "executed" neither a pending update nor the answer
// counts. "unknown" is not final, as a later execution replaces it. An update about number 40
// leaves order 41 "sending".
it.each<[string, Step[]]>([
  ['sent', [answer]],
  ['open', [answer, update(constants.C_S_ORDERSTATUS_PENDING)]],
  ['queued', [update(constants.C_S_ORDERSTATUS_AMOSUBMITTED), answer]],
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
    // Each message is worked off before the next is published, since their order is what the cases
    // are about.
    await settled(10);
  }
  expect(lastOrder.order?.outcome).toBe(outcome);
});

// The second trade is told twice and has the same number, so it counts once: 3 at 420.60 and 1 at
// 421.00 make 1682.80, which is 420.70 for each of 4. Counted twice it would give 5 shares.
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

// Order numbers are not unique across devices. The first update differs in its token and the
// second in its side; either is enough to leave the order "sending". The last one agrees in both
// and is taken.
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
  watchOrders();
  const refusal = { ClientOrderNumber: '41', MsgCode: answer[1], MsgData: 'Gateway Error:Margin shortfall' };
  // The same refusal is heard twice, so that nothing but isOnShow differs between the two times.
  const hear = async () => {
    Global.pubsub.publish('OLRES', Object.assign(new fn_OnlineResponse(), refusal));
    await settled();
  };
  await hear();
  expect([lastOrder.order?.outcome, alert.mock.calls.length]).toEqual(['refused', 0]);
  lastOrder.isOnShow = false;
  await hear();
  // The prefix "Gateway Error:" marks a refusal in the message and is left out of what the client
  // reads.
  expect(alert.mock.calls.map(([, text]) => text)).toEqual(['Your request was refused: Margin shortfall']);
});

// A reply that says no is not yet a refusal: without the "Gateway Error:" mark the order may have
// arrived all the same, so its outcome is "unknown" and the broker's words are kept. An order must
// not be shown as refused while it may still trade. An empty reply and one in words that say
// neither are in doubt too.
it.each<[string, WebServiceResponse, OrderOutcome, string]>([
  ['a no in plain words', { ResponseStatus: false, ResponseString: 'Blocked' }, 'unknown', '“Blocked”'],
  [
    'a no beside its message',
    { ResponseStatus: false, ResponseString: '64=121|5022=Not enough margin' },
    'unknown',
    '“Not enough margin”. Your order may have arrived all the same',
  ],
  [
    'a no to an order for several contracts',
    { ResponseStatus: false, ResponseString: '64=321|5022=Not enough margin' },
    'unknown',
    '“Not enough margin”',
  ],
  [
    'a no that names its reason as messages do',
    { ResponseStatus: false, ResponseString: '64=121|5022=Gateway Error:Blocked' },
    'refused',
    'Blocked',
  ],
  ['a message without a status', { ResponseString: '64=121|5022=Submitted' }, 'sent', 'Submitted'],
  ['nothing', { ResponseStatus: true, ResponseString: '' }, 'unknown', 'The broker did not answer'],
  ['words that say neither', { ResponseStatus: true, ResponseString: 'Thank you' }, 'unknown', '“Thank you”'],
])('an order that is answered with %s does not stay on its way', async (_name, reply, outcome, text) => {
  startWithFakeServices().answer('ProcessCommRequest', reply);
  Global.User.QCToken = 'token';
  const request = Object.assign(new fn_OrderEntryRequest(), { ClientOrderNumber: 42, OrderSide: 'BUY' });
  followOrder(request, []);
  // The given order goes along with the text, so the reply can be put down to this request.
  new fn_WCFComm().SendMessage('64=121', givenOrder(request));
  await eventually(() => expect(lastOrder.order?.outcome).toBe(outcome));
  // The words may end up among the messages or as the cause of the failure, depending on the
  // outcome, so both are searched.
  expect([...lastOrder.order!.messages, lastOrder.order!.failure].join()).toContain(text);
});

/** Sends orders as the result screen follows them, the last one at the end; the broker answers when the test says. */
function sendAll(...orders: fn_OrderEntryRequest[]) {
  // Holds the open replies in the order of sending, so a test can answer a later request before an
  // earlier one, or leave one without an answer.
  const waiting: ((reply: WebServiceResponse) => void)[] = [];
  services.answer('ProcessCommRequest', () => new Promise((reply) => waiting.push(reply)));
  Global.User.QCToken = 'token';
  const alert = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
  watchOrders();
  const channel = new fn_WCFComm();
  orders.forEach((order, index) => {
    // Each order is followed just before it is sent, so the last in the list is the one that
    // lastOrder holds at the end.
    followOrder(order, []);
    channel.SendMessage(`64=121|10=${index}`, givenOrder(order));
  });
  return {
    told: () => alert.mock.calls.map(([, text]) => text),
    answer: async (index: number, text: string) => {
      // The requests reach the service some time after SendMessage. Until all of them have, an
      // index might not have its reply yet.
      await eventually(() => expect(waiting).toHaveLength(orders.length));
      waiting[index]!({ ResponseStatus: true, ResponseString: `64=121|5022=${text}` });
      await settled();
    },
  };
}

// The cancellation has the same number, 41, as the change that follows it, so the number alone
// can't tell them apart. The reply has to be tied to the request it answers.
it.each<[string, Partial<fn_OrderEntryRequest>]>([
  ['the order before it', { ClientOrderNumber: 40, Symbol: 'CALDERA' }],
  ['a cancellation of the same order', { CancelFlag: true, Symbol: 'CALDERA' }],
])('the late refusal of %s is told as that, and not taken for its own', async (_name, given) => {
  const { answer, told } = sendAll(orderOf(given), orderOf({ ModifyFlag: true }));
  await answer(0, 'Gateway Error:Margin shortfall');
  expect(lastOrder.order?.outcome).toBe('sending');
  // The alert names the order it is about, as the result screen shows another one by then. CALDERA
  // stands only in the earlier request, which proves that the right one was named.
  expect(told()).toEqual([expect.stringMatching(/Margin shortfall\n.*BUY 5 CALDERA/)]);
  // The change still gets its own answer afterwards, and that adds no alert.
  await answer(1, 'Submitted');
  expect([lastOrder.order?.outcome, told().length]).toEqual(['sent', 1]);
});

it('a refusal that comes as an update after the result was closed is told once', async () => {
  const { answer, told } = sendAll(orderOf());
  const { QCParser } = new fn_WCFComm();
  const hear = async (text: string) => {
    // Goes in as raw text, so the parser is tested along with what follows from the message.
    dispatch(text, { QCParser } as never);
    await settled();
  };
  await answer(0, 'Submitted');
  lastOrder.isOnShow = false;
  const refused = '63=FT3.0|64=122|66=0|1=1|7=2001|10=41|11=1|12=5|20=10|23=1|19=Margin shortfall';
  // With token 2002 the update is about another scrip, though its order number is the same, so
  // nothing is told.
  await hear(refused.replace('7=2001', '7=2002'));
  expect(told()).toEqual([]);
  await hear(refused);
  // A second message brings the same reason for the same order. It has another code, yet the
  // client must not read the refusal twice.
  await hear('63=FT3.0|64=123|66=0|10=41|22=1|19=Margin shortfall');
  expect(told()).toEqual([expect.stringContaining('refused: Margin shortfall')]);
});

// A refusal without an order number can't be pinned on an order for certain, so it never makes one
// "refused"; at most its outcome becomes "unknown", with the broker's words beside it. With two
// new orders waiting it could be about either, and both are left alone. A change that waits beside
// a new order doesn't stand in the way.
it.each<[string, Partial<fn_OrderEntryRequest>[], OrderOutcome]>([
  ['leaves open the one that alone waits for news', [{}], 'unknown'],
  ['leaves open the one that it may be about', [{ ModifyFlag: true }, { ClientOrderNumber: 42 }], 'unknown'],
  ['is nothing for two that wait', [{}, { ClientOrderNumber: 42 }], 'sent'],
])('a refusal of the gateway that names no order %s', async (_what, given, outcome) => {
  // Orders of the tests before don't wait any more.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + (lastHour += 3600_000) });
  const { answer, told } = sendAll(...given.map(orderOf));
  for (const index of given.keys()) await answer(index, 'Submitted');
  const refused = '63=FT3.0|64=123|19=Limit exceeded|22=1|28=1201';
  // The refusal comes once without a time and once with one. Neither may lead to an alert or to
  // another outcome.
  for (const time of ['', '|66=12-Mar-2026 101500']) {
    dispatch(refused + time, { QCParser: new fn_WCFComm().QCParser } as never);
    await settled();
  }
  const { order } = lastOrder;
  expect([order!.outcome, told()]).toEqual([outcome, []]);
  // In doubt the hint repeats what the broker said; an order left alone still waits for the
  // exchange.
  expect(hintOf(order!)).toContain(outcome === 'unknown' ? 'The broker said “Limit exceeded”' : 'Waiting');
  vi.useRealTimers();
});
/**
 * Moves the clock on by a further hour for each case: one hour ahead in the first, two in the
 * second, three in the third. It may stand below its use because the tests run after the whole
 * module has been read.
 */
let lastHour = 0;

/**
 * News that something has changed in the account. It makes the order book be read soon, without
 * waiting for the next reading by time.
 */
const accountChanged = () => Global.pubsub.publish('AccountChanged', 'news');

/**
 * Is about order 41 unless the message names another, as its own fields are put in last.
 */
const hear = (message: Partial<fn_OnlineResponse>) =>
  Global.pubsub.publish(
    'OLRES',
    Object.assign(new fn_OnlineResponse(), { ClientOrderNumber: '41' }, message),
  );

describe('an order whose messages were lost', () => {
  // Position 6 holds the quantity of the order and 9 what is still open; 2001 and 41 are the token
  // and the number by which the row is recognised.
  const ownRow = (given = {}) => orderRow({ 6: 5, 9: 0, ...given }, { 13: 2001, 23: 41 });
  const bookHas = (row: string) =>
    services.answer('GetOrderBookEmberonApp', { ResponseStatus: true, ResponseString: row });
  // The book is read after pauses of some seconds, so the tests move the clock instead of waiting.
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  // The book shows the refusal first and the broker's message follows later. Both speak of one
  // request, so a single alert may come of them.
  it('is told as refused where the client is by then, once', async () => {
    const told = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
    const request = orderOf();
    awaitAnswer(givenOrder(request));
    followOrder(request, []);
    lastOrder.isOnShow = false;
    bookHas(ownRow({ 8: 'OMS REJECT', 15: 'Margin shortfall' }));
    accountChanged();
    await vi.advanceTimersByTimeAsync(10_000);
    watchOrders();
    hear({ MsgCode: '122', Refusal: 'Margin shortfall', Given: givenFor(request) });
    await vi.advanceTimersByTimeAsync(10);
    expect(told.mock.calls.map(([, text]) => text)).toEqual([
      'Your request was refused: Margin shortfall\n(order: BUY 5 ASTERA)',
    ]);
  });

  // An unanswered order counts as being ordered, since it may yet trade. Once the book shows it,
  // that ends, because the book accounts for it from then on. A book without it proves nothing:
  // the order may still turn up.
  it.each([
    ['has it', true],
    ['lacks it', false],
  ])('may not trade unseen any longer once the order book %s: %s', async (_what, isThere) => {
    vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
    const given = givenOrder(orderOf({ ProductType: 'D' }));
    awaitAnswer(given);
    followOrder(given.request!, []);
    tellFailure(given, 'unanswered');
    bookHas(isThere ? ownRow({ 8: 'PENDING', 9: 5 }) : '');
    accountChanged();
    await vi.advanceTimersByTimeAsync(10_000);
    expect(isBeingOrdered({ MktSegId: 1, Token: '2001' }, 'BUY', 'D')).toBe(!isThere);
  });

  // No news is published here: the passing of time alone has to bring about the reading. Order 41
  // is still looked after when 42 has taken its place, and its refusal must not be put down to 42,
  // which stays "sending".
  it('is told as refused also when another one has been sent since', async () => {
    const told = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
    followOrder(orderOf(), []);
    followOrder(orderOf({ ClientOrderNumber: 42 }), []);
    bookHas(ownRow({ 8: 'OMS REJECT', 15: 'Margin shortfall' }));
    await vi.advanceTimersByTimeAsync(30_000);
    expect(told.mock.calls.map(([, text]) => text)).toEqual(['Your request was refused: Margin shortfall']);
    expect(lastOrder.order?.outcome).toBe('sending');
  });

  // One trade of 3 was told. With 2 of 5 open in the book 3 have traded, which agrees, so the
  // price is named. With 1 open it is 4, and when executed all 5: the price of the missing trades
  // isn't known, so no average is given.
  it.each<[OrderOutcome, object, string]>([
    ['traded', { 9: 2 }, '3 at 420.60'],
    ['traded', { 9: 1 }, ''],
    ['executed', { 8: 'EXECUTED' }, ''],
  ])('is %s, and names no price for less than has traded: %o', async (outcome, row, text) => {
    hear({ MsgCode: '124', MsgData: 'Trade No 1', Trade: { quantity: 3, price: '420.60' } });
    bookHas(ownRow(row));
    accountChanged();
    await vi.advanceTimersByTimeAsync(1_000);
    expect([lastOrder.order?.outcome, tradedText(lastOrder.order!)]).toEqual([outcome, text]);
  });
});

// News may come between the call that opens the result screen and its arrival. It is held back
// until then: the screen tells it if it arrives, and otherwise an alert does after a while, so
// that it is not lost.
it.each([
  ['by the result screen', true, 0],
  ['where the client is, if that does not open', false, 1],
])('what comes before the result screen is there is told %s', async (_where, opens, alerts) => {
  vi.useFakeTimers();
  const told = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
  // Going there is only noted, so the screen counts as open just when the test calls
  // arriveAtResult.
  ViewGlobal.State = { ...ViewGlobal.State, go: vi.fn() };
  watchOrders();
  goToResult('Main.OrderResult');
  hear({ MsgCode: answer[1], MsgData: 'Gateway Error:Margin shortfall' });
  await vi.advanceTimersByTimeAsync(1_000);
  expect(ViewGlobal.State.go).toHaveBeenCalledWith('Main.OrderResult');
  if (opens) arriveAtResult();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(told).toHaveBeenCalledTimes(alerts);
  vi.useRealTimers();
});

describe('of what has become of a change', () => {
  // The terms of the order as it stood. The change repeats them, so in each case the fields that
  // are given are the ones that it alters.
  const before = { quantity: 60, price: 410.5, trigger: 0 };
  const change = { ModifyFlag: true, GatewayOrderNo: 'G1', Price: '410.50', Qty: '60', TriggerPrice: '' };
  const send = (given: Partial<fn_OrderEntryRequest>) =>
    followOrder(orderOf({ ...change, ...given }), [], before);
  // Starts a client with services of its own, so it has to come before the change is sent. Rows
  // are joined by "$", as the book separates its records.
  const bookHas = (...rows: string[]) =>
    startWithClient().services.answer('GetOrderBookEmberonApp', {
      ResponseStatus: true,
      ResponseString: rows.join('$'),
    });
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  const limit412 = { Price: '412' };
  // A change counts as done when the book shows its new terms. From 60 to 80 shares, 70 will do,
  // as some may have traded meanwhile; 60 shows no change, and 90 is more than was asked for. A
  // reduction to 40 needs the total itself to be 40, since less left open may come from trades
  // alone. Of two new prices both have to be there. A refused order, another order number and an
  // unchanged row prove nothing.
  it.each<[OrderOutcome, string, Partial<fn_OrderEntryRequest>, string[]]>([
    ['open', 'a new price', { ...limit412, Qty: '80' }, [orderRow({}, { 9: 80, 11: '412.00' })]],
    ['open', 'it, and less than was asked for', { ...limit412, Qty: '80' }, [orderRow({}, { 11: '412.00' })]],
    ['open', 'a new quantity', { Qty: '80' }, [orderRow({}, { 9: 70 })]],
    ['executed', 'a new price and has traded', limit412, [orderRow({ 8: 'EXECUTED' }, { 11: '412.00' })]],
    [
      'open',
      'it behind a damaged record',
      limit412,
      [orderRow({ 34: 'B,NSE' }), orderRow({}, { 11: '412.00' })],
    ],
    [
      'unknown',
      'only one of two new prices',
      { ...limit412, TriggerPrice: '411' },
      [orderRow({}, { 11: '412.00' })],
    ],
    ['unknown', 'as little as before', { Qty: '80' }, [orderRow()]],
    ['unknown', 'more than was asked for', { Qty: '80' }, [orderRow({}, { 9: 90 })]],
    ['open', 'less in all', { Qty: '40' }, [orderRow({ 6: 40, 9: 40 }, { 9: 40 })]],
    ['unknown', 'less than was asked for', { Qty: '40' }, [orderRow({ 6: 30, 9: 30 }, { 9: 30 })]],
    ['unknown', 'less, as after trades', { Qty: '40' }, [orderRow({}, { 9: 40 })]],
    ['unknown', 'a refused order', limit412, [orderRow({ 8: 'OMS REJECT' }, { 11: '412.00' })]],
    ['unknown', 'terms that it has left alone', { DiscQty: 10 }, [orderRow()]],
    ['unknown', 'another order', limit412, [orderRow({}, { 11: '412.00', 22: 'G2' })]],
  ])('"%s" is known when the order book shows %s', async (outcome, _name, given, rows) => {
    bookHas(...rows);
    send(given);
    accountChanged();
    await vi.advanceTimersByTimeAsync(1_000);
    // A book that doesn't prove the change leaves it "sending" at first, as the broker's answer is
    // still to come. Only after that answer and further readings does it become "unknown".
    expect(lastOrder.order?.outcome).toBe(outcome === 'unknown' ? 'sending' : outcome);
    // "Submitted" must not take an outcome that the book has proved back to "sent".
    hear({ MsgCode: answer[1], MsgData: 'Submitted' });
    await vi.advanceTimersByTimeAsync(5_000);
    expect(lastOrder.order?.outcome).toBe(outcome);
  });

  const { C_S_ORDERSTATUS_PENDING: pending, C_S_ORDERSTATUS_EXECUTED: executed } = constants;
  // News about the order itself and news about a change to it differ in RequestType, 1 and 2. News
  // of a change brings the terms that now hold; passedOn has none to compare.
  const ofOrder = { MsgCode: '122', RequestType: '1' };
  const ofChange = { MsgCode: '122', RequestType: '2', Terms: before };
  const passedOn = { ...ofChange, MsgCode: '123', Terms: undefined };
  // Most news of an order says nothing about whether this change was done: a trigger, a trade or
  // an execution would have come without it. News of a change counts if its terms agree: 410.5
  // does not prove a new price of 412, while 80 shares prove a change to 80. With OrderType 2 the
  // price of 450 isn't compared. DiscQty isn't among the terms, so there the news of a finished
  // change is enough, but not that of one passed on.
  it.each<[string, OrderOutcome, Partial<fn_OrderEntryRequest>, Partial<fn_OnlineResponse>]>([
    ['its order is triggered', 'sent', limit412, { ...ofOrder, MsgCode: '150', SubMsgCategory: pending }],
    ['a part of it trades', 'sent', limit412, { MsgCode: '124' }],
    ['it is executed', 'sent', limit412, { ...ofOrder, SubMsgCategory: executed }],
    ['another change is done', 'sent', limit412, { ...ofChange, SubMsgCategory: pending }],
    ['a change was passed on', 'sent', { DiscQty: 10 }, { ...passedOn, SubMsgCategory: pending }],
    ['a change is done', 'open', { OrderType: 2, Price: '450' }, { ...ofChange, SubMsgCategory: pending }],
    [
      'a change is done',
      'open',
      { Qty: '80' },
      { ...ofChange, SubMsgCategory: pending, Terms: { ...before, quantity: 80 } },
    ],
    ['a change is done', 'open', { DiscQty: 10 }, { ...ofChange, SubMsgCategory: pending }],
    ['its order is triggered', 'sent', { DiscQty: 10 }, { ...ofOrder, SubMsgCategory: pending }],
    ['it is refused', 'refused', limit412, { ...ofChange, Refusal: 'Margin', SubMsgCategory: '11' }],
  ])('news that %s leaves it "%s" when it is about %o', async (_news, outcome, given, news) => {
    // The row still has the old terms, so the outcome can come from the news alone.
    bookHas(orderRow());
    send(given);
    hear({ MsgCode: answer[1], MsgData: 'Submitted' });
    hear(news);
    await vi.advanceTimersByTimeAsync(100);
    expect(lastOrder.order?.outcome).toBe(outcome);
  });

  // The book has only G2, so it can say nothing about G1. News with the new price of 412 settles
  // it, and the reading that follows must not put it in doubt again.
  it('the word of the broker counts when the order is not among those of today', async () => {
    bookHas(orderRow({}, { 22: 'G2' }));
    send(limit412);
    hear({ ...ofChange, SubMsgCategory: pending, Terms: { ...before, price: 412 } });
    accountChanged();
    await vi.advanceTimersByTimeAsync(1_000);
    expect(lastOrder.order?.outcome).toBe('open');
  });

  it('the book is read on until the order is found, among the open ones first', async () => {
    const { services } = startWithClient();
    services.answer('GetOrderBookEmberonApp', (text) => {
      // There is one record to a page, and 681 is the number of the page. The order is on the
      // third page of the second list, the one asked for with 683=0.
      const isThere = text.includes('681=3') && text.endsWith('683=0');
      const ResponseString = isThere ? orderRow({}, { 11: '412.00' }) : orderRow({}, { 22: 'G2' });
      return { ResponseStatus: true, ResponseString, TotalRecords: text.endsWith('683=1') ? '2' : '4' };
    });
    send(limit412);
    accountChanged();
    await vi.advanceTimersByTimeAsync(1_000);
    expect(lastOrder.order?.outcome).toBe('open');
    // Two pages of the open orders and three of the whole list make five. The fourth page of that
    // list is not asked for once the order is found.
    expect(services.sent('GetOrderBookEmberonApp')).toHaveLength(5);
  });

  // The change is never proved, and half a minute leaves time for several readings. Their common
  // result is one alert, not one for each.
  it('what the book leaves open is told once where the client is', async () => {
    bookHas(orderRow());
    const told = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
    send(limit412);
    hear({ MsgCode: answer[1], MsgData: 'Submitted' });
    lastOrder.isOnShow = false;
    await vi.advanceTimersByTimeAsync(30_000);
    expect(told.mock.calls.map(([, text]) => text)).toEqual([
      expect.stringContaining('does not show your change'),
    ]);
  });

  // The reading starts, the result is closed, and the broker's denial is told as an alert. What
  // the book leaves open is the same doubt, so it must not lead to a second alert.
  it('what was told while the book was read is not told again by what it leaves open', async () => {
    const { services } = startWithClient();
    services.answer('GetOrderBookEmberonApp', async () => {
      await new Promise((resolve) => setTimeout(resolve, 1_000));
      return { ResponseStatus: true, ResponseString: orderRow() };
    });
    const told = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
    send(limit412);
    lastOrder.isOnShow = false;
    accountChanged();
    await vi.advanceTimersByTimeAsync(1_200);
    watchOrders();
    hear({ MsgCode: answer[1], SubMsgCategory: 'UNKNOWN', Denial: 'No', MsgData: 'The broker said “No”.' });
    await vi.advanceTimersByTimeAsync(30_000);
    expect(told.mock.calls.map(([, text]) => text)).toEqual(['The broker said “No”.']);
  });

  // With three records and one to a page, a full reading asks for pages 1, 2 and 3. News comes
  // every second but a page takes 1.5, so without a limit the readings would overlap, or start
  // over at page 1 before they reach the end.
  it('its book is read to the end, one reading at a time, and a few times once the result was left', async () => {
    const { services } = startWithClient();
    let [reading, most] = [0, 0];
    services.answer('GetOrderBookEmberonApp', async () => {
      // Counts the requests that are open at once and keeps the highest number. It has to stay at
      // 1.
      most = Math.max(most, ++reading);
      await new Promise((resolve) => setTimeout(resolve, 1_500));
      reading--;
      return { ResponseStatus: true, ResponseString: orderRow({}, { 22: 'G2' }), TotalRecords: '3' };
    });
    // Takes the digit after "681=", the number of the page, from the text of each request.
    const pages = () => services.sent('GetOrderBookEmberonApp').map((text) => text.split('681=')[1]![0]);
    const busyMinutes = async (minutes: number) => {
      for (let second = 0; second < minutes * 60; second++) {
        accountChanged();
        await vi.advanceTimersByTimeAsync(1_000);
      }
    };
    send(limit412);
    hear({ MsgCode: answer[1], MsgData: 'Submitted' });
    await busyMinutes(1);
    expect([most, pages().slice(0, 6).join('')]).toEqual([1, '123123']);
    lastOrder.isOnShow = false;
    // After the result was left the book may be read for up to a minute more. In the ten minutes
    // after that no page may be added, though the account news goes on.
    await busyMinutes(1);
    const soFar = pages().length;
    await busyMinutes(10);
    expect(pages()).toHaveLength(soFar);
  });
});
