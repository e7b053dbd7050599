import { brokerNow } from './brokerClock';
import { dayText } from './dates';
import type { Day } from './days';
import { Global } from './Global';

declare module './TopicBus' {
  interface Topics {
    /**
     * What is on show may be of yesterday. Comes when the broker's day has changed, and again after a market has
     * opened: at midnight he may still have yesterday's data.
     */
    NewDay: undefined;
  }
}

/** Where the broker is. */
export const brokerDay = (): Day => dayText(brokerNow());

const betweenLooks = 60_000;

let hasMarketOpened = false;
let told = 0;

/** Another one after each `NewDay`: what is kept for longer than a screen notes it, to be read again then. */
export const dayMark = (): number => told;

/** Told with the next look: every app hears of an opening at once, and not all should ask in the same second. */
export const marketOpens = (): void => void (hasMarketOpened = true);

/** The app listens for as long as it runs. */
export function watchDay(): void {
  let seen = brokerDay();
  const look = () => {
    const day = brokerDay();
    if (day === seen && !hasMarketOpened) return;
    seen = day;
    hasMarketOpened = false;
    told++;
    Global.pubsub.publish('NewDay');
  };
  // While the app sleeps, no timer runs.
  Global.pubsub.subscribe('APPRESUME', look);
  setInterval(look, betweenLooks);
}
