/*
 * Sets up a commodity exchange with one segment and one kind of future, leaving the other rules to
 * auctionExchange; disclosed quantities go through oneIn(5).
 */
import { C_S_INSTRUMENT_FUTCOM_TEXT, C_V_ICEX_DERIVATIVES } from '@/core/constants';
import { auctionExchange } from './engine/commodities';
import { oneIn } from './engine/disclosedShares';
import { rulesOfExchange } from './engine/rulesOfExchange';

export class fn_ICEX extends rulesOfExchange(
  auctionExchange({
    logTag: 'tr_ICEX',
    name: 'ICEX',
    segmentId: C_V_ICEX_DERIVATIVES,
    futures: [C_S_INSTRUMENT_FUTCOM_TEXT],
    quantity: { disclosedShare: oneIn(5, 'ZQML388') },
  }),
) {}
