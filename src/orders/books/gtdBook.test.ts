/*
 * Exercises the book of orders that stand until a date, its screen controller and the summary of
 * one such order, all against faked service replies. Rows are written as text by `row`, then
 * `load` makes the fake service answer with them and lets the view model parse them, so the tests
 * check what comes out as `FrontData`, dialogs, alerts and requests. The session is renewed before
 * each test through a module variable, while the list of open dialogs outlives a test and has to
 * be emptied afterwards.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import { readTagValues } from '@/core/records';
import { openDialogs } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { orderRecord, startWithClient } from '@/testing/bookReplies';
import { settled } from '@/testing/fakeServices';
import { fn_GTDOrderBookViewModel } from './fn_GTDOrderBookViewModel';
import { fn_GTDOrderSummaryViewModel } from './fn_GTDOrderSummaryViewModel';
import { GTDOrderBookCtrl } from './GTDOrderBookCtrl';
import { GTDSummaryCtrl } from './GTDSummaryCtrl';

let session: ReturnType<typeof startWithClient>;
beforeEach(() => (session = startWithClient()));
afterEach(() => {
  // The array is shared by reference, so it is emptied in place; the tests count its entries and
  // take the first.
  openDialogs.length = 0;
  vi.useRealTimers();
});

/** Status of the whole order and of today's, and the days that it stands. */
function row(status: string, today = 'PENDING', days: number | string = 3, flag = 'True'): string {
  const fields = [flag, '', 'B', '', '', '410.50', today, '', 'X1', 'DELIVERY', '', 'SL MKT'];
  // Lengthening the array leaves holes, which `Array.from` visits as undefined and turns into
  // empty texts. That puts '1' at index 23 and the order record at index 24.
  fields.length = 23;
  const record = `${orderRecord({ 18: 'SL MKT' })},${[status, 100, 60, 40, 0, 11, days, 'T1', 0].join(',')}`;
  return [...Array.from(fields, (field) => field ?? ''), '1', record].join('|');
}

async function load(...rows: string[]) {
  session.services.answer('GetGTDBookEmberonApp', { ResponseString: rows.join('$'), TotalRecords: '1' });
  const book = new fn_GTDOrderBookViewModel();
  await book.GetGTDOrderBook();
  return book;
}

it('offers withdrawal and change only for active orders that the exchange does not hold', async () => {
  // Only `Date` is faked, so timers still run while the book loads.
  vi.useFakeTimers({ now: new Date(2026, 11, 30, 12), toFake: ['Date'] });
  const book = await load(
    row('ACTIVE'),
    row('ACTIVE', 'FROZEN'),
    row('INACTIVE'),
    row('COMPLETED', 'EXECUTED', ''),
    row('EXPIRED'),
  );
  // The second row is active as a whole, yet today's FROZEN status takes its actions away without
  // changing its colour.
  expect(book.FrontData.map((order) => [order.StatusColor, order.isActive])).toEqual([
    ['pending', true],
    ['pending', false],
    ['pending', false],
    ['executed', false],
    ['reject', false],
  ]);
  // Three days counted from 30 December 2026 end on 2 January 2027. The completed row has an empty
  // day count and shows a dash in place of a date.
  expect([book.FrontData[0]!.OrderDate, book.FrontData[3]!.OrderDate]).toEqual(['02-JAN-2027', '--']);
});

it('withdraws the order that was confirmed, as one that stands until its date', async () => {
  const book = await load(row('ACTIVE'));
  const sent: fn_OrderEntryRequest[] = [];
  // The subscription has to stand before the withdrawal is confirmed, or the request would go by
  // unseen.
  Global.pubsub.subscribe('OEREQ', (_topic, request) => sent.push(request));
  book.Selectedrow = book.FrontData[0];
  book.WithdrawOrders();
  openDialogs[0]!.buttons![1]!.onTap!();
  await settled();
  expect(sent).toEqual([expect.objectContaining({ CancelFlag: true, GatewayOrderNo: 'G1' })]);
  // `SelDay` is the day count that `row` wrote, 3, now as text.
  expect(book.dcOrderDetails!.items).toMatchObject({ IsGTD: true, PageSource: 18, SelDay: '3' });
  expect(book.isCancelling(book.FrontData[0]!)).toBe(true);
});

it('hands an order to the form with its days, unless the broker does not permit a change', async () => {
  // The last argument empties the first field of the second row, which is what forbids the change.
  const book = await load(row('ACTIVE'), row('ACTIVE', 'PENDING', 3, ''));
  // The refused row goes first, because `opened` must still be empty when it is compared.
  book.OrderBookActions('Modify', 1);
  expect([session.alerts, session.opened]).toEqual([['Order Book: Order modification is not allowed.'], []]);
  book.OrderBookActions('Modify', 0);
  expect(session.opened).toEqual(['Main.OrderEntry']);
  expect(readTagValues(String(ViewGlobal.SharedObject))).toMatchObject({ 21: '3', 28: 'G1', 9999: '18' });
});

it('refuses both in a segment that is closed to the client, and allows an unknown one', async () => {
  const screen = new GTDOrderBookCtrl();
  screen.GTDOrderBookData = await load(row('ACTIVE'));
  const order = screen.GTDOrderBookData.FrontData[0]!;
  // With segment 1 switched off, each of the two actions raises one alert and no dialog. Removing
  // the entry below makes the segment unknown, and the same withdrawal then reaches its dialog.
  Global.ExchManager!.LoginAllowed.setItem('1', 'OFF');
  screen.ModifyOrder(order);
  screen.WithdrawOrder(order);
  expect(openDialogs).toHaveLength(0);
  expect(session.alerts).toHaveLength(2);
  Global.ExchManager!.LoginAllowed.removeItem('1');
  screen.WithdrawOrder(order);
  expect(openDialogs).toHaveLength(1);
});

it('shows the history of an order again to a client who comes back from another one', async () => {
  const book = new GTDOrderBookCtrl();
  const history = new GTDSummaryCtrl();
  const visit = async () => {
    history.entering();
    await settled();
    history.leaving();
  };
  book.getOrdSummary('T1');
  await visit();
  // Nothing is handed over for the second visit, so the controller must still know T1 by itself.
  ViewGlobal.SharedObject = null;
  await visit();
  book.getOrdSummary('T2');
  await visit();
  // The order number is the second field of the request, as in 'AB1234|T1|1|20|HTML5|token|'.
  const asked = session.services.sent('GetGTDOrderSummary').map((text) => text.split('|')[1]);
  expect(asked).toEqual(['T1', 'T1', 'T2']);
});

it('asks for the steps of an order in its own segment', async () => {
  const { services } = session;
  services.answer('GetOrderActivityForApps', { ResponseStatus: true, ResponseString: 'PENDING|100|410.50' });
  const book = await load(row('ACTIVE'));
  await book.GetOrderActivity(book.FrontData[0]!);
  // Tag 18 carries X1, which `row` writes at index 8.
  expect(readTagValues(services.sent('GetOrderActivityForApps')[0]!)).toMatchObject({ 1: '1', 18: 'X1' });
  expect(book.Activity).toHaveLength(1);
});

it('lists what was placed for an order, with the token where the server reads it', async () => {
  const { services } = session;
  // The fields of a row are parted by '|&|' and the rows by '$'. The side is the tenth field, and
  // an empty one is expected to read as SELL.
  const fields = (side: string) =>
    ['1', '01-JAN-2027', '09:15', 'T1', 'X1', '7', 'NSE', 'BRIGHTWAY', 'EQ', side]
      .concat(['100', '410.50', 'ACTIVE', 'PENDING', '60', '40', '0'])
      .join('|&|');
  services.answer('GetGTDOrderSummary', {
    ResponseString: [fields('B'), fields('')].join('$'),
    TotalRecords: '1',
  });
  const summary = new fn_GTDOrderSummaryViewModel();
  summary.gtdOrdId = 'T1';
  await summary.GetGTDOrdSummay();
  expect(services.sent('GetGTDOrderSummary')).toEqual(['AB1234|T1|1|20|HTML5|token|']);
  expect(summary.FrontData.map(({ Buy_Sell, PrevTradedQty }) => [Buy_Sell, PrevTradedQty])).toEqual([
    ['BUY', '0'],
    ['SELL', '0'],
  ]);
});
