import { C_S_STREAMING_MODE } from '@/core/constants';
import { fn_MarketStatusResponse } from '../records/fn_MarketStatusResponse';
import { WorkerHelper } from '../WorkerHelper';

/**
 * Hands on the status of the markets. Some messages have to wait; whatever comes later then waits behind
 * them, so that an old status never replaces a newer one.
 */
class MarketStatusDelivery {
  /** `due` goes by a clock that nobody can set. */
  private waiting: { text: string; due: number }[] = [];
  private firstDue: ReturnType<typeof setTimeout> | undefined;

  deliver(text: string, milliseconds: number): void {
    if (this.waiting.push({ text, due: performance.now() + milliseconds }) === 1) this.waitForFirst();
  }

  /** At the end of a session. */
  clear(): void {
    clearTimeout(this.firstDue);
    this.waiting = [];
  }

  private waitForFirst(): void {
    const [first] = this.waiting;
    if (!first) return;
    this.firstDue = setTimeout(() => {
      this.waiting.shift();
      const status = new fn_MarketStatusResponse();
      status.ResponseString = first.text;
      status.ResponseFlag = C_S_STREAMING_MODE;
      WorkerHelper.SendMessageToUI('MKTSTATUSRES', status);
      this.waitForFirst();
    }, first.due - performance.now());
  }
}

/** One for both sockets: each may tell of the same market. */
export const marketStatusDelivery = new MarketStatusDelivery();
