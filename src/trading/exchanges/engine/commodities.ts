/*
 * Builds the table of a commodity exchange from the few things that set it apart. auctionExchange
 * combines the derivatives segment, a spot segment if there is one, the auction rows, the form's
 * field rules and the order rules. Auction instruments are recognised by one list, which decides
 * both what the form shows and what auctionIsKept demands. Lookup, locator and scrip rows are
 * exported separately, for tables put together in another way.
 */
import {
  C_S_INSTRUMENT_AUCBI_TEXT,
  C_S_INSTRUMENT_AUCSO_TEXT,
  C_S_INSTRUMENT_AUCTBI_TEXT,
  C_S_INSTRUMENT_AUCTSI_TEXT,
  C_S_INSTRUMENT_FUTCOM_TEXT,
  C_S_INSTRUMENT_OPTFUT_TEXT,
  C_S_ORDER_STOPLOSS_TEXT,
  C_S_VALUE_EOS,
  C_V_NORMAL_DECIMALLOCATOR,
} from '@/core/constants';
import { segmentOf } from '@/core/segmentTable';
import { isZero } from './amounts';
import type { Check } from './Check';
import type { ExchangeTable, FieldRules, SegmentRules } from './ExchangeTable';
import {
  type FlagChanges,
  futureFields,
  optionFields,
  orderTypeFields,
  plainFields,
  showing,
  validityFields,
} from './fieldRules';
import { auctionRows, auctionSessions } from './marketStatus';
import { message } from './messages';
import type { QuantityRules } from './OrderRules';
import { cappedProtection } from './protection';
import { equityScrips, goodsFutureScrips } from './scripFields';

/**
 * Adding an instrument here hides its disclosed quantity and trigger price and subjects it to
 * auctionIsKept; limits on its side need a line of their own there.
 */
export const auctionInstruments = [
  C_S_INSTRUMENT_AUCBI_TEXT,
  C_S_INSTRUMENT_AUCSO_TEXT,
  C_S_INSTRUMENT_AUCTBI_TEXT,
  C_S_INSTRUMENT_AUCTSI_TEXT,
];

const isAuction = (instrument: string) => auctionInstruments.includes(instrument);

/** Contract fields stay hidden until an instrument shows them. */
export const hiddenContract = (): FlagChanges => showing();

/** An auction leaves the fields alone that an order type or a validity changes elsewhere. */
const auctionFields = (futures: readonly string[]): Omit<FieldRules, 'protection'> => ({
  instrument: [
    futureFields(futures),
    plainFields(auctionInstruments, { hasDiscQty: false, hasTriggerPrice: false }),
    optionFields([C_S_INSTRUMENT_OPTFUT_TEXT], { hasDiscQty: false }),
    plainFields('others'),
  ],
  // No changes for an auction: orderTypeFields would set hasDiscQty to true and undo what the
  // instrument row has hidden.
  orderType: (orderType, instrument) => (isAuction(instrument) ? {} : orderTypeFields(orderType)),
  validity: (validity, instrument) => {
    // Splits off hasDay, the one flag that a validity still decides for an auction. The rest,
    // hasDiscQty, would show the disclosed quantity again for a validity that isn't immediate.
    const { hasDay, ...others } = validityFields(validity);
    return isAuction(instrument) ? { hasDay } : { hasDay, ...others };
  },
});

/**
 * Runs after the validity checks, by its place in the order rules. An auction order must have a
 * price and the one validity C_S_VALUE_EOS, and can't be a stop-loss order.
 */
export const auctionIsKept: Check = function* ({ instrument, orderType, validity, price, isBuy, isSell }) {
  if (!isAuction(instrument)) return;
  if (orderType === C_S_ORDER_STOPLOSS_TEXT) yield ['OrderType', message('ZQML82')];
  if (validity !== C_S_VALUE_EOS) yield ['Validity', message('ZQML83')];
  // These two instruments each refuse one side; the other auction instruments take both.
  if (instrument === C_S_INSTRUMENT_AUCBI_TEXT && isBuy) yield ['OrderSideList', message('ZQML84')];
  if (instrument === C_S_INSTRUMENT_AUCSO_TEXT && isSell) yield ['OrderSideList', message('ZQML85')];
  if (isZero(price)) yield ['Price', message('ZQML86')];
};

export const commodityLookUp = equityScrips({ options: [C_S_INSTRUMENT_OPTFUT_TEXT] });

/**
 * Not complete order rules by themselves: whoever spreads them must add the quantity rules.
 */
export const commodityOrders = {
  locator: C_V_NORMAL_DECIMALLOCATOR,
  scrips: [goodsFutureScrips(C_S_INSTRUMENT_FUTCOM_TEXT)],
};

interface AuctionExchange {
  logTag: string;
  /** As the names of the status fields have it: "sMCXStatus" is that of "MCX". */
  name: string;
  /**
   * Must be an id that the segment table knows.
   */
  segmentId: number;
  /** Futures show their expiry date; what else the segment trades has fields of its own. */
  futures: string[];
  /**
   * Traded in the same segment and listed after the futures; the instrument rows give them option
   * fields, auction fields or plain ones.
   */
  others?: string[];
  spot?: SegmentRules;
  /** The exchange tells when its auctions open and close. */
  announcesAuctions?: boolean;
  /**
   * Spread over a default of checksZero: true, so an exchange can turn that off by giving false.
   */
  quantity: QuantityRules;
}

/** A commodity exchange with one market of derivatives, and auctions beside it. */
export function auctionExchange(exchange: AuctionExchange): ExchangeTable {
  // The name is built into the status fields: "MCX" gives sMCXDervNormalMkt and sMCXDervAMOMkt, so
  // its spelling and case must match them.
  const { logTag, name, segmentId, futures, others = [], spot, announcesAuctions, quantity } = exchange;
  // The exclamation mark checks nothing at run time: an unknown id throws here, while the table is
  // being built. The same list goes to the form's protection rule and to the order rules, which
  // keeps the two in step.
  const cappedSegments = [segmentOf(segmentId)!.mapped];
  const derivatives: SegmentRules = {
    id: segmentId,
    locator: C_V_NORMAL_DECIMALLOCATOR,
    instruments: [...futures, ...others],
    status: { normal: `s${name}DervNormalMkt`, afterMarket: `s${name}DervAMOMkt`, text: `s${name}Status` },
    sessions: announcesAuctions ? auctionSessions(name) : [],
  };
  return {
    logTag,
    segments: spot ? [derivatives, spot] : [derivatives],
    auctions: auctionRows(name),
    startingFlags: hiddenContract,
    fields: { ...auctionFields(futures), protection: cappedProtection(cappedSegments) },
    lookUp: commodityLookUp,
    orders: {
      ...commodityOrders,
      quantity: { checksZero: true, ...quantity },
      validity: { days: 'untilExpiry' },
      cappedSegments,
      own: { afterValidity: auctionIsKept },
    },
  };
}
