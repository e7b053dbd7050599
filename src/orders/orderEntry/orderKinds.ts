import * as tags from '@/core/constants';
import { decimalOrZero } from './entries';
import { takeBestPrice } from './fieldChanges';
import type { OrderForm } from './form';
import { isPricedByMarket } from './livePrices';

/** The kinds of order that the form offers: the order type, and whether the client names the price. */
export type OrderKind = 'limit' | 'market' | 'stopLoss' | 'stopLossMarket' | 'auction';

export const orderKinds: Record<OrderKind, { orderType: string; atMarket: boolean }> = {
  limit: { orderType: tags.C_S_ORDER_REGULARLOT_TEXT, atMarket: false },
  market: { orderType: tags.C_S_ORDER_REGULARLOT_TEXT, atMarket: true },
  stopLoss: { orderType: tags.C_S_ORDER_STOPLOSS_TEXT, atMarket: false },
  stopLossMarket: { orderType: tags.C_S_ORDER_STOPLOSS_TEXT, atMarket: true },
  auction: { orderType: tags.C_S_ORDER_CALLAUCTION_TEXT, atMarket: false },
};

/** Choosing "market" is the only way to an order without a price: a field left empty is no choice. */
export function chooseOrderKind(form: OrderForm, kind: OrderKind): void {
  const { orderType, atMarket } = orderKinds[kind];
  if (form.SelOrderTypes !== orderType) {
    form.SelOrderTypes = orderType;
    form.OnOrderTypesChange();
  }
  form.IsAtMarket = atMarket;
  form.IsPopulatePrice = false;
  if (atMarket) form.SelPrice = 0;
  else if (decimalOrZero(form.SelPrice) === 0) {
    takeBestPrice(form);
    form.IsPopulatePrice = decimalOrZero(form.SelPrice) === 0;
  }
  form.SelPriceOnLostFocus();
}

export function chosenKind({ SelOrderTypes, IsAtMarket }: OrderForm): OrderKind | undefined {
  const kinds = Object.keys(orderKinds) as OrderKind[];
  return kinds.find((kind) => {
    const { orderType, atMarket } = orderKinds[kind];
    return orderType === SelOrderTypes && atMarket === IsAtMarket;
  });
}

/** What came without a price, and will not get one from the market, was or shall be an order at market. */
export function startsAtMarket(form: OrderForm): boolean {
  return decimalOrZero(form.SelPrice) === 0 && !isPricedByMarket(form);
}
