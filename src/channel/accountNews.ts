import { Global } from '@/core/Global';
import { longestDelay } from '@/core/lists/accountChanges';
import { keyOf, type ScripId } from './ScripMap';

/** When the app last heard that the client's orders, trades or positions have changed. */
let lastNews = -Infinity;
/** The trades that it has heard of lately, by scrip and side. */
const trades = new Map<string, { at: number; quantity: number }[]>();
const lately = 60_000;

const nameOf = (scrip: ScripId, side: string) => `${side} ${keyOf(scrip)}`;
const tradesOf = (scrip: ScripId, side: string) => trades.get(nameOf(scrip, side)) ?? [];

/** Whether a book that was asked for then has all that the app has heard of. */
export const hasAllNews = (askedAt: number): boolean => askedAt >= lastNews + longestDelay;

export const hasNewsSince = (moment: number): boolean => lastNews >= moment;

/** The broker's books may not have the trade yet. */
export const hasJustTraded = (scrip: ScripId, side: string): boolean =>
  tradesOf(scrip, side).some(({ at }) => isWithin(longestDelay, at));

/** How much has traded since, for all that the app has heard. */
export const tradedSince = (moment: number, scrip: ScripId, side: string): number =>
  tradesOf(scrip, side)
    .filter(({ at }) => at >= moment)
    .reduce((sum, { quantity }) => sum + quantity, 0);

/** Also when the device's clock has been put back meanwhile. */
export const isWithin = (milliseconds: number, moment = -Infinity): boolean =>
  Math.abs(Date.now() - moment) < milliseconds;

/** The app listens for as long as it runs. */
export function watchNews(): void {
  Global.pubsub.subscribe('AccountChanged', (_topic, what) => {
    if (what === 'news') lastNews = Date.now();
  });
  Global.pubsub.subscribe('OLRES', (_topic, { Trade, Scrip, OrderSide }) => {
    if (!Trade || !Scrip) return;
    const latest = tradesOf(Scrip, OrderSide).filter(({ at }) => isWithin(lately, at));
    // How much it was may not be said.
    const quantity = Trade.quantity > 0 ? Trade.quantity : Infinity;
    trades.set(nameOf(Scrip, OrderSide), [...latest, { at: Date.now(), quantity }]);
  });
}
