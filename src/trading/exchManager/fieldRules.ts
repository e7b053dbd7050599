/*
 * Answers what an order may contain, judging by its segment, exchange, instrument, order type and
 * validity. The segment lists become predicates through inSegments, and the exported functions
 * combine these with checks on the order itself. Nothing is stored here; just the questions about
 * institutional clients read the user from Global. multiLegValidities compares with mapped segment
 * ids, the other functions with normal ones, so the two numberings must not be mixed.
 */
import * as exchanges from '@/core/constants/exchanges';
import * as orders from '@/core/constants/orderTypes';
import * as segments from '@/core/constants/segments';
import { C_S_INSTRUMENT_EQUITIES_TEXT } from '@/core/constants';
import { Global } from '@/core/Global';
import type { OrderDetails, OrderValue } from '../exchanges/ExchangeRules';
import { isEmpty, isSet } from './orderValues';

type SegmentId = number | string;

/**
 * Ids may come as text, so "2" matches 2. A missing id becomes NaN and matches none of the listed
 * numbers.
 */
const inSegments =
  (...ids: number[]) =>
  (segmentId: SegmentId | undefined): boolean =>
    ids.includes(Number(segmentId));

const disclosesWithQuantity = inSegments(
  segments.C_V_NSE_CASH,
  segments.C_V_NSE_DERIVATIVES,
  segments.C_V_BSE_DERIVATIVES,
);

/** Whether the disclosed quantity follows the quantity. Without the order's details it does so on BSE only. */
export function disclosedFollowsQuantity(
  segmentId: SegmentId,
  validity: string,
  orderType: string,
  details?: OrderDetails,
): boolean {
  const segment = Number(segmentId);
  // Immediate-or-cancel is ruled out before the BSE case below, so it holds there too.
  if (!disclosesWithQuantity(segment) || validity === orders.C_S_VALUE_IOC) return false;
  if (segment === segments.C_V_BSE_DERIVATIVES) return true;
  // This has to stay below the BSE case, which needs no details and ignores the order type.
  if (!details || orderType === orders.C_S_ORDER_CALLAUCTION_TEXT) return false;
  if (segment === segments.C_V_NSE_DERIVATIVES) return true;
  if (isStopLoss(orderType)) return false;
  // What is left is NSE cash: a regular lot follows only when ModifyFlag is set, other remaining
  // order types in either case.
  return isSet(details.getItem('ModifyFlag')) || !isRegularLot(orderType);
}

const isRegularLot = (orderType: string): boolean =>
  orderType === orders.C_S_ORDER_REGULARLOT_TEXT || orderType === orders.C_S_ORDER_REGULARLOT_MARKET_TEXT;

const isStopLoss = (orderType: string): boolean =>
  orderType === orders.C_S_ORDER_STOPLOSS_TEXT || orderType === orders.C_S_ORDER_STOPLOSS_MARKET_TEXT;

/** The disclosed quantity to offer for a quantity. */
export function disclosedQuantityOffer(
  _exchange: string,
  _instrument: string,
  quantity: OrderValue,
  segmentId: SegmentId,
): OrderValue {
  if (!disclosesWithQuantity(segmentId)) return '';
  // Undefined stands for an empty quantity, "" for a segment without this rule, so callers can
  // tell the two apart.
  return isEmpty(quantity) ? undefined : quantity;
}

const keepsRegularLot = inSegments(
  segments.C_V_BSE_CASH,
  segments.C_V_MCX_DERIVATIVES,
  segments.C_V_ICEX_DERIVATIVES,
  segments.C_V_MSX_DERIVATIVES,
  segments.C_V_NSEL_DERIVATIVES,
  segments.C_V_BSECOMM_DERIVATIVES,
  segments.C_V_DGCX_DERIVATIVES,
  segments.C_V_NSECOMM_DERIVATIVES,
  segments.C_V_MSX_CASH,
  segments.C_V_MSX_FAO,
  segments.C_V_BSECDX_DERIVATIVES,
);

/** Whether the order type of a standing order can be changed. */
export function canChangeOrderType(orderType: string, segmentId: SegmentId): boolean {
  // Only the plain regular lot is locked, and only in the listed segments: on BSE cash the answer
  // is false, on NSE cash true. A regular lot at market price can be changed anywhere.
  return orderType !== orders.C_S_ORDER_REGULARLOT_TEXT || !keepsRegularLot(segmentId);
}

/**
 * These count for any instrument, the two exchanges in the next list for equities alone.
 */
const exchangesWithDisclosure: string[] = [
  exchanges.C_S_NSX_EXCHANGE_TEXT,
  exchanges.C_S_BSECDX_EXCHANGE_TEXT,
  exchanges.C_S_DGCX_EXCHANGE_TEXT,
];

const equityExchangesWithDisclosure: string[] = [
  exchanges.C_S_NSE_EXCHANGE_TEXT,
  exchanges.C_S_MSX_EXCHANGE_TEXT,
];

/** Whether an order other than a stop loss can disclose a part of its quantity. */
export function offersDisclosedQuantity(
  exchange: string,
  instrument: string,
  segmentId: SegmentId,
  validity: string,
): boolean {
  if (validity === orders.C_S_VALUE_IOC) return false;
  const isEquity = instrument === C_S_INSTRUMENT_EQUITIES_TEXT;
  // One match is enough. A future on NSE fails all three, while the MSX_FAO segment passes
  // whatever the exchange and instrument.
  return (
    (isEquity && equityExchangesWithDisclosure.includes(exchange)) ||
    exchangesWithDisclosure.includes(exchange) ||
    Number(segmentId) === segments.C_V_MSX_FAO
  );
}

const startsUndisclosed = inSegments(
  segments.C_V_NSX_DERIVATIVES,
  segments.C_V_BSECDX_DERIVATIVES,
  segments.C_V_MSX_CASH,
  segments.C_V_MSX_FAO,
);

const locksDisclosedForStopLoss = inSegments(
  segments.C_V_NSE_CASH,
  segments.C_V_NSX_DERIVATIVES,
  segments.C_V_BSECDX_DERIVATIVES,
);

/** "1": whether a new order starts with all of its quantity disclosed; "2": whether a stop loss discloses none. */
export function disclosureRule(segmentId: SegmentId, question: string): boolean {
  // The list names the exceptions, hence the negation: NSX derivatives give false for "1" and true
  // for "2". Any other question gives false.
  if (question === '1') return !startsUndisclosed(segmentId);
  return question === '2' && locksDisclosedForStopLoss(segmentId);
}

const offersAllOrNone = inSegments(
  segments.C_V_MAPPED_BSE_DERIVATIVES,
  segments.C_V_MAPPED_BSECDX_DERIVATIVES,
);

/** Validities of spreads, else of two-leg and three-leg orders. */
export function multiLegValidities(mappedSegmentId: SegmentId, isSpread: boolean): string[] {
  const { C_S_VALUE_DAY, C_S_VALUE_IOC, C_S_VALUE_AON } = orders;
  // All-or-none is added for orders that aren't spreads, and day validity is left to spreads.
  if (!isSpread) return offersAllOrNone(mappedSegmentId) ? [C_S_VALUE_IOC, C_S_VALUE_AON] : [C_S_VALUE_IOC];
  const isNSE = Number(mappedSegmentId) === segments.C_V_MAPPED_NSE_DERIVATIVES;
  return isNSE ? [C_S_VALUE_DAY] : [C_S_VALUE_DAY, C_S_VALUE_IOC];
}

/** Institutional clients choose the margin of an offer for sale. */
export function offersMargins(exchange: string): boolean {
  return exchange === exchanges.C_S_OTSTXT_EXCHANGE_TEXT && isInstitutional();
}

export function isInstitutional(): boolean {
  // Either condition suffices. The category is compared as a number, so "5" as text counts as
  // well.
  const { HarnCategory, NSEEQParticipantID } = Global.User;
  return Number(HarnCategory) === 5 || NSEEQParticipantID !== '';
}
