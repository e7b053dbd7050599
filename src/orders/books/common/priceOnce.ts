import { requestPrices } from '@/channel/priceRequests';
import type { fn_MultiTouchLineResponse } from '@/channel/records/fn_MultiTouchLineResponse';
import { subscribe, unsubscribe } from '@/channel/RequestStore';
import { isSameScrip, type ScripId } from '@/channel/ScripMap';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';

/** Takes the price line of a scrip once: what comes first within `patience` milliseconds, or nothing. */
export function priceOnce(scrip: ScripId, patience: number): Promise<fn_MultiTouchLineResponse | undefined> {
  return new Promise((resolve) => {
    let isTaken = false;
    const take = (line?: fn_MultiTouchLineResponse) => {
      if (isTaken) return;
      isTaken = true;
      Global.pubsub.unsubscribe(token);
      requestPrices('MTLREQ', unsubscribe, [scrip]);
      resolve(line);
    };
    const token = Global.pubsub.subscribe<fn_MultiTouchLineResponse>('MTLRES', (_topic, line) => {
      if (line.Scrip && isSameScrip(line.Scrip, scrip)) take(line);
    });
    requestPrices('MTLREQ', subscribe, [scrip]);
    ViewGlobal.Timeout(take, patience);
  });
}
