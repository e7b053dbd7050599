/*
 * Builds the body of an order with two or three legs as one text of tagged fields. The kind of
 * order comes first, then the terms shared by the whole order, then the fields of the legs, and
 * the template id last. Legs are put side by side: one field carries the values of all legs in leg
 * order, so legs of 50 and 75 share a quantity field of "50$75". The pair and three-leg layouts
 * pick from the same set of prepared fields but differ in order and in what they leave out.
 */
import * as constants from '@/core/constants';
import type { fn_LegInfo } from '@/core/fn_LegInfo';
import type { fn_MultiLegOrderRequest } from '@/core/fn_MultiLegOrderRequest';
import { Global } from '@/core/Global';
import type { Field } from '@/core/records';
import { WWTradingMethods } from '@/trading/WWTradingMethods';
import { fields, joined } from './messageForm';
import { hasCancelOnLogout, isSet, participant, requestType } from './orderRequest';

/** The fields of a spread, two-leg or three-leg order; those of the legs hold a value for each. */
export function multiLegOrderFields(order: fn_MultiLegOrderRequest): string {
  // Spreads and two-leg orders share a layout; an order with neither flag takes the three-leg one,
  // which reads Leg3.
  const isPair = isSet(order.IsSpread) || isSet(order.IsTwoLeg);
  return fields([
    ...kindOf(order),
    ...orderTerms(order),
    ...(isPair ? pairFields(order) : threeLegFields(order)),
    [constants.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
  ]);
}

function kindOf(order: fn_MultiLegOrderRequest): Field[] {
  const kind = (value: string): Field => [constants.C_S_TAG_ISSPREADSCRIP, value];
  // Tested first, so an order flagged both as a spread and as two-leg goes out as a spread alone.
  if (isSet(order.IsSpread)) return [kind(constants.C_V_SPREAD)];
  return [
    ...(isSet(order.IsTwoLeg) ? [kind(constants.C_V_2L)] : []),
    ...(isSet(order.IsThreeLeg) ? [kind(constants.C_V_3L)] : []),
  ];
}

/**
 * True when neither the modify nor the cancel flag is set. New orders have no order time or
 * gateway number yet, which the fields below depend on.
 */
const isNew = (order: fn_MultiLegOrderRequest): boolean =>
  requestType(order) === constants.C_V_ORDER_REQUEST_ENTRY;

function orderTerms(order: fn_MultiLegOrderRequest): Field[] {
  return [
    [constants.C_V_TAG_MKTSEGID, order.MarketSegmentId],
    [constants.C_V_TAG_SESSIONID, Global.User.QCToken],
    [constants.C_V_TAG_VALIDITY, order.Validity],
    [constants.C_V_TAG_CLIENTID, Global.User.UserId],
    [constants.C_V_TAG_ORDREQUEST_TYPE, requestType(order)],
    [constants.C_V_TAG_ORDERTIME, isNew(order) ? '0' : order.OrderTime],
    ...participant(order),
    [constants.C_V_TAG_MKT_PROT, WWTradingMethods.CalculateFinalProtPerc(order.SelProtPer)],
    ...(hasCancelOnLogout(order.MarketSegmentId) ? ([[constants.C_V_TAG_COL, order.COL]] as const) : []),
  ];
}

/** Fields whose values are the same for any number of legs. */
function legFields(legs: fn_LegInfo[]) {
  // Values keep the order of the legs, and an empty one still holds its place, so the position
  // tells which leg a value belongs to. A value that holds the separator makes joined() throw. All
  // fields below are built even when a layout leaves some out, so every leg must have texts for
  // symbol, series, expiry and option type.
  const each = (value: (leg: fn_LegInfo) => unknown) => joined(legs.map(value));
  return {
    token: [constants.C_V_TAG_SCRIPTOKEN, each((leg) => leg.TokenNo)],
    orderType: [constants.C_V_TAG_ORDERTYPE, each((leg) => leg.OrderType)],
    side: [constants.C_V_TAG_BUYORSELL, each((leg) => WWTradingMethods.SetBuySell(leg.OrderSide))],
    price: [constants.C_V_TAG_ORDPRICE, each((leg) => scaled(leg, leg.Price))],
    quantity: [constants.C_V_TAG_ORIGQTY, each((leg) => leg.Qty)],
    // Legs are carried forward whatever product the record names.
    product: [
      constants.C_V_TAG_PRODUCTTYPE,
      each(() => constants.C_S_PRODUCTTYPE_DELIVERY_CARRYFORWARD_VALUE),
    ],
    instrument: [constants.C_V_TAG_INSTRUMENTID, each((leg) => leg.Instrument)],
    symbol: [constants.C_V_TAG_SYMBOL, each((leg) => leg.Symbol.toUpperCase())],
    series: [constants.C_V_TAG_SERIES, each((leg) => leg.Series.toUpperCase())],
    expiry: [constants.C_V_TAG_EXPIRYDATE, each((leg) => leg.ExpDate.toUpperCase())],
    optionType: [constants.C_V_TAG_OPTIONTYPE, each((leg) => leg.OptionType.toUpperCase())],
    strike: [constants.C_V_TAG_STRIKEPRICE, each((leg) => scaled(leg, leg.StrikePrice))],
    noStrike: [constants.C_V_TAG_STRIKEPRICE, each(() => '0')],
    lot: [constants.C_V_TAG_MARKETLOT, each((leg) => leg.MarketLot)],
    tick: [constants.C_V_TAG_PRICETICK, each((leg) => leg.PriceTick)],
  } satisfies Record<string, Field>;
}

/**
 * Each leg is scaled by its own locator, so legs with different locators can stand in one order.
 */
const scaled = (leg: fn_LegInfo, price: number | string) =>
  WWTradingMethods.CalculateFinalPrice(price, leg.Decimalloc);

/**
 * Only an empty text means no strike; a strike of 0 or "0" counts as one.
 */
const hasStrike = (leg: fn_LegInfo): boolean => leg.StrikePrice !== '';

/** A spread has one price, the difference of its legs', and one quantity. */
function pairFields(order: fn_MultiLegOrderRequest): Field[] {
  // Strikes go out only when both legs have one; if either lacks it, both are sent as "0". A
  // spread takes price and quantity from the first leg: a quantity of 50 becomes "50$50", whatever
  // the second leg says. The client order number is repeated for each leg.
  const legs = [order.Leg1, order.Leg2];
  const isSpread = isSet(order.IsSpread);
  const leg = legFields(legs);
  const { Leg1, ClientOrderNumber } = order;
  return [
    leg.token,
    leg.orderType,
    leg.side,
    isSpread ? [constants.C_V_TAG_ORDPRICE, scaled(Leg1, Leg1.Price)] : leg.price,
    isSpread ? [constants.C_V_TAG_ORIGQTY, joined([Leg1.Qty, Leg1.Qty])] : leg.quantity,
    leg.product,
    leg.instrument,
    leg.symbol,
    leg.series,
    leg.expiry,
    leg.optionType,
    legs.every(hasStrike) ? leg.strike : leg.noStrike,
    leg.lot,
    leg.tick,
    [constants.C_V_TAG_GATEWAYORDERNO, isNew(order) ? '0' : order.GatewayOrderNo],
    [constants.C_V_TAG_CLIENTORDERNO, joined([ClientOrderNumber, ClientOrderNumber])],
    ...(isSpread
      ? ([
          [constants.C_V_TAG_FIRST_LEGPRICE, '0'],
          [constants.C_V_TAG_SECOND_LEGPRICE, '0'],
        ] as const)
      : []),
  ];
}

function threeLegFields(order: fn_MultiLegOrderRequest): Field[] {
  // Here one leg with a strike is enough to send the strikes and option types of all three;
  // without any, the strikes are zeros and the option type field is left out. A new order carries
  // no gateway number field at all, where a pair sends "0".
  const legs = [order.Leg1, order.Leg2, order.Leg3];
  const leg = legFields(legs);
  return [
    leg.token,
    leg.orderType,
    leg.side,
    leg.quantity,
    leg.price,
    leg.product,
    leg.instrument,
    leg.symbol,
    leg.series,
    leg.expiry,
    ...(legs.some(hasStrike) ? [leg.strike, leg.optionType] : [leg.noStrike]),
    leg.lot,
    leg.tick,
    ...(isNew(order) ? [] : ([[constants.C_V_TAG_GATEWAYORDERNO, order.GatewayOrderNo]] as const)),
    [constants.C_V_TAG_CLIENTORDERNO, joined(legs.map(() => order.ClientOrderNumber))],
  ];
}
