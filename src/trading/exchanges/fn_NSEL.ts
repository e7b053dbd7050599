/*
 * Sets up a commodity exchange with auctions, a derivatives segment and a spot segment. Sessions
 * and auction rows are both generated from the text 'NSEL', and the shared commodity rules form
 * the base of the order rules. Two checks are hooked in: one after the days that refuses the spot
 * instrument, and the shared auction check after the validity.
 */
import {
  C_S_INSTRUMENT_FUTCOM_TEXT,
  C_S_INSTRUMENT_MCXFUTSPT_TEXT,
  C_S_INSTRUMENT_NSELSPTCOM_TEXT,
  C_V_NORMAL_DECIMALLOCATOR,
  C_V_NSEL_DERIVATIVES,
  C_V_NSEL_SPOT,
} from '@/core/constants';
import type { Check } from './engine/Check';
import { auctionInstruments, auctionIsKept, commodityOrders, hiddenContract } from './engine/commodities';
import { oneIn } from './engine/disclosedShares';
import { futureFields, orderTypeFields, plainFields, validityFields } from './engine/fieldRules';
import { auctionRows, auctionSessions } from './engine/marketStatus';
import { message } from './engine/messages';
import { preferredBracketProtection } from './engine/protection';
import { rulesOfExchange } from './engine/rulesOfExchange';

/**
 * The refused instrument is the only one in the C_V_NSEL_SPOT segment, so the segment exists but
 * an order in it gets a fault.
 */
const spotIsNotTraded: Check = function* ({ instrument }) {
  if (instrument === C_S_INSTRUMENT_MCXFUTSPT_TEXT) yield ['Instrument', message('ZQML79')];
};

/**
 * The own entry replaces any that commodityOrders brings, which is why auctionIsKept has to be
 * named here.
 */
export class fn_NSEL extends rulesOfExchange({
  logTag: 'NSEL',
  segments: [
    {
      id: C_V_NSEL_DERIVATIVES,
      locator: C_V_NORMAL_DECIMALLOCATOR,
      instruments: [C_S_INSTRUMENT_NSELSPTCOM_TEXT, C_S_INSTRUMENT_FUTCOM_TEXT, ...auctionInstruments],
      status: { normal: 'sNSELNormalMkt', afterMarket: 'sNSELAMOMkt', text: 'sNSELStatus' },
      sessions: auctionSessions('NSEL'),
    },
    { id: C_V_NSEL_SPOT, instruments: [C_S_INSTRUMENT_MCXFUTSPT_TEXT] },
  ],
  auctions: auctionRows('NSEL'),
  startingFlags: hiddenContract,
  fields: {
    instrument: [futureFields([C_S_INSTRUMENT_FUTCOM_TEXT]), plainFields('others')],
    orderType: orderTypeFields,
    validity: validityFields,
    protection: preferredBracketProtection(0),
  },

  orders: {
    ...commodityOrders,
    quantity: { checksZero: true, disclosedShare: oneIn(10, 'ZQML52') },
    own: { afterDays: spotIsNotTraded, afterValidity: auctionIsKept },
  },
}) {}
