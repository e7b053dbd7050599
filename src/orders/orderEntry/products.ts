import { numberOf } from '@/core/numbers';
import { hasSecondLeg, isMarginPlus, type OrderForm } from './form';
import { takeOrderType } from './orderKinds';

export type OwnTerms = Pick<OrderForm, 'SelOrderTypes' | 'SelPrice' | 'SelTriggerPrice'>;

/**
 * The client chooses a product. One with a second leg puts terms of its own in the place of his: they come back with
 * a product that has none.
 */
export function chooseProduct(form: OrderForm, product: string): void {
  const terms = ownTermsOf(form);
  form.dropReview();
  form.SelProduct = product;
  if (!hasSecondLeg(form)) {
    takeOrderType(form, terms.SelOrderTypes);
    form.SelTriggerPrice = terms.SelTriggerPrice;
  }
  form.SelPrice = terms.SelPrice;
  form.OnProductTypeChange();
  form.ownTerms = hasSecondLeg(form) ? terms : undefined;
}

/** Margin plus takes the price away; beside a bracket the client may name another one, and then that counts. */
function ownTermsOf(form: OrderForm): OwnTerms {
  const { ownTerms, SelOrderTypes, SelPrice, SelTriggerPrice } = form;
  const isKept = isMarginPlus(form) || numberOf(SelPrice) === numberOf(ownTerms?.SelPrice);
  return ownTerms && isKept ? ownTerms : { SelOrderTypes, SelPrice, SelTriggerPrice };
}
