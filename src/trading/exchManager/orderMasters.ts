/*
 * Builds lookup tables, keyed by segment, of the validities, order types and products that can be
 * chosen. The first two come from one fixed list of rows, so a segment added there appears in
 * both; the third is parsed from a text that the caller passes. Each call fills a new table, and
 * several names for a segment stay one text joined by $.
 */
import * as segments from '@/core/constants/segments';
import { fn_HashTable } from '@/core/fn_HashTable';

/** What each segment offers, whatever the client may do there. */
const offers: [segmentId: number, validities: string, orderTypes: string][] = [
  [segments.C_V_NSE_CASH, 'DAY$IOC', 'RL$SL$CA'],
  [segments.C_V_NSE_DERIVATIVES, 'DAY$IOC', 'RL$SL'],
  [segments.C_V_BSE_CASH, 'EOSESS$EOTODY$EOSTLM$IOC', 'RL$SL'],
  [segments.C_V_BSE_DERIVATIVES, 'DAY$GTD$GTC$IOC', 'RL$SL'],
  [segments.C_V_MCX_DERIVATIVES, 'DAY$IOC$GTD$GTC$EOS', 'RL$SL'],
  [segments.C_V_ICEX_DERIVATIVES, 'DAY$IOC$GTD$GTC', 'RL$SL'],
  [segments.C_V_NCDEX_DERIVATIVES, 'DAY$IOC$GTD$GTC', 'RL$SL'],
  [segments.C_V_MSX_CASH, 'DAY$EOS$IOC', 'RL$SL'],
  [segments.C_V_MSX_DERIVATIVES, 'DAY$IOC$GTD$GTC$EOS', 'RL$SL'],
  [segments.C_V_MSX_FAO, 'DAY$EOS$IOC', 'RL$SL'],
  [segments.C_V_NSEL_DERIVATIVES, 'DAY$IOC$EOS$FillOrKill', 'RL$SL'],
  [segments.C_V_BSECOMM_DERIVATIVES, 'DAY$EOS$IOC', 'RL$SL'],
  [segments.C_V_DSE_CASH, 'DAY$EOS$IOC$GTD$GTC', 'RL$SL'],
  [segments.C_V_NSX_DERIVATIVES, 'DAY$IOC', 'RL$SL'],
  [segments.C_V_BSECDX_DERIVATIVES, 'DAY$IOC', 'RL$SL'],
  [segments.C_V_NSECOMM_DERIVATIVES, 'DAY$IOC', 'RL$SL'],
  [segments.C_V_DGCX_DERIVATIVES, 'DAY$IOC$GTD$GTC', 'RL$SL'],
  [segments.C_V_BFX_DERIVATIVES, 'DAY$IOC$GTD$GTC', 'RL$SL'],
  [segments.C_V_OFS_IPO_BONDS, 'DAY', 'RL'],
];

export function validityMaster(): fn_HashTable<string> {
  const master = new fn_HashTable<string>();
  for (const [segmentId, validities] of offers) master.Add(segmentId, validities);
  return master;
}

export function orderTypeMaster(): fn_HashTable<string> {
  const master = new fn_HashTable<string>();
  // The gap in the pattern skips the validities, which stand second in the row.
  for (const [segmentId, , orderTypes] of offers) master.Add(segmentId, orderTypes);
  return master;
}

/** Reads "segment:product$product;segment:..."; a later piece for a segment replaces an earlier one. */
export function productMaster(products: string): fn_HashTable<string | undefined> {
  const master = new fn_HashTable<string | undefined>();
  for (const piece of products.split(';')) {
    // From "1:A$B;2:C" this keeps "A$B" under "1" and "C" under "2". A piece without a colon
    // leaves the names undefined, and an empty text still yields one piece, so the table then gets
    // an entry under the empty key.
    const [segmentId = '', names] = piece.split(':');
    master.Add(segmentId, names);
  }
  return master;
}
