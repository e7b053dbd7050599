import { AjaxCall, type OnReply } from '@/core/gateway';
import { Global } from '@/core/Global';

/** A broker that has not answered by then is not waited for any longer. */
const longestWait = 20_000;

/**
 * One question to the trading service at a time. A newer one takes the place of the one on its way, whose answer
 * then changes nothing.
 */
export class LatestRequest {
  isInProgress = false;
  /** When the last question was asked, in milliseconds. */
  askedAt = 0;
  private number = 0;
  private end: () => void = () => undefined;

  /** Resolves once the question is answered, given up or replaced. `onFailure` hears when no answer came. */
  ask(method: string, text: string, onReply: OnReply, onFailure: () => void): Promise<void> {
    this.drop();
    const number = ++this.number;
    return new Promise((resolve) => {
      const patience = setTimeout(() => settle(onFailure), longestWait);
      const settle = (react: () => void) => {
        if (number !== this.number || !this.isInProgress) return;
        this.end();
        react();
      };
      this.end = () => {
        clearTimeout(patience);
        this.isInProgress = false;
        resolve();
      };
      this.isInProgress = true;
      this.askedAt = Date.now();
      AjaxCall(
        Global.URL_TRADINGWCF,
        method,
        text,
        (reply) => settle(() => onReply(reply)),
        () => settle(onFailure),
      );
    });
  }

  drop(): void {
    if (this.isInProgress) this.end();
  }
}
