import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { isVendorMode, type VendorScripKey } from '@/channel/vendorFeed';
import { Global } from '@/core/Global';
import { isSameForVendor } from './isSameForVendor';
import { quoteOf } from './quotes';

const isSameDefault = (one: VendorScripKey, other: VendorScripKey): boolean =>
  one.CMOTGroup === other.CMOTGroup &&
  one.CMOTIndexCode === other.CMOTIndexCode &&
  String(one.Token) === String(other.Token);

interface Subscription {
  scrip: VendorScripKey;
  /** How often it has been asked for, and which of these answers the screens have. */
  asked: number;
  told: number;
}

/**
 * The market-data vendor's prices before login. It is asked again and again for each scrip on show, and what it says
 * goes where the broker's prices go after login. A scrip is listed once, however many screens show it.
 */
export class PriceFeed {
  private subscriptions: Subscription[] = [];
  /** Indices that stay until they are named as such: those of the strip that is always on show. */
  private defaultIndices: VendorScripKey[] = [];
  private timer: ReturnType<typeof setInterval> | undefined;

  subscribeFeeds(scrip: VendorScripKey): void {
    this.subscribeFeedsList([scrip]);
  }

  subscribeFeedsList(scrips: readonly VendorScripKey[]): void {
    if (!isVendorMode()) return;
    for (const scrip of scrips) {
      if (!this.find(scrip)) this.subscriptions.push({ scrip, asked: 0, told: 0 });
      if (scrip.IsDefaultIndice) this.defaultIndices.push(scrip);
    }
    this.getSubscribePriceFeeds();
    if (this.subscriptions.length === 0) return;
    this.timer ??= setInterval(() => this.getSubscribePriceFeeds(), Global.CMOTBcastInterval || 5000);
  }

  unsubscribeFeeds(scrip: VendorScripKey): void {
    this.unsubscribeFeedsList([scrip]);
  }

  /** `all` drops whatever is subscribed. */
  unsubscribeFeedsList(scrips: readonly VendorScripKey[], all = false): void {
    if (all) {
      this.subscriptions = [];
      this.ClearGlobalIndices();
    }
    for (const scrip of scrips) {
      if (this.defaultIndices.some((index) => isSameDefault(index, scrip))) continue;
      const found = this.find(scrip);
      this.subscriptions = this.subscriptions.filter((other) => other !== found);
    }
    if (this.subscriptions.length > 0) return;
    clearInterval(this.timer);
    this.timer = undefined;
  }

  /** From now on the default indices can be released like all others. */
  ClearGlobalIndices(): void {
    this.defaultIndices = [];
  }

  /** Whether a price is that of a scrip on show. */
  scripMatchForBcast({ Scrip: priced }: fn_MultiTouchLineResponse, scrip: VendorScripKey): boolean {
    if (!priced) return false;
    const shown = { ...scrip, Expiry: scrip.Expiry || scrip.ExpiryDate };
    return isSameForVendor(priced, shown);
  }

  private find(scrip: VendorScripKey): Subscription | undefined {
    return this.subscriptions.find((other) => isSameForVendor(other.scrip, scrip));
  }

  private getSubscribePriceFeeds(): void {
    for (const subscription of this.subscriptions) void this.ask(subscription);
  }

  private async ask(subscription: Subscription): Promise<void> {
    const number = ++subscription.asked;
    const price = await quoteOf(subscription.scrip);
    // Clients get the broker's prices, and an older answer must not replace a newer one.
    if (!price || !isVendorMode() || number < subscription.told) return;
    if (!this.subscriptions.includes(subscription)) return;
    subscription.told = number;
    Global.pubsub.publish('MTLRES', price);
  }
}
