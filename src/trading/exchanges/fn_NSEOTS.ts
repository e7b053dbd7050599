/*
 * Sets up an exchange segment that takes bids only, for equities offered within a price band or at
 * a cut-off price. Most entry fields are switched off for the instrument, and two local checks do
 * the rest: one after the symbol refuses sell orders, the other runs last and judges the price.
 * The price check reads the band and the cut-off choice from the order's entries, converts prices
 * to units of the order, and compares those.
 */
import {
  C_S_INSTRUMENT_EQUITIES_TEXT,
  C_S_ORDER_REGULARLOT_TEXT,
  C_S_ORDER_STOPLOSS_TEXT,
  C_S_VALUE_GTD,
  C_V_NORMAL_DECIMALLOCATOR,
  C_V_OFS_IPO_BONDS,
  CONST_QTY_CAPTION,
} from '@/core/constants';
import { Global } from '@/core/Global';
import { fixedDecimals } from '@/core/numbers';
import { isNumber, isZero, readAmount } from './engine/amounts';
import type { Check, Fault } from './engine/Check';
import { equityDisclosedShare } from './engine/disclosedShares';
import { shareFields } from './engine/fieldRules';
import { message } from './engine/messages';
import { noProtection } from './engine/protection';
import { inUnits } from './engine/PriceUnit';
import { rulesOfExchange } from './engine/rulesOfExchange';
import { shareScrips } from './engine/scripFields';

const scrips = [shareScrips(C_S_INSTRUMENT_EQUITIES_TEXT)];

const isBid: Check = function* ({ isSell }) {
  if (isSell) yield ['Symbol', 'Sell order not allowed for this segment'];
};

/**
 * Either condition is enough. Number lets the category arrive as 5 or as '5'.
 */
const isInstitution = () => Number(Global.User.HarnCategory) === 5 || Global.User.NSEEQParticipantID !== '';

/** A bid names a price within the offer's band, or takes the price at which the offer is cut off. */
const bidHasPrice: Check = function* ({ entries, price, series, unit }) {
  const isAtMarket = isZero(price);
  // Does not return, so later faults can join this one; the same holds for the series test that
  // follows.
  if (isAtMarket && series.toUpperCase() === 'IS')
    yield ['Price', 'Market order not allowed for this series'];
  if (isInstitution() && series.toUpperCase() === 'RS')
    yield ['Series', 'RS series not allowed for this client'];
  // A ticked cut-off needs no price within the band, so the check ends here. It also ends, without
  // a fault of its own, for a price that is not a number.
  if (entries.getItem('ChkCutOff') || !isNumber(price)) return;

  // Both entries must agree: IsCutOffAllowed has to read as 1 and hasCutOff has to be truthy.
  const isCutOffOffered = Number(entries.getItem('IsCutOffAllowed')) === 1 && entries.getItem('hasCutOff');
  if (isAtMarket && isCutOffOffered) {
    yield ['Price', 'Kindly enter a valid Price or select cut Off option for Market/Cut-Off Order'];
  }
  const bid = inUnits(price.value, unit);
  // Yields and then leaves, so a bid of zero is not measured against the band as well.
  if (bid === 0) return yield ['Price', 'Market orders allowed only for CutOff'];

  const [floor, cap] = (['FloorPrice', 'CapPrice'] as const).map((field) => {
    // An offer without this end of the band gives 0, or nothing that can be read.
    const value = readAmount(entries.getItem(field)).value || 0;
    // The units are for comparing and the text, with two decimals, for the message. The cast to a
    // pair is needed because map returns an array of unknown length.
    return { units: inUnits(value, unit), text: fixedDecimals(value, 2) };
  }) as [BandEnd, BandEnd];
  // Zero units mean no limit on this side, and the ends belong to the band. With a floor of 100
  // and no cap, 95 is refused while 100 and 500 pass.
  const isTooLow = floor.units !== 0 && bid < floor.units;
  const isTooHigh = cap.units !== 0 && bid > cap.units;
  if (isTooLow || isTooHigh) yield bandFault(floor, cap);
};

/**
 * One end of the price band. Zero units stand for an end that is not set.
 */
interface BandEnd {
  units: number;
  text: string;
}

/**
 * Expects at least one end to be set, which holds because a bid can only be too low or too high
 * against a nonzero end. With both set, the message names both, whichever was broken.
 */
function bandFault(floor: BandEnd, cap: BandEnd): Fault {
  if (floor.units && cap.units) return ['Price', `Kindly enter price between ${floor.text} and ${cap.text}`];
  return [
    'Price',
    floor.units ? `Kindly enter price above ${floor.text}` : `Kindly enter price below ${cap.text}`,
  ];
}

export class fn_NSEOTS extends rulesOfExchange({
  logTag: 'NSEOTS',
  segments: [
    {
      id: C_V_OFS_IPO_BONDS,
      locator: C_V_NORMAL_DECIMALLOCATOR,
      instruments: [C_S_INSTRUMENT_EQUITIES_TEXT],
      status: { normal: 'sNSEOTSNormalMkt', afterMarket: 'sNSEOTSAMOMkt', text: 'sNSEOTSStatus' },
    },
  ],
  fields: {
    instrument: [
      shareFields([C_S_INSTRUMENT_EQUITIES_TEXT], {
        hasBuySell: false,
        hasOrderType: false,
        hasValidity: false,
        hasDiscQty: false,
        hasCOL: false,
        hasProductType: false,
        hasTriggerPrice: false,
      }),
    ],
    // For other order types the empty object names no flag, so this rule changes nothing.
    orderType: (orderType) => {
      const isStopLoss = orderType === C_S_ORDER_STOPLOSS_TEXT;
      return isStopLoss || orderType === C_S_ORDER_REGULARLOT_TEXT
        ? { hasTriggerPrice: isStopLoss, hasDiscQty: false }
        : {};
    },
    validity: (validity) => ({ hasDay: validity === C_S_VALUE_GTD }),
    protection: noProtection,
  },

  lookUp: scrips,
  orders: {
    locator: C_V_NORMAL_DECIMALLOCATOR,
    scrips,
    takesBidsOnly: true,
    quantity: {
      // A fixed caption, independent of the instrument.
      caption: () => CONST_QTY_CAPTION,
      isByLot: true,
      needsLot: 'first',
      disclosedShare: equityDisclosedShare,
      disclosedLotMessage: (caption) => message('ZQML57') + caption + message('ZQML58'),
    },
    own: { afterSymbol: isBid, last: bidHasPrice },
  },
}) {}
