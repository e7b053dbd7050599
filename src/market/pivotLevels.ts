import { numberOf, ungrouped } from '@/core/numbers';
import { fn_PPData } from '@/trading/fn_PPData';
import type { DetailRecord } from '@/trading/methods/detailRecord';

/**
 * The levels that follow from the previous day, as the trading service writes it. A contract that is new today had no
 * trade then.
 */
export function levelsAfter(day: DetailRecord | undefined, decimals: number): fn_PPData | undefined {
  const prices = [day?.PrevHigh, day?.PrevLow, day?.PrevClose].map((price) => ungrouped(price));
  if (!day || !prices.every(numberOf)) return undefined;
  const [PrevDayHigh, PrevDayLow, PrevDayClose] = prices;
  const PrevDayOpen = ungrouped(day.PrevOpen);
  const points = Object.assign(new fn_PPData(), { PrevDayOpen, PrevDayHigh, PrevDayLow, PrevDayClose });
  points.PriceFormat = decimals;
  points.CalculatePP();
  return points;
}
