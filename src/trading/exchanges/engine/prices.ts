import { C_V_Int32_MAXVALUE } from '@/core/constants';
import * as messages from '@/trading/methods/priceMessages';
import { type Amount, isNumber, isZero } from './amounts';
import type { Fault } from './Check';
import { message, notANumber } from './messages';
import type { Order } from './Order';
import type { OrderRules } from './OrderRules';
import { hasTooManyDecimals, inUnits, isOffTick } from './PriceUnit';

/** How the faults of one price are worded. Where no key is given, a text is made with the caption. */
export interface PriceField {
  field: string;
  caption: string;
  /** Zero stands for "at market". */
  mayBeZero?: boolean;
  unreadableKey?: string;
  zeroKey?: string;
  negativeKey?: string;
  decimalsKey?: string;
  tickKey?: string;
}

/** What every price is asked: a number, not below zero, written finely enough but not too finely. */
export function* priceFaults(
  price: Amount,
  { unit, hasToken }: Order,
  rules: OrderRules,
  naming: PriceField,
): Iterable<Fault> {
  const { field, caption } = naming;
  const worded = (key: string | undefined, make: () => string): Fault => [field, key ? message(key) : make()];

  if (!isNumber(price)) return yield worded(naming.unreadableKey, () => notANumber(caption));
  if (isZero(price)) {
    if (!naming.mayBeZero) yield worded(naming.zeroKey, () => messages.PriceCanNotBeZeroMsg(caption));
    return;
  }
  if (price.value < 0) yield worded(naming.negativeKey, () => messages.PriceCanNotBeNegativeMsg(caption));
  if (hasTooManyDecimals(price.value, unit)) {
    yield worded(naming.decimalsKey, () => messages.PriceNotInDecDigitsMsg(caption, unit.decimals));
  }
  if (hasToken && isOffTick(price.value, unit)) {
    yield [
      field,
      naming.tickKey
        ? message(naming.tickKey) + unit.tickText + (unit.isTickInRupees ? '' : message('ZQML63'))
        : messages.PriceNotInPriceTickMsg(caption, unit.tickText, !unit.isTickInRupees),
    ];
  }
  if (rules.price?.hasHighest && inUnits(price.value, unit) > C_V_Int32_MAXVALUE) {
    yield [field, messages.PriceGreaterInt32MaxMsg(caption, unit.locator, unit.shownDecimals)];
  }
}
