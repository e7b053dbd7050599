/*
 * Tests the order book from the raw reply to what the client can do with a row. `page` and `row`
 * build replies in the service's delimited format, and `answerLate` holds requests back so that a
 * test can settle them out of order. Around these stand groups on paging and refreshing, on
 * reading anew after an account change, on filters, and on cancelling, exiting and converting.
 * Timed tests switch to fake timers only after the first reading, and the clean-up returns to real
 * ones. Messages between the book and its surroundings go through `Global.pubsub`, which tests
 * both publish to and listen on.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { awaitAnswer, type GivenOrder, givenOrder, tellFailure } from '@/channel/givenOrders';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { watchOrders } from '@/orders/orderNews';
import { openDialogs } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { orderRow, startWithClient } from '@/testing/bookReplies';
import { eventually, settled } from '@/testing/fakeServices';
import { publishPart } from '@/testing/topics';
import { fn_OrderBookViewModel } from './fn_OrderBookViewModel';
import { outcomeInBook } from '../orderState';
import type { OrderBookRow } from './orderBook/OrderBookRow';
import { priceOf } from './common/shownOrder';
import { actionsOf, summaryOf } from './orderBook/shownOrder';

const method = 'GetOrderBookEmberonApp';

let session: ReturnType<typeof startWithClient>;
let book: fn_OrderBookViewModel;

beforeEach(() => {
  session = startWithClient();
  book = new fn_OrderBookViewModel();
});
afterEach(() => {
  book.DestroyView();
  openDialogs.length = 0;
  vi.useRealTimers();
});

/**
 * `OBTabStatus` names the tab that the reply is for, then the counts of the three tabs in their
 * order on screen. `TotalRecords` carries the number of pages here, which is what paging stops at.
 */
const page = (tab: string, rows: string[], pages = 1): WebServiceResponse => ({
  ResponseStatus: true,
  ResponseString: rows.join('$'),
  OBTabStatus: `${tab}$3|4|7`,
  TotalRecords: String(pages),
});
/**
 * The id goes into field 22 of the second part and comes back as `orderGatewayID`. `record` is
 * spread after it, so a test could override even the id.
 */
const row = (id: string, given: Parameters<typeof orderRow>[0] = {}, record = {}) =>
  orderRow(given, { 22: id, ...record });
const ids = (rows: OrderBookRow[]) => rows.map((order) => order.orderGatewayID);

/** Answers each request when the test says so. */
function answerLate() {
  // Requests wait in the order in which they were made, counted from zero since this call. A test
  // can therefore answer number 1 before number 0. The returned function first waits for its
  // request to arrive, as a reading may need a few turns before it asks.
  const waiting: ((reply: WebServiceResponse) => void)[] = [];
  session.services.answer(method, () => new Promise((answer) => waiting.push(answer)));
  return async (request: number, reply: WebServiceResponse) => {
    await eventually(() => expect(waiting.length).toBeGreaterThan(request));
    waiting[request]!(reply);
    await settled();
  };
}

it('appends page after page, and stops at the last', async () => {
  const { services } = session;
  // Each row takes the requested page number, read from field 681, as its id, so the ids show
  // which pages were read.
  services.answer(method, (text) => page('1', [row(/681=(\d)/.exec(text)![1]!)], 2));
  await book.GetOrderBook();
  await book.LoadMore();
  // The second page was the last of two, so this call must not ask again: two requests in all.
  await book.LoadMore();
  expect(ids(book.FrontData)).toEqual(['1', '2']);
  expect(services.sent(method)).toHaveLength(2);
  // The request is pinned as a whole, order of fields included: 681 is the page, 682 the page size
  // and 683 the tab.
  expect(services.sent(method)[0]).toBe(
    '1=0|397=1001|7=0|28=|31=|18=|465=6|5016=10.0.0.5|72=0|5028=1|681=1|682=20|5015=HTML5|683=1',
  );
});

// The trigger price in field 12 counts only for stop-loss types: 1010.00 shows with "SL MKT" but
// not with "RL MKT". A price of 0.00 in a market order reads as market, whereas an empty or dashed
// one is unknown and shows as dashes, never as zero.
it.each([
  [{ 7: '1410.50', 13: 'RL' }, '1,410.50'],
  [{ 7: 'MKT', 12: '1010.00', 13: 'SL MKT' }, 'market from 1,010.00'],
  [{ 7: '0.00', 12: '1010.00', 13: 'RL MKT' }, 'market'],
  [{ 7: '', 13: 'RL' }, '--'],
  [{ 7: '-', 12: '1010.00', 13: 'SL' }, '--'],
])('a row with %j names its price as "%s"', async (given, price) => {
  session.services.answer(method, page('1', [row('one', given)]));
  await book.GetOrderBook();
  expect(priceOf(book.FrontData[0]!)).toBe(price);
});

it('drops the answer for a tab that is no longer on show', async () => {
  const answer = answerLate();
  void book.GetOrderBook();
  void book.chooseTab('2');
  // The later request is answered first. The reply for the open tab then arrives late and must not
  // replace the rows of the completed tab.
  await answer(1, page('2', [row('done')]));
  await answer(0, page('1', [row('open')]));
  expect(ids(book.FrontData)).toEqual(['done']);
  // The counts are text because they are taken from the reply as they stand; the list starts with
  // the number 0.
  expect(book.OrderBookTabs.map(({ orderCount }) => orderCount)).toEqual(['3', '4', '7']);
});

it('keeps the rows in sight while it refreshes, and drops a page that was asked for before', async () => {
  session.services.answer(method, page('1', [row('one')], 2));
  await book.GetOrderBook();
  book.details.toggle(book.FrontData[0]!);
  const answer = answerLate();
  void book.LoadMore();
  void book.doRefresh();
  // Checked before any answer has come: a refresh must not blank the list while it waits.
  expect(ids(book.rowsOnShow)).toEqual(['one']);
  // This page belongs to the list as it was before the refresh; appended to the new one it could
  // repeat or skip orders.
  await answer(0, page('1', [row('stale')], 2));
  await answer(1, page('1', [row('new'), row('one')], 2));
  expect(ids(book.rowsOnShow)).toEqual(['new', 'one']);
  // The refresh makes new row objects, so the opened row is found again by its id, although it has
  // moved from first to second place.
  expect(book.details.row?.orderGatewayID).toBe('one');
});

it('says that a page failed and asks for the same again', async () => {
  session.services.answer(method, new Error('no network'));
  await book.GetOrderBook();
  expect(book.state).toBe('failed');
  session.services.answer(method, page('1', [row('one')], 2));
  await book.retry();
  // A reply that arrives but reports no success has to count as a failure, just like the thrown
  // error above.
  session.services.answer(method, { ResponseStatus: false });
  vi.spyOn(Global.LogManager, 'WriteLog').mockReturnValue();
  await book.LoadMore();
  // The rows already read stay on show, so the state remains filled and the failure is told
  // separately. `pagesRead` stays at 1, which makes the next `LoadMore` ask for page 2 again.
  expect([book.state, book.hasFailed, book.pagesRead]).toEqual(['filled', true, 1]);
  session.services.answer(method, page('1', [row('two')], 2));
  await book.LoadMore();
  expect(ids(book.FrontData)).toEqual(['one', 'two']);
});

it('gives up an answer that does not come in time', async () => {
  const patience = new AbortController();
  // The book's time limit is replaced with a signal that the test aborts itself, so nobody has to
  // wait for it.
  vi.spyOn(AbortSignal, 'timeout').mockReturnValue(patience.signal);
  answerLate();
  const asked = book.GetOrderBook();
  await settled();
  expect(book.state).toBe('loading');
  patience.abort();
  await asked;
  expect(book.state).toBe('failed');
  // Put back by hand, since later tests need time limits that are not already used up.
  vi.mocked(AbortSignal.timeout).mockRestore();
});

const accountChanged = (how: 'news' | 'clock' = 'news') => Global.pubsub.publish('AccountChanged', how);

it('reads itself anew 900 ms after the account has changed, once for several changes', async () => {
  session.services.answer(method, page('1', [row('one')]));
  await book.GetOrderBook();
  vi.useFakeTimers();
  // Three changes within the waiting time lead to one reading: none after 800 ms, one by 1,100 ms.
  for (let count = 0; count < 3; count++) accountChanged();
  await vi.advanceTimersByTimeAsync(800);
  expect(session.services.sent(method)).toHaveLength(1);
  await vi.advanceTimersByTimeAsync(300);
  expect(session.services.sent(method)).toHaveLength(2);
  // A destroyed book has to let go of its subscription and timer; a change published now causes no
  // request.
  book.DestroyView();
  accountChanged();
  await vi.advanceTimersByTimeAsync(3_000);
  expect(session.services.sent(method)).toHaveLength(2);
});

// Real news brings two readings, the second for a book that lags behind the news. A change
// reported by the clock brings one, as there is nothing to catch up with.
it('reads once more for the slowest book after news, and not when nothing was heard', async () => {
  session.services.answer(method, page('1', [row('one')]));
  await book.GetOrderBook();
  vi.useFakeTimers();
  for (const [how, readings] of [
    ['news', 2],
    ['clock', 1],
  ] as const) {
    const before = session.services.sent(method).length;
    accountChanged(how);
    await vi.advanceTimersByTimeAsync(10_000);
    expect(session.services.sent(method).length - before).toBe(readings);
  }
});

it('shows an order as executed though its book lags, on a slow network and among further updates', async () => {
  let status = 'PENDING';
  session.services.answer(method, async () => {
    // The reply is built before the 700 ms pass, so it tells the status at the time of asking. A
    // reading that sets out just before the trade therefore still returns PENDING when it arrives,
    // and a later one is needed.
    const reply = page('1', [row('one', { 8: status })]);
    await new Promise((resolve) => setTimeout(resolve, 700));
    return reply;
  });
  vi.useFakeTimers();
  void book.GetOrderBook();
  await vi.advanceTimersByTimeAsync(800);
  accountChanged();
  await vi.advanceTimersByTimeAsync(400);
  accountChanged();
  // The book learns of the trade 1,500 ms after the second change, too late for a reading made 900
  // ms after it.
  setTimeout(() => (status = 'EXECUTED'), 1_500);
  const asked = session.services.sent(method).length;
  await vi.advanceTimersByTimeAsync(10_000);
  expect(book.FrontData.map(({ Status }) => Status)).toEqual(['EXECUTED']);
  // The upper limit keeps the catching up from turning into steady polling.
  expect(session.services.sent(method).length - asked).toBeLessThanOrEqual(3);
});

it('reads as many pages again after an order update as the client had seen', async () => {
  const { services } = session;
  services.answer(method, (text) => page('1', [row(/681=(\d)/.exec(text)![1]!)], 3));
  await book.GetOrderBook();
  await book.LoadMore();
  vi.useFakeTimers();
  const seen = new Set<string>();
  // Looks at the list every millisecond of fake time. Had the book shown page 1 before page 2 was
  // back, the set would also hold "1" and not just "1,2".
  const look = setInterval(() => seen.add(ids(book.rowsOnShow).join()), 1);
  accountChanged();
  await vi.advanceTimersByTimeAsync(1_000);
  clearInterval(look);
  expect(services.sent(method).map((text) => /681=(\d)/.exec(text)![1])).toEqual(['1', '2', '1', '2']);
  expect([...seen]).toEqual(['1,2']);
});

it('puts the legs of a bracket order under their main leg, also when that comes a page later', async () => {
  // All three legs share "B1" in field 32, which ties them together; field 33 tells which leg each
  // one is, with 9 for the main leg.
  const leg = (indicator: number, status: string) =>
    row(`leg ${indicator}`, { 8: status, 11: 'BRACKET ORDER' }, { 32: 'B1', 33: indicator });
  session.services.answer(method, (text) =>
    text.includes('681=1')
      ? page('1', [leg(10, 'PENDING'), row('plain')], 2)
      : page('1', [leg(9, 'EXECUTED'), leg(12, 'PENDING')], 2),
  );
  await book.GetOrderBook();
  // The stop-loss leg has arrived without its main leg, so it is held back and not listed as an
  // order of its own.
  expect(ids(book.FrontData)).toEqual(['plain']);
  await book.LoadMore();
  const main = book.FrontData[1]!;
  expect(ids(book.FrontData)).toEqual(['plain', 'leg 9']);
  expect(main.BracketOrderData.map((order) => order.LegIndicatorText)).toEqual(['Stop Loss Leg', 'Exit Leg']);
  // The row takes its state from the main leg, which has executed, not from the two legs beneath
  // it that are still pending.
  expect([main.isPending, main.posConvFlag]).toEqual([false, 'True']);
});

it('leaves out a damaged row and logs it', async () => {
  const log = vi.spyOn(Global.LogManager, 'WriteLog').mockReturnValue();
  // The middle row has too few fields to be read. It costs the client that one row, not the page;
  // the log counts rows from one, hence "Row 2".
  session.services.answer(method, page('1', [row('one'), 'B|100', row('two')]));
  await book.GetOrderBook();
  expect(ids(book.FrontData)).toEqual(['one', 'two']);
  expect(log).toHaveBeenCalledWith(expect.stringContaining('Row 2'), 'createTable()', 'tr_rpt_OrderBook', '');
});

it('does not take a reply without a readable row for an empty book', async () => {
  // An empty book would tell the client that there are no orders. Text without one readable row
  // says nothing about them, so it has to end as a failure.
  session.services.answer(method, page('1', ['Service unavailable']));
  await book.GetOrderBook();
  expect(book.state).toBe('failed');
});

/**
 * Three orders that differ in what the filters look at: "one" has another symbol and status, "two"
 * is the only sale, and "three" has a quantity of 500 and another order type. The side is set in
 * both parts of the row.
 */
async function loadThree() {
  session.services.answer(
    method,
    page('1', [
      row('one', { 8: 'ADMIN PENDING' }, { 3: 'ASTERA' }),
      row('two', { 4: 'S' }, { 0: 'S' }),
      row('three', { 6: 500 }, { 18: 'SL MKT' }),
    ]),
  );
  await book.GetOrderBook();
}

it('filters by symbol, status and side', async () => {
  await loadThree();
  expect([book.DropDownStatus, book.Dropdown_BUY_SELL]).toEqual([
    ['ALL', 'ADMIN PENDING', 'PENDING'],
    ['ALL', 'BUY', 'SELL'],
  ]);
  // Statuses are compared as a whole: PENDING must not bring in ADMIN PENDING, although the word
  // is part of it.
  book.OnSearchtypeChange('PENDING', 'status');
  expect(ids(book.FrontData)).toEqual(['two', 'three']);
  // Filters add up: of the two pending orders only the sale remains.
  book.OnSearchtypeChange('SELL', 'buysell');
  expect(ids(book.FrontData)).toEqual(['two']);
  book.OnSearchtypeChange('ALL', 'status');
  book.OnSearchtypeChange('ALL', 'buysell');
  // A symbol, unlike a status, may match in part: STER finds ASTERA. The other two filters were
  // lifted first, as "one" is not PENDING.
  book.SelSymbol = 'STER';
  book.OnSearchtypeChange();
  expect(ids(book.FrontData)).toEqual(['one']);
});

/**
 * What was handed to the other screen, as text, so that two handovers can be compared and
 * searched.
 */
const handed = () => String(ViewGlobal.SharedObject);

it('keeps the filters when an update has it read again, and lifts them when the client does', async () => {
  await loadThree();
  book.OnSearchtypeChange('PENDING', 'status');
  book.OnSearchtypeChange('BUY', 'buysell');
  session.services.answer(method, page('1', [row('one', { 8: 'ADMIN PENDING' }), row('four')]));
  await book.readAgain();
  expect([ids(book.FrontData), book.isFiltered]).toEqual([['four'], true]);
  // No PENDING order is left in this reply. The chosen status must stay in its list all the same,
  // or the control would show a choice that it no longer offers.
  session.services.answer(method, page('1', [row('one', { 8: 'ADMIN PENDING' })]));
  await book.readAgain();
  expect([ids(book.FrontData), book.filters[0]]).toMatchObject([
    [],
    { chosen: 'PENDING', entries: ['ALL', 'ADMIN PENDING', 'PENDING'] },
  ]);
  await book.doRefresh();
  expect(ids(book.FrontData)).toEqual(['one']);
});

it('acts on the order that a filter shows, by its place in the whole book', async () => {
  await loadThree();
  book.OnSearchtypeChange('PENDING', 'status');
  const third = book.FrontData[1]!;
  // Second among the rows shown, but third in the whole book, counted from zero.
  // `OrderBookActions` looks the order up by this number, so an index into `FrontData` would pick
  // the wrong order while a filter is on.
  expect(third.iRowSeq).toBe(2);
  book.OrderBookActions('Modify', third.iRowSeq);
  expect(session.opened).toEqual(['Main.OrderEntry']);
  expect(handed()).toContain('three');
  const changed = handed();
  book.RequestPageNo = 19;
  book.OrderBookActions('REORDER', third.iRowSeq);
  expect(handed()).not.toBe(changed);
  // A change is about what is left of the order, the same order again about its first quantity.
  expect([changed, handed()].map((text) => text.includes('500'))).toEqual([false, true]);
});

it('refuses a modification that the broker does not permit', async () => {
  // Emptying field 0 takes away the mark that permits changes to this order.
  session.services.answer(method, page('1', [row('one', { 0: '' })]));
  await book.GetOrderBook();
  book.OrderBookActions('Modify', 0);
  expect(session.alerts).toEqual(['Order Book: Order modification is not allowed.']);
  expect(session.opened).toEqual([]);
});

/**
 * Keeps whole requests, not just topics, so that their fields can be checked. Call it before the
 * action, because only what is published afterwards is heard.
 */
function sentOrders() {
  const sent: fn_OrderEntryRequest[] = [];
  Global.pubsub.subscribe('OEREQ', (_topic, request) => sent.push(request));
  return sent;
}

/**
 * Presses a button of the newest dialog by its text and then closes it with the button's number
 * counted from one. A text that is not on offer gives index -1 and throws, which fails the test.
 */
const press = (text: string) => {
  const dialog = openDialogs.at(-1)!;
  const button = dialog.buttons!.findIndex((offered) => offered.text === text);
  dialog.buttons![button]!.onTap?.();
  dialog.close(button + 1);
};

it('cancels the order that was confirmed, whatever row is chosen by then', async () => {
  await loadThree();
  const sent = sentOrders();
  book.Selectedrow = book.FrontData[1];
  book.CancelOrders();
  // The choice moves on while the question is still open; the request has to be about the order
  // that was asked about.
  book.Selectedrow = book.FrontData[0];
  press('Yes');
  await settled();
  expect(sent).toHaveLength(1);
  expect(sent[0]).toMatchObject({ GatewayOrderNo: 'two', CancelFlag: true });
});

describe('an order that is being cancelled', () => {
  let given: GivenOrder[];
  const cancel = async (place: number) => {
    book.Selectedrow = book.FrontData[place];
    book.CancelOrders();
    press('Yes');
    await settled();
  };
  const cancelling = () => ids(book.FrontData.filter((order) => book.isCancelling(order)));

  beforeEach(async () => {
    await loadThree();
    given = [];
    // Plays the part of the channel: it notes each request as a given order and starts waiting for
    // its answer. Without that the book would have no open request to mark a row by.
    Global.pubsub.subscribe('OEREQ', (_topic, request) => {
      given.push(givenOrder(request));
      awaitAnswer(given.at(-1)!);
    });
    await cancel(1);
  });
  // Ends the waiting for every order that was given, so that none stays open into the next test.
  afterEach(() => given.forEach((order) => tellFailure(order, 'unanswered')));

  it('is marked, and not cancelled again, until the book has been read after the answer', async () => {
    const answerBook = answerLate();
    const reading = book.readAgain();
    // The answer comes while a reading is already under way. That reading may show the order as it
    // was before, so it must not lift the mark.
    tellFailure(given[0]!, 'unanswered');
    await answerBook(0, page('1', [row('one'), row('two')]));
    await reading;
    await cancel(1);
    await cancel(0);
    // Order "two" was refused a second cancellation and "one" was accepted: two requests, not
    // three.
    expect([cancelling(), given.length]).toEqual([['one', 'two'], 2]);
    // This reading starts after the answer, so its rows can be relied on for "two". "One" has had
    // no answer yet and stays marked.
    void book.readAgain();
    await answerBook(1, page('1', [row('one'), row('two')]));
    expect(cancelling()).toEqual(['one']);
  });

  // A reading that fails lifts the mark as well; otherwise the client could not try again for as
  // long as the book stays unreadable. `isOld` tells that the rows on show are not fresh.
  it('can be cancelled once more when the book can not be read after the answer', async () => {
    tellFailure(given[0]!, 'unanswered');
    session.services.answer(method, new Error('No line'));
    await book.readAgain();
    expect([cancelling(), book.isOld]).toEqual([[], true]);
    await cancel(1);
    expect(given).toHaveLength(2);
  });

  it('is still marked when the client comes back to the book, unless it has traded meanwhile', async () => {
    book.DestroyView();
    // A new view model has no memory of the cancellation, so the mark has to come from the orders
    // still waiting for an answer.
    book = new fn_OrderBookViewModel();
    await book.GetOrderBook();
    expect(cancelling()).toEqual(['two']);
    // Once executed there is nothing left to cancel, and the mark goes although no answer has
    // arrived.
    session.services.answer(method, page('1', [row('one'), row('two', { 8: 'EXECUTED' })]));
    await book.readAgain();
    expect(cancelling()).toEqual([]);
  });
});

it('cancels nothing after "No", and nothing in a segment that is closed to the client', async () => {
  await loadThree();
  const sent = sentOrders();
  book.Selectedrow = book.FrontData[1];
  book.CancelOrders();
  press('No');
  // Leaves out the segment of these orders, so the second attempt ends in an alert even though it
  // is confirmed.
  Global.User.LoginAllowedVal = '2$3';
  book.CancelOrders();
  press('Yes');
  await settled();
  expect(sent).toEqual([]);
  expect(session.alerts).toEqual([
    'Order Error!: You are currently not allowed to cancel order in this segment',
  ]);
});

it('says when a cancellation could not be handed on, and of an order without an answer unless it is told', async () => {
  watchOrders();
  await loadThree();
  // The test has subscribed nobody to the cancel topic, so the request finds no taker and the
  // client has to be told.
  book.SendCancelOrderRequest(book.FrontData[0]!);
  const lost = { MsgCode: '121', SubMsgCategory: 'UNKNOWN', MsgData: 'No answer came to your order.' };
  publishPart('OLRES', lost);
  // Marked as told already: it must not raise a second alert, which is why two are expected and
  // not three.
  publishPart('OLRES', { ...lost, isTold: true });
  await settled();
  expect(session.alerts).toEqual([
    expect.stringContaining('Your request was not sent.'),
    expect.stringContaining('No answer came to your order.'),
  ]);
});

it('leaves a bracket order once, at the price that comes first or at none after 300 ms', async () => {
  session.services.answer(
    method,
    page('1', [row('one', { 2: 'True', 11: 'BRACKET ORDER' }, { 19: 'BRACKET ORDER', 32: 'B1', 33: 9 })]),
  );
  await book.GetOrderBook();
  const subscriptions: number[] = [];
  Global.pubsub.subscribe('MTLREQ', (_topic, request) => subscriptions.push(request.OperationType));
  // The request itself is left out; only the prices passed to it matter here.
  const sent = vi.spyOn(book, 'SendCancelOrderRequest').mockReturnValue();
  book.Selectedrow = book.FrontData[0];
  const ask = vi.spyOn(Global.Popup, 'ask').mockResolvedValue(true);
  const exit = book.ExitOption();
  expect(ask.mock.lastCall?.[2]?.about).toMatch(/^BUY 100 BRIGHTWAY .*at 410\.50$/);
  await settled();
  const line = {
    Scrip: { MktSegId: 1, Token: '2002' },
    LTP: '411.00',
    BuyPrice: '410.95',
    DPR: '370.00-452.00',
  };
  publishPart('MTLRES', line);
  // A later price must change nothing: the exit has already taken 411 from the first line.
  publishPart('MTLRES', { ...line, LTP: '412.00' });
  await exit;
  // No price is published this time, so the exit goes on with zeros once its wait is over.
  await book.ExitOption();
  ask.mockResolvedValue(false);
  await book.ExitOption();
  await settled();
  const prices = { MPClosePrice: 0, SellPrice: 0 };
  expect(sent.mock.calls.map(([, given]) => given)).toEqual([
    { ...prices, MPLTP: 411, BuyPrice: 410.95, MPLowPr: 370, MPHighPr: 452 },
    { ...prices, MPLTP: 0, BuyPrice: 0, MPLowPr: 0, MPHighPr: 0 },
  ]);
  // Each confirmed exit sends 1 and later 2, also when no price came, so no subscription is left
  // behind. The refused exit sends neither.
  expect(subscriptions).toEqual([1, 2, 1, 2]);
});

// Traded is the quantity less what is pending: 100 - 40 = 60. An empty or blank pending field must
// stay unknown, as JavaScript turns both into 0 and the order would seem to have traded all 100.
it.each([
  ['40', '60 of 100', true],
  ['100', '0 of 100', true],
  ['', '-- of 100', false],
  [' ', '-- of 100', false],
])(
  'an open order of which "%s" is pending has traded %s, and can be converted: %s',
  async (pending, text, isConvertible) => {
    const bracket = { 3: 'True', 9: pending, 11: 'BRACKET ORDER' };
    session.services.answer(method, page('1', [row('one', bracket, { 32: 'B1', 33: 9 })]));
    await book.GetOrderBook();
    const order = book.FrontData[0]!;
    expect(summaryOf(order)).toContain(text);
    expect(actionsOf(order).includes('convert')).toBe(isConvertible);
    // Only the first case counts as traded. With 100 pending nothing has traded, and with an
    // unreadable quantity nothing may be claimed.
    expect(outcomeInBook(order)).toBe(pending === '40' ? 'traded' : 'open');
  },
);

it('converts what a bracket order has traded', async () => {
  session.services.answer(
    method,
    page('1', [row('one', { 4: 'S', 9: 40, 11: 'BRACKET ORDER' }, { 0: 'S', 32: 'B1', 33: 9 })]),
  );
  await book.GetOrderBook();
  const requests: unknown[] = [];
  Global.pubsub.subscribe('POSCONVREQ', (_topic, request) => requests.push(request));
  // Refuses the first question and accepts the second, so the single request expected below also
  // proves that a refusal sends nothing.
  const ask = vi.spyOn(Global.Popup, 'ask').mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  book.Selectedrow = book.FrontData[0];
  await book.PositionConversion();
  expect(ask.mock.lastCall?.[1]).toContain('convert the open position of 60 Qty to Delivery ,');
  await book.PositionConversion();
  await settled();
  // 100 ordered less 40 pending leaves 60 to convert. The sale is sent as "2", and the main leg's
  // number and gateway id go along to name the bracket order.
  expect(requests).toEqual([
    expect.objectContaining({
      Quantity: 60,
      BuySell: '2',
      ProductType: 'D',
      SourceProductType: 'B',
      LegIndicator: '9',
      BOGatewayOrderNo: 'one',
    }),
  ]);
});
