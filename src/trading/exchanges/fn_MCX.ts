import {
  C_S_INSTRUMENT_FUTCOM_TEXT,
  C_S_INSTRUMENT_FUTIDX_TEXT,
  C_S_INSTRUMENT_FUTSPT_TEXT,
  C_S_INSTRUMENT_MCXFUTSPT_TEXT,
  C_S_INSTRUMENT_OPTFUT_TEXT,
  C_V_MAPPED_MCX_DERIVATIVES,
  C_V_MCX_DERIVATIVES,
  C_V_MCX_SPOT,
  C_V_NORMAL_DECIMALLOCATOR,
} from '@/core/constants';
import {
  auctionFields,
  auctionInstruments,
  auctionIsKept,
  commodityLookUp,
  commodityOrders,
  hiddenContract,
} from './engine/commodities';
import { oneIn } from './engine/disclosedShares';
import { auctionRows, auctionSessions } from './engine/marketStatus';
import { cappedProtection } from './engine/protection';
import { rulesOfExchange } from './engine/rulesOfExchange';

const futures = [C_S_INSTRUMENT_FUTCOM_TEXT, C_S_INSTRUMENT_FUTIDX_TEXT];
const cappedSegments = [C_V_MAPPED_MCX_DERIVATIVES];

export class fn_MCX extends rulesOfExchange({
  logTag: 'MCX',
  segments: [
    {
      id: C_V_MCX_DERIVATIVES,
      locator: C_V_NORMAL_DECIMALLOCATOR,
      instruments: [...futures, C_S_INSTRUMENT_OPTFUT_TEXT, ...auctionInstruments],
      status: { normal: 'sMCXDervNormalMkt', afterMarket: 'sMCXDervAMOMkt', text: 'sMCXStatus' },
      sessions: auctionSessions('MCX'),
    },
    { id: C_V_MCX_SPOT, instruments: [C_S_INSTRUMENT_FUTSPT_TEXT, C_S_INSTRUMENT_MCXFUTSPT_TEXT] },
  ],
  auctions: auctionRows('MCX'),
  startingFlags: hiddenContract,
  fields: { ...auctionFields(futures), protection: cappedProtection(cappedSegments) },

  lookUp: commodityLookUp,
  orders: {
    ...commodityOrders,
    quantity: { checksZero: true, disclosedShare: oneIn(4, 'ZQML53') },
    validity: { days: 'untilExpiry' },
    cappedSegments,
    own: { afterValidity: auctionIsKept },
  },
}) {}
