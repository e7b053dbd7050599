import { type IndexId, LivePrices } from './LivePrices';
import type { PriceTopic } from './priceRequests';
import type { fn_MultiTouchLineResponse } from './records/fn_MultiTouchLineResponse';
import { type ScripId, ScripMap } from './ScripMap';

/** Milliseconds between two changes of what a list shows: the eye follows no more, however many prices come. */
const pause = 250;

/** Live prices for a long list with sums: the newest one of each scrip, and all that came in a while in one go. */
export class GatheredPrices extends LivePrices {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private newest = new Map<ScripId, fn_MultiTouchLineResponse>();
  private known = new ScripMap<fn_MultiTouchLineResponse>();

  constructor(
    private show: (prices: ReadonlyMap<ScripId, fn_MultiTouchLineResponse>) => void,
    topic: PriceTopic,
  ) {
    super((price, scrip) => {
      this.newest.set(scrip, price);
      this.timer ??= setTimeout(() => {
        const prices = this.newest;
        this.forget();
        for (const [each, last] of prices) this.known.set(each, last);
        show(prices);
      }, pause);
    }, topic);
  }

  /** Rows that are read again have the last prices at once: the next ones come only with a trade. */
  override follow(scrips: readonly IndexId[]): void {
    super.follow(scrips);
    const again = new Map<ScripId, fn_MultiTouchLineResponse>();
    for (const scrip of this.followed) {
      const price = this.known.get(scrip);
      if (price) again.set(scrip, price);
    }
    if (again.size > 0) this.show(again);
  }

  override release(): void {
    super.release();
    this.forget();
    this.known.clear();
  }

  private forget(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
    this.newest = new Map();
  }
}
