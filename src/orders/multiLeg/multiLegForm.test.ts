/*
 * Drives the whole form against fake services: it opens an order, lets answers and prices arrive,
 * submits and confirms. What goes out is collected from the channel's topics, so the tests judge
 * the requests and not only the form's state. Several tests hold an answer back to see what
 * happens when it comes after the client has moved on.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { fn_WCFParser } from '@/channel/codecs/fn_WCFParser';
import type { fn_MultiTouchLineRequest } from '@/channel/records/fn_MultiTouchLineRequest';
import { fn_HashTable } from '@/core/fn_HashTable';
import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import type { ClientFacilityRecord } from '@/core/fn_User';
import { Global } from '@/core/Global';
import { eventually, settled } from '@/testing/fakeServices';
import { handOver, lastAlert, lastQuestion, startTrading } from '@/testing/orderForm';
import { collect, publishPart } from '@/testing/topics';
import { readScripRecord } from '@/trading/contracts/readScripRecord';
import { contractOf } from './contracts';
import { fn_MultiLegOEModel } from './fn_MultiLegOEModel';

let services: ReturnType<typeof startTrading>;
let requests: fn_MultiTouchLineRequest[];
let sent: { OEREQ: fn_OrderEntryRequest[]; MLOEREQ: fn_MultiLegOrderRequest[] };

beforeEach(() => {
  // Some tests expect a quantity that nobody typed, such as 75, and need this setting for it.
  services = startTrading({}, { EMBR_QTY_AUTOFILL: 'true' });
  requests = collect('MTLREQ');
  sent = { OEREQ: collect('OEREQ'), MLOEREQ: collect('MLOEREQ') };
});

/**
 * Only stands in for the screen; the tests tap by calling ConfirmOrder themselves.
 */
const screen = { OpenOrdConfirmModal: vi.fn(), closeOrdConfirmModal: vi.fn() };
const answerWith = (ResponseString: string) => ({ ResponseStatus: true, ResponseString });

/**
 * Laid out by the positions that readLeg expects: lot 75 at 2, tick 5 at 3, expiry at 7, locator
 * 100 at 8. The strike 0 and the type 'XX' make it a future.
 */
const leg = (token: number, expiry: string, kind = 'FUTIDX') =>
  [token, 'NIFTY', 75, 5, '', '', kind, expiry, 100, 0, 'XX', 0].join('|');

/**
 * Opens with a future unless the given fields replace its own; the keys are the field numbers of
 * the hand-over.
 */
function open(fields = {}, side: 'BUY' | 'SELL' = 'BUY') {
  const form = new fn_MultiLegOEModel(screen);
  form.PopulateOE(handOver(side, { 43: 'FUTIDX', 31: 'NIFTY', 33: '28JAN2099', 47: 75, 7: 501, ...fields }));
  return form;
}

/**
 * Publishes a price and waits until it has been taken in. Segment and token must both be those of
 * the contract that is meant.
 */
const price = async (Token: number, line: object, MktSegId = 2) => {
  const record = { Scrip: { MktSegId, Token: String(Token) }, PriceFormat: 2, LTP: '100.00', ...line };
  publishPart('MTLRES', record);
  await settled();
};

const contract = (token: number, given = {}) =>
  contractOf({
    segmentId: 2,
    token: String(token),
    instrument: 'OPTIDX',
    symbol: 'NIFTY',
    expiry: '28JAN2099',
    strike: '24600.00',
    optionType: 'CE',
    locator: 100,
    lot: 75,
    tick: 5,
    ...given,
  });

/**
 * With these terms a tick is 25 / 10000, or 0.0025. A price of 86.4250 is 864250 units, a multiple
 * of 25, so it passes the check.
 */
const currency = { segmentId: 38, instrument: 'FUTCUR', symbol: 'USDINR', locator: 10000, lot: 1, tick: 25 };

it('opens with a future and the one that follows it, each at the price at which it trades first', async () => {
  services.answer('GetScripForSecondLeg', answerWith(leg(502, '25FEB2099')));
  const form = open();
  await eventually(() => expect(form.legs[1]?.key.Token).toBe('502'));
  // A future has no strike, which goes out as 0, and no option type. The expiry is rewritten from
  // 28JAN2099, and the last field is closed as well.
  expect(services.sent('GetScripForSecondLeg')).toEqual([
    '5015=HTML5|1=2|31=NIFTY|29=FUTIDX|34=0|35=|33=2099-01-28|7=501|',
  ]);
  await price(501, { SellPrice: '101.25', BuyPrice: '101.20' });
  // The second price moves the ask to 102.00, but the price in the field stays at 101.25, where
  // the first one put it.
  await price(501, { SellPrice: '102.00', BuyPrice: '101.95' });
  expect(form.legs[0]).toMatchObject({ price: '101.25', ask: '102.00', quantity: 75, side: 'BUY' });
  // A change of side takes the newest price of the other side, here the bid of 101.95, not the
  // first one seen.
  form.OnOperationChange(form.legs[0]!, 'SELL');
  expect(form.legs[0]!.price).toBe('101.95');
  // What was held is released before anything is asked for.
  expect(requests.map(({ OperationType }) => OperationType)).toEqual([1, 2, 1]);
});

it('a late proposal never takes the place of a leg that was picked, and a refused pick changes nothing', async () => {
  // Replaced by the resolver once the request is made, so the test decides when the answer comes.
  let answer = (_reply: object) => {};
  services.answer('GetScripForSecondLeg', () => new Promise((resolve) => (answer = resolve)));
  const form = open();
  await eventually(() => expect(services.sent('GetScripForSecondLeg')).toHaveLength(1));
  // The pick is made while the proposal is still under way.
  expect(form.onScripSelectLeg(contract(700), 2)).toBe(true);
  answer(answerWith(leg(502, '25FEB2099')));
  await settled();
  const before = [...form.legs];
  // A fault put there by hand: if the refused pick cleared the faults, it would be gone.
  form.faults = [{ field: 'contract', text: 'kept' }];
  // 700 already stands in the second place, so it can't be the first leg too.
  expect(form.onScripSelectLeg(contract(700), 1)).toBe(false);
  expect([form.legs, form.faults.length]).toEqual([before, 1]);
  expect(lastAlert()).toBe('Scrip already selected, Kindly select another Scrip');
  expect(form.legs[1]!.key.Token).toBe('700');
});

/**
 * One contract with two expiries in field 33; field 468 marks it as a spread.
 */
const spreadOn = (exchange: string, kind: string) => ({
  200: exchange,
  43: kind,
  33: '28JAN2099-25FEB2099',
  7: 900,
  468: 1,
});

// The same sale in two forms. As a single order it carries the side of the spread, and the tokens
// of the legs travel in FIILimit and NRILimit. As a multi-leg order its first leg has the opposite
// side, BUY, and carries the price of the spread.
it.each([
  [
    'MCX',
    'FUTCOM',
    5,
    'OEREQ',
    { OrderSide: 'SELL', Qty: 1, FIILimit: '501', NRILimit: '502', Price: '-4.50' },
  ],
  [
    'NSE',
    'FUTIDX',
    2,
    'MLOEREQ',
    { IsSpread: true, Leg1: expect.objectContaining({ OrderSide: 'BUY', Price: '-4.50' }) },
  ],
])(
  'sends a spread on %s once, as its exchange takes it',
  async (exchange, kind, segment, topic, expected) => {
    const legs = [leg(501, '28JAN2099', kind), leg(502, '25FEB2099', kind)].join('#');
    services.answer('GetScripFromSpreadSymbol', answerWith(legs));
    const form = open(spreadOn(exchange, kind), 'SELL');
    // The spread is sold, so its near leg is bought and its far leg sold.
    await eventually(() => expect(form.legs.map((found) => found?.side)).toEqual(['BUY', 'SELL', undefined]));
    // A seller is offered the bid, here below zero. That is a sound price for a spread: -450 units
    // leave no remainder with a tick of 5.
    await price(900, { BuyPrice: '-4.50', SellPrice: '-4.00' }, segment);
    await form.SubmitOrder();
    form.ConfirmOrder();
    // The second tap must find the confirmation used up; the counts below allow one order in all.
    form.ConfirmOrder();
    await settled();
    expect(form.faults).toEqual([]);
    expect([sent.OEREQ.length, sent.MLOEREQ.length]).toEqual(topic === 'OEREQ' ? [1, 0] : [0, 1]);
    const [order] = [...sent.OEREQ, ...sent.MLOEREQ];
    expect(order).toMatchObject(expected);
  },
);

// What was typed carries over to the legs as the text '150'; an empty field leaves them at one
// lot, the number 75.
it.each([
  ['of which the client has said how many', '150', '150'],
  ['of which he has said nothing', '', 75],
])('the legs of a spread %s trade by themselves, however late they come', async (_case, typed, quantity) => {
  let answer = (_reply: object) => {};
  services.answer('GetScripFromSpreadSymbol', () => new Promise((resolve) => (answer = resolve)));
  const form = open(spreadOn('NSE', 'FUTIDX'), 'SELL');
  form.spread!.quantity = typed;
  await eventually(() => expect(services.sent('GetScripFromSpreadSymbol')).toHaveLength(1));
  // The client leaves the spread before its legs are known, so they arrive in a form that now
  // trades them one by one.
  form.onSlideMove(1);
  answer(answerWith([leg(501, '28JAN2099'), leg(502, '25FEB2099')].join('#')));
  await eventually(() => expect(form.legs[1]).toBeDefined());
  await price(502, { SellPrice: '101.25', BuyPrice: '101.20' });
  // As part of the sold spread this leg would be SELL. On its own it starts as BUY, and so it
  // takes the ask.
  expect(form.legs[1]).toMatchObject({ side: 'BUY', quantity, price: '101.25' });
  expect(form.legs[0]).toMatchObject({ side: 'BUY', quantity });
  // Prices are now wanted for the two legs and no longer for the spread, token 900.
  expect(requests.at(-1)!.ScripList.map(({ Token }) => Token)).toEqual(['501', '502']);
});

it('a look at another kind of order changes nothing of this one', async () => {
  services.answer('GetScripForSecondLeg', answerWith(leg(502, '25FEB2099')));
  const form = open();
  await eventually(() => expect(form.legs[1]).toBeDefined());
  form.OnOperationChange(form.legs[0]!, 'SELL');
  form.typePrice(form.legs[0]!, '411');
  // Looks at three legs and at the spread in turn, coming back to two legs each time.
  for (const other of [2, 0] as const) {
    form.onSlideMove(other);
    form.onSlideMove(1);
    // The typed price and the changed side survive, and the look at three legs leaves nothing in
    // the third place.
    expect(form.legs).toMatchObject([{ side: 'SELL', price: '411' }, { side: 'BUY' }, undefined]);
  }
});

// The sides of the legs within a spread follow from the spread, while legs that trade alone have
// sides of their own. Moving between the two must not mix them.
it('a spread and its legs each keep their sides while the client looks at the other', async () => {
  const legs = [leg(501, '28JAN2099'), leg(502, '25FEB2099')].join('#');
  services.answer('GetScripFromSpreadSymbol', answerWith(legs));
  const form = open(spreadOn('NSE', 'FUTIDX'), 'SELL');
  const sides = () => [form.spread, ...form.legs].map((line) => line?.side);
  await eventually(() => expect(sides()).toEqual(['SELL', 'BUY', 'SELL', undefined]));
  form.onSlideMove(1);
  // Alone, both legs start as BUY, although the far one was SELL within the spread.
  expect(sides()).toEqual(['SELL', 'BUY', 'BUY', undefined]);
  form.OnOperationChange(form.legs[0]!, 'SELL');
  form.onSlideMove(0);
  // The change to SELL was made for the leg on its own, so the near leg of the spread is BUY
  // again.
  expect(sides()).toEqual(['SELL', 'BUY', 'SELL', undefined]);
  form.onSlideMove(1);
  // That change was kept, and it returns together with the legs.
  expect(sides()).toEqual(['SELL', 'SELL', 'BUY', undefined]);
});

/** A contract as the look-up finds it. */
function found(token: number, optionType: string, strike: string) {
  // A strike makes it an option; without one it is a future.
  const kind = strike ? 'OPTIDX' : 'FUTIDX';
  // The fields of a look-up record. The twelve zeros fill positions 13 to 24, the spread mark
  // among them, so that the segment 2 lands at 25.
  const terms = [token, 'NIFTY', optionType, strike, '28JAN2099', 'XX', kind, 'Nifty', 75, 5, 100, '', 1];
  return readScripRecord([...terms, ...Array(12).fill('0'), 2, ''].join('|'))!;
}
const futures = [1, 2, 3].map((token) => found(token, 'XX', ''));

// Values of several legs are joined with '$', and a future leaves its option type empty, as in
// 'CE$$'. With futures only, the type field 35 is left out and 47 follows 34 directly. In the case
// of three legs the strike 24600.00 goes out in units, as 2460000.
it.each([
  ['three futures', futures, '|34=0$0$0|47='],
  ['an option and a future', [found(4, 'CE', '24600.00'), futures[0]!], '|35=CE$|34=0$0|'],
  [
    'an option and two futures',
    [found(4, 'CE', '24600.00'), ...futures.slice(1)],
    '|34=2460000$0$0|35=CE$$|',
  ],
])('names the options among picked contracts: %s', async (_case, picked, text) => {
  const form = new fn_MultiLegOEModel(screen);
  form.PopulateOE('');
  // The index of the form is one less than the number of legs.
  form.onSlideMove(picked.length === 3 ? 2 : 1);
  picked.forEach((scrip, index) => {
    form.onScripSelectLeg(scrip, (index + 1) as 1 | 2 | 3);
    // Nothing is published here, so each leg needs a typed price to pass the checks. 100 is 10000
    // units, a multiple of the tick of 5.
    form.typePrice(form.legs[index]!, '100');
  });
  await form.SubmitOrder();
  form.ConfirmOrder();
  await settled();
  expect(form.faults).toEqual([]);
  // The request is encoded as the channel would do it, because what matters is the text and not
  // the record.
  expect(new fn_WCFParser().CreateMultiLegOrderEntryRequest(sent.MLOEREQ![0]!)).toContain(text);
});

it('an order that was read on an earlier day is read again before it is sent', async () => {
  const form = new fn_MultiLegOEModel(screen);
  form.PopulateOE('');
  form.onSlideMove(1);
  for (const leg of [1, 2] as const) {
    // The leg numbers also serve as indexes, so tokens 2 and 3 are picked.
    form.onScripSelectLeg(futures[leg]!, leg);
    form.typePrice(form.legs[leg - 1]!, '100');
  }
  await form.SubmitOrder();
  const { HarnMgrDate } = Global.User;
  // Moves the clock of the session one day on, between reading and confirming.
  HarnMgrDate.setDate(HarnMgrDate.getDate() + 1);
  form.ConfirmOrder();
  await settled();
  expect([sent.MLOEREQ, lastAlert()]).toEqual([[], expect.stringContaining('A new day has begun')]);
  // Calls what the alert does when it is closed, which submits the order again. In an open market
  // SubmitOrder runs through without waiting, so the confirmation can be tapped on the next line.
  vi.mocked(Global.Popup.showAlert).mock.lastCall![2]!();
  form.ConfirmOrder();
  await settled();
  expect(sent.MLOEREQ).toHaveLength(1);
});

it('a contract that has expired leaves its place', async () => {
  const form = new fn_MultiLegOEModel(screen);
  form.PopulateOE('');
  for (const number of [1, 2] as const) {
    const expiry = number === 1 ? '28JAN2027' : '25FEB2099';
    form.onScripSelectLeg(contract(number, { expiry }), number);
    form.typePrice(form.legs[number - 1]!, '100');
  }
  // Five seconds into the day after 28JAN2027: the first contract has expired and the second has
  // not.
  Object.assign(Global.User, { HarnMgrDate: new Date(2027, 0, 29, 0, 0, 5), loggedInAt: Date.now() });
  await form.SubmitOrder();
  // The leg that is left keeps its place and doesn't move up to the first.
  expect(form.legs.map((leg) => leg?.key.Token)).toEqual([undefined, '2', undefined]);
  expect([form.canConfirm, form.errorOf('contract')]).toEqual([
    false,
    expect.stringContaining('has expired.'),
  ]);
});

it('a spread whose contracts are not known can not be sent, and asks for them again', async () => {
  // An empty answer makes legsOfSpread throw, which the form shows as a fault on the contract.
  services.answer('GetScripFromSpreadSymbol', answerWith(''));
  // The failure is expected here, so its log entry is kept out of the output.
  vi.spyOn(Global.LogManager, 'WriteLog').mockReturnValue();
  const form = open(spreadOn('MCX', 'FUTCOM'));
  await eventually(() => expect(form.errorOf('contract')).toContain('could not be loaded'));
  expect(form.legs).toEqual([undefined, undefined, undefined]);
  // Submitting makes the second request; the first came with the opening.
  await form.SubmitOrder();
  expect([form.canConfirm, services.sent('GetScripFromSpreadSymbol').length]).toEqual([false, 2]);
});

it('cancel on logout goes out when it is offered and chosen', async () => {
  // Starts over with segment 38 allowed, the one in which the currency contracts trade. The orders
  // are collected anew after it.
  startTrading({ ExchangeAllowedVal: '38', LoginAllowedVal: '38', OEProductString: '38:CARRYFORWARD' });
  sent.MLOEREQ = collect('MLOEREQ');
  const form = new fn_MultiLegOEModel(screen);
  form.PopulateOE('');
  for (const number of [1, 2] as const) {
    form.onScripSelectLeg(contract(number, { ...currency, strike: '', optionType: 'XX' }), number);
    form.typePrice(form.legs[number - 1]!, '86.4250');
  }
  // The same form sends twice, since each submit opens a confirmation of its own.
  for (const chosen of [false, true]) {
    form.SelCOL = chosen;
    await form.SubmitOrder();
    form.ConfirmOrder();
  }
  await settled();
  // COL is a number and not a flag: 1 without the choice, 2 with it.
  expect(sent.MLOEREQ.map(({ COL }) => COL)).toEqual([1, 2]);
});

it('asks nobody who may not place such orders, and before an order goes out in a closed market', async () => {
  services.answer('GetScripForSecondLeg', answerWith(leg(502, '25FEB2099')));
  const form = open();
  await eventually(() => expect(form.legs[1]).toBeDefined());
  form.legs.forEach((line) => line && form.typePrice(line, '100'));
  // Written in mixed case on purpose of the check: SubmitOrder compares the status in capitals.
  vi.spyOn(Global.ExchManager!, 'GetMktStatus').mockReturnValue('Close');
  // Not awaited yet: it stops at the question about the closed market, and the next line has to
  // answer that first.
  const submitted = form.SubmitOrder();
  lastQuestion().answer(false);
  await submitted;
  // The question was asked, and after a "no" there is nothing to confirm.
  expect([lastQuestion().text, form.canConfirm]).toEqual(['[ZQML247]', false]);
  // A facility record with nothing allowed. The refusal comes before the checks and before the
  // question about the market.
  const closed = { nBitValue: '0', nAllowedSegment: '0' } as ClientFacilityRecord;
  Global.User.ClientfacilityDic = new fn_HashTable({ 24: closed });
  await form.SubmitOrder();
  expect(lastAlert()).toBe('This facility is denied to you.Please contact Administrator.');
});
