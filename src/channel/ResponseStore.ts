import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { type DepthScrip, emptyLevels, fn_BestFiveResponse } from './records/fn_BestFiveResponse';
import { fn_MultiTouchLineResponse } from './records/fn_MultiTouchLineResponse';
import type { fn_OnlineResponse } from './records/fn_OnlineResponse';
import { fn_TERResponse } from './records/fn_TERResponse';
import { type ScripId, ScripMap } from './ScripMap';
import {
  IsScripExistinLTPTouchLineReqList,
  IsScripExistinTouchLineReqList,
  subscriptions,
} from './subscriptions';
import { WorkerHelper } from './WorkerHelper';

/**
 * The last reply of each scrip, for screens that subscribe later, and a filter for repeated messages. Codecs
 * fill the records in place; a record exists only while somebody wants it, or for a guest.
 */
class Responses {
  private touchLines = new ScripMap<fn_MultiTouchLineResponse>();
  private lastPrices = new ScripMap<fn_MultiTouchLineResponse>();
  private depths = new ScripMap<fn_BestFiveResponse>();
  private executionRanges = new ScripMap<fn_TERResponse>();
  private delivered = new Set<string>();
  private deliveredOn = '';

  /** `isResponse`: a reply has come, so a record may be made. */
  GetTouchLineResponseObject(scrip: ScripId, isResponse: boolean): fn_MultiTouchLineResponse | undefined {
    const record = this.touchLines.get(scrip);
    if (record || !isResponse) return record;
    const wanted =
      IsScripExistinTouchLineReqList(scrip) || IsScripExistinLTPTouchLineReqList(scrip) || Global.IsGuestUser;
    return wanted ? this.touchLines.set(scrip, new fn_MultiTouchLineResponse()) : undefined;
  }

  GetLTPTouchLineResponseObject(scrip: ScripId, isResponse: boolean): fn_MultiTouchLineResponse | undefined {
    const record = this.lastPrices.get(scrip);
    if (record || !isResponse) return record;
    const wanted = IsScripExistinLTPTouchLineReqList(scrip) || Global.IsGuestUser;
    return wanted ? this.lastPrices.set(scrip, new fn_MultiTouchLineResponse()) : undefined;
  }

  /** `resetLevels`: a reply is about to fill the levels, and those that it lacks shall stay empty. */
  GetBest5ResponseObject(scrip: DepthScrip, resetLevels: boolean): fn_BestFiveResponse | undefined {
    const record = this.depths.get(scrip.ScripDet);
    if (record) {
      if (resetLevels) record.BestFiveData = emptyLevels();
      return record;
    }
    const subscribed = subscriptions.depth.find(scrip.ScripDet);
    if (!subscribed && !Global.IsGuestUser) return undefined;
    const created = new fn_BestFiveResponse();
    created.BestFiveData = emptyLevels();
    if (['1', '2'].includes(String(subscribed?.Spread ?? scrip.Spread))) created.IsSpread = true;
    return this.depths.set(scrip.ScripDet, created);
  }

  GetTERResponseObject(scrip: ScripId, create: boolean): fn_TERResponse | undefined {
    const record = this.executionRanges.get(scrip);
    return record || !create ? record : this.executionRanges.set(scrip, new fn_TERResponse());
  }

  RemoveTouchLineResponseObject(scrip: ScripId): void {
    this.touchLines.delete(scrip);
  }

  RemoveLTPTouchLineResponseObject(scrip: ScripId): void {
    this.lastPrices.delete(scrip);
  }

  RemoveBest5ResponseObject(scrip: { ScripDet: fn_ScripKey }): void {
    this.depths.delete(scrip.ScripDet);
  }

  /** Publishes a message unless the same text with the same time went out today. */
  SendOnlineResponse(message: fn_OnlineResponse | undefined): void {
    if (!message) return;
    const today = new Date().toDateString();
    if (today !== this.deliveredOn) this.delivered.clear();
    this.deliveredOn = today;
    const identity = `${message.MsgData ?? ''}\n${message.MsgTime ?? ''}`.replaceAll(' ', '');
    if (this.delivered.has(identity)) return;
    this.delivered.add(identity);
    WorkerHelper.SendMessageToUI('OLRES', message);
  }

  /** At the end of a session: the next client must not meet old prices, nor miss a message. */
  ClearStore(): void {
    for (const records of [this.touchLines, this.lastPrices, this.depths, this.executionRanges]) {
      records.clear();
    }
    this.delivered.clear();
  }
}

export const ResponseStore = new Responses();
