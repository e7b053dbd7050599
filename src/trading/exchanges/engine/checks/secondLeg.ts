/*
 * Decides whether a second leg can be had and how much protection a leg at market may ask for. The
 * first check covers margin plus and bracket orders and yields nothing without a second leg. The
 * second also covers ordinary orders, but only in the segments that the exchange lists as capped.
 */
import {
  C_S_INSTRUMENT_EQUITIES_TEXT,
  C_S_ORDER_REGULARLOT_TEXT,
  C_S_PREOPENMARKET_TEXT,
  C_S_VALUE_DAY,
  C_S_VALUE_EOSESS,
} from '@/core/constants';
import {
  MPNotAllowedForLTPMsg,
  MPNotAllowedForUnderlyingLTPMsg,
  MPNotAllowedForValidityMsg,
} from '@/trading/methods/priceMessages';
import { isZero } from '../amounts';
import type { Check } from '../Check';
import { message } from '../messages';
import { highestProtection } from '../protection';

const usualValidities = [C_S_VALUE_DAY, C_S_VALUE_EOSESS];

/** Whether margin plus or a bracket order can be had at all: for this scrip, this validity, at this hour. */
export const secondLegIsPossible: Check = function* (order, { secondLeg: rules }) {
  const leg = order.secondLeg;
  if (!leg) return;
  if (!leg.hasRanges) {
    // Picks the more telling reason: an option whose underlying has no positive price is told so,
    // unless the exchange ignores underlyings.
    const isUnderlyingUnpriced =
      !rules?.ignoresUnderlying && order.instrument.startsWith('OPT') && leg.underlyingPrice <= 0;
    yield [
      'OrderEntry',
      isUnderlyingUnpriced
        ? MPNotAllowedForUnderlyingLTPMsg(order.product)
        : MPNotAllowedForLTPMsg(order.product, order.limit),
    ];
  }
  // A list given by the exchange replaces the usual validities and doesn't add to them.
  const allowed = (order.isBracket ? rules?.bracket : rules?.marginPlus) ?? usualValidities;
  if (!allowed.includes(order.validity)) yield ['Validity', MPNotAllowedForValidityMsg(order.product)];
  const isPreOpen =
    order.instrument === C_S_INSTRUMENT_EQUITIES_TEXT && order.marketStatus === C_S_PREOPENMARKET_TEXT;
  if (rules?.isClosedInPreOpen && isPreOpen) yield ['ProductType', 'Order not allowed in this session'];
  if (leg.orderType === C_S_ORDER_REGULARLOT_TEXT && !isZero(leg.price)) {
    yield ['Price', 'RL Limit order not allowed for Margin Plus'];
  }
};

/** The broker's limit on how far a leg at market may go from the last price. */
export const protectionIsAllowed: Check = function* (order, { cappedSegments }) {
  // One leg at market is enough: a bracket order with a limit on its first leg still counts if its
  // second leg's price is 0.
  const isAtMarket =
    isZero(order.price) || (order.isBracket && order.secondLeg && isZero(order.secondLeg.price));
  if (!isAtMarket || !cappedSegments?.includes(order.mappedSegmentId)) return;
  const highest = highestProtection(order.mappedSegmentId);
  // Negated so that an unreadable protection, NaN, passes here instead of being called too high.
  // With a highest of 5, 5 passes and 5.5 is a fault.
  if (highest === undefined || !(order.protection.value > highest)) return;
  yield ['ProtPerc', `${message('ZQML352')}${highest} %`];
};
