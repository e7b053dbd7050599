import type { IndexId } from '@/channel/LivePrices';
import { isVendorMode, type VendorScripKey } from '@/channel/vendorFeed';
import { fn_Scrip } from '@/core/fn_Scrip';
import { ConvertFromMappedSegmentIdToNormal } from '@/core/segmentTable';

/** The records of a reply, each split into its fields. Empty ones stand behind a closing delimiter. */
export const recordsOf = (text: string, between = '|', within = '$'): string[][] =>
  text
    .split(between)
    .filter((record) => record.trim() !== '')
    .map((record) => record.split(within));

/** What the server says of an index; its names at the vendor count only while the vendor gives the prices. */
type IndexNames = [name?: string, token?: string, mapped?: string, group?: string, code?: string];

export function indexScrip([name = '', Token = '', mapped = '', group, code]: IndexNames): fn_Scrip {
  const scrip = new fn_Scrip();
  const MapMktSegId = Number(mapped);
  const key: IndexId = { MktSegId: ConvertFromMappedSegmentIdToNormal(MapMktSegId), Token, isIndex: true };
  const atVendor: Partial<VendorScripKey> = { CMOTGroup: group, CMOTIndexCode: code };
  Object.assign(scrip.ScripDet, key, { MapMktSegId }, isVendorMode() ? atVendor : {});
  return Object.assign(scrip, { Symbol: name, DisplaySymbol: name, Token, isIndex: true });
}
