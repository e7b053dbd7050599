/*
 * Turns the stream of price lines into a promise for a single one. A matching line or the timeout,
 * whichever is first, ends the listening and releases the subscription.
 */
import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { changePriceSubscription, isSameScrip } from './livePrices';

/** Takes the price line of a scrip once: what comes first within `patience` milliseconds, or nothing. */
export function priceOnce(
  scrip: Pick<fn_ScripKey, 'MktSegId' | 'Token'>,
  patience: number,
): Promise<fn_MultiTouchLineResponse | undefined> {
  return new Promise((resolve) => {
    let isTaken = false;
    const take = (line?: fn_MultiTouchLineResponse) => {
      // The timer is not cancelled when a line arrives and still fires later; without this check
      // it would release the subscription a second time.
      if (isTaken) return;
      isTaken = true;
      Global.pubsub.unsubscribe(token);
      changePriceSubscription('MTLREQ', 'release', [scrip]);
      resolve(line);
    };
    // Listening starts before the request goes out, so that a quick answer is not missed.
    const token = Global.pubsub.subscribe<fn_MultiTouchLineResponse>('MTLRES', (_topic, line) => {
      if (isSameScrip(line.Scrip, scrip)) take(line);
    });
    changePriceSubscription('MTLREQ', 'subscribe', [scrip]);
    ViewGlobal.Timeout(take, patience);
  });
}
