/*
 * Sets up a commodity exchange with a derivatives segment and a separate spot segment, both
 * described by options that auctionExchange expands into rules. The auction instruments are spread
 * into the derivatives list, so a change to that shared list reaches this exchange too.
 */
import {
  C_S_INSTRUMENT_FUTCOM_TEXT,
  C_S_INSTRUMENT_FUTIDX_TEXT,
  C_S_INSTRUMENT_FUTSPT_TEXT,
  C_S_INSTRUMENT_MCXFUTSPT_TEXT,
  C_S_INSTRUMENT_OPTFUT_TEXT,
  C_V_MCX_DERIVATIVES,
  C_V_MCX_SPOT,
} from '@/core/constants';
import { auctionExchange, auctionInstruments } from './engine/commodities';
import { oneIn } from './engine/disclosedShares';
import { rulesOfExchange } from './engine/rulesOfExchange';

export class fn_MCX extends rulesOfExchange(
  auctionExchange({
    logTag: 'MCX',
    name: 'MCX',
    segmentId: C_V_MCX_DERIVATIVES,
    futures: [C_S_INSTRUMENT_FUTCOM_TEXT, C_S_INSTRUMENT_FUTIDX_TEXT],
    others: [C_S_INSTRUMENT_OPTFUT_TEXT, ...auctionInstruments],
    spot: { id: C_V_MCX_SPOT, instruments: [C_S_INSTRUMENT_FUTSPT_TEXT, C_S_INSTRUMENT_MCXFUTSPT_TEXT] },
    announcesAuctions: true,
    quantity: { disclosedShare: oneIn(4, 'ZQML53') },
  }),
) {}
