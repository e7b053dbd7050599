/*
 * Checks the prices of an order and of its second leg, then the one trigger price that counts. The
 * form of each amount is left to priceFaults; what follows here compares amounts with each other
 * and with bands. Those comparisons are skipped where an amount is missing or no number, so one
 * bad entry doesn't bring a row of further faults. sideFaults is exported because the profit price
 * of a bracket order obeys the same rule.
 */
import { C_S_ORDER_STOPLOSS_TEXT } from '@/core/constants';
import { PriceOutOfRangeMsg } from '@/trading/methods/priceMessages';
import { isNumber, isOutside, isZero } from '../amounts';
import type { Check, Fault } from '../Check';
import { filledMessage, message } from '../messages';
import type { Order, SecondLeg } from '../Order';
import type { OrderRules } from '../OrderRules';
import { priceFaults } from '../prices';

export const priceIsSound: Check = function* (order, rules) {
  yield* priceFaults(order.price, order, rules, {
    field: 'Price',
    caption: 'Price',
    mayBeZero: true,
    negativeKey: 'ZQML59',
    decimalsKey: rules.price?.decimalsKey ?? 'ZQML61',
    tickKey: 'ZQML62',
  });
};

export const secondLegPriceIsSound: Check = function* (order, rules) {
  const leg = order.secondLeg;
  if (!leg) return;
  const { price, caption } = leg;
  yield* priceFaults(price, order, rules, { field: 'Price', caption, mayBeZero: true });
  // Without this stop, NaN would count as not zero below, and a leg that must be at market would
  // get a second fault for the same text.
  if (!isNumber(price)) return;
  if (leg.mustBe === 'limit' && isZero(price)) yield ['Price', message('ZQML347')];
  if (leg.mustBe === 'market' && !isZero(price)) yield ['Price', message('ZQML348')];
  // Zero stands for a leg at market, which would fall below nearly any band, so the band binds
  // limit prices only.
  if (!isZero(price) && isOutside(price.value, leg.priceBand)) yield ['Price', PriceOutOfRangeMsg(caption)];
};

const triggerField = {
  field: 'TriggerPrice',
  caption: 'Trigger Price',
  unreadableKey: 'ZQML65',
  zeroKey: 'ZQML66',
  decimalsKey: 'ZQML68',
  tickKey: 'ZQML69',
};

/** Only one trigger price counts: that of the second leg, if it is a stop-loss order, else the order's own. */
export const triggerPriceIsSound: Check = function* (order, rules) {
  const leg = order.secondLeg;
  if (leg?.orderType === C_S_ORDER_STOPLOSS_TEXT) yield* secondLegTriggerFaults(order, leg, rules);
  else if (order.orderType === C_S_ORDER_STOPLOSS_TEXT) yield* ownTriggerFaults(order, rules);
};

function* secondLegTriggerFaults(order: Order, leg: SecondLeg, rules: OrderRules): Iterable<Fault> {
  yield* priceFaults(leg.triggerPrice, order, rules, triggerField);
  const trigger = leg.triggerPrice.value;
  const fault = (text: string): Fault => ['TriggerPrice', text];
  // Ends at 0 and at NaN; priceFaults has already looked at the amount.
  if (!trigger) return;
  if (isOutside(trigger, leg.triggerBand)) yield fault(message('ZQML217'));
  if (!isNumber(leg.price)) return;
  const limit = leg.price.value;
  // The side is that of the order, not of the leg. With a leg limit of 95, a buy order takes a
  // trigger of 95 or 96 but not 94; a sell order takes 95 or 94 but not 96.
  if (order.isBuy && limit && trigger < limit) yield fault(message('ZQML70'));
  // Without the test of the limit, a leg at market would fail here, as any positive trigger is
  // above 0.
  if (!order.isBuy && limit && trigger > limit) yield fault(message('ZQML72'));
  if (order.isBracket) yield* sideFaults(trigger, order.isBuy ? 'below' : 'above', order, triggerField);
}

/**
 * The other legs of a bracket order lie on either side of its first one: of its price, or of the last traded
 * price if it is at market.
 */
export function* sideFaults(
  price: number,
  side: 'above' | 'below',
  { limit, lastPrice }: Order,
  { field, caption }: { field: string; caption: string },
): Iterable<Fault> {
  // A limit of 0 gives way to the last price. With no limit and a last price of 250, a leg that
  // belongs below passes at 249 and fails at 250, since equality counts as the wrong side.
  const first = limit || lastPrice;
  if (side === 'below' && price >= first)
    yield [field, filledMessage(limit ? 'ZQML363' : 'ZQML364', caption)];
  if (side === 'above' && price <= first)
    yield [field, filledMessage(limit ? 'ZQML365' : 'ZQML366', caption)];
}

function* ownTriggerFaults(order: Order, rules: OrderRules): Iterable<Fault> {
  // The exchange may replace the messages for decimals and tick; the keys after the spread win
  // over those in triggerField.
  yield* priceFaults(order.triggerPrice, order, rules, {
    ...triggerField,
    decimalsKey: rules.price?.triggerDecimalsKey ?? triggerField.decimalsKey,
    tickKey: rules.price?.triggerTickKey ?? triggerField.tickKey,
  });
  const trigger = order.triggerPrice.value;
  // An unreadable price is left to priceIsSound.
  if (!trigger || !isNumber(order.price)) return;
  const { limit, isBuy } = order;
  // A new margin-plus order waits on the other side of its price than any other stop-loss order.
  const isOpposite = order.isMarginPlus && !order.isModification;
  const fault = (key: string): Fault => ['TriggerPrice', message(key)];
  if (isBuy && limit && isOpposite && trigger < limit) yield fault('ZQML70');
  // The usual stop-loss buy with a limit of 100 takes a trigger up to 100. The limit is tested
  // first because any positive trigger would exceed the 0 of an order at market.
  if (isBuy && limit && !isOpposite && trigger > limit) yield fault('ZQML71');
  if (!isBuy && isOpposite && trigger > limit) yield fault('ZQML72');
  if (!isBuy && !isOpposite && trigger < limit) yield fault('ZQML73');
}
