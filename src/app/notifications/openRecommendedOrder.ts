/*
 * Translates a recommendation into the call that opens an order: "1$2201" becomes segment 1 and
 * token "2201". The id and the price are added only when present, and the price only together with
 * an id.
 */
import { C_V_RECOMMENDATION_PAGE } from '@/core/constants';
import { openOrder, type Side } from '@/trading/openOrder';
import type { RecommendedOrder } from './pressNotification';

/** Hands the recommended scrip to order entry, or to the login first. */
export function openRecommendedOrder({ action, scrip, recoId, price }: RecommendedOrder): Promise<void> {
  const [MktSegId = '', Token = ''] = scrip.split('$');
  return openOrder({
    side: action as Side,
    scrip: { MktSegId: Number(MktSegId), Token },
    from: C_V_RECOMMENDATION_PAGE,
    fromOutside: true,
    sellPrice: 0,
    buyPrice: 0,
    ...(recoId && { recommendation: recoId }),
    ...(recoId && Number(price) && { recommendedPrice: price }),
  });
}
