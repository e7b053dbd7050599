import { markRaw } from 'vue';
import { priceRequest, type PriceTopic, requestPrices } from '@/channel/priceRequests';
import { subscribe, unsubscribe } from '@/channel/RequestStore';
import { ScripMap } from '@/channel/ScripMap';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import type { fn_User } from '@/core/fn_User';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { isVendorMode } from './vendorFeed';

/**
 * The live prices that one list has asked for. It remembers them and releases exactly those, whatever has
 * become of the list since. Before login they are asked for once, and the host of the lists goes on polling,
 * unless the market-data vendor gives them.
 */
export class PriceSubscription {
  private held = new ScripMap<fn_ScripKey>();
  /** Whose subscriptions these are: the channel itself forgets those of a session that has ended. */
  private holder: fn_User | undefined;

  constructor(private topic: PriceTopic) {
    markRaw(this);
  }

  /** Asks for the prices of these scrips and releases all others. */
  follow(scrips: readonly fn_ScripKey[]): void {
    if (this.holder !== Global.User) this.held.clear();
    this.holder = Global.User;
    const wanted = new ScripMap<fn_ScripKey>();
    for (const scrip of scrips) wanted.set(scrip, scrip);
    const gone = this.held.values().filter((scrip) => !wanted.has(scrip));
    const fresh = wanted.values().filter((scrip) => !this.held.has(scrip));
    this.held = wanted;
    this.SendMarketWatchRequest(fresh, subscribe);
    this.SendMarketWatchRequest(gone, unsubscribe);
  }

  release(): void {
    this.follow([]);
  }

  private SendMarketWatchRequest(scrips: fn_ScripKey[], operation: number): void {
    if (scrips.length === 0) return;
    if (Global.User.QCToken) requestPrices(this.topic, operation, scrips);
    else if (isVendorMode()) {
      if (operation === subscribe) Global.CMOTSService?.subscribeFeedsList(scrips);
      else Global.CMOTSService?.unsubscribeFeedsList(scrips);
    } else if (operation === subscribe) askForPricesOnce(scrips);
  }
}

/** Before login nothing is pushed: whoever shows prices asks again and again. */
export function askForPricesOnce(scrips: readonly fn_ScripKey[]): void {
  if (scrips.length === 0) return;
  const request = priceRequest(subscribe, scrips);
  request.BypassRequestStore = true;
  ViewGlobal.MarketDataService.sendTouchLineRequest(request);
}
