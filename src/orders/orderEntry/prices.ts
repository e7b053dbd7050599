import { C_S_ORDER_CALLAUCTION_TEXT, C_S_ORDER_STOPLOSS_TEXT } from '@/core/constants';
import { Global } from '@/core/Global';
import { fixedDecimals } from '@/core/numbers';
import { decimal, isZeroOrEmpty } from '@/trading/exchManager/orderValues';
import { decimalOrZero, fullNumber, isBlank, priceText } from './entries';
import { alertTitle, decimalsOf, hasSecondLeg, isBracket, type OrderForm } from './form';
import { checkMainPrice, checkTriggerPrice } from './priceRanges';

/** The price fields by the numbers that their steps go by. */
const priceFields = {
  1: 'SelPrice',
  2: 'SelTriggerPrice',
  3: 'SelMPPrice',
  4: 'SelMPTriggerPrice',
  5: 'SelProfitOrderPrice',
  6: 'SelSLJumpPrice',
  7: 'SelLTPJumpPrice',
} as const;

type PriceField = (typeof priceFields)[keyof typeof priceFields];

/** Steps a price by one tick, up (1) or down. */
export function AddSubPrice(form: OrderForm, direction: number, field: number): void {
  const name = (priceFields as Record<number, PriceField | undefined>)[field];
  if (!name) return;
  const locator = Number(form.SelDecimalloc);
  const tick = decimalOrZero(form.SelPriceTick);
  const price = fullNumber(form[name]) + (direction === 1 ? tick : -tick) / locator;
  if (Number.isNaN(price)) return;
  if (name === 'SelPrice') form.IsPopulatePrice = false;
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
  if (isBracket(form)) checkMainPrice(form);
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
  form.MPIsLimitPrEnteredFirst = !isZeroOrEmpty(SelMPPrice) && !Number.isNaN(decimal(SelMPPrice));
  if (!hasSecondLeg(form)) return;
  const followsTrigger = form.ModifyFlag || form.MPIsLimitPrEnteredFirst || isBracket(form);
  if (form.MPSuccessFailure && followsTrigger) checkTriggerPrice(form);
  form.SetProtPerc();
  format(form, 'SelMPTriggerPrice');
}

export function OnMPOrderType(form: OrderForm): void {
  if (form.SelMPOrderType === C_S_ORDER_CALLAUCTION_TEXT) refuseCallAuction();
  form.hasMPTriggerPrice = form.SelMPOrderType === C_S_ORDER_STOPLOSS_TEXT;
  if (!form.hasMPTriggerPrice) form.SelMPTriggerPrice = 0;
}

export function refuseCallAuction(): void {
  const product = Global.Constants.C_S_PRODUCTTYPE_MP_TEXT;
  Global.Popup.showAlert(alertTitle, `Selected Order Type not allowed for ${product}`);
}
