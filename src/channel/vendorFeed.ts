import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';

/** What the market-data vendor's client knows a scrip by, besides its key. */
export interface VendorScripKey extends fn_ScripKey {
  /** The code of a company: of a share. */
  CMOTCode?: string;
  /** The group and the code of an index. */
  CMOTGroup?: string;
  CMOTIndexCode?: string;
  /** Others that release this index leave it subscribed. */
  IsDefaultIndice?: boolean;
  Symbol?: string;
  Instrument?: string;
  Expiry?: string;
  ExpiryDate?: string;
  StrikePrice?: number | string;
  OptionType?: string;
}

/** Before login the prices come from the market-data vendor. */
export const isVendorMode = () => Global.CMOTAllowed === '1' && !Global.User.QCToken;
