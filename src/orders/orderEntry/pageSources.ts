/*
 * Completes a form that already holds an order's common fields, in the way that the order's screen
 * calls for. fillFromPageSource picks one filler by screen number, and the fillers for positions,
 * holdings and the two books share helpers that lock fields and copy the order's numbers. They
 * write straight into the form and read its validity, price and order type, so those must be in
 * place first.
 */
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { fixedDecimals } from '@/core/numbers';
import { isInstitutional } from '@/trading/exchManager/fieldRules';
import { type Entry, priceText } from './entries';
import { exchangeManager, isBracket, isIn, isInCash, isMarginPlus, type OrderForm } from './form';
import type { HandedOrder } from './HandedOrder';
import { disableOtherSide, fn_DisableFieldsForModify, fn_DisableFieldsForMW, unlock } from './locks';
import { followPosition } from './squareOff';
import { fillBracketModification, fillMarginPlusModification } from './modifications';

type Fill = (form: OrderForm, order: HandedOrder) => void;

/**
 * An order of immediate validity discloses nothing, and has no field for it. Where an exchange wants the whole
 * quantity spelled out, its book says otherwise.
 */
export const disclosedOf = ({ SelValidity }: OrderForm, order: HandedOrder): Entry =>
  SelValidity === constants.C_S_VALUE_IOC ? 0 : order.quantity('OEDISCQTY');

/** What each screen's order adds to the steps that all share, by the screen's number. */
const fills: Record<string, Fill | undefined> = {
  [constants.C_V_MARKETWATCH_PAGENO]: fn_DisableFieldsForMW,
  [constants.C_V_BESTFIVE_PAGENO]: fn_DisableFieldsForMW,
  [constants.C_V_RECOMMENDATION_PAGE]: fillRecommendation,
  // Following the position starts once the quantity is in, and is not waited for.
  [constants.C_V_NETPOSITION_PAGENO]: (form, order) => {
    fillSquareOff(form, order);
    void followPosition(form);
  },
  [constants.C_V_STOCKVIEW_PAGENO]: fillHolding,
  [constants.C_V_BULKORDERENTRY_PAGE]: fillBulkRow,
  [constants.C_V_REORDER_PAGENO]: fillReorder,
  [constants.C_V_GTDORDERBOOK_PAGENO]: fillTillDateModification,
  [constants.C_V_ORDERBOOK_PAGENO]: fillModification,
};

export function fillFromPageSource(form: OrderForm, order: HandedOrder): void {
  form.IsPopulatePrice = true;
  // A screen without an entry adds nothing to the shared steps.
  fills[Number(form.PageSource)]?.(form, order);
}

/** A call with a target becomes a bracket order, one with a stop loss alone a margin-plus order. */
function fillRecommendation(form: OrderForm, order: HandedOrder): void {
  fn_DisableFieldsForMW(form);
  const { C_S_PRODUCTTYPE_BRACKET_ORDER_TXT, C_S_PRODUCTTYPE_MP_TEXT } = Global.Constants;
  const [target, stopLoss] = [order.decimal('OERECOSQPRICE'), order.decimal('OERECOSLPRICE')];
  // Without either price the call stays an ordinary order under the product already chosen.
  if (target <= 0 && stopLoss <= 0) return;
  form.SelProduct = target > 0 ? C_S_PRODUCTTYPE_BRACKET_ORDER_TXT : C_S_PRODUCTTYPE_MP_TEXT;
  // The product's rules can take the covering price from the order's own price, so the recommended
  // prices are written after they have run.
  form.OnProductTypeChange();
  // A locator of 100 has three characters and so gives two decimals: a stop loss of 95 becomes
  // '95.00'.
  const stopLossText = fixedDecimals(stopLoss, String(form.SelDecimalloc).length - 1);
  form.SelMPPrice = stopLossText;
  if (target > 0) form.SelProfitOrderPrice = target;
  else form.SelMPTriggerPrice = stopLossText;
}

function fillSquareOff(form: OrderForm, order: HandedOrder): void {
  fn_DisableFieldsForModify(form);
  disableOtherSide(form);
  // takeQuantities skips the quantity unless automatic filling is on; a square-off gets it in
  // either case.
  form.SelQty = order.quantity('OEQTY');
}

function fillHolding(form: OrderForm, order: HandedOrder): void {
  fillSquareOff(form, order);
  // The locks for a modification close the product too; a purchase may choose it again.
  if (form.SelBuySell === constants.C_S_ORDER_BUY_TEXT) unlock(form, 'hasProductType');
}

function fillBulkRow(form: OrderForm, order: HandedOrder): void {
  form.SelDiscQty = order.text('OEDISCQTY');
}

function fillReorder(form: OrderForm, order: HandedOrder): void {
  form.SelQty = order.quantity('OEQTY');
  prepareDates(form);
  form.SelCOL = order.text('OECOL') === constants.C_S_ON;
  takeCutOff(form);
}

/** In an offer for sale, a bid without a price is one at the cut-off price. */
function takeCutOff(form: OrderForm): void {
  // An empty price converts to 0 and counts too, while an undefined one gives NaN and does not.
  const isAtMarket =
    Number(form.SelPrice) === 0 && form.SelOrderTypes === constants.C_S_ORDER_REGULARLOT_TEXT;
  if (isAtMarket) form.SelCutOff = true;
}

function prepareDates(form: OrderForm): void {
  const inCash = isInCash(form);
  // Cash and the other segments each have their own validity value for dated orders and their own
  // list of days; under another validity no list is filled.
  if (inCash && form.SelValidity === Global.Constants.C_S_VALUE_EQUITY_GTD) form.FillGTDDaysforEquitities();
  if (!inCash && form.SelValidity === constants.C_S_VALUE_GTD) form.FillGTDDaysforMCX();
}

/** What modifications from both books share: the order's numbers, and what may not change. */
function fillStandingOrder(form: OrderForm, order: HandedOrder): void {
  fn_DisableFieldsForModify(form);
  form.ModifyFlag = true;
  form.ExchangeOrderNo = order.text('OEEXORNO');
  form.GatewayOrderNo = order.text('OEGWORNO');
  form.ClientOrderNumber = order.text('OECLORNO');
  form.OrderTime = order.text('OEORDERTIME');
  form.SelDiscQty = disclosedOf(form, order);
  form.SelQty = order.quantity('OEQTY');
  // Comes after the general locks, so that the exchange's rule for this order type has the last
  // word on the field.
  form.hasOrderType = exchangeManager().OrderTypeEnableDisable(form.SelOrderTypes, form.MarketSegmentId);
  disableOtherSide(form);
}

function fillTillDateModification(form: OrderForm, order: HandedOrder): void {
  fillStandingOrder(form, order);
  prepareDates(form);
}

const segmentsWithProtection = [
  constants.C_V_MCX_DERIVATIVES,
  constants.C_V_ICEX_DERIVATIVES,
  constants.C_V_MSX_CASH,
  constants.C_V_MSX_FAO,
];

function fillModification(form: OrderForm, order: HandedOrder): void {
  fillStandingOrder(form, order);
  form.SelCOL = order.text('OECOL') === constants.C_S_ON;
  // The order holds the percentage in hundredths: 250 becomes 2.5.
  const protection = order.decimal('OEProtPerc') / 100;
  if (isIn(form, ...segmentsWithProtection) && protection > 0) form.SelProdPer = protection;
  if (isIn(form, constants.C_V_OFS_IPO_BONDS)) {
    if (isInstitutional()) form.SelMargin = order.text('OEOFSMargin');
    // faultOfSource later measures a changed bid against these two.
    form.TempPrice = form.SelPrice;
    form.TempQty = order.text('OEQTY');
  }
  if (isMarginPlus(form)) fillMarginPlusModification(form, order);
  if (isBracket(form)) fillBracketModification(form, order, priceText(protection, form.Precision!));
  if (form.SelInstrument === constants.C_S_INSTRUMENT_NCDEXCOMDTY_TEXT) {
    // Overrules the order type field and the disclosed quantity that fillStandingOrder has set, so
    // it can't move ahead of that call.
    form.hasOrderType = false;
    form.SelDiscQty = form.SelTriggerPrice = undefined;
  }
  takeCutOff(form);
  prepareDates(form);
}
