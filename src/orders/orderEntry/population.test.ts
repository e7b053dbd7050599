/*
 * Opens order forms from hand-overs of different screens and checks which values, locks and
 * requests come out. Fresh fake services start before each test, and a test that needs other
 * settings starts them again before it opens its form. The numbered fields given to openForm
 * replace parts of a default hand-over, tick plays a live price, and settled lets answers of the
 * services arrive. Most expectations therefore cover the whole chain of population steps and not a
 * single one.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { fn_HashTable } from '@/core/fn_HashTable';
import { Global } from '@/core/Global';
import type { WebServiceResponse } from '@/core/request';
import { settled } from '@/testing/fakeServices';
import { lastAlert, openForm, startTrading, tick } from '@/testing/orderForm';
import { fieldErrors } from './fieldErrors';
import { offeredKinds } from './orderKinds';

/**
 * Renewed for every test, so that answers and recorded requests do not leak from one into the
 * next.
 */
let services: ReturnType<typeof startTrading>;
beforeEach(() => (services = startTrading()));

/**
 * Screen numbers as the hand-over carries them in field 9999; the fillers by screen are chosen by
 * them.
 */
const [orderBook, position, holding, recommendation, tillDateBook, reorder] = [3, 5, 6, 17, 18, 19];

describe('a new order from the market', () => {
  it('starts at the price of the other side, and the first live price renews it once', () => {
    const { form } = openForm('SELL');
    expect([form.SelPrice, form.SelBuySell, form.Scrip.DisplaySeries]).toEqual(['101.45', 'SELL', ' - EQ']);
    // The first tick moves the price to 102.00; the second offers 103.00 and must leave it there.
    tick(form, { BuyPrice: '102.00', SellPrice: '102.10' });
    tick(form, { BuyPrice: '103.00', SellPrice: '103.10' });
    expect(form.SelPrice).toBe('102.00');
  });

  // Order type and validity run their own rules when they change, and those may open fields; the
  // contract must not be among them.
  it('keeps its contract closed, whatever is changed on it', () => {
    const { form } = openForm();
    form.SelOrderTypes = 'SL';
    form.OnOrderTypesChange();
    form.SelValidity = 'IOC';
    form.OnValidityChange();
    expect([form.hasExchange, form.hasSymbol, form.hasSeries]).toEqual([false, false, false]);
    expect([form.hasBuySell, form.hasTriggerPrice, form.hasQty]).toEqual([true, true, true]);
  });

  // A locator of 10000 gives four decimals. An empty one falls back to 100 and thus to two, and an
  // empty price is shown as zero.
  it.each([
    ['NSECDS', 'FUTCUR', 13, 10000, '74.125', '74.1250'],
    ['NSE', 'EQUITIES', 1, '', '', '0.00'],
  ])('on %s %s shows prices with their decimals', (exchange, instrument, segment, locator, price, shown) => {
    const { form } = openForm('BUY', { 200: exchange, 43: instrument, 399: locator, 6: price });
    expect([form.MarketSegmentId, form.SelPrice]).toEqual([segment, shown]);
  });

  // Without a known lot each click adds 1, so two clicks make 2 and not a blank or NaN.
  it('counts one by one when the lot of its contract is not known', () => {
    const { form } = openForm('BUY', { 47: '', 12: '' });
    form.AddQuantityOnClick('add');
    form.AddQuantityOnClick('add');
    expect(String(form.SelQty)).toBe('2');
  });

  it('starts with one lot where the segment counts in lots, whatever number of units is handed over', () => {
    // Quantities are taken from the hand-over in this step only with the setting at 'true', so the
    // services start again with it.
    startTrading({}, { EMBR_QTY_AUTOFILL: 'true' });
    const quantity = (fields: object) => openForm('BUY', { 12: 25, 47: 100, ...fields }).form.SelQty;
    // The same 25 units with a lot of 100 become 1 lot on MCX, while the default scrip keeps 25.
    expect([quantity({ 200: 'MCX', 43: 'FUTCOM' }), quantity({})]).toEqual([1, 25]);
  });

  it('for an auction stays one for its session at a price, whatever product is looked at', () => {
    startTrading({}, { INTEGRATED_MANAGER_B2: 'ON' });
    const { form } = openForm('BUY', { 200: 'MCX', 43: 'AUCBI', 32: 'XX' });
    // Each product change runs the product's rules, which could open the trigger price or change
    // the validity; the auction's terms have to outlast both.
    for (const product of ['BRACKET ORDER', 'INTRADAY']) {
      form.SelProduct = product;
      form.OnProductTypeChange();
    }
    // The form was opened with BUY, yet this kind of auction ends on the selling side.
    expect([form.SelOperation, form.SelValidity, form.hasTriggerPrice]).toEqual(['SELL', 'EOS', false]);
    expect(offeredKinds(form).map(({ id }) => id)).toEqual(['limit']);
  });

  // PTST is not among the products offered here, so the first one in the list takes its place.
  it.each([
    ['INTRADAY', 'INTRADAY'],
    ['PTST', 'DELIVERY'],
  ])('takes the preferred product %s, or the first one offered', (preferred, taken) => {
    // Preferences are looked up by market segment, and 1 is the segment of the default scrip.
    Global.User.OrderPrefDic = new fn_HashTable({ 1: { sProductType: preferred } }) as never;
    expect(openForm().form.SelProduct).toBe(taken);
  });

  // Three forms are opened but two requests go out: the share asks for its grade, the future for
  // its ban, and the order from the book for neither, since the client has placed it already.
  it('asks what it has to warn of: bans for derivatives, surveillance for shares', () => {
    services = startTrading({ GSM_GRADE_CATEGORY: 'ON' });
    openForm();
    openForm('BUY', { 43: 'FUTSTK', 33: '28JAN2027' });
    openForm('BUY', { 9999: orderBook });
    expect(services.sent('GetGSMGradeCategory')).toEqual(['1=1|7=11002|5015=HTML5']);
    expect(services.sent('GetBannedScriptsStatus')).toEqual(['1=2|7=11002|5015=HTML5']);
  });

  // In the second list EQ stands under segment 8 and a mere E under 1, so neither another
  // segment's series nor a part of the name may match. The third names a segment without any
  // series.
  it.each([
    ['1:BE,EQ', true],
    ['8:EQ$1:E', false],
    ['1', false],
  ])('with the trade-to-trade series %s is one: %s', (T2T_SERIES_LIST, expected) => {
    startTrading({}, { T2T_SERIES_LIST });
    expect(openForm().form.isT2TSeriesScrip).toBe(expected);
  });
});

// Population throws when exchange and instrument lead to no market segment, so the caller gets no
// half-filled form.
it('a scrip that can not be traded opens no form', () => {
  expect(() => openForm('BUY', { 200: 'MCX' })).toThrow();
  expect(() => openForm('BUY', { 200: 'BFX' })).toThrow();
});

// The quantity of 40 comes from the square-off filler and does not depend on the setting for
// automatic filling. A purchase from the holdings is the one case here that leaves the product
// open.
it.each([
  [position, 'SELL', 'BuySide', false],
  [holding, 'SELL', 'BuySide', false],
  [holding, 'BUY', 'SellSide', true],
] as const)('from screen %i, %s keeps side and quantity', (source, side, closedSide, canChooseProduct) => {
  const { form } = openForm(side, { 9999: source, 12: 40 });
  expect([form.disabledSides, form.hasBuySell, form.SelQty]).toEqual([[closedSide], false, 40]);
  expect(form.hasProductType).toBe(canChooseProduct);
});

// A target makes it a bracket order. A stop loss alone makes it margin plus, where 95 serves as
// both trigger and limit and the order's own price is 0. With neither, the product stays and just
// the price is taken over.
it.each([
  [{ 7003: 120, 7002: 95 }, 'BRACKET ORDER', { SelProfitOrderPrice: 120, SelMPPrice: '95.00' }],
  [{ 7002: 95 }, 'MARGINPLUS', { SelMPTriggerPrice: '95.00', SelMPPrice: '95.00', SelPrice: 0 }],
  [{ 7001: 250 }, 'DELIVERY', { SelPrice: '250.00' }],
])('a recommendation with %o becomes a %s', (fields, product, expected) => {
  const { form } = openForm('BUY', { 9999: recommendation, 7004: 'R7', ...fields });
  expect(form).toMatchObject({ SelProduct: product, RecommendationId: 'R7', ...expected });
});

describe('an order placed again', () => {
  const again = { 9999: reorder, 12: 7, 57: 'ON' };

  it('keeps its price, quantity and product, and is a new order', () => {
    const { form } = openForm('BUY', { ...again, 368: 'AMO DELIVERY' });
    // Unlike a new order from the market, this one must not follow the live price: 110.00 arrives
    // and 101.50 stays.
    tick(form, { SellPrice: '110.00' });
    expect(form).toMatchObject({ SelProduct: 'DELIVERY', SelPrice: '101.50', SelQty: 7, SelCOL: true });
    expect([form.ModifyFlag, form.hasBuySell, form.hasSymbol]).toEqual([false, true, false]);
  });

  // The book gives 7 as disclosed, equal to the quantity. For IOC the form takes 0 instead, or the
  // order would carry a value in a field that it doesn't have.
  it('of immediate validity goes again, though its book says that all of it was disclosed', () => {
    startTrading({}, { EMBR_QTY_AUTOFILL: 'true' });
    const future = { 200: 'MCX', 43: 'FUTCOM', 32: 'XX', 33: '28DEC2028' };
    const { form } = openForm('BUY', { ...again, ...future, 16: 'IOC', 13: 7, 368: 'INTRADAY' });
    expect(fieldErrors(form)).toEqual({});
  });

  // MTF is offered neither as such nor under its market-hours name, so population stops early and
  // submitting stays off.
  it('can not be sent when its product is not offered any more', () => {
    const { form } = openForm('BUY', { ...again, 368: 'MTF' });
    expect([lastAlert(), form.EnbDisSubmit]).toEqual(['Product Type not allowed', false]);
  });
});

describe('a booked order that is changed', () => {
  // A resting order of 50 with 10 disclosed; the tests add the screen and override the product and
  // its legs.
  const booked = {
    12: 50,
    13: 10,
    18: 'X1',
    28: 'G1',
    10: 12,
    254: 'T1',
    72: 'RL',
    368: 'DELIVERY',
    16: 'DAY',
  };

  // The tick at 110.00 shows that a live price does not replace the booked one.
  it.each([orderBook, tillDateBook])('from screen %i keeps its numbers, terms and price', (source) => {
    const { form } = openForm('BUY', { ...booked, 9999: source });
    tick(form, { SellPrice: '110.00' });
    expect(form).toMatchObject({ ModifyFlag: true, ExchangeOrderNo: 'X1', GatewayOrderNo: 'G1', SelQty: 50 });
    expect([form.SelPrice, form.SelDiscQty, form.hasBuySell]).toEqual(['101.50', 10, false]);
  });

  // The booked purchase is covered by a sale, so the form turns to SELL. The handed-over price
  // becomes the limit of the stop loss, 99.5 its trigger, and the order's own price goes to 0.
  it('as margin plus shows the covering leg, which is on the other side', () => {
    const { form } = openForm('BUY', { ...booked, 9999: orderBook, 368: 'MARGINPLUS', 72: 'SL', 15: 99.5 });
    expect(form).toMatchObject({
      SelOperation: 'SELL',
      SelPrice: 0,
      SelMPPrice: '101.50',
      SelMPTriggerPrice: 99.5,
    });
    expect([form.hasQty, form.hasPrice, form.hasMPOrderType, form.hasMPTriggerPrice]).toEqual([
      false,
      false,
      true,
      true,
    ]);
    expect(form.disabledSides).toEqual(['SellSide', 'BuySide']);
  });

  // Switching to RL empties both covering prices. Switching back brings them from the booked order
  // again, this time written out with two decimals.
  it('as margin plus can leave the position now, or keep its stop loss after all', () => {
    const { form } = openForm('BUY', { ...booked, 9999: orderBook, 368: 'MARGINPLUS', 72: 'SL', 15: 99.5 });
    form.SelMPOrderType = 'RL';
    form.OnMPOrderType();
    expect([form.SelMPTriggerPrice, form.SelMPPrice]).toEqual([0, 0]);
    form.SelMPOrderType = 'SL';
    form.OnMPOrderType();
    expect([form.SelMPTriggerPrice, form.SelMPPrice]).toEqual(['99.50', '101.50']);
  });

  // With 4 in field 498 the 95 handed over is not shown as a limit and the price stays 0; the next
  // test has 3 there and shows '95.00'.
  it('as a bracket order keeps its stop loss at market', () => {
    const legs = { 110018: 1, 498: 4, 491: 95, 492: 96, 493: 110 };
    const { form } = openForm('BUY', { ...booked, 9999: orderBook, 368: 'BRACKET ORDER', ...legs });
    expect([form.SelMPPrice, form.GetBOModifyTerms()]).toEqual([0, 0]);
  });

  // The legs decide which fields are open, not what they show: the prices below are the same for
  // every row, even with 0, where all four fields are closed.
  it.each([
    [1, [true, true, true, true]],
    [6, [false, false, true, true]],
    [4, [false, false, false, true]],
    [0, [false, false, false, false]],
  ])('as a bracket order with the legs %i opens their fields', (legs, open) => {
    const { form } = openForm('BUY', {
      ...booked,
      9999: orderBook,
      368: 'BRACKET ORDER',
      110018: legs,
      498: 3,
      491: 95,
      492: 96,
      493: 110,
      489: 0.5,
      486: 250,
    });
    expect(form).toMatchObject({
      SelMPPrice: '95.00',
      SelMPTriggerPrice: '96.00',
      SelProfitOrderPrice: '110.00',
    });
    // The protection of 250 arrives in hundredths of a percent and is shown as 2.50.
    expect([form.SelTrailingSL, form.SelSLJumpPrice, form.SelProdPer]).toEqual([true, '0.50', '2.50']);
    expect([form.hasQty, form.hasPrice, form.hasMPPrice, form.hasProfitOrderPrice]).toEqual(open);
  });
});

describe('a bid at the cut-off price', () => {
  // A price of 0 with order type RL is what marks the bid as one at the cut-off price.
  const bid = { 200: 'NSE-OTS', 72: 'RL', 6: '0', 12: 5, 368: 'DELIVERY' };
  const terms = { ResponseStatus: true, ResponseString: '120|100|120|0|1|1' };

  it.each([orderBook, reorder])('is one again when it comes from screen %i', async (source) => {
    services.answer('LoadOTSCutOffParams', terms);
    const { form } = openForm('BUY', { ...bid, 9999: source });
    // Population does not wait for the terms of the offer, so the price field is judged after they
    // have arrived.
    await settled();
    expect([form.SelCutOff, form.hasPrice, fieldErrors(form)]).toEqual([true, false, {}]);
  });

  it('keeps the price that the client types before the terms of the offer come', async () => {
    // The first function is a placeholder; the request replaces it with the resolver, which lets
    // the test choose the moment of the reply.
    let answer: (reply: WebServiceResponse) => void = () => {};
    services.answer('LoadOTSCutOffParams', () => new Promise((come) => (answer = come)));
    const { form } = openForm('BUY', { ...bid, 9999: orderBook });
    // Lets the request go out first, so that the reply below goes through the real resolver.
    await settled();
    form.SelPrice = '110';
    answer(terms);
    await settled();
    // The typed price wins over the cut-off that the booked bid had, and the client can still
    // choose the cut-off again.
    expect([form.SelPrice, form.SelCutOff, form.hasCutOff, form.hasPrice]).toEqual([
      '110',
      false,
      true,
      true,
    ]);
  });
});
