/*
 * Checks that the order type, price and trigger price a client has entered survive a look at
 * products with a second leg. Each test fills a form at a fixed market, switches products with
 * chooseProduct and compares the terms once DELIVERY is chosen again.
 */
import { beforeEach, expect, it } from 'vitest';
import { numberOf } from '@/core/numbers';
import { openForm, startTrading, tick } from '@/testing/orderForm';
import { chooseOrderKind } from './orderKinds';
import { chooseProduct } from './products';

// `void` drops the return value, since vitest would run a returned function as a cleanup.
beforeEach(() => void startTrading());

/** A limit of 411 or a stop loss, typed while the market stands at 419.75. */
function typed(kind: 'limit' | 'stopLoss' | 'stopLossMarket') {
  const { form } = openForm('BUY', { 368: 'DELIVERY' });
  tick(form, { SellPrice: '419.75', BuyPrice: '419.70', LTP: '419.70', PriceFormat: 2 });
  chooseOrderKind(form, kind);
  // A stop loss at market gets no price here, and the table below expects it to read 0.
  if (kind !== 'stopLossMarket') form.SelPrice = '411.00';
  if (kind !== 'limit') form.SelTriggerPrice = '410.00';
  return form;
}

/**
 * Prices are compared as numbers, so that '411.00' equals 411.
 */
const terms = (form: ReturnType<typeof typed>) => [
  form.SelOrderTypes,
  numberOf(form.SelPrice),
  numberOf(form.SelTriggerPrice),
];

it.each([
  ['limit', ['MARGINPLUS'], ['RL', 411, 0]],
  ['limit', ['MARGINPLUS', 'BRACKET ORDER'], ['RL', 411, 0]],
  ['stopLoss', ['BRACKET ORDER'], ['SL', 411, 410]],
  ['stopLoss', ['BRACKET ORDER', 'MARGINPLUS'], ['SL', 411, 410]],
  ['stopLossMarket', ['MARGINPLUS'], ['SL', 0, 410]],
] as const)('a look at other products leaves the %s order as it was: %s', (kind, products, expected) => {
  const form = typed(kind);
  for (const product of products) chooseProduct(form, product);
  chooseProduct(form, 'DELIVERY');
  expect(terms(form)).toEqual(expected);
  expect(form.hasTriggerPrice).toBe(kind !== 'limit');
});

it('what the client changes beside the second leg counts', () => {
  const form = typed('stopLoss');
  chooseProduct(form, 'BRACKET ORDER');
  form.SelPrice = '415';
  chooseProduct(form, 'MARGINPLUS');
  chooseProduct(form, 'DELIVERY');
  // 415 differs from the kept 411, so the terms beside the bracket replace the stop loss.
  expect(terms(form)).toEqual(['RL', 415, 0]);

  chooseProduct(form, 'MARGINPLUS');
  form.OnOperationChange(true);
  chooseProduct(form, 'DELIVERY');
  // After the change of operation 415 does not return; 419.7 is the last price of the tick.
  expect(terms(form)).toEqual(['RL', 419.7, 0]);
});
