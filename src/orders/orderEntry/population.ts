/*
 * Turns a handed-over order into a filled form. PopulateOE decodes the order, sets its side and
 * screen, and then either opens a blank form or runs the list of steps until one of them answers
 * 'stop'. The steps share nothing but the form and the decoded order: the contract gives the
 * precision for the prices, and the validity has to be known before the disclosed quantity.
 * Requests to services are started on the way, and their answers can reach the form after
 * PopulateOE has returned.
 */
import { inDays } from '@/core/brokerClock';
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { fixedDecimals, ungrouped } from '@/core/numbers';
import { type OrderField, PopulateSelectedOE } from './PopulateSelectedOE';
import { askForMultipliers, pickContract, setContract } from './contract';
import { isFrom, isIn, isInCash, isManual, isTillDate, type OrderForm } from './form';
import { HandedOrder } from './HandedOrder';
import { fn_DisableFieldsForMW, isAuction, takeAuctionSide, takeSide } from './locks';
import { disclosedOf, fillFromPageSource } from './pageSources';
import { takePreferredProduct } from './preferredProduct';
import { askForWarnings, checkTradeToTrade } from './warnings';

type Step = (form: OrderForm, order: HandedOrder) => unknown;

/**
 * What fills the form from a hand-over, in the order that matters: each step relies on the fields and lists that
 * the ones before it have filled, and changing a field runs its own rules.
 */
const steps: readonly Step[] = [
  takeExchangeAndInstrument,
  takeContract,
  takeOrderType,
  warnOfScrip,
  askForMultipliers,
  takePrices,
  takeProduct,
  takeValidity,
  takeQuantities,
  askForCutOff,
  takePreferredProduct,
  fillFromPageSource,
  restrictAuction,
  watchPrices,
];

/** Throws when the client can't trade what was handed over; the form is of no use then. */
export function PopulateOE(form: OrderForm, populationString: string): void {
  const order = new HandedOrder(PopulateSelectedOE.FormOERequestJSON(populationString));
  // A quantity that can't be read as a number counts as 0 here.
  form.PrevSelQty = order.whole('OEQTY') || 0;
  form.PageSource = order.text('OEPAGESOURCE');
  // The side comes before the steps, because product and locks depend on it.
  takeSide(form, order.text('OEBUYSELL'));
  form.OnOperationChange();
  form.RecommendationId = order.text('OERECOID');
  // Only the text 'stop' ends the run; whatever else a step returns, a promise included, is passed
  // over without waiting. The return also skips the settings below.
  if (isManual(form)) openManualForm(form);
  else if (steps.some((step) => step(form, order) === 'stop')) return;

  // Has to wait until the steps are done: they choose their filler by the screen number, which is
  // overwritten here.
  if (isFrom(form, constants.C_V_BULKORDERENTRY_PAGE)) {
    form.ModifyFlag = true;
    form.RowSequence = order.text('OEORDERTIME');
    form.PageSource = 'MANUAL';
  }
  // An order from the order book keeps this choice closed even where the segment offers it.
  const canCancelOnLogout = form.dcEnableDisableFields.getItem('hasCOLEnabled') === true;
  form.hasCOLEnabled = canCancelOnLogout && !isFrom(form, constants.C_V_ORDERBOOK_PAGENO);
}

function takeExchangeAndInstrument(form: OrderForm, order: HandedOrder): void {
  form.SelExchange = order.text('OEEXCH');
  form.SelInstrument = order.text('OEINST');
  form.OnInstrumentChange();
}

/** These say that the scrip has no such term; its record keeps that, the form shows nothing. */
const none = ['', 'NA', 'XX'];

function takeContract(form: OrderForm, order: HandedOrder): void {
  const segment = order.whole('OEMKTSEGID');
  // A missing, unreadable or zero segment ends population, since the rules of later steps are
  // looked up by segment.
  if (!segment) throw new Error(`${form.SelExchange} has no ${form.SelInstrument}`);
  form.MarketSegmentId = segment;
  form.MapMarketSegmentId = order.whole('OEMAPMKTSEGID');
  const term = (field: OrderField) => (none.includes(order.text(field)) ? '' : order.text(field));
  // A locator that is missing or 0 becomes 100, which means two decimals. Scrip keeps the raw
  // terms, so an expiry of 'XX' is empty on the form but still 'XX' there.
  setContract(form, {
    SelSymbol: order.text('OESYMBOL'),
    SelSeries: term('OESERIES'),
    SelExpire: term('OEEXPDATE'),
    SelStrikePrice: term('OESTKPRICE'),
    SelOptionType: term('OEOPTIONTYPE'),
    SelToken: order.text('OETOKEN'),
    SelMarketLot: ungrouped(order.text('OEMKTLOT')),
    SelDecimalloc: order.whole('OEDECLOC') || 100,
    SelPriceTick: ungrouped(order.text('OEPRICETICK')),
    IsSpread: false,
    FIILimit: '',
    NRILimit: '',
    Scrip: {
      Series: order.text('OESERIES'),
      ExpiryDate: order.text('OEEXPDATE'),
      StrikePrice: order.text('OESTKPRICE'),
      OptionType: order.text('OEOPTIONTYPE'),
    },
  });
}

/** A blank form, on which the client picks the contract. */
export function openManualForm(form: OrderForm): void {
  form.PageSource = 'MANUAL';
  form.SelProduct = form.defaultProduct;
  pickContract(form);
}

function takeOrderType(form: OrderForm, order: HandedOrder): void {
  // An order without a type keeps the one that the form already has.
  form.SelOrderTypes = order.text('OEORDERTYPE') || form.SelOrderTypes;
  form.OnOrderTypesChange();
  form.OEJSONData = order.record;
  if (isFrom(form, constants.C_V_NETPOSITION_PAGENO, constants.C_V_STOCKVIEW_PAGENO)) {
    // The upper bound that faultOfSource holds the entered quantity to.
    form.sOriginalQty = order.text('OEQTY');
  }
}

function warnOfScrip(form: OrderForm): void {
  checkTradeToTrade(form);
  // Orders from the two books have been placed already, so their warnings are not asked for again.
  if (!isFrom(form, constants.C_V_ORDERBOOK_PAGENO, constants.C_V_GTDORDERBOOK_PAGENO)) askForWarnings(form);
}

function takePrices(form: OrderForm, order: HandedOrder): void {
  // Precision is known once the contract is set; before takeContract there would be nothing to
  // round to.
  form.SelPrice = fixedDecimals(order.decimal('OEPRICE'), form.Precision!);
  form.SelTriggerPrice = fixedDecimals(order.decimal('OETRIGPRICE'), form.Precision!);
}

function takeProduct(form: OrderForm, order: HandedOrder): void {
  const product = order.text('OEPRODUCTTYPE');
  // The hand-over can carry the word 'undefined' as text, which must not become a product.
  if (product !== '' && product !== 'undefined') form.SelProduct = product;
  form.OnProductTypeChange();
}

function takeValidity(form: OrderForm, order: HandedOrder): void {
  const validity = order.text('OEVALIDITY');
  form.SelValidity = validity || form.SelValidity;
  form.OnValidityChange();
  if (order.text('OEDAY') !== '') form.SelDay = order.quantity('OEDAY');
  // 0 is the order's last day: a change must not extend it unasked, also when that has passed.
  const days = Math.max(0, order.whole('OEDAY'));
  // Three days past gives -3, which becomes 0 and thus today. An unreadable day stays NaN through
  // Math.max and leaves no date, as does a validity without one.
  form.bookedTill = isTillDate(validity) && !Number.isNaN(days) ? inDays(days) : undefined;
  form.IsGTD = validity === Global.Constants.C_S_VALUE_EQUITY_GTD && isInCash(form);
}

function takeQuantities(form: OrderForm, order: HandedOrder): void {
  // With the setting off, quantities stay empty here; the fillers by screen may still set them
  // afterwards.
  if (Global.dConfigMaster.EMBR_QTY_AUTOFILL !== 'true') return;
  form.SelQty = order.quantity('OEQTY');
  form.SelDiscQty = disclosedOf(form, order);
}

function askForCutOff(form: OrderForm): void {
  // Not waited for: the client can type a price before the terms of the offer arrive.
  if (isIn(form, constants.C_V_OFS_IPO_BONDS)) void form.GetOTSCutOffParams();
}

function restrictAuction(form: OrderForm): void {
  // Runs after the filler of the screen, so that the auction's side and locks are the ones that
  // remain.
  if (!isAuction(form)) return;
  form.SetAuctionFields();
  fn_DisableFieldsForMW(form);
  takeAuctionSide(form);
}

function watchPrices(form: OrderForm): void {
  form.CreateAndSendMultiTouchLineRequest();
}
