import type { Check } from './Check';
import type { ScripFields } from './scripFields';

/** What an exchange asks of an order, beside what all of them ask. */
export interface OrderRules {
  /** Price units in a rupee, for an order that doesn't say. */
  locator: number;
  scrips: readonly ScripFields[];
  missingProduct?: string;
  quantity: QuantityRules;
  price?: PriceRules;
  validity?: ValidityRules;
  secondLeg?: SecondLegRules;
  /** Mapped ids of the segments where the broker's highest protection percentage holds. */
  cappedSegments?: readonly number[];
  /** Only bids: no validity to choose, no margin plus, no bracket orders. */
  takesBidsOnly?: boolean;
  /** What only this exchange asks, by its place among the other checks. */
  own?: Partial<Record<Place, Check>>;
}

export type Place =
  | 'afterSymbol'
  | 'beforeProduct'
  | 'afterProduct'
  | 'afterDisclosedQuantity'
  | 'afterDays'
  | 'afterValidity'
  | 'afterSecondLeg'
  | 'last';

export interface QuantityRules {
  /** What quantities are called; "Lot." unless given. */
  caption?: (instrument: string) => string;
  disclosedPrefix?: string;
  /** What a disclosed quantity above the quantity is called. */
  excessCaption?: string;
  /** Quantities are multiples of the market lot. */
  isByLot?: boolean;
  /** Where a missing market lot is named. */
  needsLot?: 'first' | 'afterQuantity';
  /** A quantity of zero is also checked for its form. */
  checksZero?: boolean;
  /** How much of the quantity must be disclosed, if any is. */
  disclosedShare: Check;
  /** Says that a disclosed quantity is no multiple of the market lot. */
  disclosedLotMessage?: (disclosedCaption: string) => string;
  /** A stop-loss order discloses its whole quantity or none. */
  isStopLossWhole?: boolean;
}

interface PriceRules {
  decimalsKey?: string;
  triggerDecimalsKey?: string;
  triggerTickKey?: string;
  /** Whether messages name a segment's tick in rupees; otherwise they name it in price units. */
  isTickInRupees?: (segmentId: number) => boolean;
  /** Prices must fit the exchange's whole-number field. */
  hasHighest?: boolean;
}

interface ValidityRules {
  takesCallAuctions?: boolean;
  /** How long a good-till-date order may last; a week unless given. */
  days?: 'untilExpiry';
  /** Segments that take stop-loss orders of immediate validity. */
  immediateStopLoss?: readonly number[];
}

interface SecondLegRules {
  /** Validities of margin-plus and of bracket orders, where they are not the usual ones. */
  marginPlus?: readonly string[];
  bracket?: readonly string[];
  isClosedInPreOpen?: boolean;
  /** Nothing is asked of the price of an option's underlying. */
  ignoresUnderlying?: boolean;
  takesEmptyModification?: boolean;
}
