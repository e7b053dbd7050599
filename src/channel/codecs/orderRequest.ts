/*
 * Builds the message code and the body of a single order, whether it is new, changed or cancelled.
 * The kind of order decides the code and the leg field; then come terms, scrip, identity and
 * special terms, flattened in that order and closed by the template id. Whether the request is an
 * entry or a change is worked out from the order's flags wherever it matters and decides which
 * numbers and times are sent. Several of the small tests are exported because multi-leg orders and
 * other callers need the same answers.
 */
import * as constants from '@/core/constants';
import type { fn_OrderEntryRequest } from '@/core/fn_OrderEntryRequest';
import { Global } from '@/core/Global';
import type { Field } from '@/core/records';
import { WWTradingMethods } from '@/trading/WWTradingMethods';
import { fields } from './messageForm';

/** The message code and the fields of a single order, its modification or its cancellation. */
export function orderMessage(order: fn_OrderEntryRequest): { code: string; body: string } {
  const { code, leg } = messageKind(order);
  // The order of this list is the order of the fields in the message. Each part returns a list,
  // even when it has nothing to add, so they can be flattened together.
  const parts = [leg, orderTerms(order), scripFields(order), identity(order), specialTerms(order)];
  return {
    code,
    body: fields([...parts.flat(), [constants.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId]]),
  };
}

/**
 * The modify flag wins when both are set; with neither, the order counts as new.
 */
export const requestType = (order: Pick<fn_OrderEntryRequest, 'ModifyFlag' | 'CancelFlag'>): string =>
  order.ModifyFlag
    ? constants.C_V_ORDER_REQUEST_MODIFY
    : order.CancelFlag
      ? constants.C_V_ORDER_REQUEST_CANCEL
      : constants.C_V_ORDER_REQUEST_ENTRY;

/** Screens put the scrip's spread field into the flag as it came: "0", "1" or a number. */
export const isSet = (flag: unknown): boolean => flag === true || Number(flag) === 1;

/** Segments whose day orders can be cancelled at logout. */
export const hasCancelOnLogout = (segmentId: number | string): boolean =>
  [constants.C_V_NSE_DERIVATIVES, constants.C_V_NSX_DERIVATIVES, constants.C_V_BSECDX_DERIVATIVES].some(
    (id) => id === Number(segmentId),
  );

const isBracket = (order: fn_OrderEntryRequest): boolean =>
  order.ProductType === constants.C_S_PRODUCTTYPE_BRACKET_VALUE;

const isMarginPlus = (order: fn_OrderEntryRequest): boolean =>
  order.ProductType === constants.C_S_PRODUCTTYPE_MP_VALUE;

const isChange = (order: fn_OrderEntryRequest): boolean =>
  requestType(order) !== constants.C_V_ORDER_REQUEST_ENTRY;

/**
 * The segment is turned into a number first, so an id held as text matches too.
 */
const isIn = (order: fn_OrderEntryRequest, ...segments: number[]): boolean =>
  segments.includes(Number(order.MarketSegID));

/**
 * All prices of an order, trigger, strike and bracket prices included, are scaled by the order's
 * one locator.
 */
const rupees = (order: fn_OrderEntryRequest, price: number | string) =>
  WWTradingMethods.CalculateFinalPrice(price, order.DecimalLocator);

/** Shares that are ordered until a date stand in a book of their own, and go to the exchange each day anew. */
export const standsTillDate = (order: fn_OrderEntryRequest): boolean =>
  order.IsGTD && isIn(order, constants.C_V_NSE_CASH, constants.C_V_BSE_CASH);

function messageKind(order: fn_OrderEntryRequest): { code: string; leg: Field[] } {
  const leg = (indicator: number | string): Field[] => [[constants.C_S_TAG_ISSPREADSCRIP, indicator]];
  // Comes before the test for orders until a date, so a bracket order keeps its own code and leg
  // whatever its validity.
  if (isBracket(order)) {
    return { code: constants.C_V_MSGCODES_BRACKETORDER_ORDER_REQUEST, leg: leg(order.LegIndicator) };
  }
  const plain = constants.C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST;
  if (standsTillDate(order)) {
    // The order book shows the exchange's order of the day, not the one that stands until its date.
    const ofTheDay = Number(order.PageSource) === constants.C_V_ORDERBOOK_PAGENO && order.CancelFlag;
    // Such an order has no leg field at all, whichever code it gets; a cancellation from the order
    // book uses the plain code, one from another page the code of the standing order.
    return { code: ofTheDay ? plain : constants.C_V_MSGCODES_GTDORDER_ORDER_REQUEST, leg: [] };
  }
  // An order that is not a spread still sends the leg field, as "0".
  return { code: plain, leg: leg(isSet(order.IsSpread) ? order.LegIndicator : '0') };
}

function orderTerms(order: fn_OrderEntryRequest): Field[] {
  // The exchange's order number is sent only for a change, since a new order has none to name. The
  // days field may be missing too, depending on the validity.
  return [
    [constants.C_V_TAG_MKTSEGID, order.MarketSegID],
    [constants.C_V_TAG_SESSIONID, Global.User.QCToken],
    [constants.C_V_TAG_SCRIPTOKEN, order.TokenNo],
    [constants.C_V_TAG_ORDERTYPE, order.OrderType],
    [constants.C_V_TAG_BUYORSELL, sideOf(order)],
    [constants.C_V_TAG_ORIGQTY, order.Qty],
    [constants.C_V_TAG_DISCLOSEDQTY, order.DiscQty],
    [constants.C_V_TAG_ORDPRICE, rupees(order, order.Price)],
    [constants.C_V_TAG_TRIGPRICE, rupees(order, order.TriggerPrice)],
    [constants.C_V_TAG_VALIDITY, order.Validity],
    ...daysOf(order),
    [constants.C_V_TAG_CLIENTID, Global.User.UserId],
    ...(isChange(order) ? ([[constants.C_V_TAG_ORDEXCHORDERNO, order.ExchangeOrderNo]] as const) : []),
    [constants.C_V_TAG_PRODUCTTYPE, order.ProductType],
    [constants.C_V_TAG_ORDREQUEST_TYPE, requestType(order)],
  ];
}

/** A margin-plus order is modified through its second leg, which stands on the other side. */
export const changesSecondLeg = (order: fn_OrderEntryRequest): boolean =>
  requestType(order) === constants.C_V_ORDER_REQUEST_MODIFY && isMarginPlus(order);

/**
 * Entries and cancellations keep the order's side. A margin-plus order that was bought is modified
 * with the sell side, and one with any other side text with the buy side.
 */
function sideOf(order: fn_OrderEntryRequest): number | undefined {
  if (!changesSecondLeg(order)) return WWTradingMethods.SetBuySell(order.OrderSide);
  return order.OrderSide === constants.C_S_ORDER_BUY_TEXT
    ? constants.C_V_ORDER_SELL
    : constants.C_V_ORDER_BUY;
}

/**
 * With the general till-date validity the field is sent in every segment, but as "0" for BSE cash.
 * With the equity validity it is sent only in the two cash segments. For other validities there is
 * no such field.
 */
function daysOf(order: fn_OrderEntryRequest): Field[] {
  const inCash = isIn(order, constants.C_V_NSE_CASH, constants.C_V_BSE_CASH);
  if (Number(order.Validity) === constants.C_V_ORDER_GTD) {
    return [[constants.C_V_TAG_ORDGTD, isIn(order, constants.C_V_BSE_CASH) ? '0' : order.Days]];
  }
  const tillDate = Number(order.Validity) === constants.C_V_ORDER_EQUITY_GTD && inCash;
  return tillDate ? [[constants.C_V_TAG_ORDGTD, order.Days]] : [];
}

function scripFields(order: fn_OrderEntryRequest): Field[] {
  // Equities are sent with an empty instrument; their name is only a text for screens.
  const instrument = order.Instrument === constants.C_S_INSTRUMENT_EQUITIES_TEXT ? '' : order.Instrument;
  return [
    [constants.C_V_TAG_INSTRUMENTID, instrument],
    [constants.C_V_TAG_SYMBOL, order.Symbol.toUpperCase()],
    [constants.C_V_TAG_SERIES, order.Series.toUpperCase()],
    [constants.C_V_TAG_EXPIRYDATE, order.ExpDate.toUpperCase()],
    [constants.C_V_TAG_STRIKEPRICE, rupees(order, order.StrikePrice)],
    [constants.C_V_TAG_OPTIONTYPE, order.OptionType.toUpperCase()],
    [constants.C_V_TAG_MARKETLOT, order.MarketLot],
    [constants.C_V_TAG_PRICETICK, order.PriceTick],
  ];
}

/** What names the order itself. */
function identity(order: fn_OrderEntryRequest): Field[] {
  // A new order sends "0" as its time and leaves the gateway number out; a change must carry both
  // so that the existing order can be found.
  const change = isChange(order);
  return [
    [constants.C_V_TAG_ORDERTIME, change ? order.OrderTime : '0'],
    ...participant(order),
    ...(change ? ([[constants.C_V_TAG_GATEWAYORDERNO, order.GatewayOrderNo]] as const) : []),
    [constants.C_V_TAG_CLIENTORDERNO, order.ClientOrderNumber],
  ];
}

/**
 * The tag itself comes from the order, as it is not the same for all; without a tag there is no
 * field, even if an id is filled in.
 */
export const participant = (
  order: Pick<fn_OrderEntryRequest, 'ParticipantID' | 'ParticipantIDTag'>,
): Field[] => (order.ParticipantIDTag ? [[order.ParticipantIDTag, order.ParticipantID]] : []);

function specialTerms(order: fn_OrderEntryRequest): Field[] {
  // Compared as text, so the number 2 and the text "2" both count.
  const isSpecialPreOpen = ['2', '12'].includes(String(order.SPOSType));
  const terms: Field[] = [];
  // A bracket order carries the margin-plus fields as well as its own, in this order.
  if (isMarginPlus(order) || isBracket(order)) terms.push(...marginPlusTerms(order));
  if (isBracket(order)) terms.push(...bracketTerms(order));
  terms.push([constants.C_S_TAG_SPOSFLAG, isSpecialPreOpen ? '1' : '0']);
  if (isSet(order.IsSpread)) {
    // For a spread, the two limit properties of the order carry the prices of the first and second
    // leg.
    terms.push([constants.C_S_TAG_FIRST_LEGPRICE, order.FIILimit]);
    terms.push([constants.C_S_TAG_SECOND_LEGPRICE, order.NRILimit]);
  }
  terms.push([constants.C_V_TAG_MKT_PROT, WWTradingMethods.CalculateFinalProtPerc(order.ProtPerc)]);
  const isForTheDay = Number(order.Validity) === constants.C_V_ORDER_VALID_TILL_DAY;
  // Sent only when both hold: the order is for the day and the segment allows it. The multi-leg
  // builder looks at the segment alone, so the two conditions should not be merged without care.
  if (isForTheDay && hasCancelOnLogout(order.MarketSegID)) terms.push([constants.C_V_TAG_COL, order.COL]);
  if (isIn(order, constants.C_V_OFS_IPO_BONDS)) terms.push([constants.C_V_TAG_OFSMARGIN, order.SelMargin]);
  // An empty or zero id sends no field.
  if (order.RecoId) terms.push([constants.C_V_TAG_RECOMMENDATIONID, order.RecoId]);
  return terms;
}

function marginPlusTerms(order: fn_OrderEntryRequest): Field[] {
  return [
    [constants.C_S_TAG_MARGINPLUS_EXPIRYVALUE, order.MPExpiryValue],
    [constants.C_S_TAG_MARGINPLUS_STRIKEPRICEVALUE, order.MPStrikePriceValue],
    [constants.C_S_TAG_MARGINPLUS_BASEPRICE, rupees(order, order.MPBasePrice)],
    [constants.C_S_TAG_MARGINPLUS_MFFLAG, order.MPMFFlag],
    [constants.C_S_TAG_MARGINPLUSPROTPERC, rupees(order, order.MPFirstLegPrice)],
  ];
}

function bracketTerms(order: fn_OrderEntryRequest): Field[] {
  // Decides which gateway number goes out as the bracket's: the main leg gives its own, while the
  // other legs give the separate number kept in BOGatewayOrderNo.
  const isMainLeg = Number(order.LegIndicator) === constants.C_V_BRACKET_MAIN_LEG_INDICATOR;
  return [
    [constants.C_V_TAG_BO_SLORDERTYPE, order.SLOrderType],
    [constants.C_V_TAG_SLORDERPRICE, rupees(order, order.SLOrderPrice)],
    [constants.C_V_TAG_SLTRIGGERPRICE, rupees(order, order.SLTriggerPrice)],
    [constants.C_V_TAG_PROFITORDERPRICE, rupees(order, order.ProfitOrderPrice)],
    [constants.C_V_TAG_SLJUMPPRICE, rupees(order, order.SLJumpPrice)],
    [constants.C_V_TAG_LTPJUMPPRICE, rupees(order, order.LTPJumpPrice)],
    [constants.C_V_TAG_BRACKETORDERID, order.BracketOrderId],
    [constants.C_V_TAG_BO_GATEWAYORDERNO, isMainLeg ? order.GatewayOrderNo : order.BOGatewayOrderNo],
    [constants.C_V_TAG_BO_MODIFYTERMS, order.BOModifyTerms],
  ];
}
