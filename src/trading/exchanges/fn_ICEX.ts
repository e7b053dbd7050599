import {
  C_S_INSTRUMENT_FUTCOM_TEXT,
  C_V_ICEX_DERIVATIVES,
  C_V_MAPPED_ICEX_DERIVATIVES,
  C_V_NORMAL_DECIMALLOCATOR,
} from '@/core/constants';
import {
  auctionFields,
  auctionIsKept,
  commodityLookUp,
  commodityOrders,
  hiddenContract,
} from './engine/commodities';
import { oneIn } from './engine/disclosedShares';
import { auctionRows } from './engine/marketStatus';
import { cappedProtection } from './engine/protection';
import { rulesOfExchange } from './engine/rulesOfExchange';

const futures = [C_S_INSTRUMENT_FUTCOM_TEXT];
const cappedSegments = [C_V_MAPPED_ICEX_DERIVATIVES];

export class fn_ICEX extends rulesOfExchange({
  logTag: 'tr_ICEX',
  segments: [
    {
      id: C_V_ICEX_DERIVATIVES,
      locator: C_V_NORMAL_DECIMALLOCATOR,
      instruments: futures,
      status: { normal: 'sICEXDervNormalMkt', afterMarket: 'sICEXDervAMOMkt', text: 'sICEXStatus' },
    },
  ],
  auctions: auctionRows('ICEX'),
  startingFlags: hiddenContract,
  fields: { ...auctionFields(futures), protection: cappedProtection(cappedSegments) },

  lookUp: commodityLookUp,
  orders: {
    ...commodityOrders,
    quantity: { checksZero: true, disclosedShare: oneIn(5, 'ZQML388') },
    validity: { days: 'untilExpiry' },
    cappedSegments,
    own: { afterValidity: auctionIsKept },
  },
}) {}
