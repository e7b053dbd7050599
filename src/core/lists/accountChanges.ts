import { Global } from '../Global';

declare module '../TopicBus' {
  interface Topics {
    /**
     * The client's orders, trades or positions may have changed, and the broker's books say how. "clock": nothing was
     * heard, as order updates don't come by themselves.
     */
    AccountChanged: 'news' | 'clock';
  }
}

/** What makes a list out of date. After "OrderUpdatesOn" it may lack what happened while no update came. */
export type AccountTopic = 'AccountChanged' | 'OrderUpdatesOn';

/** The broker takes a moment to bring what has happened into its books, and at times this much longer. */
const usualDelay = 900;
export const longestDelay = 2_000;

/**
 * Decides when a list is read again: soon after a change, and once more when the slowest book has it. One reading
 * at a time, so that a busy day never keeps a slow network from bringing any.
 */
class Rereading {
  private timer: ReturnType<typeof setTimeout> | undefined;
  /** When the first change was heard that no reading has been asked for yet. */
  private firstUnread = Infinity;
  /** When the last news was heard that the slowest book may not have yet. */
  private lastNews = Infinity;
  private isReading = false;
  private isOver = false;

  constructor(private readAgain: () => Promise<void>) {}

  hear(isNews: boolean): void {
    const now = Date.now();
    if (isNews) this.lastNews = now;
    this.firstUnread = Math.min(this.firstUnread, now);
    this.plan();
  }

  stop(): void {
    this.isOver = true;
    clearTimeout(this.timer);
  }

  private plan(): void {
    clearTimeout(this.timer);
    const due = Math.min(this.firstUnread + usualDelay, this.lastNews + longestDelay);
    if (this.isReading || this.isOver || due === Infinity) return;
    const wait = Math.max(0, due - Date.now());
    this.timer = setTimeout(() => void this.read(due), wait);
  }

  private async read(due: number): Promise<void> {
    this.firstUnread = Infinity;
    if (Math.max(due, Date.now()) >= this.lastNews + longestDelay) this.lastNews = Infinity;
    this.isReading = true;
    await this.readAgain();
    this.isReading = false;
    this.plan();
  }
}

/** Has something read again after each publication on a topic, until the returned function is called. */
export function keepUpToDate(topic: AccountTopic, readAgain: () => Promise<void>): () => void {
  const rereading = new Rereading(readAgain);
  const token = Global.pubsub.subscribe(topic, (_topic, what) => rereading.hear(what !== 'clock'));
  return () => {
    rereading.stop();
    Global.pubsub.unsubscribe(token);
  };
}
