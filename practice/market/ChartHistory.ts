import { seededRandom } from '../random';
import type { IndexQuote, Quote } from './Market';

/** What traded in a minute or on a day, in the price units of its scrip. */
export interface Bar {
  /** When it begins; a day at its local midnight. */
  at: Date;
  open: number;
  high: number;
  low: number;
  close: number;
  volume: number;
}

export type Charted = Quote | IndexQuote;

const minute = 60_000;
const minutesOfDay = 375;

const midnight = (at: Date): Date => new Date(at.getFullYear(), at.getMonth(), at.getDate());
const opening = (day: Date): Date => new Date(day.getFullYear(), day.getMonth(), day.getDate(), 9, 15);

const termsOf = (charted: Charted) =>
  'instrument' in charted ? charted.instrument : { ...charted, tick: 5 };

/** A price so far from another, as a share of it and on the tick. */
const away = (price: number, share: number, tick: number): number =>
  Math.max(tick, Math.round((price * (1 + share)) / tick) * tick);

/**
 * What a market has traded, for charts. Since it started, each minute is kept as it was. All before is made up when
 * it is asked for, the same each time for the same seed, and leads to where the market began.
 */
export class ChartHistory {
  private sinceStart = new Map<Charted, Bar[]>();
  private beforeStart = new Map<Charted, Bar>();
  private minutesBefore: number;

  constructor(
    private seed: number,
    private startedAt: Date,
  ) {
    // At night the practice market has been open since midnight.
    const opened = startedAt < opening(startedAt) ? midnight(startedAt) : opening(startedAt);
    this.minutesBefore = Math.floor((startedAt.getTime() - opened.getTime()) / minute);
  }

  /** Gives a new quote the day that it has had so far. */
  begin(charted: Charted): void {
    const random = this.randomFor(charted, 0);
    const { tick } = termsOf(charted);
    const { last } = charted;
    if (this.minutesBefore > 0) {
      charted.open = away(last, (random() - 0.5) * 0.015, tick);
      charted.high = away(Math.max(charted.open, last), random() * 0.006, tick);
      charted.low = away(Math.min(charted.open, last), random() * -0.006, tick);
    }
    const volume = volumeOf(charted);
    const at = new Date(Math.floor(this.startedAt.getTime() / minute) * minute);
    const first = { at, open: last, high: last, low: last, close: last, volume: 0 };
    this.sinceStart.set(charted, [this.minutesBefore > 0 ? first : { ...first, volume }]);
    this.beforeStart.set(charted, dayOf(charted, this.startedAt));
  }

  /** Hears of each change of a price. */
  add(charted: Charted, quantity: number, now: Date): void {
    const bars = this.sinceStart.get(charted)!;
    const { last } = charted;
    const current = bars.at(-1)!;
    if (now.getTime() - current.at.getTime() >= minute) {
      const at = new Date(Math.floor(now.getTime() / minute) * minute);
      bars.push({ at, open: last, high: last, low: last, close: last, volume: quantity });
    } else {
      current.high = Math.max(current.high, last);
      current.low = Math.min(current.low, last);
      current.close = last;
      current.volume += quantity;
    }
  }

  /** One bar a trading day, the oldest first; the last is today's. */
  days(charted: Charted, from: Date): Bar[] {
    const random = this.randomFor(charted, 1);
    const { tick, previousClose } = termsOf(charted);
    const bars = [dayOf(charted, this.startedAt)];
    const usualVolume = this.beforeStart.get(charted)!.volume;
    let close = previousClose;
    let at = tradingDayBefore(midnight(this.startedAt));
    for (; at >= midnight(from); at = tradingDayBefore(at)) {
      const open = away(close, (random() - 0.5) * 0.03, tick);
      const high = away(Math.max(open, close), random() * 0.01, tick);
      const low = away(Math.min(open, close), random() * -0.01, tick);
      const volume = Math.round(usualVolume * (0.5 + random()));
      bars.push({ at, open, high, low, close, volume });
      // Prices have grown over the years.
      close = away(open, (random() - 0.5) * 0.01 - 0.0004, tick);
    }
    return bars.reverse();
  }

  /** One bar a minute, the oldest first; the last has the last price. */
  minutes(charted: Charted, from: Date): Bar[] {
    const earlier = this.days(charted, from).slice(0, -1);
    const morning = { ...this.beforeStart.get(charted)! };
    morning.at = new Date(this.sinceStart.get(charted)![0]!.at.getTime() - this.minutesBefore * minute);
    return [
      ...earlier.flatMap((day) => this.split(charted, { ...day, at: opening(day.at) }, minutesOfDay)),
      ...this.split(charted, morning, this.minutesBefore),
      ...this.sinceStart.get(charted)!,
    ].filter(({ at }) => at >= from);
  }

  /** The minutes that a longer bar is made of: a walk from its first price to its last, between its extremes. */
  private split(charted: Charted, whole: Bar, count: number): Bar[] {
    if (count === 0) return [];
    const random = this.randomFor(charted, whole.at.getTime() / minute);
    const { tick } = termsOf(charted);
    const walk = [0];
    const volumes = [0];
    for (let step = 1; step <= count; step++) {
      walk.push(walk[step - 1]! + random() - 0.5);
      volumes.push(volumes[step - 1]! + 0.5 + random());
    }
    const scale = (whole.high - whole.low) / Math.sqrt(count);
    const priceAt = (step: number) => {
      const done = step / count;
      const price =
        whole.open + (whole.close - whole.open) * done + (walk[step]! - walk[count]! * done) * scale;
      return Math.min(whole.high, Math.max(whole.low, Math.round(price / tick) * tick));
    };
    const volumeUntil = (step: number) => Math.round((whole.volume * volumes[step]!) / volumes[count]!);
    const bars = Array.from({ length: count }, (_, step): Bar => {
      const [open, close] = [
        step === 0 ? whole.open : priceAt(step),
        step === count - 1 ? whole.close : priceAt(step + 1),
      ];
      return {
        at: new Date(whole.at.getTime() + step * minute),
        open,
        high: Math.max(open, close),
        low: Math.min(open, close),
        close,
        volume: volumeUntil(step + 1) - volumeUntil(step),
      };
    });
    bars.reduce((top, bar) => (bar.high > top.high ? bar : top)).high = whole.high;
    bars.reduce((bottom, bar) => (bar.low < bottom.low ? bar : bottom)).low = whole.low;
    return bars;
  }

  private randomFor(charted: Charted, purpose: number): () => number {
    const { segment, token } = termsOf(charted);
    return seededRandom(this.seed * 7919 + segment * 1_000_003 + Number(token) * 31 + purpose);
  }
}

const volumeOf = (charted: Charted): number => ('volume' in charted ? charted.volume : 0);

const dayOf = (charted: Charted, day: Date): Bar => ({
  at: midnight(day),
  open: charted.open,
  high: charted.high,
  low: charted.low,
  close: charted.last,
  volume: volumeOf(charted),
});

function tradingDayBefore(day: Date): Date {
  const before = new Date(day.getFullYear(), day.getMonth(), day.getDate() - 1);
  const weekday = before.getDay();
  return weekday === 0 || weekday === 6 ? tradingDayBefore(before) : before;
}
