/*
 * Sets up a commodity derivatives exchange with an additional spot segment, which carries the id
 * C_V_UCX_SPOT and has no status of its own. Standard field rules and bracket protection are
 * combined with order rules written out here, without the shared commodityOrders. The class body
 * is empty because rulesOfExchange returns a complete base class.
 */
import {
  C_S_INSTRUMENT_EQUITIES_TEXT,
  C_S_INSTRUMENT_FUTBLN_TEXT,
  C_S_INSTRUMENT_FUTCOM_TEXT,
  C_S_INSTRUMENT_FUTENR_TEXT,
  C_S_INSTRUMENT_FUTMET_TEXT,
  C_S_INSTRUMENT_FUTSPT_TEXT,
  C_S_INSTRUMENT_NSECOM_TEXT,
  C_V_NORMAL_DECIMALLOCATOR,
  C_V_NSECOMM_DERIVATIVES,
  C_V_UCX_SPOT,
} from '@/core/constants';
import { oneIn } from './engine/disclosedShares';
import {
  futureFields,
  optionFields,
  orderTypeFields,
  shareFields,
  validityFields,
} from './engine/fieldRules';
import { bracketProtection } from './engine/protection';
import { rulesOfExchange } from './engine/rulesOfExchange';
import { goodsFutureScrips } from './engine/scripFields';

/**
 * Serves the field rules and the scrips, so these two agree. The segment keeps its own list, and a
 * name added here does not reach it.
 */
const futures = [C_S_INSTRUMENT_FUTCOM_TEXT, C_S_INSTRUMENT_NSECOM_TEXT, C_S_INSTRUMENT_FUTBLN_TEXT];

/**
 * The missingProduct entry holds the wording itself, unlike the disclosed-share rule, which is
 * given a message key.
 */
export class fn_NSECOMM extends rulesOfExchange({
  logTag: 'tr_NSECOMM',
  segments: [
    {
      id: C_V_NSECOMM_DERIVATIVES,
      locator: C_V_NORMAL_DECIMALLOCATOR,
      instruments: [
        C_S_INSTRUMENT_FUTBLN_TEXT,
        C_S_INSTRUMENT_FUTENR_TEXT,
        C_S_INSTRUMENT_FUTMET_TEXT,
        C_S_INSTRUMENT_NSECOM_TEXT,
      ],
      status: { normal: 'sNSECOMDervNormalMkt', afterMarket: 'sNSECOMDervAMOMkt', text: 'sNSECOMStatus' },
    },
    { id: C_V_UCX_SPOT, instruments: [C_S_INSTRUMENT_FUTSPT_TEXT] },
  ],
  fields: {
    instrument: [shareFields([C_S_INSTRUMENT_EQUITIES_TEXT]), futureFields(futures), optionFields('others')],
    orderType: orderTypeFields,
    validity: validityFields,
    protection: bracketProtection,
  },

  orders: {
    locator: C_V_NORMAL_DECIMALLOCATOR,
    scrips: [goodsFutureScrips(...futures)],
    missingProduct: 'Product Type cannot be blank',
    quantity: { disclosedPrefix: 'Disc', checksZero: true, disclosedShare: oneIn(4, 'ZQML53') },
  },
}) {}
