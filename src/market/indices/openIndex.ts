import type { VendorScripKey } from '@/channel/vendorFeed';
import type { fn_Scrip } from '@/core/fn_Scrip';
import type { IndexRow } from '@/core/IndexRow';
import { openScreen } from '@/core/openScreen';
import { ProcessQuote } from '../rowActions';
import { scripType } from './fn_IndexDetails';

export const indexScreen = 'Main.Index';

/** Which index the index screen shows. */
export interface IndexHandOver {
  IndexName: string;
  Token: string | number;
  /** The mapped id. */
  SegmentId: string | number;
  CMOTGroup?: string;
  CMOTIndexCode?: string;
}

export function handOverOf({ Symbol, ScripDet }: fn_Scrip): IndexHandOver {
  const { Token, MapMktSegId, CMOTGroup, CMOTIndexCode } = ScripDet as VendorScripKey;
  const atVendor = CMOTGroup ? { CMOTGroup, CMOTIndexCode } : {};
  return { IndexName: Symbol, Token, SegmentId: MapMktSegId, ...atVendor };
}

/** Opens the screen of an index, or the quote of a scrip that stands among the indices. */
export function OnClick({ ScripDetail, Type }: IndexRow): void {
  if (Type === scripType) ProcessQuote(ScripDetail);
  else openScreen(indexScreen, handOverOf(ScripDetail));
}
