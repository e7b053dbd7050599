/*
 * Turns the form into the flat list of named values that the exchanges' rules and the request
 * read. A table says for each name which field of the form holds it or which function works it
 * out. Before the table is walked, settledTerms derives the terms that depend on others, and these
 * take precedence over the fields. The form itself is not changed here.
 */
import { brokerNow } from '@/core/brokerClock';
import * as constants from '@/core/constants';
import { daysUntil } from '@/core/dates';
import { Global } from '@/core/Global';
import type { OrderDetails, OrderValue } from '@/trading/exchanges/ExchangeRules';
import { isBlank, priceText } from './entries';
import { decimalsOf, exchangeManager, isFrom, isInCash, isTillDate, type OrderForm } from './form';

type Source = keyof OrderForm | ((form: OrderForm) => OrderValue);

/**
 * SelMPPrice and SelMPTriggerPrice go out twice: through here as MPPrice and MPTriggerPrice, with
 * a blank turned into an empty text, and as SLOrderPrice and SLTriggerPrice just as they are held.
 */
const orEmpty =
  (field: 'SelTriggerPrice' | 'SelMPPrice' | 'SelMPTriggerPrice'): Source =>
  (form) =>
    isBlank(form[field]) ? '' : form[field];

/**
 * An order as the exchanges' rules and the request read it: where each value stands in the form. Values go as they
 * are held; who reads them tells an empty text from 0 and from nothing.
 */
const sources: Record<string, Source> = {
  SelOperation: 'SelOperation',
  SelExchange: 'SelExchange',
  SelInstrument: 'SelInstrument',
  MarketSegmentId: 'MarketSegmentId',
  MapMarketSegmentId: 'MapMarketSegmentId',
  SelSymbol: 'SelSymbol',
  SelSeries: 'SelSeries',
  SelExpire: 'SelExpire',
  SelStrikePrice: 'SelStrikePrice',
  SelOptionType: 'SelOptionType',
  SelOrderTypes: 'SelOrderTypes',
  SelProdPer: 'SelProdPer',
  SelQty: 'SelQty',
  SelPrice: 'SelPrice',
  SelDiscQty: 'SelDiscQty',
  SelTriggerPrice: orEmpty('SelTriggerPrice'),
  SelDay: 'SelDay',
  SelValidity: 'SelValidity',
  SelProduct: 'SelProduct',
  SelMarketLot: 'SelMarketLot',
  SelDecimalloc: 'SelDecimalloc',
  SelPriceTick: 'SelPriceTick',
  SelToken: 'SelToken',
  SelMPMFFlag: 'SelMPMFFlag',
  IsSpread: 'IsSpread',
  ModifyFlag: 'ModifyFlag',
  FIILimit: 'FIILimit',
  NRILimit: 'NRILimit',
  AMOID: 'AMOID',
  ExchangeOrderNo: 'ExchangeOrderNo',
  ClientOrderNumber: 'ClientOrderNumber',
  GatewayOrderNo: 'GatewayOrderNo',
  OrderTime: 'OrderTime',
  ParticipantID: 'ParticipantID',
  // Asked when the details are filled, since the form doesn't hold it.
  MarketStatus: ({ MarketSegmentId }) => exchangeManager().GetMktStatus(MarketSegmentId),
  SPOS: 'SPOS',
  POS: 'POSType',
  MPSuccessFailure: 'MPSuccessFailure',
  MPDPRFlag: 'MPDPRFlag',
  MPBasePrice: 'MPBasePrice',
  MPExpiryValue: 'MPExpiryValue',
  MPStrikePriceValue: 'MPStrikePriceValue',
  MPActualLowPr: 'MPActualLowPr',
  MPActualHighPr: 'MPActualHighPr',
  MPLTP: 'MPLTP',
  MPLowPr: 'MPLowPr',
  MPHighPr: 'MPHighPr',
  MPClosePrice: 'MPClosePrice',
  MPLimitPriceLowRange: 'MPLimitPriceLowRange',
  MPLimitPriceHighRange: 'MPLimitPriceHighRange',
  MPTriggerPriceLowRange: 'MPTriggerPriceLowRange',
  MPTriggerPriceHighRange: 'MPTriggerPriceHighRange',
  MPTradingAllowed: 'MPTradingAllowed',
  MPOrderType: 'SelMPOrderType',
  MPPrice: orEmpty('SelMPPrice'),
  MPTriggerPrice: orEmpty('SelMPTriggerPrice'),
  ProfitOrderPrice: 'SelProfitOrderPrice',
  SelCOL: 'SelCOL',
  TrailingSL: 'SelTrailingSL',
  SLJumpPrice: 'SelSLJumpPrice',
  LTPJumpPrice: 'SelLTPJumpPrice',
  SLOrderPrice: 'SelMPPrice',
  SLTriggerPrice: 'SelMPTriggerPrice',
  ProfitPriceLowRange: 'ProfitPriceLowRange',
  ProfitPriceHighRange: 'ProfitPriceHighRange',
  BracketOrderId: 'BracketOrderId',
  BOGatewayOrderNo: 'BOGatewayOrderNo',
  LegIndicator: 'LegIndicator',
  // Gives 0 unless a bracket order is being modified.
  BOModifyTerms: (form) => form.GetBOModifyTerms(),
  BuyPrice: 'BuyPrice',
  SellPrice: 'SellPrice',
  UnderlyingLTP: 'UnderlyingLTP',
  ChkCutOff: 'SelCutOff',
  IsCutOffAllowed: 'IsCutOffAllowed',
  hasCutOff: 'hasCutOff',
  CapPrice: 'CapPrice',
  FloorPrice: 'FloorPrice',
  SetPrice: 'SetPrice',
  IsSetPrice: 'IsSetPrice',
  SelMargin: 'SelMargin',
  RecoId: 'RecommendationId',
  IsGTD: 'IsGTD',
};

/** Puts the order as it stands on the form into `details`. */
export function fillDetails(details: OrderDetails, form: OrderForm): void {
  const settled = settledTerms(form);
  for (const [key, source] of Object.entries(sources)) {
    // The test is for the key, not for its value: with trailing off the settled jump prices are
    // undefined, and a fallback on empty values would send the old ones from the form. Functions
    // get the form itself and so don't see the settled terms.
    if (typeof source === 'function') details.Add(key, source(form));
    else details.Add(key, (source in settled ? settled[source as SettledTerm] : form[source]) as OrderValue);
  }
}

/**
 * SelDate has no entry in the table, so it doesn't reach the details.
 */
type SettledTerm =
  'ModifyFlag' | 'SelDay' | 'SelDate' | 'IsGTD' | 'SelProdPer' | 'SelSLJumpPrice' | 'SelLTPJumpPrice';

/** Terms that follow from others, as they are when the order is checked. */
export function settledTerms(form: OrderForm): Partial<Pick<OrderForm, SettledTerm>> {
  const equityTillDate = Global.Constants.C_S_VALUE_EQUITY_GTD;
  // An order that came from the order book counts as a modification even if its flag isn't set.
  const ModifyFlag = form.ModifyFlag || isFrom(form, constants.C_V_ORDERBOOK_PAGENO);
  const isNewInCash = !ModifyFlag && isInCash(form);
  // A new cash order follows the validity chosen now; any other order keeps the flag that the form
  // holds.
  const IsGTD = isNewInCash ? form.SelValidity === equityTillDate : form.IsGTD;
  // A key that is left out lets the form's own value through. So a validity till a date without a
  // date yet keeps SelDay as it is, and a blank SelProdPer stays blank. For other validities the
  // date is emptied, and SelDay becomes 0 when an order with IsGTD is modified, otherwise an empty
  // text.
  return {
    ModifyFlag,
    IsGTD,
    ...(isTillDate(form.SelValidity)
      ? form.SelDate && { SelDay: daysUntil(form.SelDate, brokerNow()) }
      : { SelDate: '' as const, SelDay: IsGTD && ModifyFlag ? 0 : '' }),
    ...(!isBlank(form.SelProdPer) && { SelProdPer: priceText(form.SelProdPer, decimalsOf(form)) }),
    ...(!form.SelTrailingSL && { SelSLJumpPrice: undefined, SelLTPJumpPrice: undefined }),
  };
}
