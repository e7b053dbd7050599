import { C_V_TAG_MKTSEGID, C_V_TAG_SCRIPTOKEN } from '@/core/constants/tags';
import type { Dictionary } from '@/core/Global';
import { ConvertFromMappedSegmentIdToNormal } from '@/core/segmentTable';
import type { Market, Quote } from './Market';

/** The quote that a request names. */
export const namedQuote = (market: Market, fields: Dictionary): Quote | undefined =>
  market.quote(fields[C_V_TAG_MKTSEGID] ?? '', fields[C_V_TAG_SCRIPTOKEN] ?? '');

/** The same for the services that go by mapped segment ids. */
export function namedByMappedId(market: Market, fields: Dictionary): Quote | undefined {
  const segment = ConvertFromMappedSegmentIdToNormal(Number(fields[C_V_TAG_MKTSEGID]));
  return namedQuote(market, { ...fields, [C_V_TAG_MKTSEGID]: String(segment) });
}
