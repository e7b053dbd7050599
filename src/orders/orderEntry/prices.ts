/*
 * Handles the price entries of the order form: steps them by ticks, writes them with the right
 * decimals and keeps the second leg in line with them. The functions work on the form they are
 * given, and the table of price fields ties each field to its number and its leave handler. Where
 * the leg ranges depend on a field, leaving it recomputes them first and formats the entry last. A
 * change of the second leg's order type clears its stop-loss prices or fills them from the booked
 * order.
 */
import { C_S_ORDER_CALLAUCTION_TEXT, C_S_ORDER_STOPLOSS_TEXT } from '@/core/constants';
import { Global } from '@/core/Global';
import { fixedDecimals, numberOf } from '@/core/numbers';
import { decimal, isZeroOrEmpty } from '@/trading/exchManager/orderValues';
import type { CheckedField } from './fieldErrors';
import { fullNumber, isBlank, priceText } from './entries';
import { HandedOrder } from './HandedOrder';
import { decimalsOf, hasSecondLeg, isBracket, type OrderForm, tell } from './form';
import { fn_ValidateProfitOrderPrice, fn_ValidateTrigPrMarginPlus } from './priceRanges';

interface PriceFieldRules {
  /** The element's id. */
  id?: string;
  /** By which the steps know the field. */
  number: number;
  error: CheckedField;
  /** What runs when the client leaves the field. */
  onLeave: keyof OrderForm | undefined;
}

/**
 * The numbers must stay unique, because AddSubPrice takes the first field whose number matches.
 * `as const satisfies` checks the rows against the rules yet keeps the literal keys, from which
 * PriceField is derived.
 */
export const priceFields = {
  SelPrice: { id: 'txtPrice', number: 1, error: 'Price', onLeave: 'SelPriceOnLostFocus' },
  SelTriggerPrice: { id: 'txtTrgPrice', number: 2, error: 'TriggerPrice', onLeave: 'FormatPriceFields' },
  SelMPPrice: { id: '_txtPriceMP', number: 3, error: 'SLPrice', onLeave: undefined },
  SelMPTriggerPrice: {
    id: '_txtTrigPriceMP',
    number: 4,
    error: 'SLTriggerPrice',
    onLeave: 'SelMPTriggerPriceOnLostFocus',
  },
  SelProfitOrderPrice: {
    id: undefined,
    number: 5,
    error: 'ProfitOrderPrice',
    onLeave: 'SelProfitOrderPriceOnLostFocus',
  },
  SelSLJumpPrice: { id: undefined, number: 6, error: 'SLJumpPrice', onLeave: 'SLJumpPriceOnFocus' },
  SelLTPJumpPrice: { id: undefined, number: 7, error: 'LTPJumpPrice', onLeave: 'LTPJumpPriceOnFocus' },
} as const satisfies Partial<Record<keyof OrderForm, PriceFieldRules>>;

export type PriceField = keyof typeof priceFields;

/** The smallest step of a price, as people read it. */
export function tickText(form: OrderForm): string {
  // SelPriceTick counts units of 1 / SelDecimalloc, so 5 with a SelDecimalloc of 100 is a step of
  // 0.05.
  return fixedDecimals(numberOf(form.SelPriceTick) / Number(form.SelDecimalloc), decimalsOf(form));
}

/** Steps a price by one tick, up (1) or down. */
export function AddSubPrice(form: OrderForm, direction: number, field: number): void {
  const names = Object.keys(priceFields) as PriceField[];
  const name = names.find((candidate) => priceFields[candidate].number === field);
  if (!name) return;
  const locator = Number(form.SelDecimalloc);
  const tick = numberOf(form.SelPriceTick);
  // The step is added without moving the price onto a tick: with a step of 0.05, 411.02 goes up to
  // 411.07.
  const price = fullNumber(form[name]) + (direction === 1 ? tick : -tick) / locator;
  if (Number.isNaN(price)) return;
  if (name === 'SelPrice') form.IsPopulatePrice = false;
  // The number of decimals is the count of zeros in the locator, 100 giving 2, which holds for
  // powers of ten only. A step below zero ends at 0.
  form[name] = price < 0 ? 0 : fixedDecimals(price, String(locator).length - 1);
}

/** Writes a price with the scrip's decimals; a field that has no value at all stays so. */
function format(form: OrderForm, name: PriceField): void {
  const entry = form[name];
  if (entry !== undefined)
    form[name] = priceText(isBlank(entry) ? 0 : entry, form.Precision ?? decimalsOf(form));
}

export function SelPriceOnLostFocus(form: OrderForm): void {
  form.SetProtPerc();
  // A bracket's legs are measured from SelPrice, so untouched leg prices are offered anew once it
  // changes.
  if (isBracket(form)) fn_ValidateProfitOrderPrice(form);
  form.FormatPriceFields();
}

export function FormatPriceFields(form: OrderForm): void {
  format(form, 'SelPrice');
  format(form, 'SelTriggerPrice');
}

export const SelProfitOrderPriceOnLostFocus = (form: OrderForm): void => format(form, 'SelProfitOrderPrice');
export const SLJumpPriceOnFocus = (form: OrderForm): void => format(form, 'SelSLJumpPrice');
export const LTPJumpPriceOnFocus = (form: OrderForm): void => format(form, 'SelLTPJumpPrice');

export function SelMPTriggerPriceOnLostFocus(form: OrderForm): void {
  const { SelMPPrice } = form;
  // Noted before the return below, so the flag is also up to date on a form without a second leg.
  form.MPIsLimitPrEnteredFirst = !isZeroOrEmpty(SelMPPrice) && !Number.isNaN(decimal(SelMPPrice));
  if (!hasSecondLeg(form)) return;
  // For a new order that is no bracket, the limit range follows the trigger only once a limit
  // price has been entered.
  const followsTrigger = form.ModifyFlag || form.MPIsLimitPrEnteredFirst || isBracket(form);
  if (form.MPSuccessFailure && followsTrigger) fn_ValidateTrigPrMarginPlus(form);
  form.SetProtPerc();
  format(form, 'SelMPTriggerPrice');
}

export function OnMPOrderType(form: OrderForm): void {
  // The message does not end the function: the steps below still run for this order type.
  if (form.SelMPOrderType === C_S_ORDER_CALLAUCTION_TEXT) refuseCallAuction();
  form.hasMPTriggerPrice = form.SelMPOrderType === C_S_ORDER_STOPLOSS_TEXT;
  if (!form.hasMPTriggerPrice) form.SelMPTriggerPrice = form.SelMPPrice = 0;
  else if (isBlank(form.SelMPTriggerPrice)) takeBookedStopLoss(form);
}

/** The client stays with the stop loss after all. */
function takeBookedStopLoss(form: OrderForm): void {
  const booked = new HandedOrder(form.OEJSONData);
  form.SelMPTriggerPrice = priceText(booked.decimal('OETRIGPRICE'), decimalsOf(form));
  const limit = booked.decimal('OEPRICE');
  // A limit of 0 stays the plain number and is not turned into price text.
  form.SelMPPrice = limit && priceText(limit, decimalsOf(form));
}

export function refuseCallAuction(): void {
  const product = Global.Constants.C_S_PRODUCTTYPE_MP_TEXT;
  tell(`Selected Order Type not allowed for ${product}`);
}
