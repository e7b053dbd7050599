import { C_V_ORDERBOOK_PAGENO, C_V_ORDERENTRY_PAGE, C_V_STOCKVIEW_PAGENO } from '@/core/constants';
import { exchangeManager, isFrom, type OrderForm } from './form';
import { releasePrices } from './livePrices';

const resetFields = [
  'SelQty',
  'SelPrice',
  'IsAtMarket',
  'SelDiscQty',
  'SelTriggerPrice',
  'SelDay',
  'SelDate',
  'ArrSeries',
  'ArrStrikePrice',
  'ArrOptionType',
  'ArrExpire',
  'SelSeries',
  'SelStrikePrice',
  'SelOptionType',
  'SelExpire',

  'SelPriceTick',
  'SelToken',
  'SelMPMFFlag',
  'IsSpread',
  'ModifyFlag',
  'FIILimit',
  'NRILimit',
  'AMOID',
  'ExchangeOrderNo',
  'ClientOrderNumber',
  'GatewayOrderNo',
  'OrderTime',
  'ParticipantID',
  'SPOS',
  'POSType',
  'SelDecimalloc',

  'SelMPPrice',
  'SelMPTriggerPrice',
  'SelProfitOrderPrice',
  'SelTrailingSL',
  'SelSLJumpPrice',
  'SelLTPJumpPrice',
  'TrailingSLAllowed',
  'MPCount',
  'MPHighPr',
  'MPLowPr',
  'MPDecLoc',
  'MPDecPrecision',
  'MPLimitTrigPerc',
  'MPTrigLimitPerc',
  'MPLimitTrigPercMin',
  'MPDPRFlag',
  'MPDPRRangePerc',
  'MPLTP',
  'MPClosePrice',
  'MPPriceTick',
  'MPBasePrice',
  'MPExpiryValue',
  'MPStrikePriceValue',
  'MPTradingAllowed',
  'MPProdTypeIndicator',
  'ProfitPricePerc',
  'MPSetPrice',
  'MPVirtualHighPr',
  'MPVirtualLowPr',
  'MPActualHighPr',
  'MPActualLowPr',
  'MPTriggerPriceLowRange',
  'MPTriggerPriceHighRange',
  'MPLimitPriceLowRange',
  'MPLimitPriceHighRange',
  'ProfitPriceLowRange',
  'ProfitPriceHighRange',
  'TPRVal',
  'LPRVal',
  'PPRVal',
  'MPSuccessFailure',
  'BOSuccessFailure',
  'MPIsLimitPrEnteredFirst',
  'IsComputeMPRange',
  'IsComputeMPOptionParams',
  'MPArrStrikePrice',
  'UnderlyingMktSegId',
  'UnderlyingToken',
  'UnderlyingLTP',
  'MPDisclaimer',
  'ProtPercDisclaimer',

  'isMPVisible',
  'showMPDisclaimer',
  'showProtPercDisclaimer',
  'sOriginalQty',
  'TempPrice',
  'TempQty',
  'LTPVal',
  'SelCOL',
  'OEJSONData',
  'IsPopulatePrice',
  'BuyPrice',
  'SellPrice',
  'hasCutOff',
  'SelCutOff',
] as const satisfies readonly (keyof OrderForm)[];

type InitialValues = Pick<OrderForm, (typeof resetFields)[number]>;

/** What a change of contract puts the form back to. */
export const initialValues = (form: OrderForm): InitialValues =>
  Object.fromEntries(resetFields.map((field) => [field, form[field]])) as InitialValues;

/** Clears what belongs to one contract, before another is chosen. A booked order and a holding keep theirs. */
export function fn_ResetFields(form: OrderForm): void {
  if (isFrom(form, C_V_ORDERBOOK_PAGENO, C_V_STOCKVIEW_PAGENO)) return;
  form.replies.forget();
  releasePrices(form);
  for (const [field, value] of Object.entries(form.fresh)) {
    Object.assign(form, { [field]: Array.isArray(value) ? [] : value });
  }
  form.SelProdPer = '';
  if (form.ArrProductTypes.length > 0) form.SelProduct = '';
  form.BuyPriceDisplay = form.SellPriceDisplay = '0.00';
}

/** A blank form, on which the client picks the contract. */
export function openManualForm(form: OrderForm): void {
  form.PageSource = 'MANUAL';
  form.ArrExchange = exchangeManager().PopulateExchanges(C_V_ORDERENTRY_PAGE);
  form.SelExchange = form.ArrExchange[0] ?? '';
  form.SelProduct = form.defaultProduct;
  form.OnExchangeChange();
}
