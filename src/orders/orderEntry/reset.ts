import { C_V_ORDERBOOK_PAGENO, C_V_STOCKVIEW_PAGENO } from '@/core/constants';
import { isFrom, type OrderForm } from './form';
import { releasePrices } from './livePrices';
import { noContract } from './OrderContract';
import { MarketOnForm, OrderOnForm } from './OrderOnForm';

/** Leaves the form without a contract. Nothing that was asked or heard about the former one counts any more. */
export function forgetMarket(form: OrderForm, fresh = new MarketOnForm()): void {
  form.questions.drop();
  releasePrices(form);
  Object.assign(form, fresh, { contract: noContract(form.SelDecimalloc) });
}

/** Clears what belongs to one order, before another contract is chosen. A booked order and a holding keep theirs. */
export function fn_ResetFields(form: OrderForm): void {
  if (isFrom(form, C_V_ORDERBOOK_PAGENO, C_V_STOCKVIEW_PAGENO)) return;
  forgetMarket(form, new OrderOnForm());
  form.SelProdPer = '';
  if (form.ArrProductTypes.length > 0) form.SelProduct = '';
}
