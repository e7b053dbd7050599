import { brokerNow } from './brokerClock';
import { dayText } from './dates';
import type { Day } from './days';
import { Global } from './Global';

declare module './TopicBus' {
  interface Topics {
    /**
     * What is on show may be of yesterday. Comes when the broker's day has changed, and again as a market opens: at
     * midnight he may still have yesterday's data.
     */
    NewDay: undefined;
    /** In its place for who has read today's data already: only the prices begin anew. */
    MarketOpened: undefined;
  }
}

/** Where the broker is. */
export const brokerDay = (): Day => dayText(brokerNow());

const betweenLooks = 60_000;

/** What was read in the last hour before a market opens is of today. Else all clients would ask for it at once. */
const longestOfToday = 3600_000;

let hasMarketOpened = false;
let told = 0;

/** Another one after each `NewDay`: what is kept for longer than a screen notes it, to be read again then. */
export const dayMark = (): number => told;

/** Told with the next look: every app hears of an opening at once, and not all should ask in the same second. */
export const marketOpens = (): void => void (hasMarketOpened = true);

/** The app listens for as long as it runs. */
export function watchDay(): void {
  let seen = brokerDay();
  let toldAt = -Infinity;
  const look = () => {
    const day = brokerDay();
    if (day === seen && !hasMarketOpened) return;
    const readAt = Math.max(toldAt, Global.User.loggedInAt);
    const isOfToday = day === seen && Date.now() < readAt + longestOfToday;
    seen = day;
    hasMarketOpened = false;
    if (isOfToday) return Global.pubsub.publish('MarketOpened');
    told++;
    toldAt = Date.now();
    Global.pubsub.publish('NewDay');
  };
  // While the app sleeps, no timer runs.
  Global.pubsub.subscribe('APPRESUME', look);
  setInterval(look, betweenLooks);
}
