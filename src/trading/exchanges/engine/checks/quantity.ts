/*
 * Checks the quantity, the disclosed quantity and whether each fits the market lot. A text that is
 * no number ends its check at once, since nothing after it could be compared. What differs between
 * exchanges comes from rules.quantity: where a missing lot is named, whether lots bind, and which
 * share must be disclosed. Several faults may come from one entry, and their order is the order of
 * the steps.
 */
import { C_S_ORDER_STOPLOSS_TEXT, C_S_VALUE_IOC } from '@/core/constants';
import { PriceCanNotBeNegativeMsg } from '@/trading/methods/priceMessages';
import { type Amount, isNumber, isZero } from '../amounts';
import type { Check } from '../Check';
import { message, notANumber } from '../messages';
import type { Order } from '../Order';

/** The market lot of scrips that trade in any quantity. */
const anyQuantity = 999999999;

/**
 * With a lot of 75, a quantity of 150 leaves 0 and fits, while 100 leaves 25 and doesn't. Only the
 * whole part is divided. An order without a token is never off lot. A lot of 0, or one without a
 * whole number, gives a remainder of NaN, which counts as off lot.
 */
export function isOffLot(quantity: Amount, { marketLot, hasToken }: Order): boolean {
  return hasToken && marketLot.value !== anyQuantity && quantity.whole % marketLot.whole !== 0;
}

const lotIsGiven: Check = function* ({ marketLot }) {
  if (marketLot.text === '') yield ['MarketLot', 'Market Lot cannot be empty'];
};

export const quantityIsSound: Check = function* (order, rules) {
  const { quantity, quantityCaption: caption } = order;
  const { needsLot, isByLot, checksZero } = rules.quantity;
  // Comes before the return for unreadable quantities, so the missing lot is named even then; with
  // 'afterQuantity' it is not.
  if (needsLot === 'first') yield* lotIsGiven(order, rules);
  if (!isNumber(quantity)) return yield ['Quantity', message('ZQML44') + caption];
  // The first leg of a bracket order may be traded in full while its other legs are still being modified.
  if (isZero(quantity) && !(order.isModification && order.isBracket)) {
    yield ['Quantity', message('ZQML44') + caption + message('ZQML45')];
  }
  if (quantity.value < 0) yield ['Quantity', PriceCanNotBeNegativeMsg(caption)];
  if (needsLot === 'afterQuantity') yield* lotIsGiven(order, rules);
  if (isZero(quantity) && !checksZero) return;
  if (isByLot && isOffLot(quantity, order)) yield ['Quantity1', message('ZQML46') + order.marketLot.text];
  // Looks at the text and not the value, so 5.0 is refused like 5.5.
  if (quantity.text.includes('.')) yield ['Quantity2', caption + message('ZQML47')];
};

export const disclosedQuantityIsSound: Check = function* (order, rules) {
  const { disclosedQuantity: disclosed, disclosedCaption: caption, quantity, quantityCaption } = order;
  if (!isNumber(disclosed)) return yield ['DiscQty', notANumber(caption)];
  if (isZero(disclosed)) return;
  if (disclosed.value < 0) yield ['DiscQty', PriceCanNotBeNegativeMsg(caption)];
  // The quantity's own check reports one that is no number; here it would only make the
  // comparisons meaningless.
  if (isNumber(quantity)) {
    if (disclosed.whole > quantity.whole) {
      yield [
        'DiscQty',
        message('ZQML44') + (rules.quantity.excessCaption ?? caption) + message('ZQML48') + quantityCaption,
      ];
    }
    yield* rules.quantity.disclosedShare(order, rules);
  }
  if (order.validity === C_S_VALUE_IOC && !rules.takesBidsOnly)
    yield ['DiscQty2', caption + message('ZQML55')];
  if (disclosed.text.includes('.')) yield ['DiscQty3', caption + message('ZQML47')];
  // A disclosed quantity of zero has returned above. For a stop-loss order of 100 that leaves 100
  // as the only one accepted here; 50 is a fault.
  if (
    rules.quantity.isStopLossWhole &&
    order.orderType === C_S_ORDER_STOPLOSS_TEXT &&
    disclosed.value !== quantity.value
  ) {
    yield ['DiscQty', 'Disc Lot not allowed'];
  }
};

export const disclosedLotIsSound: Check = function* (order, { quantity: { disclosedLotMessage } }) {
  const { disclosedQuantity: disclosed } = order;
  if (!disclosedLotMessage || !isNumber(disclosed) || isZero(disclosed) || !isOffLot(disclosed, order))
    return;
  yield ['DiscQty4', disclosedLotMessage(order.disclosedCaption) + order.marketLot.text];
};
