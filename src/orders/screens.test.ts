// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { fn_HashTable } from '@/core/fn_HashTable';
import { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { ModalDialogService, openDialogs } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually } from '@/testing/fakeServices';
import { handOver, lastAlert, startTrading } from '@/testing/orderForm';
import { OrderBookCtrl } from './books/OrderBookCtrl';
import { OrderEntryCtrl } from './OrderEntryCtrl';
import { OrderResultCtrl } from './OrderResultCtrl';
import { followOrder, lastOrder } from './sentOrder';

// The screens work on the shared ViewGlobal, so the dialogs and the history are set anew before a
// test. What one test opens or calls would otherwise count in the next.
beforeEach(() => {
  startTrading();
  ViewGlobal.ModalDialog = new ModalDialogService();
  // The array is emptied in place because the tests and the dialog service hold the same one.
  openDialogs.length = 0;
  ViewGlobal.viewHistory = { ...ViewGlobal.viewHistory, previous: vi.fn(), back: vi.fn() };
});
// Tests here that fake the clock leave it so, also when they fail halfway; this gives the next one
// real time again.
afterEach(() => void vi.useRealTimers());

/**
 * The form takes its order from SharedObject when it is entered, so that has to be set first. With
 * null it opens without a hand-over.
 */
function open(order: unknown): OrderEntryCtrl {
  ViewGlobal.SharedObject = order;
  const screen = new OrderEntryCtrl();
  screen.entering();
  return screen;
}

const level = (sBid: string, sAsk: string) => ({
  RowIndex: 2,
  sBid,
  sAsk,
  sBidQty: '1',
  sAskQty: '1',
  sBuyers: '1',
  sSellers: '1',
});

// A sale takes the bid and a purchase the ask: of 1234.5 and 1235 they get 1234.50 and 1235.00. A
// dash counts as zero, and the currency future is written with four decimals, 82.1000.
describe('the order form', () => {
  it.each([
    ['SELL', {}, level('1234.5', '1235'), '1234.50'],
    ['BUY', {}, level('1234.5', '1235'), '1235.00'],
    ['BUY', {}, level('1234.5', '-'), '0.00'],
    ['SELL', { 200: 'NSECDS', 43: 'FUTCUR', 399: 10000 }, level('82.1', '82.2'), '82.1000'],
  ] as const)('takes a price from the depth: %s %o', (side, fields, picked, price) => {
    const screen = open(handOver(side, fields));
    // With 1 as its second argument the call must leave the price alone; only with 2 does the form
    // take it.
    screen.SendPriceToTextBox(picked, 1);
    expect(screen.OrderModel?.SelPrice).not.toBe(price);
    screen.SendPriceToTextBox(picked, 2);
    expect(screen.OrderModel?.SelPrice).toBe(price);
  });

  it('takes no price from the depth for an order that goes at market', () => {
    const screen = open(handOver('BUY', { 368: 'MARGINPLUS' }));
    screen.SendPriceToTextBox(level('1234.5', '1235'), 2);
    // The number 0 is what the form began with; a price taken from the depth would be a text such
    // as 1235.00.
    expect(screen.OrderModel?.SelPrice).toBe(0);
  });

  it('opens once for a hand-over; without one it says so and goes back', async () => {
    open(handOver('BUY')).leaving();
    // Entering uses up the hand-over, so the same order can't open the form a second time.
    expect([ViewGlobal.SharedObject, openDialogs.length]).toEqual([null, 0]);
    expect(open(null).OrderModel).toBeNull();
    expect(lastAlert()).toContain('Choose a scrip first');
    await eventually(() => expect(ViewGlobal.viewHistory.back).toHaveBeenCalledOnce());
  });

  it('asks for a price when the client leaves margin plus, and never makes that an order at market', () => {
    const form = open(handOver('BUY', { 368: 'MARGINPLUS' })).OrderModel!;
    form.SelProduct = 'DELIVERY';
    form.OnProductTypeChange();
    // Either will do: the form still asks for a price to be filled in, or it has one above zero.
    expect([form.IsAtMarket, form.IsPopulatePrice || Number(form.SelPrice) > 0]).toEqual([false, true]);
  });

  it('takes a price for a bid that no longer goes at the cut-off', () => {
    const form = open(handOver('BUY', { 200: 'NSE-OTS', 9999: 3, 6: '', 72: 'RL' })).OrderModel!;
    form.SelCutOff = false;
    form.OnSelCutOffChanges();
    expect([form.hasPrice, form.IsAtMarket]).toEqual([true, false]);
  });

  it('says at its field that the last day of an order has passed, and sends none with another', () => {
    // Only the date is faked, so timers run as usual. Months count from 0: this is 25 March 2027,
    // and the order is to stand until the 26th.
    vi.useFakeTimers({ now: new Date(2027, 2, 25, 14), toFake: ['Date'] });
    const screen = open(handOver('BUY', { 200: 'MCX', 43: 'FUTCOM', 32: '', 33: '28APR2027' }));
    const form = screen.OrderModel!;
    Object.assign(form, { SelQty: 1, SelValidity: 'GTD' });
    form.OnValidityChange();
    form.SelDate = new Date(2027, 2, 26);
    expect([screen.review(), screen.confirmation?.quantity]).toEqual([false, '1 lot']);
    screen.closeModal();
    vi.setSystemTime(new Date(2027, 2, 29, 9));
    // The clock now stands at 29 March, three days past the chosen one. Here review gives true
    // because an error is shown, where it gave false as the confirmation opened.
    expect([screen.review(), screen.shownErrors]).toEqual([
      true,
      { Days: 'This day has passed. Choose a later one' },
    ]);
    // Submitting checks the day by itself too, as a confirmation may stay open past midnight.
    form.SubmitOrder();
    expect(lastAlert()).toContain('This day has passed');
    form.OpenDatePicker();
    expect(openDialogs.at(-1)!.scope).toMatchObject({ earliest: '2027-03-29', date: '2027-03-29' });
  });

  // An answer takes 1.5 seconds and a tap comes each second. The first asks about 5 shares; at 1
  // second the quantity becomes 6 and the second tap asks anew. The answer for 5 comes at 1.5
  // seconds and must open nothing. The third tap, at 2 seconds, waits for the request under way,
  // whose answer at 2.5 seconds opens the confirmation for 6.
  it('gets to the confirmation however often the client taps, unless he changes the order', async () => {
    const services = startTrading({ isDPMapped: 'true' }, { DP_AUTO_HOLD_STOCK: 'ON' });
    vi.useFakeTimers();
    const late = () =>
      new Promise<object>((answer) => setTimeout(() => answer({ ResponseStatus: false }), 1_500));
    services.answer('GetDPAutoHoldStockDetails', late);
    const screen = open(handOver('SELL', { 368: 'DELIVERY' }));
    const form = screen.OrderModel!;
    const tapFor = async (taps: number) => {
      for (let tap = 0; tap < taps; tap++) {
        screen.review();
        expect(ViewGlobal.Progress.visible.value).toBe(true);
        await vi.advanceTimersByTimeAsync(1_000);
      }
      return [services.sent('GetDPAutoHoldStockDetails').length, screen.confirmation?.quantity];
    };
    form.SelQty = 5;
    expect(await tapFor(1)).toEqual([1, undefined]);
    form.AddQuantityOnClick('add');
    expect(await tapFor(1)).toEqual([2, undefined]);
    expect(await tapFor(1)).toEqual([2, '6']);
    screen.leaving();
  });

  it('does not lead back to a login', () => {
    vi.mocked(ViewGlobal.viewHistory.previous).mockReturnValue('Main.Login');
    open(handOver('BUY')).goback();
    expect(ViewGlobal.State.go).toHaveBeenCalledWith('Main.MarketMain');
  });
});

// Two steps back pass over the form. The first call uses up the remembered menu, so the second
// finds none and goes to the market screen.
it('the way back from the result leads past the form, to what the screen before it showed', () => {
  ViewGlobal.LastVisitedMenu = ['Main.QuoteDetails'];
  ViewGlobal.LastVisitedMenuData = new fn_HashTable({ 'Main.QuoteDetails': 'a scrip' });
  const screen = new OrderResultCtrl();
  screen.goBack();
  expect([ViewGlobal.SharedObject, ViewGlobal.LastVisitedMenu]).toEqual(['a scrip', []]);
  expect(ViewGlobal.viewHistory.back).toHaveBeenCalledWith(2);
  screen.goBack();
  expect(ViewGlobal.State.go).toHaveBeenCalledWith('Main.MarketMain');
});

// A refused change leaves its order as it was, so it doesn't lead to tab 2 as a refused order
// does. Product B and an unknown outcome lead to tab 0 as well.
it.each([
  ['open', {}, '1'],
  ['executed', {}, '2'],
  ['refused', {}, '2'],
  ['refused', { ModifyFlag: true }, '0'],
  ['executed', { ProductType: 'B' }, '0'],
  ['unknown', {}, '0'],
] as const)('the way to the book of an order that is %s, %o, leads to its tab', (outcome, given, tab) => {
  followOrder(Object.assign(new fn_OrderEntryRequest(), given), []);
  lastOrder.order!.outcome = outcome;
  new OrderResultCtrl().ordStatus();
  const book = new OrderBookCtrl();
  book.entering();
  expect([book.OrderBookData.selectedTabCode, ViewGlobal.SharedObject]).toEqual([tab, null]);
  book.leaving();
});
