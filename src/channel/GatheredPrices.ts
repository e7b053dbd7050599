import { LivePrices } from './LivePrices';
import type { PriceTopic } from './priceRequests';
import type { fn_MultiTouchLineResponse } from './records/fn_MultiTouchLineResponse';
import type { ScripId } from './ScripMap';

/** Milliseconds between two changes of what a list shows: the eye follows no more, however many prices come. */
const pause = 250;

/** Live prices for a long list with sums: the newest one of each scrip, and all that came in a while in one go. */
export class GatheredPrices extends LivePrices {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private newest = new Map<ScripId, fn_MultiTouchLineResponse>();

  constructor(show: (prices: ReadonlyMap<ScripId, fn_MultiTouchLineResponse>) => void, topic: PriceTopic) {
    super((price, scrip) => {
      this.newest.set(scrip, price);
      this.timer ??= setTimeout(() => {
        const prices = this.newest;
        this.forget();
        show(prices);
      }, pause);
    }, topic);
  }

  override release(): void {
    super.release();
    this.forget();
  }

  private forget(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
    this.newest = new Map();
  }
}
