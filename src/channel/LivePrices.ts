import { markRaw } from 'vue';
import { configuredMilliseconds } from '@/core/configuredTimes';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { priceRequest, type PriceTopic, requestPrices } from './priceRequests';
import type { fn_MultiTouchLineResponse } from './records/fn_MultiTouchLineResponse';
import { subscribe, unsubscribe } from './RequestStore';
import { keyOf, type ScripId, ScripMap } from './ScripMap';
import { isVendorMode, type VendorScripKey } from './vendorFeed';

/** How prices come: pushed to clients; before login by the market-data vendor's client, or asked for again and again. */
type Road = 'pushed' | 'vendor' | 'polled';

const roadNow = (): Road => (Global.User.QCToken ? 'pushed' : isVendorMode() ? 'vendor' : 'polled');

/** Scrips that come from the vendor have no token of their own: their terms tell them apart. */
function identityOf(scrip: ScripId): string {
  if (Number(scrip.Token) !== 0) return keyOf(scrip);
  const { CMOTCode, CMOTGroup, Symbol, Expiry, ExpiryDate, StrikePrice, OptionType } =
    scrip as VendorScripKey;
  const terms = [CMOTCode, CMOTGroup, Symbol, Expiry ?? ExpiryDate, StrikePrice, OptionType];
  return [keyOf(scrip), ...terms].join('|');
}

/**
 * The live prices that a list, a form or a quote has asked for. It tells each price of these scrips, and of no
 * other, and releases exactly what was taken, whatever has become of the list since.
 */
export class LivePrices {
  private held = new Map<string, ScripId>();
  private road: Road = 'polled';
  /** Whose prices these are: the channel itself forgets those of a session that has ended. */
  private holder = '';
  private listening = '';

  /** `scrip` is the one that was followed: a price from the vendor names no token. */
  constructor(
    private onPrice: (price: fn_MultiTouchLineResponse, scrip: ScripId) => void,
    private topic: PriceTopic = 'MTLREQ',
  ) {
    markRaw(this);
  }

  /** Asks for the prices of these scrips and releases all others. */
  follow(scrips: readonly ScripId[]): void {
    this.forgetOtherSession();
    const wanted = new Map(scrips.map((scrip) => [identityOf(scrip), scrip]));
    const gone = this.followed.filter((scrip) => !wanted.has(identityOf(scrip)));
    const fresh = [...wanted.values()].filter((scrip) => !this.held.has(identityOf(scrip)));
    this.held = wanted;
    this.listen(scrips.length > 0);
    this.take(fresh);
    this.giveBack(gone);
  }

  release(): void {
    this.follow([]);
  }

  /** The scrips whose prices are asked for. */
  get followed(): ScripId[] {
    return [...this.held.values()];
  }

  private forgetOtherSession(): void {
    const [road, holder] = [roadNow(), String(Global.User.QCToken)];
    if (road === this.road && holder === this.holder) return;
    if (this.road === 'vendor') this.giveBack(this.followed);
    this.held.clear();
    this.road = road;
    this.holder = holder;
  }

  private listen(on: boolean): void {
    if (on === (this.listening !== '')) return;
    if (on) {
      this.listening = Global.pubsub.subscribe<fn_MultiTouchLineResponse>('MTLRES', (_topic, price) => {
        const scrip = this.scripOf(price);
        if (scrip) this.onPrice(price, scrip);
      });
    } else {
      Global.pubsub.unsubscribe(this.listening);
      this.listening = '';
    }
  }

  private scripOf(price: fn_MultiTouchLineResponse): ScripId | undefined {
    if (!price.Scrip) return undefined;
    if (this.road !== 'vendor') return this.held.get(keyOf(price.Scrip));
    return this.followed.find((own) => Global.CMOTSService?.scripMatchForBcast(price, own as VendorScripKey));
  }

  private take(scrips: ScripId[]): void {
    if (this.road === 'polled') return poll(this, scrips);
    if (scrips.length === 0) return;
    if (this.road === 'pushed') requestPrices(this.topic, subscribe, scrips);
    else Global.CMOTSService?.subscribeFeedsList(scrips as VendorScripKey[]);
  }

  private giveBack(scrips: ScripId[]): void {
    if (scrips.length === 0 || this.road === 'polled') return;
    if (this.road === 'pushed') requestPrices(this.topic, unsubscribe, scrips);
    else Global.CMOTSService?.unsubscribeFeedsList(scrips as VendorScripKey[]);
  }
}

const polled = new Set<LivePrices>();
let timer: ReturnType<typeof setInterval> | undefined;

/** Asks for new scrips at once, and for all that are on show as often as the broker says. */
function poll(prices: LivePrices, fresh: ScripId[]): void {
  askOnce(fresh);
  if (prices.followed.length > 0) polled.add(prices);
  else polled.delete(prices);
  if (polled.size === 0 || timer !== undefined) return;
  const period = configuredMilliseconds('AUTOREFRESH_TIMER_VALUE', 0);
  if (period > 0) timer = setInterval(pollAgain, period);
}

function pollAgain(): void {
  if (polled.size === 0 || roadNow() !== 'polled') {
    clearInterval(timer);
    timer = undefined;
    return polled.clear();
  }
  const scrips = new ScripMap<ScripId>();
  for (const { followed } of polled) followed.forEach((scrip) => scrips.set(scrip, scrip));
  askOnce(scrips.values());
}

function askOnce(scrips: readonly ScripId[]): void {
  if (scrips.length === 0) return;
  const request = priceRequest(subscribe, scrips);
  request.BypassRequestStore = true;
  ViewGlobal.MarketDataService.sendTouchLineRequest(request);
}
