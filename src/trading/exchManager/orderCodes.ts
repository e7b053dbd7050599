/*
 * Translates what an order form holds into the codes and numbers that a request carries. The
 * functions don't build on each other; a caller picks the ones it needs and passes raw values,
 * which may be missing or text. Captions and participants come from `Global` at the time of the
 * call, so the login's values must be in place by then. Only `clientOrderNumber` changes shared
 * state.
 */
import * as codes from '@/core/constants/orderTypes';
import * as instruments from '@/core/constants/instruments';
import * as products from '@/core/constants/products';
import * as segments from '@/core/constants/segments';
import { C_S_AMO_TEXT, C_V_TAG_BSEPARTTYPE, C_V_TAG_PARTICIPANTID } from '@/core/constants';
import { Global } from '@/core/Global';
import { segmentIds } from '@/core/segmentTable';
import type { OrderValue } from '../exchanges/ExchangeRules';
import { decimal, isEmpty, isSet, isZeroOrEmpty } from './orderValues';

const auctionOrderTypes = new Map([
  [instruments.C_S_INSTRUMENT_AUCBI_TEXT, Number(codes.C_V_AUCBI_ORDERTYPE)],
  [instruments.C_S_INSTRUMENT_AUCSO_TEXT, Number(codes.C_V_AUCSO_ORDERTYPE)],
  [instruments.C_S_INSTRUMENT_AUCTBI_TEXT, Number(codes.C_V_AUCTBI_ORDERTYPE)],
  [instruments.C_S_INSTRUMENT_AUCTSI_TEXT, Number(codes.C_V_AUCTSI_ORDERTYPE)],
]);

/**
 * The price decides between limit and market, so "RL" and "RL MKT" are alike. A spread's price is a
 * difference: zero is a limit like any other.
 */
export function orderTypeCode(
  orderType: OrderValue,
  price: OrderValue,
  instrument: OrderValue,
  product: OrderValue,
  isStopLossAtMarket: OrderValue,
  isSpread: OrderValue,
): number {
  const spread = isSet(isSpread);
  const isNoNumber = Number.isNaN(decimal(price));
  switch (orderType) {
    case codes.C_S_ORDER_REGULARLOT_TEXT:
    case codes.C_S_ORDER_REGULARLOT_MARKET_TEXT: {
      const auction = auctionOrderTypes.get(String(instrument));
      const atMarket = spread ? isNoNumber : isZeroOrEmpty(price);
      // An auction instrument settles the type whatever the price. Otherwise a price of 0 means
      // market for a normal order and limit for a spread, which is at market only when its price
      // is no number.
      return auction ?? (atMarket ? codes.C_V_ORDER_REGULARLOT_MARKET : codes.C_V_ORDER_REGULARLOT);
    }
    case codes.C_S_ORDER_STOPLOSS_TEXT:
    case codes.C_S_ORDER_STOPLOSS_MARKET_TEXT: {
      const isMarginPlus = product === Global.Constants.C_S_PRODUCTTYPE_MP_TEXT;
      // A spread with a blank price stays a limit here. Outside spreads, a margin-plus order with
      // the flag set goes at market even at a price of 100; for other products the flag has no
      // effect.
      const atMarket = spread
        ? isNoNumber && price !== ''
        : isZeroOrEmpty(price) || (isMarginPlus && isSet(isStopLossAtMarket));
      return atMarket ? codes.C_V_ORDER_STOPLOSS_MARKET : codes.C_V_ORDER_STOPLOSS;
    }
    case codes.C_S_ORDER_CALLAUCTION_TEXT:
      return codes.C_V_ORDER_CALLAUCTION;
    default:
      return 0;
  }
}

/**
 * Fill-or-kill is entered a second time in upper case, since a map lookup is case-sensitive.
 */
const validityCodes = new Map([
  [codes.C_S_VALUE_DAY, codes.C_V_ORDER_VALID_TILL_DAY],
  [codes.C_S_VALUE_IOC, codes.C_V_ORDER_IOC],
  [codes.C_S_VALUE_GTD, codes.C_V_ORDER_GTD],
  [codes.C_S_VALUE_GTC, codes.C_V_ORDER_GTC],
  [codes.C_S_VALUE_EOSESS, codes.C_V_ORDER_EOSESS],
  [codes.C_S_VALUE_EOTODY, codes.C_V_ORDER_EOTODY],
  [codes.C_S_VALUE_EOSTLM, codes.C_V_ORDER_EOSTLM],
  [codes.C_S_VALUE_EOS, codes.C_V_ORDER_EOS],
  [codes.C_S_ORDER_FOK, codes.C_V_ORDER_FOK],
  [codes.C_S_ORDER_FOK.toUpperCase(), codes.C_V_ORDER_FOK],
  [codes.C_S_VALUE_AON, codes.C_V_ORDER_AON],
]);

export function GetValidityValue(validity: OrderValue): number {
  // The equity GTD caption is compared at each call because it lives in `Global.Constants`, while
  // the map is built once on loading. A validity that neither knows gives 0.
  const code = validityCodes.get(String(validity));
  return code ?? (validity === Global.Constants.C_S_VALUE_EQUITY_GTD ? codes.C_V_ORDER_EQUITY_GTD : 0);
}

const cashSegments: number[] = [
  segments.C_V_NSE_CASH,
  segments.C_V_BSE_CASH,
  segments.C_V_MSX_CASH,
  segments.C_V_DSE_CASH,
];

/** Segments where margin and delivery are called intraday and carry forward. */
const carryForwardSegments = segmentIds('derivatives');

/** The login can give several products one caption; the last that matches counts. */
export function productCode(caption: OrderValue, marketStatus: string, segmentId: OrderValue): string {
  const captions = Global.Constants;
  const margin = products.C_S_PRODUCTTYPE_MARGIN_VALUE;
  const delivery = products.C_S_PRODUCTTYPE_DELIVERY_VALUE;
  const amoMargin = products.C_S_PRODUCTTYPE_AMO_MARGIN_VALUE;
  const amoDelivery = products.C_S_PRODUCTTYPE_AMO_DELIVERY_VALUE;
  // After market the segment no longer matters: all four captions of margin, delivery, intraday
  // and carry forward are offered, with the after-market codes.
  const afterMarket = marketStatus === C_S_AMO_TEXT;
  const inCash = afterMarket || cashSegments.includes(Number(segmentId));
  const inDerivatives = afterMarket || carryForwardSegments.includes(Number(segmentId));

  // The order of the entries is a rule, not a matter of taste: if MTF and delivery share one
  // caption, MTF wins because it stands lower. An entry without a third element is offered in any
  // segment.
  const offered: [caption: string, code: string, isOffered?: boolean][] = [
    [captions.C_S_PRODUCTTYPE_MARGIN_TEXT, afterMarket ? amoMargin : margin, inCash],
    [captions.C_S_PRODUCTTYPE_DELIVERY_TEXT, afterMarket ? amoDelivery : delivery, inCash],
    [captions.C_S_PRODUCTTYPE_INTRADAY_TEXT, afterMarket ? amoMargin : margin, inDerivatives],
    [captions.C_S_PRODUCTTYPE_CARRYFORWARD_TEXT, afterMarket ? amoDelivery : delivery, inDerivatives],
    [captions.C_S_PRODUCTTYPE_OFS_TXT, margin],
    [captions.C_S_PRODUCTTYPE_MTF_TEXT, products.C_S_PRODUCTTYPE_MTF_VALUE],
    [captions.C_S_PRODUCTTYPE_MP_TEXT, products.C_S_PRODUCTTYPE_MP_VALUE],
    [captions.C_S_PRODUCTTYPE_PTST_TEXT, products.C_S_PRODUCTTYPE_PTST_VALUE],
    [captions.C_S_PRODUCTTYPE_AMO_MARGIN_TEXT, amoMargin],
    [captions.C_S_PRODUCTTYPE_AMO_INTRADAY_TEXT, amoMargin],
    [captions.C_S_PRODUCTTYPE_AMO_DELIVERY_TEXT, amoDelivery],
    [captions.C_S_PRODUCTTYPE_AMO_CARRYFORWARD_TEXT, amoDelivery],
    [captions.C_S_PRODUCTTYPE_BRACKET_ORDER_TXT, products.C_S_PRODUCTTYPE_BRACKET_VALUE],
  ];
  // The default replaces only a missing flag, so an explicit false still rules an entry out. No
  // match gives an empty code.
  return offered.findLast(([text, , isOffered = true]) => isOffered && text === caption)?.[1] ?? '';
}

/** Exchanges to which a fully disclosed order is one without a disclosed quantity. */
const zeroDisclosesAll: number[] = [
  segments.C_V_NSE_CASH,
  segments.C_V_NSE_DERIVATIVES,
  segments.C_V_BSE_CASH,
  segments.C_V_BSE_DERIVATIVES,
  segments.C_V_NCDEX_DERIVATIVES,
  segments.C_V_NSX_DERIVATIVES,
  segments.C_V_MSX_CASH,
  segments.C_V_MSX_FAO,
  segments.C_V_DSE_CASH,
  segments.C_V_BSECDX_DERIVATIVES,
];

/** Exchanges that want the disclosed quantity spelled out. */
const quantityDisclosesAll: number[] = [
  segments.C_V_MCX_DERIVATIVES,
  segments.C_V_ICEX_DERIVATIVES,
  segments.C_V_NSEL_DERIVATIVES,
  segments.C_V_MSX_DERIVATIVES,
  segments.C_V_BSECOMM_DERIVATIVES,
  segments.C_V_NSECOMM_DERIVATIVES,
  segments.C_V_DGCX_DERIVATIVES,
  segments.C_V_BFX_DERIVATIVES,
];

/**
 * With a quantity of 100, a disclosed 100 becomes 0 in the segments of `zeroDisclosesAll` and
 * stays 100 in those of `quantityDisclosesAll`. There a disclosed 0 or 150 becomes 100 too, while
 * 40 stays 40 in both.
 */
export function disclosedQuantity(
  quantity: OrderValue,
  disclosed: OrderValue,
  _validity: OrderValue,
  segmentId: OrderValue,
  instrument: OrderValue,
): number {
  const all = Math.trunc(decimal(quantity));
  // Fractions are cut off, and a disclosed quantity that is no number counts as 0.
  const shown = Math.trunc(decimal(disclosed)) || 0;
  const segment = Number(segmentId);
  if (segment === segments.C_V_OFS_IPO_BONDS) return 0;
  if (zeroDisclosesAll.includes(segment)) return shown < all ? shown : 0;
  // A segment in neither list gets the disclosed quantity unchanged, even above the order's
  // quantity.
  if (!quantityDisclosesAll.includes(segment)) return shown;
  // Must precede the next line, which would turn an auction order's 0 into the full quantity.
  if (String(instrument).startsWith('AUC')) return 0;
  return shown === 0 || shown > all ? all : shown;
}

/** The tag under which the participant travels and the participant, joined by "|". */
export function participantField(
  isModification: OrderValue,
  segmentId: OrderValue,
  ownParticipant: OrderValue,
): string {
  // In the NSE and BSE segments and for bonds the user's own setting counts and `ownParticipant`
  // is ignored; the default case uses nothing else. The result always holds a "|", on which
  // `fillMultiLegOrder` splits it.
  const user = Global.User;
  const own = String(ownParticipant ?? '');
  switch (Number(segmentId)) {
    case segments.C_V_BSE_CASH:
    case segments.C_V_BSE_DERIVATIVES:
      return `${C_V_TAG_BSEPARTTYPE}|${user.BSEPartType}`;
    case segments.C_V_NSE_CASH:
    case segments.C_V_OFS_IPO_BONDS:
      return `${C_V_TAG_PARTICIPANTID}|${user.NSEEQParticipantID}`;
    case segments.C_V_NSE_DERIVATIVES:
      return `${C_V_TAG_PARTICIPANTID}|${user.NSEDERVParticipantID}`;
    case segments.C_V_NSX_DERIVATIVES:
      // A modified order keeps the participant it was given; a new one takes the user's.
      return `${C_V_TAG_PARTICIPANTID}|${isSet(isModification) ? own : user.NSXParticipantID}`;
    default:
      return `${C_V_TAG_PARTICIPANTID}|${own}`;
  }
}

/** Cancel on logout: 2 on, 1 off. */
export function cancelOnLogoutCode(isOn: OrderValue): number {
  // The text 'true' and the number 1 both count as off.
  return isOn === true || String(isOn) === '2' ? 2 : 1;
}

/** A fresh order takes the client's next number; one that stands keeps its own. */
export function clientOrderNumber(gatewayOrderNumber: OrderValue, ownNumber: OrderValue): string | number {
  // The counter is raised before it is read: at 7 the order gets 8, and 8 stays stored. Each call
  // for an order without gateway number uses one up.
  if (isEmpty(gatewayOrderNumber)) return ++Global.User.ClientOrderNumber;
  return typeof ownNumber === 'boolean' ? '' : (ownNumber ?? '');
}
