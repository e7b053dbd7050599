/*
 * Turns the fields of one order, from a form or a book, into the request that is sent. Plain
 * fields are copied first, then codes are worked out from them, and then margin plus, bracket and
 * offer-for-sale orders get their own additions. A price of 0 is replaced last, because the
 * derived price depends on the order type, the product and the bracket's target. The same
 * half-filled request is passed from step to step, so the order of the steps matters.
 */
import * as products from '@/core/constants/products';
import * as segments from '@/core/constants/segments';
import {
  C_S_FULL_MARGIN,
  C_S_ORDER_BUY_TEXT,
  C_S_ORDER_SELL_TEXT,
  C_S_OTSTXT_EXCHANGE_TEXT,
  C_S_VALUE_GTD,
  C_V_ORDER_EQUITY_GTD,
  C_V_ORDER_REGULARLOT_MARKET,
  C_V_ORDER_VALID_TILL_DAY,
} from '@/core/constants';
import { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import type { OrderDetails, OrderValue } from '../exchanges/ExchangeRules';
import { isInstitutional } from './fieldRules';
import {
  bracketEntryPrice,
  bracketStopLossPrice,
  firstLegPrice,
  marketOrderPrice,
  type PriceRule,
  type Quote,
} from './marketPrices';
import {
  cancelOnLogoutCode,
  clientOrderNumber,
  disclosedQuantity,
  orderTypeCode,
  participantField,
  productCode,
  GetValidityValue,
} from './orderCodes';
import { copyGiven, decimal, isEmpty, isSet, isZeroOrEmpty } from './orderValues';

/** Fields that take what the order form holds, by the form's key. */
const copiedFields = {
  OrderSide: 'SelOperation',
  Exchange: 'SelExchange',
  Instrument: 'SelInstrument',
  Symbol: 'SelSymbol',
  Series: 'SelSeries',
  ExpDate: 'SelExpire',
  StrikePrice: 'SelStrikePrice',
  OptionType: 'SelOptionType',
  Qty: 'SelQty',
  Price: 'SelPrice',
  TriggerPrice: 'SelTriggerPrice',
  Days: 'SelDay',
  ProtPerc: 'SelProdPer',
  DecimalLocator: 'SelDecimalloc',
  MapMktSegID: 'MapMarketSegmentId',
  MarketSegID: 'MarketSegmentId',
  MarketLot: 'SelMarketLot',
  PriceTick: 'SelPriceTick',
  TokenNo: 'SelToken',
  AMOID: 'AMOID',
  ExchangeOrderNo: 'ExchangeOrderNo',
  GatewayOrderNo: 'GatewayOrderNo',
  OrderTime: 'OrderTime',
  PageSource: 'PageSource',
  ModifyFlag: 'ModifyFlag',
  CancelFlag: 'CancelFlag',
  SPOSType: 'SPOS',
  FIILimit: 'FIILimit',
  NRILimit: 'NRILimit',
  RecoId: 'RecoId',
  IsGTD: 'IsGTD',
} satisfies Partial<Record<keyof fn_OrderEntryRequest, string>>;

/**
 * Copied only for bracket orders; other products keep the defaults of the request in these fields.
 */
const bracketFields = {
  SLOrderPrice: 'SLOrderPrice',
  SLTriggerPrice: 'SLTriggerPrice',
  ProfitOrderPrice: 'ProfitOrderPrice',
  TrailingSL: 'TrailingSL',
  SLJumpPrice: 'SLJumpPrice',
  LTPJumpPrice: 'LTPJumpPrice',
  BracketOrderId: 'BracketOrderId',
  LegIndicator: 'LegIndicator',
  BOGatewayOrderNo: 'BOGatewayOrderNo',
  BOModifyTerms: 'BOModifyTerms',
} satisfies Partial<Record<keyof fn_OrderEntryRequest, string>>;

/** Turns what the order form or a book holds of an order into the request that the channel sends. */
export function fillSingleOrder(details: OrderDetails, marketStatus: string): fn_OrderEntryRequest {
  const order = new fn_OrderEntryRequest();
  const given = (key: string) => details.getItem(key);
  // This comes first because the steps below read the price, quantity, segment and flags from the
  // request and not from the form.
  copyGiven(order, details, copiedFields);
  // The form may hold this flag as the text "0", which would count as true if it were simply
  // copied.
  order.IsSpread = isSet(given('IsSpread'));
  const [orderType, validity] = [given('SelOrderTypes'), given('SelValidity')];
  if (orderType !== undefined) order.OrderType = orderTypeOf(details, orderType, order.Price);
  if (validity !== undefined) order.Validity = validityOf(validity, order.MarketSegID);
  order.ProductType = productCode(given('SelProduct'), marketStatus, order.MarketSegID);
  const disclosed = given('SelDiscQty');
  if (disclosed !== undefined) {
    order.DiscQty = disclosedQuantity(order.Qty, disclosed, validity, order.MarketSegID, order.Instrument);
  }
  const participant = participantField(order.ModifyFlag, order.MarketSegID, given('ParticipantID'));
  // The participant arrives as tag and id in one text: "404|CLI" gives tag 404 and id CLI. The
  // defaults cover a part that is not there.
  [order.ParticipantIDTag = '', order.ParticipantID = ''] = participant.split('|');
  // A fresh order takes the next number from the user's counter, so filling the same order twice
  // uses up two numbers.
  order.ClientOrderNumber = clientOrderNumber(order.GatewayOrderNo, given('ClientOrderNumber'));
  // With any other validity the request keeps its default, even if the client ticked the box.
  if (order.Validity === C_V_ORDER_VALID_TILL_DAY) order.COL = cancelOnLogoutCode(given('SelCOL'));

  if (order.ProductType === products.C_S_PRODUCTTYPE_MP_VALUE) fillMarginPlus(order, details);
  if (order.ProductType === products.C_S_PRODUCTTYPE_BRACKET_VALUE) fillBracket(order, details);
  if (order.Exchange === C_S_OTSTXT_EXCHANGE_TEXT) fillOfferForSale(order, details);
  if (order.IsSpread) copyGiven(order, details, { LegIndicator: 'LegIndicator' });
  else if (isAtMarket(order)) order.Price = marketPrice(order, details) || 0;
  return order;
}

/**
 * Type and price are parameters because margin plus and bracket orders ask again for their
 * stop-loss leg, with MPOrderType and MPPrice.
 */
function orderTypeOf(details: OrderDetails, orderType: OrderValue, price: OrderValue): number {
  return orderTypeCode(
    orderType,
    price,
    details.getItem('SelInstrument'),
    details.getItem('SelProduct'),
    details.getItem('SelMPMFFlag'),
    details.getItem('IsSpread'),
  );
}

const cashSegmentsWithGTD: number[] = [segments.C_V_NSE_CASH, segments.C_V_BSE_CASH];

function validityOf(validity: OrderValue, segmentId: OrderValue): number {
  // The segment may be a number or a text, hence the conversion. Good till date becomes 11 in
  // these two cash segments and 2 elsewhere.
  const inCash = cashSegmentsWithGTD.includes(Number(segmentId));
  return inCash && validity === C_S_VALUE_GTD ? C_V_ORDER_EQUITY_GTD : GetValidityValue(validity);
}

/** The request describes the stop-loss leg; the entry goes at market with a reference price. */
function fillMarginPlus(order: fn_OrderEntryRequest, details: OrderDetails): void {
  const given = (key: string) => details.getItem(key);
  const orMinusOne = (key: string) => (isEmpty(given(key)) ? '-1' : String(given(key)));
  order.OrderType = orderTypeOf(details, given('MPOrderType'), given('MPPrice'));
  // An empty MPPrice is skipped, so the price copied earlier from the form remains.
  copyGiven(order, details, { Price: 'MPPrice', TriggerPrice: 'MPTriggerPrice' }, isEmpty);
  order.MPBasePrice = Number(given('MPDPRFlag')) === 2 ? asText(given('MPBasePrice')) : 0;
  order.MPExpiryValue = orMinusOne('MPExpiryValue');
  order.MPStrikePriceValue = orMinusOne('MPStrikePriceValue');
  // The flag has to be set before the price is replaced below; afterwards the price would no
  // longer be 0 and the flag would come out as "0".
  order.MPMFFlag = isZeroOrEmpty(order.Price) ? '1' : '0';
  if (isZeroOrEmpty(order.Price)) {
    const isBuy = order.OrderSide === C_S_ORDER_BUY_TEXT;
    // A fresh buy takes the low end and a modified buy the high end; for a sell it is the other
    // way round. With a band of 90 to 110, a fresh buy gets 90 and the same order modified gets
    // 110.
    const takesLow = isBuy !== isSet(order.ModifyFlag);
    order.Price = asText(given(takesLow ? 'MPActualLowPr' : 'MPActualHighPr'));
  }
  order.MPFirstLegPrice = firstLegPrice(order.OrderSide, order.Exchange, quoteOf(details));
}

function fillBracket(order: fn_OrderEntryRequest, details: OrderDetails): void {
  const given = (key: string) => details.getItem(key);
  const rule = bracketRule(order);
  order.SLOrderType = orderTypeOf(details, given('MPOrderType'), given('MPPrice'));
  copyGiven(order, details, bracketFields);
  // A stop-loss price that was given is kept. Otherwise it is derived from the trigger price and
  // held within the range: a trigger of 95 with 1% protection gives 94.05.
  if (isZeroOrEmpty(order.SLOrderPrice)) {
    const [low, high] = [given('MPLimitPriceLowRange'), given('MPLimitPriceHighRange')];
    order.SLOrderPrice = bracketStopLossPrice(order.OrderSide, order.SLTriggerPrice, low, high, rule) || 0;
  }
  if (!order.CancelFlag) return;
  // Cancelling closes the position, so the price is that of the opposite side: with a bid and last
  // price of 100 and 1% protection, a bought position is sold at 99.
  const exitSide = order.OrderSide === C_S_ORDER_BUY_TEXT ? C_S_ORDER_SELL_TEXT : C_S_ORDER_BUY_TEXT;
  const atMarket = C_V_ORDER_REGULARLOT_MARKET;
  order.MPBasePrice = marketOrderPrice(exitSide, atMarket, order.TriggerPrice, rule, quoteOf(details)) || '0';
}

function fillOfferForSale(order: fn_OrderEntryRequest, details: OrderDetails): void {
  const atCutOff = ['ChkCutOff', 'IsCutOffAllowed', 'hasCutOff', 'IsSetPrice'];
  // All four flags must be set; if one is missing, the price from the form stands.
  if (atCutOff.every((key) => isSet(details.getItem(key))))
    order.Price = decimal(details.getItem('SetPrice'));
  if (!isInstitutional()) return;
  // Anything but the full-margin value, a missing one included, is sent as "1".
  order.SelMargin = details.getItem('SelMargin') === C_S_FULL_MARGIN ? '0' : '1';
}

/** An empty price stays empty: only a price of 0 asks for the market's. */
function isAtMarket(order: fn_OrderEntryRequest): boolean {
  return decimal(order.Price) === 0 && order.Exchange !== C_S_OTSTXT_EXCHANGE_TEXT;
}

function marketPrice(order: fn_OrderEntryRequest, details: OrderDetails): number {
  const quote = quoteOf(details);
  // A bracket entry must also stay below its target on a buy: with a target of 103 and a tick of
  // 0.05, it is at most 102.95.
  if (order.ProductType === products.C_S_PRODUCTTYPE_BRACKET_VALUE) {
    return bracketEntryPrice(order.OrderSide, order.ProfitOrderPrice, bracketRule(order), quote);
  }
  const rule = ruleOf(order, order.ProtPerc);
  return marketOrderPrice(order.OrderSide, order.OrderType, order.TriggerPrice, rule, quote);
}

function quoteOf(details: OrderDetails): Quote {
  return {
    bid: details.getItem('BuyPrice'),
    ask: details.getItem('SellPrice'),
    lastPrice: details.getItem('MPLTP'),
    close: details.getItem('MPClosePrice'),
    lowest: details.getItem('MPLowPr'),
    highest: details.getItem('MPHighPr'),
  };
}

const ruleOf = (order: fn_OrderEntryRequest, protection: OrderValue): PriceRule => ({
  protection,
  priceTick: order.PriceTick,
  decimalLocator: order.DecimalLocator,
});

/** A bracket order without a protection percentage takes the one that the client's preferences give. */
function bracketRule(order: fn_OrderEntryRequest): PriceRule {
  const preferred = Global.User.OrderPrefDic?.getItem(order.MarketSegID)?.nDefaultProtPerc;
  // Only a missing or empty percentage is replaced; a 0 counts as given. The request's own
  // ProtPerc is not changed. Without preferences the protection stays undefined.
  return ruleOf(order, isEmpty(order.ProtPerc) ? preferred : order.ProtPerc);
}

/**
 * A price of 0 passes through unchanged; only flags and missing values become an empty text.
 */
const asText = (value: OrderValue): string | number => (typeof value === 'boolean' ? '' : (value ?? ''));
