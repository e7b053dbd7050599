/*
 * Turns subscription requests from the app into messages on a channel. A request is first counted
 * in RequestStore, which tells what the server still has to hear; the channel's QCParser then
 * builds the text and SendMessage sends it. Refresh mode can override the count, because there a
 * repeated request is a poll. A later depth subscriber in streaming mode is served from
 * ResponseStore instead.
 */
import { C_S_REFRESH_MODE } from '@/core/constants';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { logChannelFailure, logged } from '@/core/logFailures';
import type { fn_BestFiveRequest } from '@/trading/fn_BestFiveRequest';
import type { fn_QCParser } from './codecs/fn_QCParser';
import type { fn_MultiTouchLineRequest } from './records/fn_MultiTouchLineRequest';
import { RequestStore, subscribe } from './RequestStore';
import { ResponseStore } from './ResponseStore';
import { WorkerHelper } from './WorkerHelper';

/** What a handler needs of the channel that it sends on. */
export interface Sender<Codec extends fn_QCParser = fn_QCParser> {
  readonly QCParser: Codec;
  SendMessage(message: string | undefined): void;
}

export function handler<Request, Channel extends Sender>(
  handle: (request: Request, channel: Channel) => void,
  name: string,
) {
  return logged(handle, name, 'Comm', undefined, logChannelFailure);
}

/**
 * Both names are looked up at run time, "counted" on RequestStore and "message" on the channel's
 * QCParser, so a new kind of list needs a method on each.
 */
interface ListRules {
  counted: 'GetTouchLineScripList' | 'GetLTPTouchLineScripList' | 'GetMoreIndicesScripList';
  message: 'CreateTouchLineRequest' | 'CreateLTPTouchLineRequest' | 'CreateMoreIndicesInfoRequest';
  /** In refresh mode a request is a poll and goes out even when the server knows all its scrips. */
  polls: boolean;
}

/**
 * A function rather than a constant, since Global.User is replaced during a run.
 */
const inRefreshMode = () => Global.User.LoginMode === C_S_REFRESH_MODE;

export const HandleTouchLineRequest = listHandler('HandleTouchLineRequest', {
  counted: 'GetTouchLineScripList',
  message: 'CreateTouchLineRequest',
  polls: true,
});

export const HandleLTPTouchLineRequest = listHandler('HandleLTPTouchLineRequest', {
  counted: 'GetLTPTouchLineScripList',
  message: 'CreateLTPTouchLineRequest',
  polls: true,
});

export const HandleMoreIndicesInfoRequest = listHandler('HandleMoreIndicesInfoRequest', {
  counted: 'GetMoreIndicesScripList',
  message: 'CreateMoreIndicesInfoRequest',
  polls: false,
});

function listHandler(name: string, { counted, message, polls }: ListRules) {
  const handle = (request: fn_MultiTouchLineRequest, channel: Sender): void => {
    const { OperationType, ScripList, BypassRequestStore } = request;
    // A bypassing request leaves the counts untouched and sends its whole list.
    const chosen = BypassRequestStore ? ScripList : RequestStore[counted](OperationType, ScripList);
    // The full list replaces an empty choice only. Polling scrips 1 and 2 again sends both, but
    // asking for 1 and 3 while 1 is already known sends just 3.
    const scrips = chosen.length === 0 && polls && inRefreshMode() ? ScripList : chosen;
    for (const batch of batchesOf(scrips)) {
      channel.SendMessage(channel.QCParser[message](OperationType, batch));
    }
  };
  return handler(handle, name);
}

/** The server bounds the length of a message: "SCRIPS_BATCH_COUNT" scrips, or any number without it. */
function batchesOf(scrips: fn_ScripKey[]): fn_ScripKey[][] {
  const configured = Number(Global.dConfigMaster.SCRIPS_BATCH_COUNT);
  // A missing setting becomes NaN and, like "0" or "abc", gives one batch. Size 2 splits five
  // scrips into 2, 2 and 1. An empty list gives size 0, but the loop below then does not run, so
  // the zero step does no harm.
  const size = Number.isInteger(configured) && configured > 0 ? configured : scrips.length;
  const batches: fn_ScripKey[][] = [];
  for (let start = 0; start < scrips.length; start += size) batches.push(scrips.slice(start, start + size));
  return batches;
}

export const HandleBestFiveRequest = handler((request: fn_BestFiveRequest, channel: Sender): void => {
  const { Scrip, OperationType, ByPassRequestStore } = request;
  if (!Scrip) return;
  // Only an explicit false is counted; a request that leaves the flag undefined goes out each
  // time.
  const counted = ByPassRequestStore === false;
  const goesOut = counted ? RequestStore.GetBest5ScripList(OperationType, Scrip) === 1 : true;
  // Counting has already happened here, so refresh mode keeps the counts right as well. Outside
  // it, an unsubscription that is not the last one sends nothing.
  if (goesOut || inRefreshMode()) channel.SendMessage(channel.QCParser.CreateBestFiveRequest(request));
  else if (OperationType === subscribe) BroadcastOldBest5Response(request);
}, 'HandleBestFiveRequest');

/** Serves a later subscriber at once with what the first one got. */
export function BroadcastOldBest5Response({ Scrip }: fn_BestFiveRequest): void {
  const depth = ResponseStore.GetBest5ResponseObject(Scrip, false);
  // The depth is skipped when the store has none; the TERRES message follows in either case.
  if (depth) WorkerHelper.SendMessageToUI('B5RES', depth);
  WorkerHelper.SendMessageToUI('TERRES', ResponseStore.GetTERResponseObject(Scrip.ScripDet, true)!);
}
