/*
 * Feeds the form with margin parameters and live prices and checks the price ranges, starting
 * prices and refusals that follow. openWith prepares a form for one product and side, with the
 * underlying numbers chosen so that a price of 100 gives round limits. Ranges need both the
 * parameters and a live price, so tests wait for IsComputeMPRange before they tick. The last tests
 * check the money mode of option strikes without a form.
 */
import { beforeEach, expect, it } from 'vitest';
import { messages } from '../../../practice/masters/messages';
import { Global } from '@/core/Global';
import { heldNumber } from '@/core/readNumber';
import { lastAlert, openForm, startTrading, tick } from '@/testing/orderForm';
import { eventually, settled } from '@/testing/fakeServices';
import { fieldErrors } from './fieldErrors';
import { CalculateMoneyMode } from './moneyMode';
import { fn_ValidateTrigPrMarginPlus } from './priceRanges';

let services: ReturnType<typeof startTrading>;
beforeEach(() => (services = startTrading()));

/** Parameters of a scrip: band of 20 %, tick 0.05, distances of 3 %, 1 %, 0.5 % and, for the profit, 2 %. */
const parameters = (permission: string) =>
  `1|0|0|100|0.03|0.01|0|0.2|100|100|0.05|100|||2|0.005|${permission}|0.02`;

/**
 * The answer is set before the form opens, because opening sends the request. Prices are then
 * zeroed and IsPopulatePrice cleared, so that the ranges rest on the tick at 100 and not on a
 * price from the hand-over.
 */
async function openWith(product: 'MARGINPLUS' | 'BRACKET ORDER', side: 'BUY' | 'SELL', DPR = '') {
  const permission = product === 'MARGINPLUS' ? '4' : '8192';
  services.answer('FetchMarginPlusParams', { ResponseStatus: true, ResponseString: parameters(permission) });
  const { form } = openForm(side, { 368: product, 6: '', 3: '' });
  await eventually(() => expect(form.IsComputeMPRange).toBe(true));
  form.SelMPPrice = 0;
  form.SelPrice = 0;
  form.IsPopulatePrice = false;
  tick(form, { LTP: '100.00', ClosePrice: '100.00', DPR });
  return form;
}

// For a purchase at 100 the band of 20 % gives a lowest limit of 80, and the distance of 1 % a
// highest of 99. The trigger runs from 3 % below, 97, to one tick below, 99.95. Selling mirrors
// this, and a narrower daily band lifts 80 to 90.
it.each([
  ['BUY', '', '(Min: 80.00 - Max: 99.00)', '(Min: 97.00 - Max: 99.95)'],
  ['SELL', '', '(Min: 101.00 - Max: 120.00)', '(Min: 100.05 - Max: 103.00)'],
  ['BUY', '90.00-110.00', '(Min: 90.00 - Max: 99.00)', '(Min: 97.00 - Max: 99.95)'],
] as const)('margin plus, %s, daily band "%s"', async (side, band, limit, trigger) => {
  const form = await openWith('MARGINPLUS', side, band);
  expect([form.LPRVal, form.TPRVal, form.MPSuccessFailure]).toEqual([limit, trigger, true]);
});

// The legs start at the far ends of their ranges: for a purchase at 100 the trigger is 3 % below,
// at 97, and the profit 2 % above, at 102. One percent below that trigger leaves 96 as the highest
// limit.
it.each([
  ['BUY', { MPLimitPriceHighRange: '96.00', PPRVal: '(Min: 100.05 - Max: 102.00)' }, '97.00', '102.00'],
  ['SELL', { MPLimitPriceLowRange: '104.00', PPRVal: '(Min: 98.00 - Max: 99.95)' }, '103.00', '98.00'],
] as const)(
  'a bracket order, %s, starts with prices that it may have',
  async (side, ranges, trigger, profit) => {
    const form = await openWith('BRACKET ORDER', side);
    expect(form).toMatchObject({ ...ranges, SelMPTriggerPrice: trigger, SelProfitOrderPrice: profit });
  },
);

// Read properly, 1,150 gives a lowest trigger of 1150 less 3 %, 1115.50. Reading that stops at the
// comma would put the price far outside its band and refuse the order.
it('reads the band and the tick of a broker who groups digits', async () => {
  const ResponseString = '1|1,200|1,100|1,000|0.03|0.01|0|0.2|1,150|1,150|0.05|1,150|||2|0.005|8,192|0.02';
  services.answer('FetchMarginPlusParams', { ResponseStatus: true, ResponseString });
  const { form } = openForm('BUY', { 368: 'BRACKET ORDER', 6: '', 3: '' });
  await eventually(() => expect(form.IsComputeMPRange).toBe(true));
  tick(form, { LTP: '1150.00', ClosePrice: '1150.00' });
  expect([form.refusal, form.TPRVal]).toEqual(['', '(Min: 1115.50 - Max: 1149.95)']);
});

it('before the live price has come nothing is said to be out of its range', async () => {
  services.answer('FetchMarginPlusParams', { ResponseStatus: true, ResponseString: parameters('8192') });
  Global.dMsgMaster = messages;
  const { form } = openForm('BUY', { 368: 'BRACKET ORDER' });
  // At 101.50 all three prices turn out to be allowed, so what is told before the tick comes from
  // the missing price alone.
  Object.assign(form, { SelQty: 1, SelMPTriggerPrice: '99', SelMPPrice: '97', SelProfitOrderPrice: '102' });
  await eventually(() => expect(form.IsComputeMPRange).toBe(true));
  const notYet = 'It is not known yet which prices are allowed';
  const { SLPrice, SLTriggerPrice, ProfitOrderPrice } = fieldErrors(form);
  expect([SLPrice, SLTriggerPrice, ProfitOrderPrice]).toEqual([notYet, notYet, notYet]);
  tick(form, { LTP: '101.50', ClosePrice: '100.00', SellPrice: '101.50' });
  expect(fieldErrors(form)).toEqual({});
});

it('the price that the ranges wait for is asked for anew: the next trade may be far away', async () => {
  const operations: number[] = [];
  // Subscribed before the form opens, or its first request would go unseen.
  Global.pubsub.subscribe('MTLREQ', (_, asked) => operations.push(asked.OperationType));
  await openWith('MARGINPLUS', 'BUY');
  await eventually(() => expect(operations).toEqual([1, 2, 1]));
});

// With a live price of 100 the highest limit is 99.00. The 100.05 copied from the order's own
// price lies above it and is emptied; 99.50 lies above it too but was typed, so it stays for its
// field to complain about.
it.each([
  ['taken over from the order', undefined, 0],
  ['entered inside the range', '98.50', '98.50'],
  ['entered outside, which its field tells', '99.50', '99.50'],
])('the limit of a covering stop loss, %s', async (_name, entered, expected) => {
  services.answer('FetchMarginPlusParams', { ResponseStatus: true, ResponseString: parameters('4') });
  const { form } = openForm('BUY', { 6: '100.05' });
  form.SelProduct = 'MARGINPLUS';
  form.OnProductTypeChange();
  expect(form.SelMPPrice).toBe('100.05');
  form.SelMPPrice = entered ?? form.SelMPPrice;
  await eventually(() => expect(form.IsComputeMPRange).toBe(true));
  tick(form, { LTP: '100.00', ClosePrice: '100.00' });
  expect(form.SelMPPrice).toBe(expected);
});

// At 98 the trigger is 95.06, raised to the tick at 95.10, and the profit 99.96, lowered to 99.95,
// so both stay inside their ranges. At 97 only the trigger moves, as the profit was typed by then.
it('the legs of a bracket order move with its price, unless the client has set them', async () => {
  const form = await openWith('BRACKET ORDER', 'BUY');
  form.SelPrice = '98';
  form.SelPriceOnLostFocus();
  expect(form).toMatchObject({ SelMPTriggerPrice: '95.10', SelProfitOrderPrice: '99.95' });
  form.SelProfitOrderPrice = '99.00';
  form.SelPrice = '97';
  form.SelPriceOnLostFocus();
  expect(form).toMatchObject({ SelMPTriggerPrice: '94.10', SelProfitOrderPrice: '99.00' });
  // Text that is no proper number is the client's entry as well and must not be replaced by a
  // computed price.
  form.SelProfitOrderPrice = heldNumber('1,99,5');
  form.SelPriceOnLostFocus();
  expect(form.SelProfitOrderPrice).toBe(heldNumber('1,99,5'));
});

// A purchase needs a limit of 99.00 or less, but the day's band begins at 99.50. A sale needs
// 101.00 or more, and the band reaches 110.00.
it('a price without room for the stop loss refuses buying, not selling', async () => {
  expect((await openWith('MARGINPLUS', 'BUY', '99.50-110.00')).EnbDisSubmit).toBe(false);
  expect(lastAlert()).toBe('[ZQML215]');
  expect((await openWith('MARGINPLUS', 'SELL', '99.50-110.00')).EnbDisSubmit).toBe(true);
});

it('the limit follows a trigger price that is possible', async () => {
  const form = await openWith('MARGINPLUS', 'BUY');
  form.SelMPTriggerPrice = '90.00';
  fn_ValidateTrigPrMarginPlus(form);
  expect(form.MPLimitPriceHighRange).toBe('99.00');
  form.SelMPTriggerPrice = '98.00';
  fn_ValidateTrigPrMarginPlus(form);
  expect(form.MPLimitPriceHighRange).toBe('97.00');
});

// Rows in turn: a plain failure, a failure with a reason, a permission that covers margin plus but
// not brackets, and a tick size of 0.
it.each([
  ['MARGINPLUS', '0', '[ZQML220]'],
  ['MARGINPLUS', '0|Order Not allowed as underlying LTP not available', '[ZQML219]'],
  ['BRACKET ORDER', parameters('4'), '[ZQML372]'],
  ['MARGINPLUS', parameters('4').replace('0.05', '0'), '[ZQML215]'],
])('%s is refused after the reply "%s"', async (product, ResponseString, message) => {
  services.answer('FetchMarginPlusParams', { ResponseStatus: true, ResponseString });
  const { form } = openForm('BUY', { 368: product });
  await eventually(() => {
    // The tick is repeated with each attempt, because one that comes before the reply has no
    // parameters to be judged by.
    tick(form, { LTP: '100.00', ClosePrice: '100.00' });
    expect([lastAlert(), form.EnbDisSubmit]).toEqual([message, false]);
  });
});

// The reply belongs to a product that the form has left, so it must neither alert nor block, and
// the live price still fills the order.
it('a reply for margin plus does not refuse the delivery order that the form holds by then', async () => {
  services.answer('FetchMarginPlusParams', { ResponseStatus: true, ResponseString: '0' });
  const { form } = openForm('BUY', { 368: 'MARGINPLUS' });
  form.SelProduct = 'DELIVERY';
  form.OnProductTypeChange();
  await settled(30);
  tick(form, { LTP: '100.00', ClosePrice: '100.00', SellPrice: '100.05' });
  expect([lastAlert(), form.EnbDisSubmit, form.SelPrice]).toEqual([undefined, true, '100.05']);
});

// The step next to the money seems to be counted from the strike nearest the underlying: from 104
// to 105 the strike 120 changes from 5 to 2 and 90 from 3 to 4.
it.each([
  [104, '110', 'CE', 2],
  [104, '110', 'PE', 3],
  [104, '90', 'CE', 3],
  [104, '120', 'CE', 5],
  [104, '104', 'CE', 1],
  [105, '120', 'CE', 2],
  [105, '90', 'CE', 4],
])('with the underlying at %i, a strike of %s %s has money mode %i', (spot, strike, type, mode) => {
  expect(CalculateMoneyMode(spot, strike, type, ['100', '110', '120'])).toBe(mode);
  // A descending list yields no usable step between strikes, so the modes 2 and 3 for neighbours
  // can't come out.
  const withoutSteps = CalculateMoneyMode(spot, strike, type, ['120', '110', '100']);
  expect([1, 4, 5]).toContain(withoutSteps);
});

// With 25010 as the underlying, the strike of 25,000.00 is one step or less away; misread at its
// comma it would count as far off.
it('a strike whose digits are grouped is near the money all the same', () => {
  expect(CalculateMoneyMode(25010, '25,000.00', 'CE', ['24,900.00', '25,000.00', '25,100.00'])).toBe(3);
});
