/*
 * Sets up a commodity exchange with a derivatives segment, which has a status but no id, and a
 * spot segment, which has an id but no status. Field rules are the standard ones, with options
 * handled by the 'others' entry, and order rules build on commodityOrders.
 */
import {
  C_S_INSTRUMENT_EQUITIES_TEXT,
  C_S_INSTRUMENT_FUTCOM_TEXT,
  C_S_INSTRUMENT_FUTSPT_TEXT,
  C_S_INSTRUMENT_OPTCOM_TEXT,
  C_V_NORMAL_DECIMALLOCATOR,
  C_V_UCX_SPOT,
} from '@/core/constants';
import { commodityOrders } from './engine/commodities';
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

/**
 * The quantity entry comes after the commodityOrders spread and replaces any quantity rules found
 * there, so both checksZero and the disclosed-share rule must be stated here.
 */
export class fn_UCX extends rulesOfExchange({
  logTag: 'UCX',
  segments: [
    {
      // Its derivatives have no segment id yet.
      locator: C_V_NORMAL_DECIMALLOCATOR,
      instruments: [C_S_INSTRUMENT_FUTCOM_TEXT, C_S_INSTRUMENT_OPTCOM_TEXT],
      status: { normal: 'sUCXDervNormalMkt', afterMarket: 'sUCXDervAMOMkt', text: 'sUCXStatus' },
    },
    { id: C_V_UCX_SPOT, instruments: [C_S_INSTRUMENT_FUTSPT_TEXT] },
  ],
  fields: {
    instrument: [
      shareFields([C_S_INSTRUMENT_EQUITIES_TEXT]),
      futureFields([C_S_INSTRUMENT_FUTCOM_TEXT]),
      optionFields('others'),
    ],
    orderType: orderTypeFields,
    validity: validityFields,
    protection: bracketProtection,
  },

  orders: {
    ...commodityOrders,
    quantity: { checksZero: true, disclosedShare: oneIn(4, 'ZQML53') },
  },
}) {}
