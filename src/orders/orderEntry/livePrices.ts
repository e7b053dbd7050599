import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import * as constants from '@/core/constants';
import { fixedDecimals, numberOf } from '@/core/numbers';
import { decimal } from '@/trading/exchManager/orderValues';
import { GetChangeInRs } from '@/trading/methods/changes';
import { priceBand } from '@/trading/priceBand';
import { type Entry, fullNumber, priceText, wholeNumber } from './entries';
import { decimalsOf, isBracket, isFrom, isMarginPlus, type OrderForm } from './form';
import { computeRanges } from './priceRanges';

/**
 * Watches the scrip of the form, and no other any more. Asked for anew, its price comes at once: what waits for the
 * next one must not wait until a scrip trades that few people want.
 */
export function CreateAndSendMultiTouchLineRequest(form: OrderForm): void {
  form.prices.release();
  form.prices.follow([{ MktSegId: form.MarketSegmentId, Token: form.SelToken }]);
}

export function releasePrices(form: OrderForm): void {
  form.prices.release();
  form.underlyingPrices.release();
}

/** The screen is left: nothing reaches the form any more. */
export function DestroyView(form: OrderForm): void {
  form.questions.drop();
  form.choice?.release();
  releasePrices(form);
}

export function HandleMultiTouchResp(form: OrderForm, reply: fn_MultiTouchLineResponse): void {
  const { PriceFormat: decimals } = reply;
  const priced = (price: number, quantity: Entry) =>
    `${fixedDecimals(price, decimals)} (${wholeNumber(quantity) || 0})`;
  form.MPLTP = numberOf(reply.LTP);
  form.MPClosePrice = numberOf(reply.ClosePrice);
  form.BuyPrice = numberOf(reply.BuyPrice);
  form.SellPrice = numberOf(reply.SellPrice);
  form.BuyPriceDisplay = priced(form.BuyPrice, reply.BuyQty);
  form.SellPriceDisplay = priced(form.SellPrice, reply.SellQty);
  const change = GetChangeInRs(form.MPLTP, form.MPClosePrice, decimals);
  [form.NetChangeInRs, form.PercNetChange, form.LTPTrend] = change;
  form.LTPVal = fixedDecimals(form.MPLTP, decimals);
  if (reply.DPR) [form.MPLowPr, form.MPHighPr] = priceBand(reply.DPR);

  if (form.IsPopulatePrice && isPricedByMarket(form)) {
    form.IsPopulatePrice = false;
    const isBuy = form.SelOperation === constants.C_S_ORDER_BUY_TEXT;
    form.SelPrice = fixedDecimals(isBuy ? form.SellPrice : form.BuyPrice, decimals);
  }
  if (form.isfirstTime) {
    form.isfirstTime = false;
    form.SetProtPerc();
  }
  if (form.IsComputeMPRange) {
    form.IsComputeMPRange = false;
    form.fn_ComputeMPRange();
  }
}

/** An order starts at the price at which the other side trades now. */
export function takeBestPrice(form: OrderForm): void {
  if (form.IsAtMarket) return;
  const isBuy = form.SelOperation === constants.C_S_ORDER_BUY_TEXT;
  const best = isBuy ? form.SellPriceDisplay : form.BuyPriceDisplay;
  if (best !== '') form.SelPrice = priceText(decimal(best), decimalsOf(form));
  if (isBracket(form)) computeRanges(form);
}

/** A limit order that has lost its price gets one: now, or as soon as the market has one. */
export function takeMissingPrice(form: OrderForm): void {
  if (fullNumber(form.SelPrice) !== 0 || !form.hasPrice) return;
  takeBestPrice(form);
  form.IsPopulatePrice = numberOf(form.SelPrice) === 0;
}

/** An order that stands, or that somebody has priced already, keeps its price. */
export const isPricedByMarket = (form: OrderForm): boolean =>
  !form.IsAtMarket &&
  !isMarginPlus(form) &&
  !isFrom(
    form,
    constants.C_V_ORDERBOOK_PAGENO,
    constants.C_V_GTDORDERBOOK_PAGENO,
    constants.C_V_NETPOSITION_PAGENO,
    constants.C_V_RECOMMENDATION_PAGE,
    constants.C_V_REORDER_PAGENO,
  );
