/*
 * Holds the list of checks that `ValidateOrder` runs from top to bottom, adding the faults of one
 * check before the next begins. The order of the list is therefore the order in which faults are
 * reported, and moving an entry changes what the client reads first. The `own` entries are fixed
 * places where the rules of a single exchange can add checks between the shared ones.
 */
import type { Check } from './Check';
import { modificationChangesSomething, profitIsSound, trailingStopLossIsSound } from './checks/bracket';
import { priceIsSound, secondLegPriceIsSound, triggerPriceIsSound } from './checks/price';
import { disclosedLotIsSound, disclosedQuantityIsSound, quantityIsSound } from './checks/quantity';
import { contractFits, productIsGiven, symbolIsGiven, textsEndWell } from './checks/scrip';
import { protectionIsAllowed, secondLegIsPossible } from './checks/secondLeg';
import {
  callAuctionIsImmediate,
  goodTillDateIsNear,
  lastDayIsAhead,
  secondLegLastsADay,
  stopLossCanWait,
} from './checks/validity';
import type { Place } from './OrderRules';

/**
 * Looks up the exchange's check when an order is tested; a place without one gives no faults.
 */
const own =
  (place: Place): Check =>
  (order, rules) =>
    rules.own?.[place]?.(order, rules) ?? [];

/** Everything that an order is asked. All of it runs, so that the client learns of every fault at once. */
export const orderChecks: readonly Check[] = [
  symbolIsGiven,
  own('afterSymbol'),
  contractFits,
  textsEndWell,
  own('beforeProduct'),
  productIsGiven,
  own('afterProduct'),
  quantityIsSound,
  disclosedQuantityIsSound,
  own('afterDisclosedQuantity'),
  disclosedLotIsSound,
  priceIsSound,
  secondLegPriceIsSound,
  triggerPriceIsSound,
  callAuctionIsImmediate,
  secondLegLastsADay,
  lastDayIsAhead,
  goodTillDateIsNear,
  own('afterDays'),
  stopLossCanWait,
  own('afterValidity'),
  secondLegIsPossible,
  own('afterSecondLeg'),
  protectionIsAllowed,
  modificationChangesSomething,
  trailingStopLossIsSound,
  profitIsSound,
  own('last'),
];
