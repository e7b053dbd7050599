import { Global } from '@/core/Global';
import { longestDelay } from '@/core/lists/accountChanges';
import { keyOf, type ScripId } from './ScripMap';

/** When the app last heard that the client's orders, trades or positions have changed. */
let lastNews = -Infinity;
/** When it last heard of a trade, by scrip and side. */
const lastTrades = new Map<string, number>();

const tradesOf = (scrip: ScripId, side: string): string => `${side} ${keyOf(scrip)}`;

/** Whether a book that was asked for then has all that the app has heard of. */
export const hasAllNews = (askedAt: number): boolean => askedAt >= lastNews + longestDelay;

/** The broker's books may not have the trade yet. */
export const hasJustTraded = (scrip: ScripId, side: string): boolean =>
  isWithin(longestDelay, lastTrades.get(tradesOf(scrip, side)));

/** Also when the device's clock has been put back meanwhile. */
export const isWithin = (milliseconds: number, moment = -Infinity): boolean =>
  Math.abs(Date.now() - moment) < milliseconds;

/** The app listens for as long as it runs. */
export function watchNews(): void {
  Global.pubsub.subscribe('AccountChanged', (_topic, what) => {
    if (what === 'news') lastNews = Date.now();
  });
  Global.pubsub.subscribe('OLRES', (_topic, { Trade, Scrip, OrderSide }) => {
    if (Trade && Scrip) lastTrades.set(tradesOf(Scrip, OrderSide), Date.now());
  });
}
