import { markRaw } from 'vue';
import { configuredMilliseconds } from '@/core/configuredTimes';
import { Global } from '@/core/Global';
import { fixedDecimals } from '@/core/numbers';
import { ViewGlobal } from '@/core/ViewGlobal';
import { priceRequest, type PriceTopic, requestPrices } from './priceRequests';
import type { fn_IndexInfoResponse } from './records/fn_IndexInfoResponse';
import { fn_MultiTouchLineResponse } from './records/fn_MultiTouchLineResponse';
import { subscribe, unsubscribe } from './RequestStore';
import { type ScripId, ScripMap } from './ScripMap';
import { isVendorMode, type VendorScripKey } from './vendorFeed';

/** How prices come: pushed to clients; before login by the market-data vendor's client, or asked for again and again. */
type Road = 'pushed' | 'vendor' | 'polled';

/** Some scrips come from the broker without the names by which the vendor knows them. */
const roadNow = (knownToVendor: boolean): Road =>
  Global.User.QCToken ? 'pushed' : knownToVendor && isVendorMode() ? 'vendor' : 'polled';

/** An index is followed like a scrip, though its value comes in another way before login. */
export interface IndexId extends ScripId {
  isIndex?: boolean;
}

/**
 * The live prices that a list, a form or a quote has asked for. It tells each price of these scrips, and of no
 * other, and releases exactly what was taken, whatever has become of the list since.
 */
export class LivePrices {
  private held = new ScripMap<IndexId>();
  private road: Road = 'polled';
  /** Whose prices these are: the channel itself forgets those of a session that has ended. */
  private holder = '';
  private listening: string[] = [];

  /** `scrip` is the one that was followed: a price from the vendor names no token. */
  constructor(
    private onPrice: (price: fn_MultiTouchLineResponse, scrip: ScripId) => void,
    private topic: PriceTopic = 'MTLREQ',
    private knownToVendor = true,
  ) {
    markRaw(this);
  }

  /** Asks for the prices of these scrips and releases all others. */
  follow(scrips: readonly IndexId[]): void {
    this.forgetOtherSession();
    const wanted = new ScripMap<IndexId>();
    for (const scrip of scrips) wanted.set(scrip, scrip);
    const gone = this.held.values().filter((scrip) => !wanted.has(scrip));
    const fresh = wanted.values().filter((scrip) => !this.held.has(scrip));
    this.held = wanted;
    if (scrips.length > 0) holders.add(this);
    else holders.delete(this);
    this.listen(scrips.length > 0);
    this.take(fresh);
    this.giveBack(gone);
  }

  release(): void {
    this.follow([]);
  }

  get isPolled(): boolean {
    return this.road === 'polled' && !Global.User.QCToken;
  }

  /** The scrips whose prices are asked for. */
  get followed(): IndexId[] {
    return this.held.values();
  }

  private forgetOtherSession(): void {
    const [road, holder] = [roadNow(this.knownToVendor), String(Global.User.QCToken)];
    if (road === this.road && holder === this.holder) return;
    if (this.road === 'vendor') this.giveBack(this.followed);
    this.held.clear();
    this.road = road;
    this.holder = holder;
  }

  private listen(on: boolean): void {
    if (on === this.listening.length > 0) return;
    if (on) {
      const take = (price: fn_MultiTouchLineResponse) => {
        const scrip = this.scripOf(price);
        if (scrip) this.onPrice(price, scrip);
      };
      this.listening = [
        Global.pubsub.subscribe('MTLRES', (_topic, price) => take(price)),
        Global.pubsub.subscribe('INDEXINFORES', (_topic, info) => take(priceOf(info))),
      ];
    } else {
      this.listening.forEach((token) => Global.pubsub.unsubscribe(token));
      this.listening = [];
    }
  }

  private scripOf(price: fn_MultiTouchLineResponse): ScripId | undefined {
    if (!price.Scrip) return undefined;
    if (this.road !== 'vendor') return this.held.get(price.Scrip);
    return this.followed.find((own) => Global.CMOTSService?.scripMatchForBcast(price, own as VendorScripKey));
  }

  private take(scrips: IndexId[]): void {
    if (this.road === 'polled') return poll(scrips);
    if (scrips.length === 0) return;
    if (this.road === 'pushed') requestPrices(this.topic, subscribe, scrips);
    else Global.CMOTSService?.subscribeFeedsList(scrips as VendorScripKey[]);
  }

  private giveBack(scrips: ScripId[]): void {
    if (scrips.length === 0 || this.road === 'polled') return;
    if (this.road === 'pushed') return requestPrices(this.topic, unsubscribe, scrips);
    // The vendor's feed has each scrip once, however many lists follow it.
    const isElsewhere = (scrip: ScripId) =>
      [...holders].some((other) => other !== this && other.held.has(scrip));
    const free = scrips.filter((scrip) => !isElsewhere(scrip));
    if (free.length > 0) Global.CMOTSService?.unsubscribeFeedsList(free as VendorScripKey[]);
  }
}

/** All that follow any scrip. */
const holders = new Set<LivePrices>();
let timer: ReturnType<typeof setInterval> | undefined;

/** Asks for new scrips at once, and for all that are on show as often as the broker says. */
function poll(fresh: IndexId[]): void {
  askOnce(fresh);
  if (fresh.length > 0) timer ??= setInterval(pollAgain, configuredMilliseconds('AUTOREFRESH_TIMER_VALUE'));
}

function pollAgain(): void {
  const scrips = new ScripMap<IndexId>();
  for (const { isPolled, followed } of holders) {
    if (isPolled) followed.forEach((scrip) => scrips.set(scrip, scrip));
  }
  if (scrips.values().length > 0) return askOnce(scrips.values());
  clearInterval(timer);
  timer = undefined;
}

function askOnce(scrips: readonly IndexId[]): void {
  const service = ViewGlobal.MarketDataService;
  const ask = (asked: readonly IndexId[], send: (request: unknown) => void) => {
    if (asked.length === 0) return;
    send(Object.assign(priceRequest(subscribe, asked), { BypassRequestStore: true }));
  };
  ask(
    scrips.filter(({ isIndex }) => !isIndex),
    service.sendTouchLineRequest,
  );
  ask(
    scrips.filter(({ isIndex }) => isIndex),
    service.sendIndexInfoRequest,
  );
}

/** An index's value in the form of a price. */
function priceOf(info: fn_IndexInfoResponse): fn_MultiTouchLineResponse {
  const LTP = String(info.IndexValue);
  const PriceFormat = LTP.split('.')[1]?.length ?? 0;
  const written = (value: number) => (value ? fixedDecimals(value, PriceFormat) : '');
  return Object.assign(new fn_MultiTouchLineResponse(), {
    Scrip: info.Scrip,
    LTP,
    PriceFormat,
    ClosePrice: written(info.ClosingIndexValue),
    OpenPrice: written(info.OpenIndex),
    HighPrice: written(info.HighIndex),
    LowPrice: written(info.LowIndex),
    LUT: info.LUT,
  });
}
