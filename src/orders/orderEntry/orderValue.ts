import * as constants from '@/core/constants';
import { numberOf } from '@/core/numbers';
import { FormatNumber } from '@/trading/methods/numbers';
import type { OrderValue } from '@/trading/exchanges/ExchangeRules';
import { decimal } from '@/trading/exchManager/orderValues';
import { isIn, type OrderForm } from './form';
import type { Multipliers } from './OrderContract';

const plainValue = [
  constants.C_V_NSE_CASH,
  constants.C_V_NSE_DERIVATIVES,
  constants.C_V_BSE_CASH,
  constants.C_V_BSE_DERIVATIVES,
  constants.C_V_MSX_CASH,
  constants.C_V_OFS_IPO_BONDS,
];
const multipliedValue = [
  constants.C_V_MCX_DERIVATIVES,
  constants.C_V_ICEX_DERIVATIVES,
  constants.C_V_MSX_DERIVATIVES,
  constants.C_V_NSX_DERIVATIVES,
  constants.C_V_BSECDX_DERIVATIVES,
  constants.C_V_NSEL_DERIVATIVES,
  constants.C_V_NSECOMM_DERIVATIVES,
];

const factor = ({ contract }: OrderForm, name: keyof Multipliers): number =>
  decimal(contract.multipliers?.[name] ?? 1);

/** What the order is worth in rupees; 0 where that can't be told. */
export function GetOrderValuePref(
  form: OrderForm,
  price: OrderValue = form.SelPrice,
  quantity: OrderValue = form.SelQty,
): number {
  const value = numberOf(price) * numberOf(quantity);
  const priceFactor = factor(form, 'PriceNumerator') / factor(form, 'PriceDenominator');
  const generalFactor = factor(form, 'GenNumerator') / factor(form, 'GenDenominator');
  const lot = numberOf(form.SelMarketLot);
  if (isIn(form, ...plainValue)) return value;
  if (isIn(form, ...multipliedValue)) return value * priceFactor * generalFactor * lot;
  if (isIn(form, constants.C_V_MSX_FAO)) return value * lot;
  if (isIn(form, constants.C_V_BSECOMM_DERIVATIVES)) return value * factor(form, 'IntrinsicValue');
  if (isIn(form, constants.C_V_NCDEX_DERIVATIVES)) return value * priceFactor;
  return 0;
}

/** Segments whose contracts are worth a multiple of their price. */
export const multiplied = [
  ...multipliedValue,
  constants.C_V_BSECOMM_DERIVATIVES,
  constants.C_V_NCDEX_DERIVATIVES,
];

/**
 * What an order is worth, as the client reads it; the market may still change that of one at market. Without the
 * contract's multipliers, no value is better than a wrong one.
 */
export function valueText(
  form: OrderForm,
  price: OrderValue,
  quantity: OrderValue,
  isAtMarket: boolean,
): string {
  const isKnown = !!form.contract.multipliers || !isIn(form, ...multiplied);
  const value = isKnown ? form.GetOrderValuePref(price, quantity) : 0;
  return value > 0 ? `${isAtMarket ? 'about ' : ''}₹${FormatNumber(value, 2)}` : '';
}
