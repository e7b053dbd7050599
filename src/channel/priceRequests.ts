import { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { fn_MultiTouchLineRequest } from './records/fn_MultiTouchLineRequest';
import type { ScripId } from './ScripMap';

/** "MTLREQ" asks for whole price lines, "LTLREQ" for the last prices alone. */
export type PriceTopic = 'MTLREQ' | 'LTLREQ';

export function priceRequest(operation: number, scrips: readonly ScripId[]): fn_MultiTouchLineRequest {
  return Object.assign(new fn_MultiTouchLineRequest(), {
    OperationType: operation,
    ScripList: scrips.map(({ MktSegId, Token }) => Object.assign(new fn_ScripKey(), { MktSegId, Token })),
  });
}

/** Subscribes to the prices of scrips, or releases them: whoever asks for a price has to give it back. */
export function requestPrices(topic: PriceTopic, operation: number, scrips: readonly ScripId[]): void {
  if (scrips.length > 0) Global.pubsub.publish(topic, priceRequest(operation, scrips));
}
