import type { fn_Scrip } from '@/core/fn_Scrip';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { type ScripId, ScripMap } from './ScripMap';

interface Entry<Held> {
  /** What the first subscriber asked with. */
  held: Held;
  count: number;
}

/** Counts the subscribers of each scrip, in the order of their first subscription. */
export class Subscriptions<Held> {
  private entries = new ScripMap<Entry<Held>>();

  /** True when it is the scrip's first subscription. */
  add(scrip: ScripId, held: Held): boolean {
    const entry = this.entries.get(scrip);
    if (entry) entry.count++;
    else this.entries.set(scrip, { held, count: 1 });
    return !entry;
  }

  /** Gives back what was held when the last subscriber leaves. */
  release(scrip: ScripId): Held | undefined {
    const entry = this.entries.get(scrip);
    if (!entry || --entry.count > 0) return undefined;
    this.entries.delete(scrip);
    return entry.held;
  }

  find(scrip: ScripId): Held | undefined {
    return this.entries.get(scrip)?.held;
  }

  all(): Held[] {
    return this.entries.values().map((entry) => entry.held);
  }

  clear(): void {
    this.entries.clear();
  }
}

/** All live subscriptions of the app, whichever channel carries them. */
export const subscriptions = {
  touchLine: new Subscriptions<fn_ScripKey>(),
  lastPrice: new Subscriptions<fn_ScripKey>(),
  indices: new Subscriptions<fn_ScripKey>(),
  depth: new Subscriptions<fn_Scrip>(),
};

export const hasSubscriptions = (): boolean =>
  Object.values(subscriptions).some((list) => list.all().length > 0);

export const IsScripExistinTouchLineReqList = (scrip: ScripId): boolean =>
  subscriptions.touchLine.find(scrip) !== undefined || comesAsPrice(scrip);

export const IsScripExistinLTPTouchLineReqList = (scrip: ScripId): boolean =>
  subscriptions.lastPrice.find(scrip) !== undefined || comesAsPrice(scrip);

/** In this mode the server answers index subscriptions with price lines. */
const comesAsPrice = (scrip: ScripId): boolean =>
  Global.dConfigMaster.CONST_INDEXSUBSCRIPTION_MODE === '1' &&
  subscriptions.indices.find(scrip) !== undefined;
