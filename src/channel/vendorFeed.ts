import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';

/** What the market-data vendor's client knows a scrip by, besides its key. */
export interface VendorScripKey extends fn_ScripKey {
  CMOTCode?: string;
  /** Of an index. */
  CMOTGroup?: string;
  CMOTIndexCode?: string;
  Symbol?: string;
  Instrument?: string;
  Expiry?: string;
  StrikePrice?: number | string;
  OptionType?: string;
}

/** One of the world's indices, as the vendor writes it. */
export interface WorldIndex {
  IndexId: string;
  IndexName: string;
  IndexCountry: string;
  Date: string;
  ClosePrice: string;
  Change: string;
  PercentageChange: string;
}

/** A scrip that an index is made of. */
export interface VendorConstituent {
  co_code: string;
  symbol: string;
  Price?: string;
  prevclosePrice?: string;
}

/** Asks for a list of a segment; it comes as the topic of the broker's list. */
type SegmentList = (exchange: string, instrument: string, segmentId: number) => void;

/** The market-data vendor's client, as far as price lists use it. */
export interface VendorFeed {
  getTopGainners: SegmentList;
  getTopLosers: SegmentList;
  getMASByValue: SegmentList;
  getMASByVolume: SegmentList;
  getWorldIndices(): Promise<{ worldindiceslist?: { worldindices?: WorldIndex[] | WorldIndex } }>;
  getIndexConstituents(
    exchange: string,
    group: string,
    code: string,
  ): Promise<VendorConstituent[] | VendorConstituent | undefined>;
  subscribeFeedsList(scrips: VendorScripKey[]): void;
  /** `all` drops whatever is subscribed. */
  unsubscribeFeedsList(scrips: VendorScripKey[], all?: boolean): void;
  /** The vendor's prices name no token. */
  scripMatchForBcast(price: fn_MultiTouchLineResponse, scrip: VendorScripKey): boolean;
}

/** Before login the prices come from the market-data vendor. */
export const isVendorMode = () => Global.CMOTAllowed === '1' && !Global.User.QCToken;
