/*
 * Checks the margins shown for one contract: the question sent, the figures made from the reply,
 * and the states that stand for no figures. Replies come from a fake service and live prices are
 * published by hand, because the long side of an option depends on both.
 */
import { beforeEach, expect, it } from 'vitest';
import { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_SpanMarginModel } from './fn_SpanMarginModel';

let services: FakeServices;

beforeEach(() => {
  services = startWithFakeServices();
  Object.assign(Global.User, { QCToken: 'token', SITemplateId: 'HTML5' });
});

function contract(InstrumentName: string, Token = '35001'): fn_Scrip {
  const terms = { InstrumentName, DisplaySymbol: 'NIFTY', ExpiryDate: '28JAN2027' };
  const scrip = Object.assign(new fn_Scrip(), { ...terms, DecimalLocator: '100', MarketLot: '40' });
  Object.assign(scrip.ScripDet, { Token, MktSegId: 2, MapMktSegId: 2 });
  return scrip;
}

/**
 * Amounts come as numbers or as text with a thousands comma, and both must be read.
 */
const row = {
  'Initial Margin Long': 1000,
  'Initial Margin Short': '2,000.5',
  'Exposure Margin': 300,
  'Total Margin Long': 1300,
  'Total Margin Short': 2300.5,
  CVF: 1,
};
const answerWith = (more: object) =>
  services.answer('GetSpanMarginForApps', {
    ResponseStatus: true,
    ResponseString: JSON.stringify({ dtSpanMargin: [{ ...row, ...more }] }),
  });

async function price(Token: string, LTP: string): Promise<void> {
  const response = Object.assign(new fn_MultiTouchLineResponse(), { LTP });
  response.Scrip = { MktSegId: '2', Token, MapMktSegId: '2', IsGlobal: '0' };
  Global.pubsub.publish('MTLRES', response);
  await settled();
}

/**
 * Each figure becomes its long and short value in one text; the figures stand in the order total,
 * initial, exposure.
 */
const valuesOf = (model: fn_SpanMarginModel) => model.figures.map(({ values }) => values.join(' '));

it('shows what the broker says of a future, whatever its exchange calls the exposure', async () => {
  answerWith({ 'Special Long Margin': 10, 'Special Short Margin': '20' });
  const model = new fn_SpanMarginModel(contract('FUTIDX'));
  await model.GetSpanMargin();
  expect(services.sent('GetSpanMarginForApps')).toEqual([
    '64=-24|1=2|31=NIFTY|33=28JAN2027|7=35001|5015=HTML5',
  ]);
  expect(valuesOf(model)).toEqual(['1,300.00 2,300.50', '1,000.00 2,000.50', '10.00 20.00']);
});

// In the first case both special margins are 0, so Exposure Margin's 300 counts. In the second, 20
// on one side is enough to keep the pair. In the third, the empty exposure can't be read and the
// zeros remain.
it.each([
  [{ 'Special Long Margin': 0, 'Special Short Margin': '0.00' }, '300.00 300.00'],
  [{ 'Special Long Margin': 0, 'Special Short Margin': 20 }, '0.00 20.00'],
  [{ 'Special Long Margin': 0, 'Special Short Margin': 0, 'Exposure Margin': '' }, '0.00 0.00'],
])('takes the first exposure that is not 0 on both sides: %o', async (margins, exposure) => {
  answerWith(margins);
  const model = new fn_SpanMarginModel(contract('FUTIDX'));
  await model.GetSpanMargin();
  expect(valuesOf(model)[2]).toBe(exposure);
});

it('makes the long side of an option from its own live price, and rounds the product only', async () => {
  answerWith({ CVF: 0.001 });
  const model = new fn_SpanMarginModel(contract('OPTIDX'));
  await model.GetSpanMargin();
  // Without a price yet, the long side of an option shows a dash.
  expect(valuesOf(model)[0]).toBe('– 2,300.50');
  await price('35002', '99.00');
  await price('35001', '1250.00');
  await price('35001', '0.00');
  // 1250 × 40 × 0.001 gives 50.00; a factor rounded to two decimals first would give 0. The price
  // of token 35002 belongs to another contract, and the later 0.00 doesn't wipe out the result.
  expect(valuesOf(model)).toEqual(['50.00 2,300.50', '50.00 2,000.50', '0.00 300.00']);
  model.DestroyView();
  await price('35001', '2500.00');
  // A price of 2500 would have made it 100.00, so the destroyed model no longer listens.
  expect(valuesOf(model)[0]).toBe('50.00 2,300.50');
});

it.each([
  ['empty', { ResponseStatus: false }],
  ['empty', { ResponseStatus: true, ResponseString: '{"dtSpanMargin":[]}' }],
  ['failed', { ResponseStatus: true, ResponseString: '<html>' }],
  ['failed', new Error('offline')],
])('says that there are no figures: %s', async (state, reply) => {
  services.answer('GetSpanMarginForApps', reply);
  const model = new fn_SpanMarginModel(contract('FUTIDX'));
  // Even when the request itself fails, this call must resolve and leave the outcome in state.
  await model.GetSpanMargin();
  expect(model).toMatchObject({ state, figures: [] });
});
