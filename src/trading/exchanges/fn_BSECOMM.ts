import {
  C_S_INSTRUMENT_FUTCOM_TEXT,
  C_S_INSTRUMENT_NSECOM_TEXT,
  C_S_INSTRUMENT_OPTFUT_TEXT,
  C_V_BSECOMM_DERIVATIVES,
  C_V_MAPPED_BSECOMM_DERIVATIVES,
  C_V_NORMAL_DECIMALLOCATOR,
} from '@/core/constants';
import {
  auctionFields,
  auctionIsKept,
  commodityLookUp,
  commodityOrders,
  hiddenContract,
} from './engine/commodities';
import { oneInTen } from './engine/disclosedShares';
import { auctionRows } from './engine/marketStatus';
import { cappedProtection } from './engine/protection';
import { rulesOfExchange } from './engine/rulesOfExchange';

const cappedSegments = [C_V_MAPPED_BSECOMM_DERIVATIVES];

export class fn_BSECOMM extends rulesOfExchange({
  logTag: 'tr_BSECOMM',
  segments: [
    {
      id: C_V_BSECOMM_DERIVATIVES,
      locator: C_V_NORMAL_DECIMALLOCATOR,
      instruments: [C_S_INSTRUMENT_FUTCOM_TEXT, C_S_INSTRUMENT_OPTFUT_TEXT, C_S_INSTRUMENT_NSECOM_TEXT],
      status: { normal: 'sBSECOMMDervNormalMkt', afterMarket: 'sBSECOMMDervAMOMkt', text: 'sBSECOMMStatus' },
    },
  ],
  auctions: auctionRows('BSECOMM'),
  startingFlags: hiddenContract,
  fields: {
    ...auctionFields([C_S_INSTRUMENT_FUTCOM_TEXT]),
    protection: cappedProtection(cappedSegments),
  },

  lookUp: commodityLookUp,
  orders: {
    ...commodityOrders,
    quantity: { checksZero: true, excessCaption: 'Disclosed Lot', disclosedShare: oneInTen('DiscQty') },
    validity: { days: 'untilExpiry' },
    cappedSegments,
    own: { afterValidity: auctionIsKept },
  },
}) {}
