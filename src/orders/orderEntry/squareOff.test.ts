/*
 * Tests how an order that closes a position is held to what is left of it, from the opening of the
 * form to the confirmation. The fake broker reports the position through hold, squareOff opens a
 * form on 100 shares, SubmitOrder reads the position again before the review, and ConfirmOrder
 * decides whether that reading is still fresh enough. The tests share the services, which are
 * renewed before each test, and a fake clock. Where a question is expected, the call stays
 * unawaited while the clock advances, because its promise waits for the client's answer.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { watchNews } from '@/channel/accountNews';
import { answered, awaitAnswer, givenConversion, givenOrder } from '@/channel/givenOrders';
import type { PosConvRequest } from '@/channel/records/PosConvRequest';
import { C_V_NETPOSITION_PAGENO } from '@/core/constants';
import { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { orderRow, positionRow } from '@/testing/bookReplies';
import { lastOrder } from '@/orders/sentOrder';
import { lastAlert, lastQuestion, openForm, startTrading } from '@/testing/orderForm';
import { collect, publishPart } from '@/testing/topics';
import type { OrderForm } from './form';

let services: ReturnType<typeof startTrading>;

/**
 * Lives outside the tests so that it grows from one to the next. The periods under test are 3 and
 * 30 seconds, so an hour in between puts earlier readings, trades and agreements out of their
 * reach.
 */
let now = Date.now();

beforeEach(() => {
  services = startTrading();
  // What the test before has heard of is long past.
  vi.useFakeTimers({ now: (now += 3600_000) });
});
afterEach(() => vi.useRealTimers());

/** What the broker says of the position from now on, in each of its two views. */
function hold(held: Record<'0' | '1', number | undefined> | 'not known'): void {
  // A view without the position gets an answer without rows, while a quantity of 0 still makes a
  // row. A closed position and an absent one are thus two different replies.
  const rows = (type: '0' | '1') =>
    held === 'not known' || held[type] === undefined ? '' : positionRow({ 1: held[type], 16: 11002 });
  // The request text tells which view is asked for. The function looks at `held` on each request,
  // and a later call of hold replaces it, so a test can change the position while the form is
  // open.
  services.answer('GetNetPositionEmberonApp', (text) =>
    held === 'not known'
      ? { ResponseStatus: false }
      : { ResponseStatus: true, ResponseString: rows(text.includes('|5023=1|') ? '1' : '0') },
  );
}
const today = (held: number) => ({ '0': held, '1': undefined });

/** The form of the order that closes a position of 100 shares. */
async function squareOff() {
  // The page number makes this an order from the net positions, and field 12 gives the 100 shares
  // that the form starts with, whatever hold has set.
  const { form, screen } = openForm('SELL', { 12: 100, 368: 'DELIVERY', 9999: C_V_NETPOSITION_PAGENO });
  // The form reads the position as it opens. These 10 ms let that reading end before a test
  // changes the broker's answer.
  await vi.advanceTimersByTimeAsync(10);
  // Stands in for the confirmation screen. As canConfirm is set here, a true value after
  // SubmitOrder also shows that the review was reached.
  screen.openModal.mockImplementation(() => (form.canConfirm = true));
  return { form, screen };
}

// At -20 more was sold than the 100 held, so the position has turned the other way round. That has
// to count as nothing left, just as 0 does.
it.each([
  ['all of it', 0],
  ['more than all of it', -20],
])('closes no position that is closed while the client reads: %s', async (_case, held) => {
  hold(today(100));
  const { form, screen } = await squareOff();
  await form.SubmitOrder();
  expect([form.canConfirm, lastAlert()]).toEqual([true, undefined]);
  hold(today(held));
  // The first round sets sOriginalQty to 0. The second finds 0 before and after, so lookAtPosition
  // does not tell the client again.
  for (let count = 0; count < 2; count++) {
    Global.pubsub.publish('AccountChanged', 'news');
    await vi.advanceTimersByTimeAsync(1_000);
  }
  expect(vi.mocked(Global.Popup.showAlert)).toHaveBeenCalledOnce();
  expect(lastAlert()).toContain('Nothing is left');
  expect(screen.closeModal).toHaveBeenCalled();
  // Behind that of the hold, the order would go out as it was.
  expect(screen.closeDPModal).toHaveBeenCalled();
  // The quantity stays at 100 because lookAtPosition lowers it only to a quantity above 0.
  expect([form.canConfirm, form.SelQty]).toEqual([false, 100]);
  form.DestroyView();
});

it('asks once whether to close what is left when a part was closed while the client read', async () => {
  const orders = collect('OEREQ');
  hold(today(100));
  const { form, screen } = await squareOff();
  form.SelDiscQty = 100;
  await form.SubmitOrder();
  hold(today(30));
  Global.pubsub.publish('AccountChanged', 'news');
  await vi.advanceTimersByTimeAsync(1_000);
  // The news lowers what is left to 30 but leaves the open confirmation alone. The client is asked
  // when he confirms, since the checked order still says 100.
  expect([form.canConfirm, lastAlert(), screen.closeModal.mock.calls.length]).toEqual([true, undefined, 0]);
  void form.ConfirmOrder();
  await vi.advanceTimersByTimeAsync(10);
  expect(lastQuestion().text).toBe('30 are left now. Close 30?');
  lastQuestion().answer(true);
  await vi.advanceTimersByTimeAsync(10);
  // The order disclosed all of its 100 shares. With 30 to sell it goes out with a disclosed
  // quantity of 0, not with the old 100.
  expect(orders).toMatchObject([{ Qty: 30, DiscQty: 0 }]);
  // After the "Yes", quantityToClose runs its loop once more with 30 as the agreed quantity.
  // Finding 30 left, it has nothing more to ask, so one question is all there is.
  expect([lastOrder.order?.lines[0]?.quantity, vi.mocked(Global.Popup.ask).mock.calls.length]).toEqual([
    '30',
    1,
  ]);
  form.DestroyView();
});

it('goes on while the position stands, in whichever view it does', async () => {
  // The position stands in the second view alone, so a reading that looked at the first would take
  // it for closed.
  hold({ '0': undefined, '1': 100 });
  const { form, screen } = await squareOff();
  await form.SubmitOrder();
  expect([screen.openModal.mock.calls.length, lastAlert()]).toEqual([1, undefined]);
  form.DestroyView();
});

it('closes what is left when the form opens, and at the review, though no news has come', async () => {
  hold(today(80));
  const { form, screen } = await squareOff();
  // The form was opened for 100 but the broker says 80. Before a review there is nothing to warn
  // of, so the quantity is lowered without an alert.
  expect([lastAlert(), form.SelQty]).toEqual([undefined, 80]);
  hold(today(0));
  await form.SubmitOrder();
  // Submitted twice on purpose: the second time sOriginalQty is 0 already, so lookAtPosition no
  // longer returns false, and the review must stay shut all the same.
  await form.SubmitOrder();
  expect(screen.openModal).not.toHaveBeenCalled();
  // The quantity is still 80, which fits into 90, so the same form can go on once the position is
  // there again.
  hold(today(90));
  await form.SubmitOrder();
  expect(screen.openModal).toHaveBeenCalledOnce();
  form.DestroyView();
});

it('finds the position also where its row names the product in other words than its scrip does', async () => {
  // Field 5 holds the product with blanks around it, while the form says "DELIVERY". Compared as
  // they stand, the two would differ and the position would seem to be gone.
  const ResponseString = positionRow({ 1: 100, 5: ' DELIVERY ', 16: 11002 });
  services.answer('GetNetPositionEmberonApp', { ResponseStatus: true, ResponseString });
  const { form, screen } = await squareOff();
  await form.SubmitOrder();
  expect([screen.openModal.mock.calls.length, lastAlert()]).toEqual([1, undefined]);
  form.DestroyView();
});

it.each(['DELIVERY', ' DELIVERY '])(
  'asks while another order that closes the position waits for the opening: of "%s"',
  async (product) => {
    hold(today(100));
    // A sale of the same share and product that the broker has accepted but not executed. The
    // position still shows 100, so the reading alone could not tell that it is spoken for.
    const waiting = orderRow({ 4: 'S', 8: 'AMO SUBMITTED', 11: product }, { 0: 'S', 13: 11002 });
    services.answer('GetOrderBookEmberonApp', { ResponseStatus: true, ResponseString: waiting });
    const { form } = await squareOff();
    vi.spyOn(Global.ExchManager!, 'GetMktStatus').mockReturnValue('AMO');
    void form.SubmitOrder();
    await vi.advanceTimersByTimeAsync(10);
    expect(lastQuestion().text).toContain('waits for the market to open');
    form.DestroyView();
  },
);

it('goes on to disclose all when less is left to close', async () => {
  hold(today(100));
  const { form, screen } = await squareOff();
  form.SelDiscQty = 100;
  hold(today(30));
  await form.SubmitOrder();
  // Both fields were 100. Lowering just the quantity would leave 100 disclosed out of 30, so
  // changeQuantity has to bring the disclosed quantity along.
  expect([String(form.SelQty), String(form.SelDiscQty)]).toEqual(['30', '30']);
  expect([screen.openModal.mock.calls.length, lastAlert()]).toEqual([1, undefined]);
  form.DestroyView();
});

const conversion = givenConversion({ MktSegID: 1, Token: 11002 } as PosConvRequest);
const sale = { OrderSide: 'SELL', MarketSegID: '1', TokenNo: 11002, ProductType: 'D' };
const order = (given: Partial<fn_OrderEntryRequest> = {}) =>
  givenOrder(Object.assign(new fn_OrderEntryRequest(), sale, given));
/**
 * The first order closes the position. The others differ from it in one respect each (a
 * cancellation, a purchase, another product, another share) and so leave the position alone.
 */
const given = [
  order(),
  order({ CancelFlag: true }),
  order({ OrderSide: 'BUY' }),
  order({ ProductType: 'M' }),
  order({ TokenNo: 11003 }),
];
// These orders and the conversion are shared by the tests of this module. One left waiting for its
// answer would raise a doubt in a later test.
afterEach(() => [conversion, ...given].forEach((it) => answered(it, { ResponseStatus: true })));

it.each([
  ['is not known', true, () => hold('not known'), 'does not say what is left'],
  ['is not known', false, () => hold('not known'), 'does not say what is left'],
  ['is being converted', false, () => awaitAnswer(conversion), 'still being converted'],
  ['is being closed', true, () => awaitAnswer(given[0]!), 'has not answered another order'],
])('lets the client decide when the position %s: %s', async (_case, agrees, happen, text) => {
  hold(today(100));
  happen();
  const { form, screen } = await squareOff();
  // Not awaited, as the review ends only after the answer below. Awaiting it here would hang the
  // test.
  const review = form.SubmitOrder();
  await vi.advanceTimersByTimeAsync(10);
  expect(lastQuestion().text).toContain(text);
  expect(screen.openModal).not.toHaveBeenCalled();
  lastQuestion().answer(agrees);
  await review;
  expect(screen.openModal).toHaveBeenCalledTimes(agrees ? 1 : 0);
  form.DestroyView();
});

it('asks 3 seconds after the first tap when the broker does not answer, however often the client taps', async () => {
  hold(today(100));
  const { form } = await squareOff();
  // Set after squareOff, so that the reading at the opening still gets its answer and only those
  // of the review hang.
  services.answer('GetNetPositionEmberonApp', () => new Promise(() => {}));
  // The taps come at 0, 1,001 and 2,002 ms, and the question is there at 3,003 ms. If each tap
  // began the wait anew, it would not come before 5,002 ms.
  for (let second = 0; second < 3; second++) {
    form.reviewOnce();
    expect(lastQuestion().text).toBeUndefined();
    await vi.advanceTimersByTimeAsync(1_001);
  }
  expect(lastQuestion().text).toContain('does not say what is left');
  form.DestroyView();
});

it('holds nobody up again who has just agreed to go on without an answer', async () => {
  const orders = collect('OEREQ');
  hold(today(100));
  const { form } = await squareOff();
  services.answer('GetNetPositionEmberonApp', () => new Promise(() => {}));
  const review = form.SubmitOrder();
  await vi.advanceTimersByTimeAsync(3_001);
  lastQuestion().answer(true);
  await review;
  await vi.advanceTimersByTimeAsync(2_000);
  // Five seconds after the last reading it is out of date, yet the agreement is 2 seconds old and
  // no news has come since. positionNow therefore takes it as read; another attempt would wait 3
  // seconds and miss the 10 ms below.
  form.ConfirmOrder();
  await vi.advanceTimersByTimeAsync(10);
  expect(orders).toHaveLength(1);
  form.DestroyView();
});

it.each([true, false])(
  'goes on without a depository that does not answer, if the client agrees: %s',
  async (agrees) => {
    // Starts again with a client whose shares are held at a depository. It has to come before
    // hold, which sets its answer on the current services.
    services = startTrading({ isDPMapped: 'true' }, { DP_AUTO_HOLD_STOCK: 'ON' });
    services.answer('GetDPAutoHoldStockDetails', () => new Promise(() => {}));
    hold(today(100));
    const { form, screen } = await squareOff();
    const review = form.SubmitOrder();
    await vi.advanceTimersByTimeAsync(3_100);
    expect(lastQuestion().text).toContain('The depository did not answer');
    lastQuestion().answer(agrees);
    await review;
    await vi.advanceTimersByTimeAsync(10);
    expect([screen.openModal.mock.calls.length, lastAlert()]).toEqual([agrees ? 1 : 0, undefined]);
    form.DestroyView();
  },
);

it('asks everybody at once, and tells in one question who has not answered after 3 seconds', async () => {
  services = startTrading({ isDPMapped: 'true', GSM_GRADE_CATEGORY: 'ON' }, { DP_AUTO_HOLD_STOCK: 'ON' });
  const silent = ['GetDPAutoHoldStockDetails', 'GetGSMGradeCategory', 'GetNetPositionEmberonApp'];
  silent.forEach((method) => services.answer(method, () => new Promise(() => {})));
  const { form, screen } = await squareOff();
  const review = form.SubmitOrder();
  // Asked one after the other, the three waits would add up to more than this. The expected text
  // follows the order in which closesPosition gathers the doubts: position, depository,
  // surveillance.
  await vi.advanceTimersByTimeAsync(3_001);
  expect(lastQuestion().text).toMatch(/does not say what is left.* depository did not.* surveillance/);
  lastQuestion().answer(true);
  await review;
  expect([screen.openModal.mock.calls.length, vi.mocked(Global.Popup.ask).mock.calls.length]).toEqual([1, 1]);
  form.DestroyView();
});

it('asks nothing because of cancellations, nor of orders that leave the position alone', async () => {
  hold(today(100));
  given.slice(1).forEach(awaitAnswer);
  const { form, screen } = await squareOff();
  await form.SubmitOrder();
  expect([screen.openModal.mock.calls.length, lastQuestion().text]).toEqual([1, undefined]);
  form.DestroyView();
});

/** The client reviews an order that closes all of his position; then something happens, and he confirms it. */
async function confirmAfter(happen: (form: OrderForm) => unknown) {
  // The trades that tellOfTrade publishes matter to tests that come through this helper, so the
  // news is watched from here on.
  watchNews();
  const orders = collect('OEREQ');
  hold(today(100));
  const { form, screen } = await squareOff();
  await form.SubmitOrder();
  await happen(form);
  // Counted after `happen`, so that readings made up to then are not taken for one that the
  // confirmation sets off.
  const readings = services.sent('GetNetPositionEmberonApp').length;
  form.ConfirmOrder();
  await vi.advanceTimersByTimeAsync(100);
  const isReadAgain = services.sent('GetNetPositionEmberonApp').length > readings;
  return { form, screen, orders, isReadAgain };
}
const later = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds);
const tellOfTrade = async (OrderSide: string, Token = '11002') => {
  Global.pubsub.publish('AccountChanged', 'news');
  publishPart('OLRES', { Trade: { quantity: 10, price: '1' }, Scrip: { MktSegId: 1, Token }, OrderSide });
  await later(10);
};

// A reading is good for 3,000 ms: at 2,900 it is used as it stands, at 3,100 it is made again.
// News ends it sooner, but neither a purchase nor a sale of another share raises a question, as
// neither closes this position.
it.each([
  ['within 3 seconds', () => later(2_900), false, 1],
  ['later', () => later(3_100), true, 1],
  ['later, when it is gone', () => (hold(today(0)), later(3_100)), true, 0],
  ['after a purchase', () => tellOfTrade('BUY'), true, 1],
  ['after the sale of another share', () => tellOfTrade('SELL', '11003'), true, 1],
])(
  'confirmed %s, the position is read again: %3$s; orders sent: %4$i',
  async (_when, happen, reads, sent) => {
    const { form, orders, isReadAgain } = await confirmAfter(happen);
    expect([isReadAgain, orders.length, lastQuestion().text]).toEqual([reads, sent, undefined]);
    form.DestroyView();
  },
);

it('a doubt with which the client goes on is dropped once the broker knows of the sale', async () => {
  const { form, orders } = await confirmAfter(async (reviewed) => {
    await tellOfTrade('SELL');
    const review = reviewed.SubmitOrder();
    await later(10);
    lastQuestion().answer(true);
    await review;
    // The broker counts the sale only now, after the client has agreed to go on. His agreement
    // must not carry the order past a reading that finds nothing left.
    hold(today(0));
    await later(2_000);
  });
  expect([orders, lastAlert()]).toEqual([[], expect.stringContaining('Nothing is left')]);
  form.DestroyView();
});

it.each([true, false])('right after a sale the client is asked at once if he sells: %s', async (agrees) => {
  const { form, screen, orders, isReadAgain } = await confirmAfter(() => tellOfTrade('SELL'));
  expect([isReadAgain, orders.length]).toEqual([true, 0]);
  expect(lastQuestion().text).toContain('a moment ago');
  // A "Yes" moves goesOnSince to the time of the question, so the next pass looks for later trades
  // only and lets the order go. A "No" closes the confirmation and sends nothing.
  lastQuestion().answer(agrees);
  await later(10);
  expect([orders.length, screen.closeModal.mock.calls.length]).toEqual(agrees ? [1, 0] : [0, 1]);
  form.DestroyView();
});

it('a "Yes" covers no sale that comes after its question', async () => {
  const { form, orders } = await confirmAfter(() => tellOfTrade('SELL'));
  // This sale comes while the question is open, hence after the time that the answer counts from.
  // quantityToClose must read once more and then finds 0.
  await tellOfTrade('SELL');
  hold(today(0));
  lastQuestion().answer(true);
  await later(10);
  expect([orders, lastAlert()]).toEqual([[], expect.stringContaining('Nothing is left')]);
  form.DestroyView();
});

it('says nothing of what the order itself has closed', async () => {
  hold(today(100));
  const { form } = await squareOff();
  await form.SubmitOrder();
  // Without a subscriber the order would count as not sent, and an alert would come for that
  // reason.
  Global.pubsub.subscribe('OEREQ', () => undefined);
  form.ConfirmOrder();
  hold(today(0));
  Global.pubsub.publish('AccountChanged', 'news');
  await vi.advanceTimersByTimeAsync(3_000);
  expect(lastAlert()).toBeUndefined();
  form.DestroyView();
});
