/*
 * Tests an order form from its entries to the order that goes out. SubmitOrder checks the entries,
 * asks what has to be asked and opens the confirmation; describeOrder tells what was checked;
 * ConfirmOrder publishes the order on the topic OEREQ if canConfirm is set. The tests put
 * themselves in place of the screen: they set canConfirm, answer questions through lastQuestion
 * and read refusals through lastAlert. Trading starts afresh before each test, and those that need
 * other settings start it again before they open the form.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { dayText } from '@/core/dates';
import { Global } from '@/core/Global';
import { heldNumber } from '@/core/readNumber';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { newGuestUser } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import { lastOrder } from '@/orders/sentOrder';
import { positionRow } from '@/testing/bookReplies';
import { eventually, settled } from '@/testing/fakeServices';
import { lastAlert, lastQuestion, openForm, startTrading, tick } from '@/testing/orderForm';
import { describeOrder } from './confirmation';
import { fieldErrors } from './fieldErrors';
import type { OrderForm } from './form';
import { chooseProduct } from './products';

beforeEach(() => void startTrading());
// Several tests here fake the clock. Restoring it in one place also covers those that fail
// halfway.
afterEach(() => void vi.useRealTimers());

/** Lets everything that the form publishes as an order be counted. */
function catchOrders(): fn_OrderEntryRequest[] {
  // The subscription does more than count. An order that no subscriber takes is told as not sent,
  // so a test that wants one to go out calls this before it confirms.
  const orders: fn_OrderEntryRequest[] = [];
  Global.pubsub.subscribe('OEREQ', (_topic, order) => orders.push(order));
  return orders;
}

describe('an order on its way', () => {
  it('is sent as it was confirmed, once, whatever the market and the thumb do', async () => {
    const orders = catchOrders();
    const { form, screen } = openForm();
    Object.assign(form, { SelQty: '10', SelPrice: '101.50' });
    form.SubmitOrder();
    // Nothing has to be asked about this purchase, so the confirmation opens before SubmitOrder
    // gives up control, and the test need not await it.
    expect(screen.openModal).toHaveBeenCalledOnce();
    form.canConfirm = true;
    // Taken before the market and the fields change below, so that it can be compared with what is
    // sent.
    const shown = describeOrder(form);

    // Neither the new price of 250.00 nor the quantity of 9999 may reach the order, since the
    // client has agreed to 10 at 101.50.
    tick(form, { SellPrice: '250.00', LTP: '250.00' });
    form.SelQty = '9999';
    // Two calls in a row stand for a double tap. The second comes before the first has finished
    // and must not send another order.
    form.ConfirmOrder();
    form.ConfirmOrder();
    await settled(20);
    // The request and the description agree: 10 shares at 101.50 make the value of 1,015.00.
    expect(orders).toMatchObject([{ OrderSide: 'BUY', Qty: '10', Price: '101.50', ClientOrderNumber: 41 }]);
    expect([shown.quantity, shown.legs[0]?.rows[0], shown.value]).toEqual([
      '10',
      { caption: 'Limit price', value: '101.50' },
      '₹1,015.00',
    ]);
    expect(lastOrder.order).toMatchObject({ clientOrderNumber: '41', outcome: 'sending' });
  });

  it.each([
    ['leads to its result', false],
    ['leaves the client at the login when the session has ended', true],
  ])('%s', (_name, ends) => {
    catchOrders();
    // Keeps back the function that the form wants to run later, so that the test can let the
    // session end first and then run it by hand.
    const timeout = vi.spyOn(ViewGlobal, 'Timeout').mockImplementation(() => undefined as never);
    const { form } = openForm();
    form.canConfirm = true;
    form.SelQty = 1;
    form.SubmitOrder();
    form.ConfirmOrder();
    // The order is out by now. With a guest in place of the client, the delayed step must not lead
    // away from the login.
    if (ends) Global.User = newGuestUser();
    timeout.mock.lastCall?.[0]();
    expect(ViewGlobal.State.go).toHaveBeenCalledTimes(ends ? 0 : 1);
  });

  // There is no catchOrders here on purpose: with nobody subscribed to OEREQ, the order has no
  // taker, and the form must not pretend that it went out.
  it('that no channel takes is told as not sent, and the client stays on the form', () => {
    const { form, screen } = openForm();
    form.SelQty = 1;
    form.SubmitOrder();
    form.canConfirm = true;
    form.ConfirmOrder();
    expect(lastAlert()).toContain('not sent');
    expect(screen.closeModal).toHaveBeenCalledOnce();
  });

  it('waits at its confirmation while the device is offline', async () => {
    const orders = catchOrders();
    const { form, screen } = openForm();
    form.SelQty = 1;
    form.SubmitOrder();
    form.canConfirm = true;
    // This flag is global and outlives the form. The test sets it back below, both for its second
    // attempt and for the tests that follow.
    ViewGlobal.isNetworkAvailable = false;
    form.ConfirmOrder();
    await settled(20);
    expect([orders.length, lastAlert()]).toEqual([0, expect.stringContaining('offline')]);
    expect(screen.closeModal).not.toHaveBeenCalled();
    ViewGlobal.isNetworkAvailable = true;
    // Confirmed again without a new SubmitOrder: being offline leaves the confirmation open and
    // the checked order valid.
    form.ConfirmOrder();
    await settled(20);
    expect(orders).toHaveLength(1);
  });

  it('goes out although the client was quicker than the first word of how the market stands', async () => {
    const orders = catchOrders();
    const { form } = openForm();
    form.SelQty = 1;
    // "-" stands for a market of which nothing is known yet. Going from there to "Open" is no
    // change that the client would have to read his order again for, unlike the changes in the
    // next test.
    vi.spyOn(Global.ExchManager!, 'GetMktStatus').mockReturnValue('-');
    form.SubmitOrder();
    form.canConfirm = true;
    vi.spyOn(Global.ExchManager!, 'GetMktStatus').mockReturnValue('Open');
    form.ConfirmOrder();
    await settled(20);
    expect(orders).toHaveLength(1);
  });

  it.each([
    ['the market has closed', () => vi.spyOn(Global.ExchManager!, 'GetMktStatus').mockReturnValue('AMO')],
    ['a new day has begun', () => Global.User.HarnMgrDate.setDate(Global.User.HarnMgrDate.getDate() + 1)],
  ])('is asked about again when %s since', async (_what, happen) => {
    const orders = catchOrders();
    const { form, screen } = openForm();
    form.SelQty = 1;
    form.SubmitOrder();
    form.canConfirm = true;
    // Happens between the check and the confirmation. The order was checked for another market
    // state or another day, so it must not go out as it is.
    happen();
    form.ConfirmOrder();
    await settled();
    expect([orders, screen.closeModal.mock.calls.length]).toEqual([[], 1]);
    expect(lastAlert()).toContain('read it again');
    // Runs the function that the alert was given as its third argument. It leads back to the
    // review, which is why the confirmation has then been opened twice.
    vi.mocked(Global.Popup.showAlert).mock.lastCall![2]!();
    expect(screen.openModal).toHaveBeenCalledTimes(2);
    form.canConfirm = true;
    form.ConfirmOrder();
    await settled();
    expect(orders).toHaveLength(1);
  });

  it('hears of no earlier check that hangs, however that ends', async () => {
    const services = startTrading({ isDPMapped: 'true' }, { DP_AUTO_HOLD_STOCK: 'ON' });
    let end = (_reply: object) => {};
    // The reply never comes by itself. `end` is set once the request is made, so the test waits
    // for that request before it goes on.
    services.answer('GetDPAutoHoldStockDetails', () => new Promise((resolve) => (end = resolve)));
    const { form, screen } = openForm('SELL', { 368: 'DELIVERY' });
    form.SelQty = 1;
    form.SubmitOrder();
    await eventually(() => expect(services.sent('GetDPAutoHoldStockDetails')).toHaveLength(1));
    // Applies to requests from now on; the first one still hangs. The second review gets its
    // answer and goes on without a hold.
    services.answer('GetDPAutoHoldStockDetails', { ResponseStatus: false });
    form.SubmitOrder();
    await eventually(() => expect(screen.openModal).toHaveBeenCalledOnce());
    catchOrders();
    form.canConfirm = true;
    form.ConfirmOrder();
    // The late reply belongs to a review that a newer one has replaced. Though unreadable, it must
    // neither raise an alert nor open a second confirmation.
    end({ ResponseStatus: true, ResponseString: 'unreadable' });
    await settled();
    expect([lastAlert(), screen.openModal.mock.calls.length]).toEqual([undefined, 1]);
  });

  // The last column counts the confirmations. A change by the client makes the running check
  // worthless, so none opens; a move of the market changes nothing that he entered, so one does.
  it.each([
    ['the client changes the product', (form) => chooseProduct(form, 'BRACKET ORDER'), 0],
    ['the client changes the side', (form) => form.OnOperationChange(false), 0],
    ['the client steps the price', (form) => form.AddSubPrice(1, 1), 0],
    ['the market moves', (form) => tick(form, { BuyPrice: '99.00', LTP: '99.00' }), 1],
  ] as [string, (form: OrderForm) => void, number][])(
    'when %s while the depository is asked, is confirmed as it was checked or not at all',
    async (_what, change, confirmations) => {
      const services = startTrading({ isDPMapped: 'true' }, { DP_AUTO_HOLD_STOCK: 'ON' });
      let answer = (_reply: object) => {};
      services.answer('GetDPAutoHoldStockDetails', () => new Promise((resolve) => (answer = resolve)));
      const { form, screen } = openForm('SELL', { 368: 'DELIVERY' });
      Object.assign(form, { SelQty: 1, SelPrice: '101.50' });
      form.SubmitOrder();
      await eventually(() => expect(services.sent('GetDPAutoHoldStockDetails')).toHaveLength(1));
      // The request is out and its answer still open, so the change falls in the middle of the
      // check.
      change(form);
      answer({ ResponseStatus: false });
      await settled();
      expect(screen.openModal).toHaveBeenCalledTimes(confirmations);
    },
  );

  it('is described by what was checked, whatever the form says by then', () => {
    const { form } = openForm('BUY', { 368: 'DELIVERY' });
    Object.assign(form, { SelQty: 1, SelPrice: '101.50' });
    form.SubmitOrder();
    // SubmitOrder has stored what it checked. describeOrder has to read that and not the fields,
    // or the client would confirm something other than what is sent.
    const checked = describeOrder(form);
    chooseProduct(form, 'BRACKET ORDER');
    expect(describeOrder(form)).toEqual(checked);
  });

  it('is told as not sent when the depository answers with nonsense', async () => {
    const services = startTrading({ isDPMapped: 'true' }, { DP_AUTO_HOLD_STOCK: 'ON' });
    // Keeps the log quiet, as the unreadable reply is expected here.
    vi.spyOn(Global.LogManager, 'WriteLog').mockReturnValue();
    // Reports success with a text that can't be read. This differs from a reply with
    // ResponseStatus false, after which the order may go on without a hold.
    services.answer('GetDPAutoHoldStockDetails', { ResponseStatus: true, ResponseString: '<html>' });
    const { form } = openForm('SELL', { 368: 'DELIVERY' });
    form.SelQty = 1;
    form.SubmitOrder();
    await eventually(() => expect(lastAlert()).toContain('Your order was not sent.'));
  });

  it('in a closed market is confirmed after a question only', async () => {
    vi.spyOn(Global.ExchManager!, 'GetMktStatus').mockReturnValue('Close');
    const { form, screen } = openForm();
    form.SelQty = 1;
    form.SubmitOrder();
    // A "No" ends the review and is not remembered: the next SubmitOrder asks once more.
    lastQuestion().answer(false);
    await settled();
    expect(screen.openModal).not.toHaveBeenCalled();
    form.SubmitOrder();
    lastQuestion().answer(true);
    await settled();
    expect(screen.openModal).toHaveBeenCalledOnce();
  });

  // With D_5_2 the warning comes at 5 days before expiry but not at 6. With D_-1_1 it comes even
  // at 20 days, though not for INTRADAY, and with C it does not come on the last day either.
  it.each([
    ['D_5_2', 'CARRYFORWARD', 5, true],
    ['D_5_2', 'CARRYFORWARD', 6, false],
    ['D_-1_1', 'CARRYFORWARD', 20, true],
    ['D_-1_1', 'INTRADAY', 20, false],
    ['C', 'CARRYFORWARD', 0, false],
  ])('with settlement %s, %s, %i days before expiry, warns: %s', (settlement, product, days, warns) => {
    const { form, screen } = openForm('BUY', { 43: 'FUTSTK', 32: 'XX', 33: '28JAN2027', 368: product });
    // The broker's date dates from the login two days ago and has to be carried forward by that
    // time. For 5 days it is set to 21 January, which makes today the 23rd, and the contract
    // expires on the 28th.
    const loggedInAt = Date.now() - 2 * 24 * 3600_000;
    Object.assign(Global.User, { HarnMgrDate: new Date(2027, 0, 26 - days), loggedInAt });
    form.fn_BannedScriptStatusForApp({ ResponseStatus: true, ResponseString: `0$${settlement}` });
    form.SelQty = 1;
    form.SubmitOrder();
    expect(lastQuestion().text).toBe(warns ? '[OE108]' : undefined);
    // A warning holds the confirmation back until it is answered.
    expect(screen.openModal).toHaveBeenCalledTimes(warns ? 0 : 1);
  });

  it.each([true, false])('once the order has gone out (%s), asks nothing about a ban', async (isSent) => {
    const services = startTrading();
    let answer = (_reply: object) => {};
    services.answer('GetBannedScriptsStatus', () => new Promise((resolve) => (answer = resolve)));
    Global.BannedScriptStatusFlag = true;
    catchOrders();
    const { form } = openForm('BUY', { 43: 'FUTSTK', 32: 'XX', 33: '28JAN2027', 368: 'CARRYFORWARD' });
    // Until the request is made, `answer` is still the empty function, and calling it would leave
    // the form without a reply.
    await eventually(() => expect(services.sent('GetBannedScriptsStatus')).toHaveLength(1));
    // Without canConfirm the ConfirmOrder below sends nothing, so the same steps serve both cases:
    // an order that is out, and one that is still at its confirmation.
    Object.assign(form, { SelQty: 1, canConfirm: isSent });
    form.SubmitOrder();
    form.ConfirmOrder();
    // The word of a ban arrives after the confirmation. For an order already sent a question would
    // come too late; for one still open it has to be put.
    answer({ ResponseStatus: true, ResponseString: '1$C' });
    await settled();
    const [question] = vi.mocked(Global.Popup.ask).mock.calls;
    expect(question?.[1]).toEqual(isSent ? undefined : expect.stringContaining('banned'));
    form.DestroyView();
    // A question must not outlive its form, so closing the view aborts it. Where none was put
    // there is no signal to look at.
    expect(question?.[2]?.signal?.aborted).toBe(isSent ? undefined : true);
  });

  // Grade 0 on NSE and grade 100 on BSE raise no question. Grade 99 does, but its number is left
  // out of the text, so the sentence ends after "grade".
  it.each([
    ['NSE', 1, '0', undefined],
    ['NSE', 1, '99', 'XYZ of NSE has grade '],
    ['BSE', 3, '100', undefined],
    ['BSE', 3, '2', 'XYZ of BSE has grade 2'],
  ])('on %s with surveillance grade %3$s asks "%4$s"', (exchange, _segment, grade, question) => {
    startTrading({ GSM_GRADE_CATEGORY: 'ON' });
    const { form } = openForm('BUY', { 200: exchange, 31: 'XYZ' });
    const text = '<<Scrip Name>> of <<Exchange>> has grade <<Grade Number>>';
    // The reply is the grade, a bar and the text to show. The marks in that text are filled in
    // from the scrip and the grade.
    form.fn_GSMGradeCategoryForApp({ ResponseStatus: true, ResponseString: `${grade}|${text}` });
    form.SelQty = 1;
    form.SubmitOrder();
    expect(lastQuestion().text).toBe(question);
  });
});

it.each([
  ['0', 500, undefined],
  ['3', 500, 'has grade 3'],
  ['0', 60_000, 'not known if this security is under surveillance'],
])('waits a second at most for the grade: of %s, known after %i ms, asks "%s"', async (grade, time, text) => {
  // Faked before trading starts, as the reply below is delayed by setTimeout and has to follow the
  // same clock.
  vi.useFakeTimers();
  const services = startTrading({ GSM_GRADE_CATEGORY: 'ON' });
  const reply = { ResponseStatus: true, ResponseString: `${grade}|It has grade <<Grade Number>>` };
  services.answer(
    'GetGSMGradeCategory',
    () => new Promise((answer) => setTimeout(() => answer(reply), time)),
  );
  const { form, screen } = openForm();
  form.SelQty = 1;
  form.SubmitOrder();
  await vi.advanceTimersByTimeAsync(300);
  expect([lastQuestion().text, screen.openModal.mock.calls.length]).toEqual([undefined, 0]);
  // 300 and 701 ms make 1,001, just past the second. A grade that takes 500 ms is known by then;
  // one that takes a minute is not, and the client is asked although it would turn out to be 0.
  await vi.advanceTimersByTimeAsync(701);
  // Where no question is expected, `text` is undefined and `&&` passes that on as the expected
  // value.
  expect(lastQuestion().text).toEqual(text && expect.stringContaining(text));
  expect(screen.openModal).toHaveBeenCalledTimes(text ? 0 : 1);
  form.DestroyView();
});

describe('a check', () => {
  it('says at each field what is wrong, and leaves the errors of others alone', () => {
    const { form } = openForm();
    // An error that belongs to another part of the app. fieldErrors clears its own errors when the
    // entries are corrected and must leave this one standing.
    Global.Validations.AddError('Elsewhere', 'kept');
    Object.assign(form, { SelQty: '', SelPrice: '101.52' });
    expect(Object.keys(fieldErrors(form)).sort()).toEqual(['Price', 'Quantity']);
    Object.assign(form, { SelQty: 5, SelPrice: '101.50' });
    expect(fieldErrors(form)).toEqual({});
    expect(Global.Validations.GetErrorMessage()).toContain('kept');
  });

  it('refuses figures that no order can have', () => {
    const { form } = openForm();
    // Twenty digits are more than a JavaScript number holds exactly, so the figure would be
    // rounded on its way into an order.
    const tooLong = '99999999999999999999';
    Object.assign(form, { SelQty: tooLong, SelPrice: tooLong, SelProdPer: '100', hasProdPer: true });
    expect(Object.keys(fieldErrors(form)).sort()).toEqual(['Price', 'ProtPerc', 'Quantity']);
  });

  it('counts lots and ticks of a broker who groups digits as they are', () => {
    // Read up to the comma, the lot of "1,250" would be 1 and a quantity of 1 would pass. 2,500 is
    // two lots. The prices fit a tick of 1,000 hundredths, which is 10.00: 105.00 lies between two
    // steps, 110.00 on one.
    const { form } = openForm('BUY', { 43: 'FUTIDX', 32: 'XX', 33: '28JAN2027', 47: '1,250', 48: '1,000' });
    Object.assign(form, { SelQty: 1, SelPrice: '105.00' });
    expect(fieldErrors(form)).toEqual({ Quantity: '[ZQML46]1250', Price: '[ZQML62]1000[ZQML63]' });
    Object.assign(form, { SelQty: 2500, SelPrice: '110.00' });
    expect(fieldErrors(form)).toEqual({});
  });

  it('refuses what is no clear number, and puts nothing in its place', () => {
    const { form } = openForm();
    // The groups of digits do not add up, so it could be meant as more than one number. Choosing
    // one would put an amount into the order that the client never entered.
    const unclear = heldNumber('1,500,50');
    Object.assign(form, { SelQty: unclear, SelPrice: unclear, SelProdPer: unclear, hasProdPer: true });
    form.isMinQtyToShow = true;
    // These run when the client has typed a quantity and when he leaves the price. Both must keep
    // the entry as it is, so that he sees what is refused.
    form.checkTypedQuantity();
    form.SelPriceOnLostFocus();
    expect([form.SelQty, form.SelPrice]).toEqual([unclear, unclear]);
    form.hasProdPer = true;
    expect(Object.keys(fieldErrors(form)).sort()).toEqual(['Price', 'ProtPerc', 'Quantity']);
  });

  it('takes an empty price for a missing one, not for an order at market', () => {
    const { form } = openForm('BUY', { 6: '' });
    form.SelQty = 1;
    expect(fieldErrors(form)).toEqual({ Price: 'Enter a price' });
    // Market orders are told by this flag. With it set, the same empty price is no longer a fault.
    form.IsAtMarket = true;
    expect(fieldErrors(form)).toEqual({});
  });

  it.each([
    ['12.5.1', '', 'Please Enter Valid Price'],
    ['12.5', 'x', 'Please Enter Valid Trigger Price'],
  ])('refuses the price "%s" with trigger "%s"', (SelPrice, SelTriggerPrice, text) => {
    const { form } = openForm();
    Object.assign(form, { SelPrice, SelTriggerPrice });
    form.SubmitOrder();
    expect(lastAlert()).toBe(text);
  });

  it.each([
    [40, undefined],
    [41, 'Entered quantity is greater than the original quantity'],
  ])('lets a position of 40 be closed with %i: %s', async (SelQty, refusal) => {
    // The broker confirms the 40 that the form was opened with, so the reading during SubmitOrder
    // changes nothing about the limit.
    const ResponseString = positionRow({ 1: 40, 16: 11002 });
    startTrading().answer('GetNetPositionEmberonApp', { ResponseStatus: true, ResponseString });
    const { form } = openForm('SELL', { 9999: 5, 12: 40 });
    form.SelQty = SelQty;
    expect(fieldErrors(form).Quantity).toBe(refusal);
    // 41 is more than the client was shown. It is refused rather than cut down to 40, because
    // lookAtPosition lowers only a quantity that was possible before.
    await form.SubmitOrder();
    expect(lastAlert()).toBe(refusal);
  });
});

describe('an order that stands until a date', () => {
  // The limits are read from global constants, so they are set before the form opens.
  // OnValidityChange is called by hand, as setting the field alone does not choose a date.
  const open = (fields = {}) => {
    Global.Constants.C_S_GTD_MAX_DAYS = '30';
    Global.Constants.C_S_GTD_DEFAULT_DAYS = '3';
    const { form } = openForm('BUY', fields);
    form.SelQty = 1;
    form.SelValidity = Global.Constants.C_S_VALUE_EQUITY_GTD;
    form.OnValidityChange();
    return form;
  };

  it('carries its days; changed to another validity it loses them', () => {
    const form = open();
    form.SubmitOrder();
    expect(['IsGTD', 'SelDay'].map((key) => form.dcOrderDetails.getItem(key))).toEqual([true, 3]);
    // Submitted again on the same form, so the details still hold the 3 days of the first check.
    // If they stayed, an order for the day would go out with an end date.
    form.SelValidity = 'DAY';
    form.SubmitOrder();
    expect(['IsGTD', 'SelDay'].map((key) => form.dcOrderDetails.getItem(key))).toEqual([false, '']);
  });

  it.each([
    ['the broker, whose day began before the device had it', new Date(2027, 0, 7, 23, 30), 8],
    ['the device, where the broker gave no time', new Date(NaN), 7],
  ])('counts from the day of %s', (_who, HarnMgrDate, today) => {
    // Fakes the date alone; timers run as usual. The login is at 13:00 and the form opens at
    // 14:00, so an hour has passed on both clocks.
    vi.useFakeTimers({ now: new Date(2027, 0, 7, 13), toFake: ['Date'] });
    Object.assign(Global.User, { HarnMgrDate, loggedInAt: Date.now() });
    vi.setSystemTime(new Date(2027, 0, 7, 14));
    const form = open();
    // The broker's 23:30 plus that hour is 0:30 on the 8th, so the 3 days end on the 11th. Without
    // a broker's time the device's 7th counts, and they end on the 10th.
    expect([form.SelMinDate, dayText(form.SelDate as Date)]).toEqual([
      `2027-01-0${today}`,
      dayText(new Date(2027, 0, today + 3)),
    ]);
    form.SubmitOrder();
    expect(form.dcOrderDetails.getItem('SelDay')).toBe(3);
    const rows = describeOrder(form).legs[0]?.rows;
    expect(rows).toContainEqual({ caption: 'Validity', value: `Until ${today + 3} Jan 2027` });
  });

  it('may stand until its contract expires, also when the device has the next day already', () => {
    vi.useFakeTimers({ now: new Date(2027, 0, 8, 1), toFake: ['Date'] });
    // The device has the 8th already, the broker still the 7th. The number of days to 28 January
    // differs by one between them, and the date offered must pass the check all the same.
    Object.assign(Global.User, { HarnMgrDate: new Date(2027, 0, 7, 20), loggedInAt: Date.now() });
    const { form } = openForm('BUY', { 200: 'MCX', 43: 'FUTCOM', 32: '', 33: '28JAN2027' });
    Object.assign(form, { SelQty: 1, SelValidity: 'GTD' });
    form.OnValidityChange();
    expect([dayText(form.SelDate as Date), fieldErrors(form)]).toEqual(['2027-01-28', {}]);
  });

  it('needs a price', () => {
    const form = open();
    // An order that stands for days can't be one at market. The field and the alert give the same
    // reason.
    Object.assign(form, { SelPrice: 0, IsAtMarket: true });
    expect(fieldErrors(form)).toEqual({ Validity: 'Market orders not allowed for Validity GTD' });
    form.SubmitOrder();
    expect(lastAlert()).toBe('Market orders not allowed for Validity GTD');
  });

  it('ends no later than before when it is changed on its last day', () => {
    // Field 21 says that 0 days are left. Taken for a missing value, it would be replaced by the
    // default of 3 days and prolong the order.
    const form = open({ 9999: 18, 16: 'GTD', 21: 0, 12: 1 });
    expect((form.SelDate as Date).toDateString()).toBe(new Date().toDateString());
  });

  it.each([
    [3, { 16: 'GTD1' }],
    [18, { 16: 'GTD1' }],
    [3, { 16: 'GTD', 200: 'MCX', 43: 'FUTCOM', 33: '28JAN2099' }],
    [18, { 16: 'GTD', 200: 'MCX', 43: 'FUTCOM', 33: '28JAN2099' }],
  ])('keeps its days when it is changed from book %i, %o, and can not end before today', (book, fields) => {
    const { form } = openForm('BUY', { 9999: book, 21: 10, 12: 1, ...fields });
    const days = (date: Date) => Math.round((date.getTime() - Date.now()) / 86_400_000);
    // The 10 days that are left count from today, while the earliest end offered stays today, so
    // the client can also shorten the order.
    expect(days(form.SelDate as Date)).toBe(10);
    expect(form.SelMinDate).toBe(dayText(new Date()));
  });

  it('is confirmed with the validity that it is changed to', () => {
    const form = open({ 9999: 3, 16: 'GTD1', 21: 10, 12: 1 });
    // The order was opened with GTD1 and 10 days. The confirmation has to show the new choice and
    // not the validity that the order had in the book.
    form.SelValidity = 'IOC';
    form.SubmitOrder();
    const rows = describeOrder(form).legs[0]?.rows;
    expect(rows).toContainEqual({ caption: 'Validity', value: 'Immediate or cancel' });
  });
});

it('a contract that has expired since the form was opened is not asked for', () => {
  const { form, screen } = openForm('BUY', { 43: 'FUTSTK', 33: '28JAN2027' });
  // Five seconds into the day after expiry. The contract was still valid when the form opened, so
  // this has to be noticed at SubmitOrder.
  Object.assign(Global.User, { HarnMgrDate: new Date(2027, 0, 29, 0, 0, 5), loggedInAt: Date.now() });
  form.SubmitOrder();
  expect(lastAlert()).toBe("BRIGHTWAY 28 JAN'27 FUT has expired.");
  expect(screen.openModal).not.toHaveBeenCalled();
});

it.each([
  ['NSE', 'FUTSTK', '₹101.50'],
  // The multipliers of such a contract are not known.
  ['MCX', 'FUTCOM', ''],
])('tells the value of an order on %s %s: "%s"', (exchange, instrument, value) => {
  const { form } = openForm('BUY', { 200: exchange, 43: instrument, 33: '28JAN2099' });
  form.SelQty = 1;
  form.SubmitOrder();
  expect(describeOrder(form).value).toBe(value);
});

// One number stands for all the changes together: nothing changed gives 0, and a new price along
// with a new profit price gives the single figure 17.
it.each([
  [{}, 0],
  [{ SelQty: 60 }, 2],
  [{ SelPrice: '102.00', SelProfitOrderPrice: '111.00' }, 17],
  [{ SelMPTriggerPrice: '96.50' }, 4],
  [{ SelTrailingSL: false, SelSLJumpPrice: undefined }, 40],
])('a bracket order changed by %o tells the terms %i', (change, terms) => {
  // The terms that the order has now. GetBOModifyTerms compares the fields with them, so a
  // quantity of 60 counts as a change because the order was opened with 50.
  const legs = { 110018: 1, 498: 3, 491: 95, 492: 96, 493: 110, 489: 0.5 };
  const { form } = openForm('BUY', { 9999: 3, 12: 50, 368: 'BRACKET ORDER', ...legs });
  Object.assign(form, change);
  expect(form.GetBOModifyTerms()).toBe(terms);
});
