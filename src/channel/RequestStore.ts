/*
 * Counts who wants which scrip and tells the channel what to ask the server for. Three of the
 * lists go through one path: count adds or releases the scrips in the shared subscriptions,
 * returns those whose state has changed, and has ResponseStore publish or drop the kept records of
 * the others or the released ones. Depth follows the same rule for one scrip at a time. In the
 * other direction the Send methods turn the lists as they stand into requests, for a new
 * connection or a test of an old one. The module keeps no state of its own, so clearing the
 * subscriptions is enough to start afresh.
 */
import type { fn_Scrip } from '@/core/fn_Scrip';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { whenSessionEnds } from '@/core/session';
import { fn_BestFiveRequest } from '@/trading/fn_BestFiveRequest';
import type { fn_Comm } from './fn_Comm';
import { fn_MultiTouchLineRequest } from './records/fn_MultiTouchLineRequest';
import { ResponseStore } from './ResponseStore';
import { type Subscriptions, subscriptions } from './subscriptions';
import { WorkerHelper } from './WorkerHelper';

export const subscribe = 1;
export const unsubscribe = 2;

/**
 * Decides which subscriptions go on the wire: a scrip's first and its last. Who joins later gets the kept
 * reply at once. Whatever is counted here is sent again when the market-data channel connects.
 */
export const RequestStore = {
  /** The scrips that the server has to hear of, in request order. The next two do the same for their lists. */
  GetTouchLineScripList: (operation: number, scrips: fn_ScripKey[]): fn_ScripKey[] =>
    count(subscriptions.touchLine, operation, scrips, {
      forget: (scrip) => ResponseStore.RemoveTouchLineResponseObject(scrip),
      serveAgain(scrip) {
        // With false the store is only looked into. Before the first reply there is no record, and
        // the late subscriber gets that reply from the bus like the rest.
        const record = ResponseStore.GetTouchLineResponseObject(scrip, false);
        if (record) WorkerHelper.SendMessageToUI('MTLRES', record);
        // With true a range is made when none is kept, so the result is never undefined, and an
        // empty range may go out.
        WorkerHelper.SendMessageToUI('TERRES', ResponseStore.GetTERResponseObject(scrip, true)!);
      },
    }),

  GetLTPTouchLineScripList: (operation: number, scrips: fn_ScripKey[]): fn_ScripKey[] =>
    count(subscriptions.lastPrice, operation, scrips, {
      forget: (scrip) => ResponseStore.RemoveLTPTouchLineResponseObject(scrip),
      serveAgain(scrip) {
        const record = ResponseStore.GetLTPTouchLineResponseObject(scrip, false);
        if (record) WorkerHelper.SendMessageToUI('MTLRES', record);
      },
    }),

  GetMoreIndicesScripList: (operation: number, scrips: fn_ScripKey[]): fn_ScripKey[] =>
    count(subscriptions.indices, operation, scrips, {
      // Indices keep their records among the touch lines. No serveAgain is given, so for an index
      // that is already live count publishes nothing.
      forget: (scrip) => ResponseStore.RemoveTouchLineResponseObject(scrip),
    }),

  /** 1 when the server has to hear of the request, else 0. */
  GetBest5ScripList(operation: number, scrip: fn_Scrip): 0 | 1 {
    // The whole scrip is kept under its ScripDet, as ResponseStore reads the Spread from it when
    // it makes the depth record.
    if (operation === subscribe) return subscriptions.depth.add(scrip.ScripDet, scrip) ? 1 : 0;
    if (operation !== unsubscribe || !subscriptions.depth.release(scrip.ScripDet)) return 0;
    ResponseStore.RemoveBest5ResponseObject(scrip);
    return 1;
  },

  SendTouchLineRequest: (operation: number) => requestFor(subscriptions.touchLine, operation),
  SendLTPTouchLineRequest: (operation: number) => requestFor(subscriptions.lastPrice, operation),
  SendIndexInfoRequest: (operation: number) => requestFor(subscriptions.indices, operation),
  // A depth request carries one scrip, so there is one request for each.
  SendBest5Request: (operation: number): fn_BestFiveRequest[] =>
    subscriptions.depth.all().map((Scrip) =>
      Object.assign(new fn_BestFiveRequest(), {
        Scrip,
        OperationType: operation,
        ByPassRequestStore: true,
      }),
    ),

  /** Sends every live subscription again. */
  SubscribeRequests(channel: fn_Comm): void {
    channel.HandleTouchLineRequest(this.SendTouchLineRequest(subscribe), channel);
    for (const request of this.SendBest5Request(subscribe)) channel.HandleBestFiveRequest(request, channel);
    channel.HandleMoreIndicesInfoRequest(this.SendIndexInfoRequest(subscribe), channel);
    channel.HandleLTPTouchLineRequest(this.SendLTPTouchLineRequest(subscribe), channel);
  },

  /** Asks once more for one of the scrips, to hear whether anybody is there. */
  AskAgain(channel: fn_Comm): void {
    // Setting the length cuts the array in place, so this relies on all() giving out a new array
    // each time.
    const [touchLine, lastPrice, index] = [
      this.SendTouchLineRequest(subscribe),
      this.SendLTPTouchLineRequest(subscribe),
      this.SendIndexInfoRequest(subscribe),
    ];
    // Math.min keeps an empty list at 0; a plain 1 would give it a hole that passes for a scrip
    // below.
    for (const request of [touchLine, lastPrice, index])
      request.ScripList.length = Math.min(1, request.ScripList.length);
    const [depth] = this.SendBest5Request(subscribe);
    // At most one request goes out, from the first list that has a scrip; with no subscriptions
    // nothing is sent.
    if (touchLine.ScripList.length > 0) channel.HandleTouchLineRequest(touchLine, channel);
    else if (lastPrice.ScripList.length > 0) channel.HandleLTPTouchLineRequest(lastPrice, channel);
    else if (index.ScripList.length > 0) channel.HandleMoreIndicesInfoRequest(index, channel);
    else if (depth) channel.HandleBestFiveRequest(depth, channel);
  },

  // Nothing is sent to the server, and the kept replies stay until ResponseStore clears its own.
  ClearStore(): void {
    for (const list of Object.values(subscriptions)) list.clear();
  },
};

// A guest's session has no streaming channel whose end would empty the store.
whenSessionEnds(() => RequestStore.ClearStore());

function count(
  list: Subscriptions<fn_ScripKey>,
  operation: number,
  scrips: fn_ScripKey[],
  react: { forget(scrip: fn_ScripKey): void; serveAgain?(scrip: fn_ScripKey): void },
): fn_ScripKey[] {
  if (operation === subscribe) {
    const [fresh, live]: [fn_ScripKey[], fn_ScripKey[]] = [[], []];
    // With A live, subscribing to [A, B] puts A in live and B in fresh: A is served from the store
    // and [B] is returned.
    for (const scrip of scrips) (list.add(scrip, scrip) ? fresh : live).push(scrip);
    for (const scrip of live) react.serveAgain?.(scrip);
    return fresh;
  }
  if (operation !== unsubscribe) return [];
  // A scrip that somebody still holds gives undefined and drops out of the result.
  const gone = scrips.flatMap((scrip) => list.release(scrip) ?? []);
  // forget is passed on without its object, so it must not use `this`.
  gone.forEach(react.forget);
  return gone;
}

function requestFor(list: Subscriptions<fn_ScripKey>, operation: number): fn_MultiTouchLineRequest {
  return Object.assign(new fn_MultiTouchLineRequest(), {
    OperationType: operation,
    ScripList: list.all(),
    BypassRequestStore: true,
  });
}
