/*
 * Carries a change in one field of the order form through to the fields that depend on it. The
 * handlers read the new value from the form and write the others in place, asking the exchange
 * manager about the disclosed quantity. A new instrument resets the form, loads its lists, takes
 * the first entry of each and, for a manual order, runs the handlers for order type, product and
 * validity in that order. A change of side also decides whether the best live price is taken.
 */
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { isEmpty } from '@/trading/exchManager/orderValues';
import { GetProductTypeValue } from '@/trading/methods/productCaptions';
import { wholeNumber } from './entries';
import { exchangeManager, isBracket, isFrom, isInCash, isManual, isMarginPlus, type OrderForm } from './form';
import { takeBestPrice } from './livePrices';
import { fn_DisableFieldsForMW } from './locks';
import { fn_CheckForMarginPlus, fn_OnProductTypeChange } from './marginPlus';
import { fn_ResetFields } from './reset';

/** The second leg of an order trades on the other side, and looks like it. */
const sideStyles = {
  buy: {
    OEOperation: 'selectOEB',
    OEOperationDiv: 'buy-bg',
    MPOEOperation: 'selectOES',
    MPOEOperationDiv: 'bg8',
    MPTextColor: 'red',
    BOProfitText: 'red',
  },
  sell: {
    OEOperation: 'selectOES',
    OEOperationDiv: 'sell-bg',
    MPOEOperation: 'selectOEB',
    MPOEOperationDiv: 'bg7',
    MPTextColor: 'green',
    BOProfitText: 'green',
  },
};

/** `sells` is the new state of the switch; without it the side that is chosen already is applied anew. */
export function OnOperationChange(form: OrderForm, sells?: boolean | number | null): void {
  if (sells !== undefined && sells !== null) {
    const side = sells ? constants.C_S_ORDER_SELL_TEXT : constants.C_S_ORDER_BUY_TEXT;
    // Choosing the same side again then leaves price and styles untouched.
    if (side === form.SelOperation && keepsTerms(form)) return;
    // Prices of the second leg belong to one side, so a real change of side drops them; applying
    // the same side anew doesn't.
    if (side !== form.SelOperation) {
      form.ownTerms = undefined;
      form.SelMPPrice = 0;
      form.SelMPTriggerPrice = form.SelProfitOrderPrice = undefined;
    }
    form.SelOperation = side;
  }
  const isBuy = form.SelOperation === constants.C_S_ORDER_BUY_TEXT;
  form.ToggleBuySellButton = !isBuy;
  Object.assign(form, isBuy ? sideStyles.buy : sideStyles.sell);
  form.IsPopulatePrice = true;
  form.SelBuySell = form.SelOperation;
  fn_CheckForMarginPlus(form);
  // Orders from the order book or a reorder keep their price. Those from a recommendation or a net
  // position keep theirs when the same side is chosen again, but take the best price when it
  // changes, unless they are margin plus.
  if (!isFrom(form, constants.C_V_ORDERBOOK_PAGENO, constants.C_V_REORDER_PAGENO) && !isMarginPlus(form)) {
    takeBestPrice(form);
  }
  // SetProtPerc runs for an order that is neither margin plus nor bracket, and then not while
  // isfirstTime is up.
  if (isMarginPlus(form) || isBracket(form) || form.isfirstTime) form.isfirstTime = true;
  else form.SetProtPerc();
}

const keepsTerms = (form: OrderForm) =>
  isMarginPlus(form) ||
  isFrom(
    form,
    constants.C_V_ORDERBOOK_PAGENO,
    constants.C_V_REORDER_PAGENO,
    constants.C_V_RECOMMENDATION_PAGE,
    constants.C_V_NETPOSITION_PAGENO,
  );

export function OnQtyChange(form: OrderForm): void {
  const { MarketSegmentId, SelValidity, SelOrderTypes, SelExchange, SelInstrument, SelQty } = form;
  const manager = exchangeManager();
  // Unless the exchange's rule asks for it, the disclosed quantity stays as it is.
  if (!manager.GetDiscQtyFillValue(MarketSegmentId, SelValidity, SelOrderTypes, form.dcOrderDetails)) return;
  const disclosed = manager.GetDetailsForDiscQty(SelExchange, SelInstrument, SelQty, MarketSegmentId);
  form.SelDiscQty = disclosed as typeof SelQty;
}

export function OnInstrumentChange(form: OrderForm): void {
  fn_ResetFields(form);
  // Comes after the reset and before the defaults, which are the first entries of the new
  // instrument's lists; an empty list gives an empty text.
  form.GetDetailsForInst(form.SelExchange, form.SelInstrument);
  form.SelValidity = form.ArrValidity[0] ?? '';
  form.SelProduct = form.ArrProductTypes[0] ?? '';
  form.SelOrderTypes = form.ArrOrderTypes[0] ?? '';
  form.SelMargin = form.ArrMargin[0] ?? '';
  form.QtyCaption = exchangeManager().GetQtyLotCaption(form.MarketSegmentId);
  if (!isManual(form)) return;
  form.OnOrderTypesChange();
  form.OnProductTypeChange();
  form.OnValidityChange();
}

export function OnOrderTypesChange(form: OrderForm): void {
  form.GetDetailsForOrderType(form.SelExchange, form.SelOrderTypes, form.SelInstrument);
  const manager = exchangeManager();
  const { MarketSegmentId, SelValidity, SelOrderTypes, SelExchange, SelInstrument } = form;
  const rule = (question: '1' | '2') => manager.IsSecondaryValidation(MarketSegmentId, question);

  if (SelOrderTypes === constants.C_S_ORDER_STOPLOSS_TEXT) {
    form.hasTriggerPrice = true;
    if (rule('2')) closeDisclosedQuantity(form);
  } else {
    form.SelTriggerPrice = '';
    form.hasTriggerPrice = false;
    if (manager.IsPrimaryValidation(SelExchange, SelInstrument, MarketSegmentId, SelValidity)) {
      // An empty quantity reads as NaN, which is not 0 and so passes this test; that is why
      // emptiness is asked about once more before the quantity is copied.
      const disclosesAll = rule('1') && wholeNumber(form.SelQty) !== 0 && !form.ModifyFlag;
      if (disclosesAll) form.SelDiscQty = isEmpty(form.SelQty) ? '' : form.SelQty;
      form.hasDiscQty = true;
    } else {
      form.SelDiscQty = '';
    }
  }
  if (manager.GetDiscQtyFillValue(MarketSegmentId, SelValidity, SelOrderTypes)) form.SelDiscQty = form.SelQty;
  // Comes after the filling so that it wins: a quantity of 150 just disclosed in full goes back to
  // 0 for IOC.
  if (SelValidity === constants.C_S_VALUE_IOC) closeDisclosedQuantity(form);
  if (isFrom(form, constants.C_V_MARKETWATCH_PAGENO, constants.C_V_REORDER_PAGENO))
    fn_DisableFieldsForMW(form);
}

function closeDisclosedQuantity(form: OrderForm): void {
  form.hasDiscQty = false;
  // The number 0, not an empty text, since the rules tell the two apart.
  form.SelDiscQty = 0;
}

export function OnValidityChange(form: OrderForm): void {
  const { SelValidity } = form;
  if (!SelValidity) return;
  form.GetDetailsForValidity(form.SelExchange, SelValidity, form.SelInstrument);
  // Cash segments and the others compare with different constants for good till date. Day and date
  // are emptied outside cash alone.
  if (isInCash(form)) {
    if (SelValidity === Global.Constants.C_S_VALUE_EQUITY_GTD) form.FillGTDDaysforEquitities();
  } else if (SelValidity === constants.C_S_VALUE_GTD) {
    form.FillGTDDaysforMCX();
  } else {
    form.SelDay = form.SelDate = '';
  }
}

export function OnProductTypeChange(form: OrderForm): void {
  fn_OnProductTypeChange(form);
  if (isInCash(form)) form.AllowedGTDProducts();
  fn_CheckForMarginPlus(form);
}

/** Offers the good-till-date validity of shares with those products only that may have it in the segment. */
export function AllowedGTDProducts(form: OrderForm): void {
  const rights = ViewGlobal.ProductWiseGTDAllowed;
  if (rights.Count() === 0) return;
  const tillDate = Global.Constants.C_S_VALUE_EQUITY_GTD;
  // Rights are segment numbers parted by $: "1$3" allows the product in segments 1 and 3. A
  // product without an entry is allowed in none.
  const segments = rights.getItem(GetProductTypeValue(form.SelProduct))?.split('$') ?? [];
  const isAllowed = segments.some((segment) => Number(segment) === Number(form.MapMarketSegmentId));
  const isOffered = form.ArrValidity.includes(tillDate);
  // Added once, and to both lists, which must name the same validities.
  if (isAllowed && !isOffered) {
    form.ArrValidity.push(tillDate);
    form.ArrValidityData.push({ Name: tillDate, Value: tillDate });
  }
  if (isAllowed || !isOffered) return;
  if (form.SelValidity === tillDate) {
    form.SelValidity = form.ArrValidity[0] ?? '';
    form.GetDetailsForValidity(form.SelExchange, form.SelValidity, form.SelInstrument);
  }
  form.ArrValidity = form.ArrValidity.filter((validity) => validity !== tillDate);
  form.ArrValidityData = form.ArrValidityData.filter(({ Value }) => Value !== tillDate);
}
