/*
 * Sets up a currency and interest-rate exchange with a derivatives segment and a spot segment for
 * the underlyings. The lists of futures and underlyings feed both the segments and the field
 * rules, while the order rules name their scrips separately. The COL flags start as true and are
 * then adjusted by instrument and validity. Prices use the currency locator and their own message
 * keys for wrong decimals.
 */
import {
  C_S_INSTRUMENT_FUTCUR_TEXT,
  C_S_INSTRUMENT_FUTINT_TEXT,
  C_S_INSTRUMENT_FUTIRC_TEXT,
  C_S_INSTRUMENT_FUTIRD_TEXT,
  C_S_INSTRUMENT_FUTIRT_TEXT,
  C_S_INSTRUMENT_INDEX_TEXT,
  C_S_INSTRUMENT_OPTCUR_TEXT,
  C_S_INSTRUMENT_UNDCUR_TEXT,
  C_S_INSTRUMENT_UNDIRD_TEXT,
  C_S_INSTRUMENT_UNDIRT_TEXT,
  C_S_VALUE_DAY,
  C_V_CURRENCY_DECIMALLOCATOR,
  C_V_NSX_DERIVATIVES,
  C_V_NSX_SPOT,
} from '@/core/constants';
import { oneIn } from './engine/disclosedShares';
import {
  futureFields,
  optionFields,
  orderTypeFields,
  plainFields,
  validityFields,
} from './engine/fieldRules';
import { bracketProtection } from './engine/protection';
import { rulesOfExchange } from './engine/rulesOfExchange';
import { goodsFutureScrips, goodsOptionScrips } from './engine/scripFields';

/**
 * A name added here reaches the segment and the field rules but not goodsFutureScrips, which has
 * its own list.
 */
const futures = [
  C_S_INSTRUMENT_FUTCUR_TEXT,
  C_S_INSTRUMENT_FUTIRD_TEXT,
  C_S_INSTRUMENT_FUTIRT_TEXT,
  C_S_INSTRUMENT_FUTIRC_TEXT,
];

/**
 * Fills the spot segment and gets plainFields, so the 'others' entry after it is left for the
 * options.
 */
const underlyings = [
  C_S_INSTRUMENT_INDEX_TEXT,
  C_S_INSTRUMENT_UNDCUR_TEXT,
  C_S_INSTRUMENT_UNDIRD_TEXT,
  C_S_INSTRUMENT_UNDIRT_TEXT,
];

export class fn_NSX extends rulesOfExchange({
  logTag: 'NSX',
  segments: [
    {
      id: C_V_NSX_DERIVATIVES,
      locator: C_V_CURRENCY_DECIMALLOCATOR,
      instruments: [...futures, C_S_INSTRUMENT_OPTCUR_TEXT],
      status: { normal: 'sNSXNormalMkt', afterMarket: 'sNSXAMOMkt', text: 'sNSXStatus' },
    },
    { id: C_V_NSX_SPOT, instruments: underlyings },
  ],
  // Both flags are fixed; no user setting is consulted.
  startingFlags: () => ({ hasCOL: true, hasCOLEnabled: true }),
  fields: {
    instrument: [
      futureFields(futures, { hasCOL: true }),
      plainFields(underlyings, { hasCOL: true }),
      optionFields('others', { hasCOL: false }),
    ],
    orderType: orderTypeFields,
    // Placed after the spread so that it wins over any hasCOL from validityFields. Only
    // C_S_VALUE_DAY gives true.
    validity: (validity) => ({ ...validityFields(validity), hasCOL: validity === C_S_VALUE_DAY }),
    protection: bracketProtection,
  },

  orders: {
    locator: C_V_CURRENCY_DECIMALLOCATOR,
    scrips: [
      goodsFutureScrips(
        C_S_INSTRUMENT_FUTCUR_TEXT,
        C_S_INSTRUMENT_FUTINT_TEXT,
        C_S_INSTRUMENT_FUTIRD_TEXT,
        C_S_INSTRUMENT_FUTIRT_TEXT,
      ),
      goodsOptionScrips(C_S_INSTRUMENT_OPTCUR_TEXT),
    ],
    quantity: { checksZero: true, disclosedShare: oneIn(10, 'ZQML52'), isStopLossWhole: true },
    price: {
      decimalsKey: 'ZQML60',
      triggerDecimalsKey: 'ZQML67',
      // Ignores the segment it may be given, so ticks count as rupees throughout this exchange.
      isTickInRupees: () => true,
      hasHighest: true,
    },
    validity: { takesCallAuctions: true },
  },
}) {}
