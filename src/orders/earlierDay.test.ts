/*
 * Checks what becomes of a followed order when the day changes. On Thursday an order is followed
 * and gets its news; then the clock moves to Friday, `NewDay` is published, and the title depends
 * on whether the order book of that day still has the order. Timers are faked, so time passes only
 * where a test moves it on, and the real ones return after each test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import { C_S_ORDERSTATUS_PENDING, C_V_MSGCODES_ORDER_RESPONSE } from '@/core/constants';
import { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { orderRow, startWithClient } from '@/testing/bookReplies';
import { OrderResultCtrl } from './OrderResultCtrl';
import { hintOf, titleOf } from './resultTexts';
import { followOrder, lastOrder } from './sentOrder';

/**
 * `Date` counts months from zero, so 2 is March; the expected titles name this very day.
 */
const thursday = new Date(2027, 2, 25, 15);
const friday = new Date(2027, 2, 26, 9, 16);

let session: ReturnType<typeof startWithClient>;
beforeEach(() => {
  vi.useFakeTimers({ now: thursday });
  session = startWithClient();
});
afterEach(() => void vi.useRealTimers());

/**
 * Each argument is one page. The page asked for is the single digit after `681=`: with [other,
 * own], `681=2` gives index 1 and so `own`. A page past the last comes back empty.
 */
const bookHas = (...pages: string[]) =>
  session.services.answer('GetOrderBookEmberonApp', (text) => ({
    ResponseStatus: true,
    ResponseString: pages[Number(text.split('681=')[1]![0]) - 1] ?? '',
    TotalRecords: String(pages.length),
  }));

async function sendOnThursday(given: Partial<fn_OrderEntryRequest> = {}, status = C_S_ORDERSTATUS_PENDING) {
  const order = { ClientOrderNumber: 41, OrderSide: 'BUY', Qty: 60, MarketSegID: 1, TokenNo: 2002 };
  followOrder(Object.assign(new fn_OrderEntryRequest(), order, given), []);
  const news = { MsgCode: C_V_MSGCODES_ORDER_RESPONSE, ClientOrderNumber: '41', SubMsgCategory: status };
  Global.pubsub.publish('OLRES', Object.assign(new fn_OnlineResponse(), news));
  await vi.advanceTimersByTimeAsync(10);
}

/**
 * The clock has to move before the event, so that whoever hears it already sees Friday.
 */
async function awakeOnFriday() {
  vi.setSystemTime(friday);
  Global.pubsub.publish('NewDay');
  await vi.advanceTimersByTimeAsync(100);
  return titleOf(lastOrder.order!);
}

/**
 * Has the 2002 and the 41 that `sendOnThursday` gives its order as token and client order number;
 * `other` has 42 and must not be taken for it.
 */
const own = orderRow({}, { 13: 2002, 23: 41 });
const other = orderRow({}, { 23: 42 });

it.each<[string, string[], string]>([
  ['is empty', [''], 'Your order is of Thursday, 25 March'],
  ['has others', [other, other], 'Your order is of Thursday, 25 March'],
  ['has it at its end', [other, own], 'Order trading'],
])('an order of yesterday, when the book of today %s', async (_what, pages, title) => {
  bookHas(own);
  await sendOnThursday();
  expect(titleOf(lastOrder.order!)).toBe('Order placed');
  bookHas(...pages);
  expect(await awakeOnFriday()).toBe(title);
});

it('is not said to stand while the book of today can not be had', async () => {
  await sendOnThursday();
  session.services.answer('GetOrderBookEmberonApp', new Error('No line'));
  expect(await awakeOnFriday()).toBe('Your order is of Thursday, 25 March');
  // The failed reply must not settle the matter: once the book can be had, the next news of the
  // account leads to the right title.
  bookHas(own);
  Global.pubsub.publish('AccountChanged', 'clock');
  await vi.advanceTimersByTimeAsync(1_000);
  expect(titleOf(lastOrder.order!)).toBe('Order trading');
});

it.each<[string, string, Partial<fn_OrderEntryRequest>]>([
  ['Main.StockView', 'positions and holdings', {}],
  ['Main.GTDOrderBook', 'a book of their own', { IsGTD: true }],
])('leads to %s: %s', async (screen, words, given) => {
  bookHas('');
  await sendOnThursday(given);
  await awakeOnFriday();
  expect(hintOf(lastOrder.order!)).toContain(words);
  new OrderResultCtrl().openPlaceOfEarlier();
  expect(session.opened).toEqual([screen]);
});

it('one that is over stays what it was', async () => {
  await sendOnThursday({}, '7');
  const before = titleOf(lastOrder.order!);
  bookHas('');
  expect([before, await awakeOnFriday()]).toEqual(['Order executed', 'Order executed']);
});
