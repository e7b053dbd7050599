/*
 * Describes the BSECDX exchange, currency and interest rate contracts plus a spot segment, as
 * settings for rulesOfExchange, whose class is extended without additions. What sets it apart is
 * the COL field, which is governed in turn by the starting flags, the chosen instrument and the
 * validity. The share of a quantity that may be disclosed is read from Global through a function,
 * so a setting loaded after this module still counts.
 */
import {
  C_S_INSTRUMENT_CUR_TEXT,
  C_S_INSTRUMENT_EQUITIES_TEXT,
  C_S_INSTRUMENT_FUTCUR_TEXT,
  C_S_INSTRUMENT_FUTINT_TEXT,
  C_S_INSTRUMENT_FUTIRD_TEXT,
  C_S_INSTRUMENT_FUTIRT_TEXT,
  C_S_INSTRUMENT_OPTCUR_TEXT,
  C_S_VALUE_DAY,
  C_V_BSECDX_DERIVATIVES,
  C_V_BSECDX_SPOT,
  C_V_CURRENCY_DECIMALLOCATOR,
} from '@/core/constants';
import { Global } from '@/core/Global';
import { percentage } from './engine/disclosedShares';
import {
  futureFields,
  optionFields,
  orderTypeFields,
  shareFields,
  validityFields,
} from './engine/fieldRules';
import { marketProtection } from './engine/protection';
import { rulesOfExchange } from './engine/rulesOfExchange';
import { goodsFutureScrips, goodsOptionScrips } from './engine/scripFields';

const futures = [C_S_INSTRUMENT_FUTCUR_TEXT, C_S_INSTRUMENT_FUTIRD_TEXT, C_S_INSTRUMENT_FUTIRT_TEXT];

export class fn_BSECDX extends rulesOfExchange({
  logTag: 'BSECDX',
  segments: [
    {
      id: C_V_BSECDX_DERIVATIVES,
      locator: C_V_CURRENCY_DECIMALLOCATOR,
      instruments: [...futures, C_S_INSTRUMENT_OPTCUR_TEXT],
      status: { normal: 'sBSECDXNormalMkt', afterMarket: 'sBSECDXAMOMkt', text: 'sBSECDXStatus' },
    },
    { id: C_V_BSECDX_SPOT, instruments: [C_S_INSTRUMENT_CUR_TEXT] },
  ],
  // COL is on before an instrument is chosen; the spot and equity instruments switch it off,
  // futures and options keep it on.
  startingFlags: () => ({ hasCOL: true, hasCOLEnabled: true }),
  fields: {
    instrument: [
      shareFields([C_S_INSTRUMENT_CUR_TEXT, C_S_INSTRUMENT_EQUITIES_TEXT], { hasCOL: false }),
      futureFields(futures, { hasCOL: true }),
      optionFields('others', { hasCOL: true }),
    ],
    orderType: orderTypeFields,
    // COL goes with day orders only. FUTIRT shows it at first, but choosing IOC leaves just
    // 'expiry trigger'.
    validity: (validity) => ({ ...validityFields(validity), hasCOL: validity === C_S_VALUE_DAY }),
    protection: marketProtection,
  },

  orders: {
    locator: C_V_CURRENCY_DECIMALLOCATOR,
    scrips: [
      goodsFutureScrips(C_S_INSTRUMENT_FUTCUR_TEXT, C_S_INSTRUMENT_FUTINT_TEXT),
      goodsOptionScrips(C_S_INSTRUMENT_OPTCUR_TEXT),
    ],
    quantity: {
      checksZero: true,
      disclosedShare: percentage(() => Global.dConfigMaster.CONST_BSECDSDQ_ALLOWED),
      isStopLossWhole: true,
    },
    price: {
      decimalsKey: 'ZQML60',
      triggerDecimalsKey: 'ZQML67',
      isTickInRupees: () => true,
      hasHighest: true,
    },
    validity: { takesCallAuctions: true },
  },
}) {}
