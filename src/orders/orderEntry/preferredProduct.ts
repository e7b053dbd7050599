import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { GetAMOProductTypeValue } from '@/trading/methods/productCaptions';
import { isFrom, type OrderForm, tell } from './form';

/** A new order starts with the product that the client prefers, one placed again with its own. */
export function takePreferredProduct(form: OrderForm): void | 'stop' {
  const preferences = Global.User.OrderPrefDic;
  const preference = preferences?.getItem(form.MarketSegmentId);
  if (preferences && !preference) return;
  const product = form.SelProduct;
  if (preference) {
    form.defaultProduct = preference.sProductType ?? '';
    if (startsWithPreference(form)) {
      form.SelProduct = isOffered(form, form.defaultProduct)
        ? form.defaultProduct
        : (form.ArrProductTypes[0] ?? product);
    }
  }
  if (isFrom(form, constants.C_V_REORDER_PAGENO) && !takeBookedProduct(form)) return 'stop';
  // Applied twice, a product would take the covering price from a price that it has emptied itself.
  if (form.SelProduct !== product) form.OnProductTypeChange();
}

const isOffered = (form: OrderForm, product: string): boolean =>
  form.ArrProductTypesData.some(({ Value }) => Value === product);

const startsWithPreference = (form: OrderForm): boolean =>
  isFrom(
    form,
    constants.C_V_MARKETWATCH_PAGENO,
    constants.C_V_BESTFIVE_PAGENO,
    constants.C_V_RECOMMENDATION_PAGE,
  ) ||
  (isFrom(form, constants.C_V_STOCKVIEW_PAGENO) && form.SelBuySell === constants.C_S_ORDER_BUY_TEXT);

/** An after-market order is placed again under the same product in market hours. */
function takeBookedProduct(form: OrderForm): boolean {
  const product = [form.SelProduct, GetAMOProductTypeValue(form.SelProduct)].find((booked) =>
    isOffered(form, booked),
  );
  if (product !== undefined) {
    form.SelProduct = product;
    return true;
  }
  form.refusal = 'Product Type not allowed';
  tell(form.refusal);
  return false;
}
