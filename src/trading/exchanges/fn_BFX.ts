/*
 * Describes the BFX exchange in one settings object, from which rulesOfExchange makes the base
 * class; the class body is empty, so all behaviour comes from there. The object is built once,
 * when the module loads. Its segments place instruments, its field rules steer the order form, and
 * its order settings configure the validation of scrip, quantity and price.
 */
import {
  C_S_INSTRUMENT_BFXFUTSPT_TEXT,
  C_S_INSTRUMENT_CUR_TEXT,
  C_S_INSTRUMENT_FUTCOM_TEXT,
  C_S_INSTRUMENT_FUTCUR_TEXT,
  C_S_INSTRUMENT_FUTIDX_TEXT,
  C_S_INSTRUMENT_FUTINT_TEXT,
  C_S_INSTRUMENT_FUTSPT_TEXT,
  C_S_INSTRUMENT_OPTCOM_TEXT,
  C_S_INSTRUMENT_OPTCUR_TEXT,
  C_S_INSTRUMENT_OPTIDX_TEXT,
  C_V_BFX_DERIVATIVES,
  C_V_BFX_SPOT,
  C_V_CURRENCY_DECIMALLOCATOR,
  C_V_NORMAL_DECIMALLOCATOR,
} from '@/core/constants';
import { forInstruments, oneIn } from './engine/disclosedShares';
import { futureFields, optionFields, orderTypeFields, validityFields } from './engine/fieldRules';
import {
  hasBracketAtMarket,
  hidden,
  isAtMarket,
  offering,
  preferredProtection,
  type ProtectionRule,
} from './engine/protection';
import { rulesOfExchange } from './engine/rulesOfExchange';
import { goodsFutureScrips, goodsOptionScrips } from './engine/scripFields';

const futures = [C_S_INSTRUMENT_FUTIDX_TEXT, C_S_INSTRUMENT_FUTCOM_TEXT, C_S_INSTRUMENT_FUTCUR_TEXT];
const options = [C_S_INSTRUMENT_OPTCOM_TEXT, C_S_INSTRUMENT_OPTCUR_TEXT, C_S_INSTRUMENT_OPTIDX_TEXT];

const currencies = [
  C_S_INSTRUMENT_FUTCUR_TEXT,
  C_S_INSTRUMENT_CUR_TEXT,
  C_S_INSTRUMENT_FUTINT_TEXT,
  C_S_INSTRUMENT_OPTCUR_TEXT,
];

/**
 * Applies to an order at market price or to a bracket that hasBracketAtMarket accepts; in other
 * cases the field is hidden and no preference is looked up. The percentage offered depends on the
 * segment id alone, not on the mapped id.
 */
const preferredMarketProtection: ProtectionRule = (request) =>
  isAtMarket(request.price) || hasBracketAtMarket(request)
    ? offering(preferredProtection(request.segmentId, ''))
    : hidden;

/**
 * Instruments outside the futures list get the option fields through 'others', so SPOT also shows
 * expiry, strike and type. The spot segment names no locator, hence its lookup gives undefined.
 */
export class fn_BFX extends rulesOfExchange({
  logTag: 'BFX',
  segments: [
    {
      id: C_V_BFX_DERIVATIVES,
      locator: C_V_NORMAL_DECIMALLOCATOR,
      instruments: [...futures, ...options],
      status: { normal: 'sBFXDervNormalMkt', afterMarket: 'sBFXDervAMOMkt', text: 'sBFXStatus' },
    },
    { id: C_V_BFX_SPOT, instruments: [C_S_INSTRUMENT_BFXFUTSPT_TEXT, C_S_INSTRUMENT_FUTSPT_TEXT] },
  ],
  fields: {
    instrument: [futureFields(futures), optionFields('others')],
    orderType: orderTypeFields,
    validity: validityFields,
    protection: preferredMarketProtection,
  },

  orders: {
    locator: C_V_CURRENCY_DECIMALLOCATOR,
    scrips: [
      goodsFutureScrips(C_S_INSTRUMENT_FUTCUR_TEXT, C_S_INSTRUMENT_FUTINT_TEXT),
      goodsOptionScrips(C_S_INSTRUMENT_OPTCUR_TEXT),
    ],
    quantity: { checksZero: true, disclosedShare: forInstruments(currencies, oneIn(4, 'ZQML53')) },
    price: {
      decimalsKey: 'ZQML60',
      triggerDecimalsKey: 'ZQML67',
      triggerTickKey: 'ZQML62',
    },
  },
}) {}
