/*
 * Checks how long an order may last, and which validities go with its order type, second leg or
 * modification. Days come either as a number worked out from a date or as typed text, and the
 * checks treat the two differently. goodTillDateIsNear chooses between a limit of a week and one
 * of the contract's expiry. A date already past is reported by lastDayIsAhead alone.
 */
import { brokerNow } from '@/core/brokerClock';
import {
  C_S_ORDER_CALLAUCTION_TEXT,
  C_S_ORDER_FOK,
  C_S_ORDER_REGULARLOT_TEXT,
  C_S_ORDER_STOPLOSS_TEXT,
  C_S_VALUE_DAY,
  C_S_VALUE_GTD,
  C_S_VALUE_IOC,
} from '@/core/constants';
import { daysUntilExpiry } from '@/core/dates';
import { Global } from '@/core/Global';
import { isNumber, isZero, readAmount } from '../amounts';
import type { Check } from '../Check';
import { filledMessage, message, notANumber } from '../messages';

/** Counted from a date that has passed, the days are below 0. */
const hasPassed = (days: string | number): boolean => typeof days === 'number' && days < 0;

export const lastDayIsAhead: Check = function* ({ days }) {
  if (hasPassed(days)) yield ['GTD', 'This day has passed. Choose a later one'];
};

const onLastDay = 'Today is the last day of this order. To change it, make it a day order';

/** The good-till-date validity of shares has a name that the broker may choose. */
export const equityGoodTillDateIsSound: Check = function* ({
  validity,
  days,
  isGoodTillDate,
  isModification,
}) {
  // Read on each check, not once on loading, so it follows the name held in Global at that time.
  const isEquityGoodTillDate = validity === Global.Constants.C_S_VALUE_EQUITY_GTD;
  if (isGoodTillDate && isModification && validity === C_S_VALUE_IOC) yield ['GTD', 'Validity cannot be IOC'];
  // Empty days also read as 0 and so count as today.
  if (isEquityGoodTillDate && isZero(readAmount(days))) {
    yield ['GTD', isModification ? onLastDay : 'GTD Order with Today’s Date is not Allowed'];
  }
  // Changing an order to this validity is refused unless the order is already marked as good till
  // date.
  if (isEquityGoodTillDate && isModification && !isGoodTillDate) {
    yield ['GTD', 'Normal Order to GTD Modification is not Allowed'];
  }
};

export const callAuctionIsImmediate: Check = function* ({ orderType, validity }, rules) {
  if (!rules.validity?.takesCallAuctions) return;
  if (orderType === C_S_ORDER_CALLAUCTION_TEXT && validity !== C_S_VALUE_IOC)
    yield ['OrderType2', message('ZQML75')];
};

export const secondLegLastsADay: Check = function* ({ secondLeg, validity }) {
  // An order without a second leg leaves here too, because its order type is then undefined.
  if (secondLeg?.orderType !== C_S_ORDER_REGULARLOT_TEXT || validity === C_S_VALUE_DAY) return;
  yield ['Validity2', filledMessage('ZQML76', Global.Constants.C_S_PRODUCTTYPE_MP_TEXT, 'Margin Plus')];
};

export const goodTillDateIsNear: Check = (order, rules) => {
  // Days below 0 are skipped so that one past date doesn't bring two faults.
  if (order.validity !== C_S_VALUE_GTD || rules.takesBidsOnly || hasPassed(order.days)) return [];
  return (rules.validity?.days === 'untilExpiry' ? isBeforeExpiry : isWithinAWeek)(order, rules);
};

/** Days that the form worked out from a date are already within the contract's life. */
const isWithinAWeek: Check = function* ({ days }) {
  if (typeof days === 'number') return;
  if (days === '') return yield ['Days', message('ZQML77')];
  const { value } = readAmount(days);
  // Text such as "abc" reads as NaN, which is no integer, so it fails together with 2.5, 0 and 8;
  // 1 and 7 pass.
  if (!Number.isInteger(value) || value < 1 || value > 7) yield ['Days', message('ZQML78')];
};

/** On the day of expiry the order ends the same day; before it, it may last from one day until the expiry. */
const isBeforeExpiry: Check = function* ({ days, expiry, isModification }) {
  // Must come before the amount is read: empty text would become 0, which is the right answer on
  // the day of expiry.
  if (days === '') return yield ['Days', message('ZQML77')];
  const wanted = readAmount(days);
  if (!isNumber(wanted)) return yield ['Days', notANumber('Days')];
  const left = daysUntilExpiry(expiry, brokerNow());
  // An unknown expiry is refused like a past one, as there is no last day to measure against.
  if (left === undefined || left < 0) {
    yield ['Days', 'GTD order is not allowed: the contract has expired or its expiry date is not known'];
  } else if (left === 0) {
    if (!isZero(wanted)) yield ['Days', 'Value of Days should be 0'];
  } else if (isModification && isZero(wanted)) {
    // Zero days with the expiry still ahead means that a modified order ends today, which deserves
    // a clearer message than the range below.
    yield ['Days', onLastDay];
  } else if (wanted.value <= 0 || wanted.value > left) {
    // With 12 days left, 12 passes and 13 is a fault, as is 0 for a new order.
    yield ['Days', filledMessage('ZQML43', String(left), '7')];
  }
};

export const stopLossCanWait: Check = function* ({ orderType, validity, segmentId }, rules) {
  if (orderType !== C_S_ORDER_STOPLOSS_TEXT || rules.takesBidsOnly) return;
  // Without a list of segments the result is undefined, and immediate validity is refused. The
  // list holds plain segment ids, not mapped ones.
  const takesImmediate = rules.validity?.immediateStopLoss?.includes(segmentId);
  if (validity === C_S_VALUE_IOC && !takesImmediate) yield ['Validity', message('ZQML80')];
  if (validity === C_S_ORDER_FOK) yield ['Validity', message('ZQML81')];
};
