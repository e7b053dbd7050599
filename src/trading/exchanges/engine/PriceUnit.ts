import { DecDigits } from '@/core/texts';
import { fixedDecimals } from '@/core/numbers';
import { GetPriceFormatter } from '@/trading/methods/priceDecimals';
import type { OrderField, OrderValue } from '../ExchangeRules';
import { decimalText, isZero, readAmount, textOf } from './amounts';
import type { OrderRules } from './OrderRules';

/** What prices of a scrip are made of. They travel as whole numbers, multiplied by the locator. */
export interface PriceUnit {
  locator: number;
  /** How many decimals a price may have, and with how many it is shown. */
  decimals: number;
  shownDecimals: number;
  /** The smallest step, in whole price units. */
  tick: number;
  tickText: string;
  isTickInRupees: boolean;
}

export function readPriceUnit(entry: (field: OrderField) => OrderValue, rules: OrderRules): PriceUnit {
  const given = readAmount(entry('SelDecimalloc'));
  const locator = isZero(given) ? rules.locator : given.value;
  const segmentId = Number(entry('MarketSegmentId'));
  const tick = readAmount(entry('SelPriceTick'));
  const shownDecimals = GetPriceFormatter(locator, segmentId, textOf(entry('SelInstrument')));
  const isTickInRupees = rules.price?.isTickInRupees?.(segmentId) ?? false;
  return {
    locator,
    decimals: String(locator).length - 1,
    shownDecimals,
    tick: tick.whole,
    tickText: isTickInRupees ? fixedDecimals(tick.value / locator, shownDecimals) : tick.text,
    isTickInRupees,
  };
}

/** Rounded only after multiplying, so that 4.35 is 435 and not 434. */
export const inUnits = (price: number, { locator }: PriceUnit): number => Math.round(price * locator);

export const hasTooManyDecimals = (price: number, unit: PriceUnit): boolean =>
  !DecDigits(decimalText(price), unit.decimals);

export const isOffTick = (price: number, unit: PriceUnit): boolean => inUnits(price, unit) % unit.tick !== 0;
