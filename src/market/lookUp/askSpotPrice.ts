import { LivePrices } from '@/channel/LivePrices';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { GetSpotMarketSegmentId } from '@/trading/methods/segments';

/** Asks once for the price of what an option is about. Returns how to wait for it no longer. */
export function askSpotPrice({ AssetToken, ScripDet }: fn_Scrip, take: (price: string) => void): () => void {
  const prices = new LivePrices(
    ({ LTP }) => {
      prices.release();
      take(String(LTP));
    },
    'LTLREQ',
    false,
  );
  const MktSegId = GetSpotMarketSegmentId(Number(ScripDet.MktSegId));
  if (AssetToken && MktSegId > 0) prices.follow([{ MktSegId, Token: AssetToken }]);
  return () => prices.release();
}
