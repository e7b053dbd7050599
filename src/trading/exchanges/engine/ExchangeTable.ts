import type { FlagChanges, InstrumentFields } from './fieldRules';
import type { OrderRules } from './OrderRules';
import type { ProtectionRule } from './protection';
import type { ScripFields } from './scripFields';

/** Everything that one exchange does in its own way. A new exchange is a new module with such a table. */
export interface ExchangeTable {
  /** How the broker's log names these rules. */
  logTag: string;
  segments: readonly SegmentRules[];
  /** Fields of the order form that start otherwise than shown, and flags that not every exchange has. */
  startingFlags?: () => FlagChanges;
  fields: FieldRules;
  /** Which details a looked-up scrip must have, where they are not the usual ones. */
  lookUp?: readonly ScripFields[];
  orders: OrderRules;
  auctions?: readonly AuctionRow[];
  specialPreOpenStatus?: StatusField;
}

export type StatusField = `s${string}`;

export interface SegmentRules {
  /** Nothing reaches a segment that has no id yet. */
  id?: number;
  /** Price units in a rupee; spot segments have none. */
  locator?: number;
  instruments: readonly string[];
  status?: SegmentStatus;
  sessions?: readonly Session[];
}

/** Fields that keep the flags of a segment's markets, and the text made from them. */
export interface SegmentStatus {
  normal: StatusField;
  afterMarket: StatusField;
  extended?: StatusField;
  text: StatusField;
}

/** A special market within a segment, of which only a text is kept. */
export interface Session {
  marketType: string;
  status: StatusField;
  open: string;
  closed: string;
  number?: StatusField;
}

export interface AuctionRow {
  title: string;
  status: StatusField;
  number: StatusField;
  /** For an auction whose number the exchange never sends. */
  fixedNumber?: string;
}

export interface FieldRules {
  /** The first row for an instrument decides. */
  instrument: readonly InstrumentFields[];
  orderType(orderType: string, instrument: string): FlagChanges;
  validity(validity: string, instrument: string, orderType: string): FlagChanges;
  protection: ProtectionRule;
}
