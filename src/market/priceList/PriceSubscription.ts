import { markRaw } from 'vue';
import { fn_MultiTouchLineRequest } from '@/channel/records/fn_MultiTouchLineRequest';
import { subscribe, unsubscribe } from '@/channel/RequestStore';
import { ScripMap } from '@/channel/ScripMap';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import type { fn_User } from '@/core/fn_User';
import { Global } from '@/core/Global';
import { isVendorMode } from './vendorFeed';

/** "MTLREQ" asks for whole price lines, "LTLREQ" for the last prices alone. */
export type PriceTopic = 'MTLREQ' | 'LTLREQ';

/**
 * The live prices that one list has asked for. It remembers them and releases exactly those, whatever has
 * become of the list since. Before login the host of the lists polls for them, unless the market-data vendor
 * gives them.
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
    if (Global.User.QCToken) {
      const request = new fn_MultiTouchLineRequest();
      request.OperationType = operation;
      request.ScripList = scrips.map(copyOfKey);
      Global.pubsub.publish(this.topic, request);
    } else if (isVendorMode()) {
      if (operation === subscribe) Global.CMOTSService?.subscribeFeedsList(scrips);
      else Global.CMOTSService?.unsubscribeFeedsList(scrips);
    }
  }
}

/** A key as the channel knows it; lists may keep more with theirs. */
export function copyOfKey({ IsGlobal, Token, MapMktSegId, MktSegId }: fn_ScripKey): fn_ScripKey {
  return { IsGlobal, Token, MapMktSegId, MktSegId };
}
