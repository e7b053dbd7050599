import * as constants from '@/core/constants';
import { numberOf } from '@/core/numbers';
import { isIn, isMarginPlus, type OrderForm } from './form';
import { isPricedByMarket, takeMissingPrice } from './livePrices';
import { isAuction } from './locks';

/** The kinds of order that the form offers: the order type, and whether the client names the price. */
type OrderKind = 'limit' | 'market' | 'stopLoss' | 'stopLossMarket' | 'auction';

const orderKinds: Record<OrderKind, { title: string; orderType: string; atMarket: boolean }> = {
  limit: { title: 'Limit', orderType: constants.C_S_ORDER_REGULARLOT_TEXT, atMarket: false },
  market: { title: 'Market', orderType: constants.C_S_ORDER_REGULARLOT_TEXT, atMarket: true },
  stopLoss: { title: 'Stop loss', orderType: constants.C_S_ORDER_STOPLOSS_TEXT, atMarket: false },
  stopLossMarket: { title: 'SL-M', orderType: constants.C_S_ORDER_STOPLOSS_TEXT, atMarket: true },
  auction: { title: 'Auction', orderType: constants.C_S_ORDER_CALLAUCTION_TEXT, atMarket: false },
};

const allKinds = Object.keys(orderKinds) as OrderKind[];

/** Auctions take no orders at market, and a bid in an offer for sale has its own way to name no price. */
const needsPrice = (form: OrderForm): boolean => isIn(form, constants.C_V_OFS_IPO_BONDS) || isAuction(form);

/** Where the order type can't change, the client can still leave the price to the market. */
export function offeredKinds(form: OrderForm): { id: OrderKind; title: string }[] {
  const { ArrOrderTypes, SelOrderTypes, hasOrderType, hasPrice } = form;
  if (!hasPrice) return [];
  const types = hasOrderType ? ArrOrderTypes : [SelOrderTypes];
  return allKinds
    .filter((kind) => types.includes(orderKinds[kind].orderType))
    .filter((kind) => !needsPrice(form) || !orderKinds[kind].atMarket)
    .map((kind) => ({ id: kind, title: orderKinds[kind].title }));
}

/** Choosing "market" is the only way to an order without a price: a field left empty is no choice. */
export function chooseOrderKind(form: OrderForm, kind: OrderKind): void {
  const { orderType, atMarket } = orderKinds[kind];
  form.dropReview();
  takeOrderType(form, orderType);
  form.IsAtMarket = atMarket;
  form.IsPopulatePrice = false;
  if (atMarket) form.SelPrice = 0;
  else takeMissingPrice(form);
  form.SelPriceOnLostFocus();
}

export function takeOrderType(form: OrderForm, orderType: string): void {
  if (form.SelOrderTypes === orderType) return;
  form.SelOrderTypes = orderType;
  form.OnOrderTypesChange();
}

export function chosenKind({ SelOrderTypes, IsAtMarket }: OrderForm): OrderKind | undefined {
  return allKinds.find((kind) => {
    const { orderType, atMarket } = orderKinds[kind];
    return orderType === SelOrderTypes && atMarket === IsAtMarket;
  });
}

/**
 * What came without a price, and will not get one from the market, was or shall be an order at market. Margin plus
 * takes the price away by itself: another product needs one again.
 */
export function startsAtMarket(form: OrderForm): boolean {
  const getsPrice = needsPrice(form) || isMarginPlus(form) || isPricedByMarket(form);
  return numberOf(form.SelPrice) === 0 && !getsPrice;
}
