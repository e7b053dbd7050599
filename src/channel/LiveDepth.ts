/*
 * Delivers the best five prices of a followed scrip to a callback. Following first releases the
 * former scrip, then listens, then asks; with a session one request subscribes, and without one a
 * timer repeats it. Replies for all scrips share a topic, so each is compared with the followed
 * scrip.
 */
import { markRaw, toRaw } from 'vue';
import { configuredMilliseconds } from '@/core/configuredTimes';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_BestFiveRequest } from '@/trading/fn_BestFiveRequest';
import type { fn_BestFiveResponse } from './records/fn_BestFiveResponse';
import { subscribe, unsubscribe } from './RequestStore';
import { isSameScrip } from './ScripMap';

/**
 * The market depth of one scrip and of no other: pushed to clients, and asked for again and again before login. What
 * was taken is released, unless its session has ended, which releases all.
 */
export class LiveDepth {
  private scrip: fn_Scrip | undefined;
  private holder = '';
  private listening = '';
  private timer: ReturnType<typeof setInterval> | undefined;

  constructor(private onDepth: (depth: fn_BestFiveResponse) => void) {
    // Keeps Vue from wrapping the instance in a reactive proxy.
    markRaw(this);
  }

  follow(followed: fn_Scrip): void {
    this.release();
    const scrip = (this.scrip = toRaw(followed));
    // Remembered so that release can tell whether the session that subscribed is still the current
    // one.
    this.holder = String(Global.User.QCToken);
    this.listening = Global.pubsub.subscribe('B5RES', (_topic, depth) => {
      if (depth.Scrip && isSameScrip(depth.Scrip.ScripDet, scrip.ScripDet)) this.onDepth(depth);
    });
    // Listening starts before the request goes out, so an immediate reply is not missed.
    this.ask(scrip, subscribe);
    if (this.holder) return;
    const period = configuredMilliseconds('AUTOREFRESH_TIMER_VALUE');
    this.timer = setInterval(() => this.ask(scrip, subscribe), period);
  }

  release(): void {
    const { scrip } = this;
    if (!scrip) return;
    // Cleared first, which makes a second release do nothing.
    this.scrip = undefined;
    Global.pubsub.unsubscribe(this.listening);
    clearInterval(this.timer);
    if (this.holder && this.holder === String(Global.User.QCToken)) this.ask(scrip, unsubscribe);
  }

  private ask(scrip: fn_Scrip, operation: number): void {
    const request = new fn_BestFiveRequest();
    request.Scrip = scrip;
    request.OperationType = operation;
    // Without a session the request goes directly to the service.
    request.ByPassRequestStore = !this.holder;
    if (this.holder) Global.pubsub.publish('B5REQ', request);
    else ViewGlobal.MarketDataService.sendBestFiveRequest(request);
  }
}
