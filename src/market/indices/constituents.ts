import {
  C_S_TAG_DECIMALLOCATOR,
  C_S_TAG_EXPIRYDATE,
  C_S_TAG_INSTRUMENTID,
  C_S_TAG_MARKETLOT,
  C_S_TAG_OPTIONTYPE,
  C_S_TAG_PRICETICK,
  C_S_TAG_SCRIPTOKEN,
  C_S_TAG_SERIES,
  C_S_TAG_STRIKEPRICE,
  C_S_TAG_SYMBOL,
  C_V_TAG_MAPPEDMKTSEGID,
  C_V_TAG_SI_TEMPLATEID,
  C_V_TAG_SYMBOL,
  C_V_TAG_USERPRODUCT,
} from '@/core/constants';
import { isVendorMode } from '@/channel/vendorFeed';
import { deepCopy } from '@/core/deepCopy';
import { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { dayMark } from '@/core/newDay';
import type { Field } from '@/core/records';
import { request } from '@/core/request';
import { scripByPosition, type TagOfPosition } from '@/trading/contracts/readScripRecord';
import { GetScripDescForMW } from '@/trading/methods/scripDescriptions';
import { GetExchangeName, GetMarketSegmentID, GetSpotFutureSegmentId } from '@/trading/methods/segments';
import { vendor } from '../vendor/vendor';
import type { IndexHandOver } from './openIndex';
import { recordsOf } from './readIndices';

/** What an index is made of changes a few times a year, and as futures expire: it is asked for once a day. */
const known = new Map<string, readonly fn_Scrip[]>();

/** The scrips of an index; nothing when they could not be had, or nobody waits for them any more. */
export async function constituentsOf(
  index: IndexHandOver,
  signal: AbortSignal,
): Promise<fn_Scrip[] | undefined> {
  // The vendor's records know a scrip by other names than the broker's.
  const key = `${index.SegmentId}-${index.IndexName}-${isVendorMode()}-${dayMark()}`;
  const scrips =
    known.get(key) ?? (await (isVendorMode() ? askVendor(index, signal) : askBroker(index, signal)));
  if (scrips && scrips.length > 0) known.set(key, scrips);
  return scrips && deepCopy([...scrips]);
}

/** Where an exchange has its spot prices, its indices are made of futures. */
const segmentOfConstituents = ({ SegmentId }: IndexHandOver) => GetSpotFutureSegmentId(String(SegmentId));

/** There are no options among them. */
const nowhere = -1;

const tagOfPosition: TagOfPosition = [
  [0, C_S_TAG_SCRIPTOKEN],
  [1, C_S_TAG_SYMBOL],
  [4, C_S_TAG_EXPIRYDATE],
  [5, C_S_TAG_SERIES],
  [6, C_S_TAG_INSTRUMENTID],
  [8, C_S_TAG_MARKETLOT],
  [9, C_S_TAG_PRICETICK],
  [10, C_S_TAG_DECIMALLOCATOR],
  [nowhere, C_S_TAG_STRIKEPRICE],
  [nowhere, C_S_TAG_OPTIONTYPE],
];

async function askBroker(index: IndexHandOver, signal: AbortSignal): Promise<fn_Scrip[] | undefined> {
  const segment = segmentOfConstituents(index);
  const fields: Field[] = [
    [C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
    [C_V_TAG_MAPPEDMKTSEGID, segment],
    [C_V_TAG_SYMBOL, index.IndexName],
    [C_V_TAG_USERPRODUCT, 'HTML5'],
  ];
  const terms = { signal, withoutToken: true };
  const answer = await request('trading', 'GetIndexConstituentsDetails', fields, terms);
  const { ResponseStatus, ResponseString = '' } = answer?.reply ?? {};
  if (!ResponseStatus) return undefined;
  const MktSegId = GetMarketSegmentID(Number(segment));
  return recordsOf(ResponseString, '$', '|').flatMap(
    (record) => scripByPosition(record, MktSegId, tagOfPosition) ?? [],
  );
}

async function askVendor(index: IndexHandOver, signal: AbortSignal): Promise<fn_Scrip[] | undefined> {
  const segment = GetMarketSegmentID(Number(index.SegmentId));
  const exchange = GetExchangeName(segment);
  const answer = await vendor(signal).getIndexConstituents(exchange, index.CMOTGroup ?? '');
  const MapMktSegId = segmentOfConstituents(index);
  const MktSegId = GetMarketSegmentID(Number(MapMktSegId));
  return answer?.reply?.map(({ co_code: CMOTCode, symbol }) => {
    const scrip = Object.assign(new fn_Scrip(), { Symbol: symbol, CMOTCode, ExchangeName: exchange });
    Object.assign(scrip.ScripDet, { MapMktSegId, MktSegId, CMOTCode });
    scrip.MWSecurityDesc = GetScripDescForMW(scrip);
    return scrip;
  });
}
