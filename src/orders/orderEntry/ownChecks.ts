/*
 * Compares what the client has entered on an order form with where the order came from. The
 * predicates read the form without changing it, and faultOfSource builds on the one for delivery
 * sales. It returns the first breach as a field with its text, or undefined when there is none.
 */
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { isInstitutional } from '@/trading/exchManager/fieldRules';
import { decimal, isZeroOrEmpty } from '@/trading/exchManager/orderValues';
import { wholeNumber } from './entries';
import { isFrom, isInCash, type OrderForm } from './form';

export const noMarketTillDate = 'Market orders not allowed for Validity GTD';

/**
 * A price that is still undefined does not count as at market; it has to be present and be zero or
 * empty.
 */
export const isTillDateAtMarket = (form: OrderForm): boolean =>
  isInCash(form) &&
  form.SelValidity === Global.Constants.C_S_VALUE_EQUITY_GTD &&
  form.SelOrderTypes === constants.C_S_ORDER_REGULARLOT_TEXT &&
  form.SelPrice !== undefined &&
  isZeroOrEmpty(form.SelPrice);

export const isDeliverySale = ({ SelOperation, SelProduct }: OrderForm): boolean =>
  SelOperation === constants.C_S_ORDER_SELL_TEXT &&
  SelProduct === Global.Constants.C_S_PRODUCTTYPE_DELIVERY_TEXT;

type Fault = [field: 'Quantity' | 'Price', text: string];

/** More than the position or holding that the order came from, or less than a bid may go down to. */
export function faultOfSource(form: OrderForm): Fault | undefined {
  // A purchase from the holdings screen has no upper bound here, nor has a sale while
  // IS_DP_AUTO_HOLD is set.
  const sellsHolding =
    isFrom(form, constants.C_V_STOCKVIEW_PAGENO) && isDeliverySale(form) && !form.IS_DP_AUTO_HOLD;
  const isBounded = isFrom(form, constants.C_V_NETPOSITION_PAGENO) || sellsHolding;
  const lowersFixedBid =
    isFrom(form, constants.C_V_ORDERBOOK_PAGENO) &&
    form.SelExchange === constants.C_S_OTSTXT_EXCHANGE_TEXT &&
    isInstitutional() &&
    form.SelMargin === constants.C_S_FIXED_MARGIN;

  // Equality passes: with 40 handed over, 40 is accepted and 41 is not.
  if (isBounded && wholeNumber(form.SelQty) > wholeNumber(form.sOriginalQty)) {
    return ['Quantity', 'Entered quantity is greater than the original quantity'];
  }
  if (lowersFixedBid && wholeNumber(form.SelQty) < wholeNumber(form.TempQty)) {
    return ['Quantity', 'Entered quantity is less than the original quantity'];
  }
  if (lowersFixedBid && decimal(form.SelPrice) < decimal(form.TempPrice)) {
    return ['Price', 'Entered price is less than the original price'];
  }
  return undefined;
}
