/*
 * Turns a segment and a choice of list into the request record that the broker's service takes.
 * Everything rests on one table, searched by exchange and then by instrument: a segment found
 * there has lists, and its entry supplies the segment id and market type of the request.
 * `listedSegments` filters by the same lookup, so a new exchange or instrument needs an entry here
 * before it is offered.
 */
import { fn_TopGainerRequest } from '@/channel/records/fn_TopGainerRequest';
import * as ids from '@/core/constants/segments';
import type { ListedSegment } from './listedSegments';

/** The market type of the most active securities is given where it isn't that of the gainers and losers. */
type Terms = [instruments: string, segment: number, marketType: number | 'F', ofMostActive?: number | 'F'];

/** How each exchange's lists are asked for, by the instruments that they are about. */
const terms: Record<string, Terms[] | undefined> = {
  NSE: [
    ['EQUITIES', ids.C_V_NSE_CASH, 1],
    ['FUTURES FUTIDX FUTIVX FUTSTK', ids.C_V_NSE_DERIVATIVES, 'F'],
    ['OPTIONS OPTIDX OPTSTK', ids.C_V_NSE_DERIVATIVES, 3, 'F'],
  ],
  BSE: [
    ['EQUITIES', ids.C_V_BSE_CASH, 1],
    ['FUTURES FUTIDX FUTSTK', ids.C_V_BSE_DERIVATIVES, 'F'],
    ['OPTIONS OPTIDX OPTSTK', ids.C_V_BSE_DERIVATIVES, 3, 'F'],
  ],
  MCX: [
    ['FUTCOM', ids.C_V_MCX_DERIVATIVES, 'F'],
    ['SPOT', ids.C_V_MCX_SPOT, 1],
  ],
  ICEX: [
    ['FUTCOM', ids.C_V_ICEX_DERIVATIVES, 'F'],
    ['SPOT', ids.C_V_MCX_SPOT, 1],
  ],
  NCDEX: [
    ['FUTCOM', ids.C_V_NCDEX_DERIVATIVES, 'F'],
    ['SPOT', ids.C_V_NCDEX_SPOT, 2],
  ],
  NSEL: [
    ['SPTCOM', ids.C_V_NSEL_DERIVATIVES, 2],
    ['COM', ids.C_V_NSEL_SPOT, 1],
  ],
  MSE: [
    ['FUTCUR CURRENCY', ids.C_V_MSX_DERIVATIVES, 'F'],
    ['OPTCUR', ids.C_V_MSX_DERIVATIVES, 3, 'F'],
    ['CUR', ids.C_V_MSX_SPOT, 1],
    ['COM', ids.C_V_NSEL_SPOT, 1],
    ['EQUITIES', ids.C_V_MSX_CASH, 1],
    ['FUTURES FUTIDX FUTSTK', ids.C_V_MSX_FAO, 'F'],
    ['OPTIONS OPTIDX OPTSTK', ids.C_V_MSX_FAO, 3, 'F'],
  ],
  NSECDS: [
    ['FUTCUR', ids.C_V_NSX_DERIVATIVES, 'F'],
    ['OPTCUR', ids.C_V_NSX_DERIVATIVES, 3, 'F'],
  ],
  BSECDS: [['FUTCUR OPTCUR', ids.C_V_BSECDX_DERIVATIVES, 'F']],
  BSECOMM: [['FUTCOM', ids.C_V_BSECOMM_DERIVATIVES, 'F']],
  DSE: [['EQUITIES', ids.C_V_DSE_CASH, 1]],
  DGCX: [
    ['FUTCOM', ids.C_V_DGCX_DERIVATIVES, 'F'],
    ['OPTCOM', ids.C_V_DGCX_DERIVATIVES, 3, 'F'],
  ],
  NSECOMM: [
    ['FUTCOM', ids.C_V_NSECOMM_DERIVATIVES, 'F'],
    ['OPTCOM', ids.C_V_NSECOMM_DERIVATIVES, 3, 'F'],
  ],
  BFX: [
    ['FUTURES FUTCOM FUTCUR FUTIDX', ids.C_V_BFX_DERIVATIVES, 'F'],
    ['OPTIONS OPTCOM OPTCUR OPTIDX', ids.C_V_BFX_DERIVATIVES, 3, 'F'],
  ],
};

const indexOfExchange: Record<string, string | undefined> = { NSE: 'Nifty 50', BSE: 'SENSEX' };
/**
 * For these exchanges the request carries a `MaxValue` of '0'; for others the spread adds nothing,
 * and the record keeps the value it was created with.
 */
const withoutHighestPrice = ['NSECDS', 'BSECDS'];

/**
 * Matches whole words, so 'FUTIDX' finds the futures entry but 'FUT' finds none. The first
 * matching entry wins, and an exchange that isn't in the table gives undefined.
 */
const termsOf = ({ ExchName, instrument }: ListedSegment): Terms | undefined =>
  terms[ExchName]?.find(([instruments]) => instruments.split(' ').includes(instrument));

/** Offers for sale, say, have neither gainers nor losers. */
export const hasLists = (segment: ListedSegment): boolean => termsOf(segment) !== undefined;

/** Asks for all that a segment's list holds. `kind` is one of the two that each list has. */
export function listRequest(
  segment: ListedSegment,
  kind: 1 | 2,
  list: 'movers' | 'most active',
): fn_TopGainerRequest {
  const { ExchName, instrument } = segment;
  // An entry without a fourth item uses its market type for both lists. NSE 'OPTIDX' gives 3 for
  // movers and 'F' for most active, while NSE 'EQUITIES' gives 1 for both. Without an entry,
  // `SegmentId` is undefined and the market type 0.
  const [, SegmentId, marketType = 0, ofMostActive = marketType] = termsOf(segment) ?? [];
  // Movers name the exchange's index for any instrument, most active only for equities: NSE
  // futures send 'Nifty 50' in the first case and an empty `Series` in the second.
  const isRanked = list === 'movers' || instrument === 'EQUITIES';
  return Object.assign(new fn_TopGainerRequest(), {
    BroadcastReqType: kind,
    NoOfRecords: '-1',
    SegmentId,
    MarketType: list === 'movers' ? marketType : ofMostActive,
    Series: isRanked ? (indexOfExchange[ExchName] ?? '') : '',
    ...(withoutHighestPrice.includes(ExchName) && { MaxValue: '0' }),
  });
}
