/*
 * Sets up a commodity exchange with a single segment. auctionExchange builds the full rule set
 * from the few options given here, and rulesOfExchange turns that into the base class, so the
 * class body stays empty.
 */
import {
  C_S_INSTRUMENT_FUTCOM_TEXT,
  C_S_INSTRUMENT_NSECOM_TEXT,
  C_S_INSTRUMENT_OPTFUT_TEXT,
  C_V_BSECOMM_DERIVATIVES,
} from '@/core/constants';
import { auctionExchange } from './engine/commodities';
import { oneInTen } from './engine/disclosedShares';
import { rulesOfExchange } from './engine/rulesOfExchange';

export class fn_BSECOMM extends rulesOfExchange(
  auctionExchange({
    logTag: 'tr_BSECOMM',
    name: 'BSECOMM',
    segmentId: C_V_BSECOMM_DERIVATIVES,
    futures: [C_S_INSTRUMENT_FUTCOM_TEXT],
    others: [C_S_INSTRUMENT_OPTFUT_TEXT, C_S_INSTRUMENT_NSECOM_TEXT],
    quantity: { disclosedShare: oneInTen('DiscQty'), excessCaption: 'Disclosed Lot' },
  }),
) {}
