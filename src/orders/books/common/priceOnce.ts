import { LivePrices } from '@/channel/LivePrices';
import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import type { ScripId } from '@/channel/ScripMap';
import { ViewGlobal } from '@/core/ViewGlobal';

/** Takes the price line of a scrip once: what comes first within `patience` milliseconds, or nothing. */
export function priceOnce(scrip: ScripId, patience: number): Promise<fn_MultiTouchLineResponse | undefined> {
  return new Promise((resolve) => {
    const take = (line?: fn_MultiTouchLineResponse) => {
      prices.release();
      resolve(line);
    };
    const prices = new LivePrices(take);
    prices.follow([scrip]);
    ViewGlobal.Timeout(take, patience);
  });
}
