import { Global } from '@/core/Global';
import { IsAllowedClientFacility } from '@/core/permissions';
import { ViewGlobal } from '@/core/ViewGlobal';
import { hasLists } from './listTerms';

/** A segment whose gainers, losers and most active securities can be seen. */
export interface ListedSegment {
  ExchName: string;
  ExchangeDesc: string;
  MarketSegmentId: number;
  MappedMarketSegmentId: number;
  InstrName: string;
  /** The first kind of contract that is traded there. */
  instrument: string;
}

/** The segments that the user may see and that have such lists, each once. */
export function listedSegments(): ListedSegment[] {
  const isClient = Global.User.QCToken !== '';
  const all = isClient
    ? (Global.ExchManager?.GetExcInstWithMappedSegmentId() ?? [])
    : ViewGlobal.MarketDataService.getExchanges();
  const segments = new Map<string, ListedSegment>();
  for (const segment of all) {
    const { ExchName, ExchangeDesc, MarketSegmentId, MappedMarketSegmentId, InstrName } = segment;
    if (segments.has(ExchangeDesc)) continue;
    if (isClient && !IsAllowedClientFacility(Global.DeviceType, MappedMarketSegmentId)) continue;
    const instrument = all.find((other) => other.MarketSegmentId === MarketSegmentId)!.InstrName;
    segments.set(ExchangeDesc, {
      ExchName,
      ExchangeDesc,
      MarketSegmentId,
      MappedMarketSegmentId,
      InstrName,
      instrument,
    });
  }
  return [...segments.values()].filter(hasLists);
}
