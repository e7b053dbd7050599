import { C_V_ORDERBOOK_PAGENO, C_V_STOCKVIEW_PAGENO } from '@/core/constants';
import { isFrom, type OrderForm } from './form';
import { releasePrices } from './livePrices';
import { noContract } from './OrderContract';

/** What follows from the contract and its market. */
const ofMarket = [
  'SelPrice',
  'ownTerms',
  'SelTriggerPrice',
  'SPOS',
  'POSType',
  'SelMPPrice',
  'SelMPTriggerPrice',
  'SelProfitOrderPrice',
  'SelSLJumpPrice',
  'SelLTPJumpPrice',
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
  'LTPVal',
  'BuyPrice',
  'SellPrice',
  'BuyPriceDisplay',
  'SellPriceDisplay',
  'NetChangeInRs',
  'PercNetChange',
  'LTPTrend',
  'IsPopulatePrice',
  'hasCutOff',
  'Precision',
] as const satisfies readonly (keyof OrderForm)[];

/** What belongs to one order. */
const ofOrder = [
  'SelQty',
  'offeredQuantity',
  'IsAtMarket',
  'SelDiscQty',
  'SelDay',
  'SelDate',
  'SelMPMFFlag',
  'ModifyFlag',
  'AMOID',
  'ExchangeOrderNo',
  'ClientOrderNumber',
  'GatewayOrderNo',
  'OrderTime',
  'ParticipantID',
  'SelTrailingSL',
  'TrailingSLAllowed',
  'MPDisclaimer',
  'ProtPercDisclaimer',
  'isMPVisible',
  'showMPDisclaimer',
  'showProtPercDisclaimer',
  'sOriginalQty',
  'TempPrice',
  'TempQty',
  'SelCOL',
  'OEJSONData',
  'SelCutOff',
] as const satisfies readonly (keyof OrderForm)[];

type ResetField = (typeof ofMarket)[number] | (typeof ofOrder)[number];

/** What a change of contract puts the form back to. */
export const initialValues = (form: OrderForm): Pick<OrderForm, ResetField> =>
  Object.fromEntries([...ofMarket, ...ofOrder].map((field) => [field, form[field]])) as Pick<
    OrderForm,
    ResetField
  >;

function reset(form: OrderForm, fields: readonly ResetField[]): void {
  for (const field of fields) {
    const value = form.fresh[field];
    Object.assign(form, { [field]: Array.isArray(value) ? [] : value });
  }
}

/** Leaves the form without a contract. Nothing that was asked or heard about the former one counts any more. */
export function forgetMarket(form: OrderForm): void {
  form.questions.drop();
  releasePrices(form);
  form.contract = noContract(form.SelDecimalloc);
  reset(form, ofMarket);
}

/** Clears what belongs to one order, before another contract is chosen. A booked order and a holding keep theirs. */
export function fn_ResetFields(form: OrderForm): void {
  if (isFrom(form, C_V_ORDERBOOK_PAGENO, C_V_STOCKVIEW_PAGENO)) return;
  forgetMarket(form);
  reset(form, ofOrder);
  form.SelProdPer = '';
  if (form.ArrProductTypes.length > 0) form.SelProduct = '';
}
