import {
  C_S_BSECOMM_EXCHANGE_TEXT,
  C_S_ORDER_BUY_TEXT,
  C_V_ORDER_REGULARLOT_MARKET,
  C_V_ORDER_STOPLOSS_MARKET,
} from '@/core/constants';
import { Global } from '@/core/Global';
import type { OrderValue } from '../exchanges/ExchangeRules';
import { RoundNearestPriceTick } from '../methods/numbers';
import { decimal, isEmpty } from './orderValues';

/**
 * What a scrip trades at, in rupees; 0 for a price that the screen doesn't know and for a day without band.
 * A price that is missing or no number makes the derived price NaN.
 */
export interface Quote {
  bid?: OrderValue;
  ask?: OrderValue;
  lastPrice: OrderValue;
  close?: OrderValue;
  lowest: OrderValue;
  highest: OrderValue;
}

/** By how much a derived price may be worse than the market's, and the steps in which it can stand. */
export interface PriceRule {
  protection: OrderValue;
  priceTick: OrderValue;
  decimalLocator: OrderValue;
}

/** The protection price of an order at market. A stop loss at market goes at its trigger price. */
export function marketOrderPrice(
  side: OrderValue,
  orderType: number | '',
  triggerPrice: OrderValue,
  rule: PriceRule,
  quote: Quote,
): number {
  if (orderType === C_V_ORDER_STOPLOSS_MARKET) return decimal(triggerPrice);
  if (orderType !== C_V_ORDER_REGULARLOT_MARKET) return 0;
  const isBuy = side === C_S_ORDER_BUY_TEXT;
  const prices = [quote.bid, quote.lastPrice, quote.ask].map(decimal);
  const base = isBuy ? Math.max(...prices) : smallestAboveZero(prices);
  const worst = (base <= 0 ? decimal(quote.close) : base) * (1 + margin(isBuy, rule.protection));
  return withinBand(roundToTick(worst, rule), quote);
}

/** The entry of a bracket order at market stays at least one tick on the near side of its profit target. */
export function bracketEntryPrice(
  side: OrderValue,
  profitPrice: OrderValue,
  rule: PriceRule,
  quote: Quote,
): number {
  const isBuy = side === C_S_ORDER_BUY_TEXT;
  const worst = decimal(quote.lastPrice) * (1 + margin(isBuy, rule.protection));
  const target = decimal(profitPrice);
  const price = isBuy ? Math.min(worst, target - tick(rule)) : Math.max(worst, target + tick(rule));
  return withinBand(roundToTick(price, rule), quote);
}

/** The price of a stop-loss leg, which trades against its main leg, within the range allowed to it. */
export function bracketStopLossPrice(
  mainSide: OrderValue,
  triggerPrice: OrderValue,
  lowest: OrderValue,
  highest: OrderValue,
  rule: PriceRule,
): number {
  const isBuy = mainSide !== C_S_ORDER_BUY_TEXT;
  const [low, high] = [decimal(lowest), decimal(highest)];
  if (!(decimal(rule.protection) > 0)) return isBuy ? high : low;
  const price = roundToTick(decimal(triggerPrice) * (1 + margin(isBuy, rule.protection)), rule);
  if (!(price < low || price > high)) return price;
  return Math.abs(price - low) <= Math.abs(price - high) ? low : high;
}

export function lastOrClosePrice(lastPrice: OrderValue, close: OrderValue): number {
  return decimal(lastPrice) || decimal(close) || 0;
}

/** The reference price of a margin-plus order's entry, which goes at market. */
export function firstLegPrice(side: OrderValue, exchange: OrderValue, quote: Quote): number {
  const reference = lastOrClosePrice(quote.lastPrice, quote.close);
  if (exchange !== C_S_BSECOMM_EXCHANGE_TEXT) return reference;
  const isBuy = side === C_S_ORDER_BUY_TEXT;
  const protection = Global.dConfigMaster.MARGINPLUS_PROTPERC;
  const last = decimal(quote.lastPrice);
  const price = protection === undefined ? reference : last + last * margin(isBuy, protection);
  const [low, high] = [decimal(quote.lowest), decimal(quote.highest)];
  const hasBand = low || high;
  if (!hasBand || (price >= low && price <= high)) return price;
  return isBuy ? high : low;
}

/** A share to add: buyers may have to pay more, sellers to take less. */
function margin(isBuy: boolean, protection: OrderValue): number {
  const share = isEmpty(protection) ? 0 : decimal(protection) / 100;
  return isBuy ? share : -share;
}

function smallestAboveZero(prices: number[]): number {
  if (prices.some(Number.isNaN)) return NaN;
  const known = prices.filter((price) => price > 0);
  return known.length ? Math.min(...known) : 0;
}

const tick = (rule: PriceRule): number => decimal(rule.priceTick) / decimal(rule.decimalLocator);

const roundToTick = (price: number, rule: PriceRule): number => RoundNearestPriceTick(price, tick(rule));

function withinBand(price: number, { lowest, highest }: Quote): number {
  const [low, high] = [decimal(lowest), decimal(highest)];
  if (high > 0 && price > high) return high;
  return low > 0 && price < low ? low : price;
}
