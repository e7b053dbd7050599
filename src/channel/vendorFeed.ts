import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';

/** What the market-data vendor's client knows a scrip by, besides its key. */
export interface VendorScripKey extends fn_ScripKey {
  CMOTCode?: string;
  Symbol?: string;
  Instrument?: string;
  Expiry?: string;
  StrikePrice?: number | string;
  OptionType?: string;
}

/** The market-data vendor's client, as far as price lists use it. */
export interface VendorFeed {
  subscribeFeedsList(scrips: VendorScripKey[]): void;
  /** `all` drops whatever is subscribed. */
  unsubscribeFeedsList(scrips: VendorScripKey[], all?: boolean): void;
  /** The vendor's prices name no token. */
  scripMatchForBcast(price: fn_MultiTouchLineResponse, scrip: VendorScripKey): boolean;
}

/** Before login the prices come from the market-data vendor. */
export const isVendorMode = () => Global.CMOTAllowed === '1' && !Global.User.QCToken;
