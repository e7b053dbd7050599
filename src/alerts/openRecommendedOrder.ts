import { C_V_RECOMMENDATION_PAGE } from '@/core/constants';
import { numberOf } from '@/core/numbers';
import { GetMarketSegmentID } from '@/trading/methods/segments';
import { openOrder, type Side } from '@/trading/openOrder';

/** What a recommendation asks order entry for. */
export interface RecommendedOrder {
  /** "BUY" or "SELL". */
  action: string;
  /** Mapped market segment id, "$" and token. */
  scrip: string;
  recoId?: string | number | null;
  price?: string | number | null;
}

/** Hands the recommended scrip to order entry, or to the login first. `fromOutside`: a notification was pressed. */
export function openRecommendedOrder(
  { action, scrip, recoId, price }: RecommendedOrder,
  fromOutside = false,
): Promise<void> {
  const [mapped = '', Token = ''] = scrip.split('$');
  return openOrder({
    side: action as Side,
    scrip: { MktSegId: GetMarketSegmentID(Number(mapped)), Token },
    from: C_V_RECOMMENDATION_PAGE,
    fromOutside,
    sellPrice: 0,
    buyPrice: 0,
    ...(recoId && { recommendation: recoId }),
    ...(recoId && numberOf(price) && { recommendedPrice: price }),
  });
}
