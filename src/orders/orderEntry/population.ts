import * as tags from '@/core/constants';
import { Global } from '@/core/Global';
import { fixedDecimals } from '@/core/numbers';
import { PopulateSelectedOE } from './PopulateSelectedOE';
import { isFrom, isIn, isInCash, isManual, type OrderForm } from './form';
import { HandedOrder } from './HandedOrder';
import { fn_DisableFieldsForMW, isAuction, takeAuctionSide, takeSide } from './locks';
import { fillFromPageSource } from './pageSources';
import { takePreferredProduct } from './preferredProduct';
import { openManualForm } from './reset';
import { describeScrip } from './scrip';
import { askForWarnings, checkTradeToTrade } from './warnings';

type Step = (form: OrderForm, order: HandedOrder) => void | 'stop';

/**
 * What fills the form from a hand-over, in the order that matters: each step relies on the fields and lists that
 * the ones before it have filled, and changing a field runs its own rules.
 */
const steps: readonly Step[] = [
  takeExchangeAndInstrument,
  takeContract,
  takeOrderType,
  takeScrip,
  warnOfScrip,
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
  form.PrevSelQty = order.whole('OEQTY') || 0;
  form.PageSource = order.text('OEPAGESOURCE');
  takeSide(form, order.text('OEBUYSELL'));
  form.OnOperationChange();
  form.RecommendationId = order.text('OERECOID');
  if (isManual(form)) openManualForm(form);
  else if (steps.some((step) => step(form, order) === 'stop')) return;

  if (isFrom(form, tags.C_V_BULKORDERENTRY_PAGE)) {
    form.ModifyFlag = true;
    form.RowSequence = order.text('OEORDERTIME');
    form.PageSource = 'MANUAL';
  }
  const canCancelOnLogout = form.dcEnableDisableFields.getItem('hasCOLEnabled') === true;
  form.hasCOLEnabled = canCancelOnLogout && !isFrom(form, tags.C_V_ORDERBOOK_PAGENO);
}

function takeExchangeAndInstrument(form: OrderForm, order: HandedOrder): void {
  form.SelExchange = order.text('OEEXCH');
  form.OnExchangeChange();
  form.SelInstrument = order.text('OEINST');
  form.OnInstrumentChange();
  form.SelSymbol = order.text('OESYMBOL');
}

/** These say that the scrip has no such term; its record keeps that, the form shows nothing. */
const none = ['', 'NA', 'XX'];

const contractTerms = [
  ['OESERIES', 'SelSeries', 'ArrSeries', 'Series'],
  ['OEEXPDATE', 'SelExpire', 'ArrExpire', 'ExpiryDate'],
  ['OESTKPRICE', 'SelStrikePrice', 'ArrStrikePrice', 'StrikePrice'],
  ['OEOPTIONTYPE', 'SelOptionType', 'ArrOptionType', 'OptionType'],
] as const;

function takeContract(form: OrderForm, order: HandedOrder): void {
  for (const [field, chosen, list, term] of contractTerms) {
    const value = order.text(field);
    form.Scrip[term] = value;
    if (none.includes(value)) continue;
    form[list] = [value];
    form[chosen] = value;
  }
}

function takeOrderType(form: OrderForm, order: HandedOrder): void {
  form.SelOrderTypes = order.text('OEORDERTYPE') || form.SelOrderTypes;
  form.OnOrderTypesChange();
  form.OEJSONData = order.record;
  if (isFrom(form, tags.C_V_NETPOSITION_PAGENO, tags.C_V_STOCKVIEW_PAGENO)) {
    form.sOriginalQty = order.text('OEQTY');
  }
}

function takeScrip(form: OrderForm, order: HandedOrder): void {
  const segment = order.whole('OEMKTSEGID');
  if (!segment) throw new Error(`${form.SelExchange} has no ${form.SelInstrument}`);
  form.MarketSegmentId = segment;
  form.MapMarketSegmentId = order.whole('OEMAPMKTSEGID');
  form.SelToken = order.text('OETOKEN');
  form.SelDecimalloc = order.whole('OEDECLOC') || 100;
  form.SelMarketLot = order.text('OEMKTLOT');
  form.SelPriceTick = order.text('OEPRICETICK');
  describeScrip(form);
}

function warnOfScrip(form: OrderForm): void {
  checkTradeToTrade(form);
  if (!isFrom(form, tags.C_V_ORDERBOOK_PAGENO, tags.C_V_GTDORDERBOOK_PAGENO)) askForWarnings(form);
}

function takePrices(form: OrderForm, order: HandedOrder): void {
  form.SelPrice = fixedDecimals(order.decimal('OEPRICE'), form.Precision!);
  form.SelTriggerPrice = fixedDecimals(order.decimal('OETRIGPRICE'), form.Precision!);
}

function takeProduct(form: OrderForm, order: HandedOrder): void {
  const product = order.text('OEPRODUCTTYPE');
  if (product !== '' && product !== 'undefined') form.SelProduct = product;
  form.OnProductTypeChange();
}

function takeValidity(form: OrderForm, order: HandedOrder): void {
  const validity = order.text('OEVALIDITY');
  form.SelValidity = validity || form.SelValidity;
  form.OnValidityChange();
  if (order.text('OEDAY') !== '') form.SelDay = order.quantity('OEDAY');
  form.IsGTD = validity === Global.Constants.C_S_VALUE_EQUITY_GTD && isInCash(form);
}

function takeQuantities(form: OrderForm, order: HandedOrder): void {
  if (Global.dConfigMaster.EMBR_QTY_AUTOFILL !== 'true') return;
  form.SelQty = order.quantity('OEQTY');
  form.SelDiscQty = order.quantity('OEDISCQTY');
}

function askForCutOff(form: OrderForm): void {
  if (isIn(form, tags.C_V_OFS_IPO_BONDS)) form.GetOTSCutOffParams();
}

function restrictAuction(form: OrderForm): void {
  if (!isAuction(form)) return;
  form.SetAuctionFields();
  fn_DisableFieldsForMW(form);
  takeAuctionSide(form);
}

function watchPrices(form: OrderForm): void {
  form.CreateAndSendMultiTouchLineRequest();
}
