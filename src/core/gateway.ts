import { Device } from '@/platform/Device';
import { C_S_MSGCODE_LOGOFF_RESPONSE, C_V_MSGCODES_SSO_TOKEN_NOT_FOUND } from './constants';
import { EncryptQCToken, TripleDESEncryptQCToken, usesTripleDES } from './encryption';
import type { fn_User } from './fn_User';
import { Global } from './Global';
import { logFailure } from './logFailures';
import { isFirstWordOfEnd } from './sessionEnd';
import { ViewGlobal } from './ViewGlobal';

export interface KeyValue {
  Key: string;
  Value: string;
}

/** What a web method answers; each fills the fields that its callers read. */
export interface WebServiceResponse {
  ResponseStatus?: boolean;
  ResponseCode?: string | number;
  ResponseString?: string;
  ResponseObject?: string;
  ResponseDictionary?: KeyValue[];
  ResponseDictList?: KeyValue[][];
  /** A zlib-compressed payload. */
  ByteData?: number[];
  Messages?: string[];
  /** Of a book that comes page by page: the number of its pages. */
  TotalRecords?: string | number;
  /** The tab that the rows belong to, then "$" and the number of orders on each tab. */
  OBTabStatus?: string;
}

/**
 * Why a request brought no reply: it was never sent, the network or the server failed on the way (what it
 * asked for may have been done), or the reply could not be read.
 */
export type RequestFailure = 'not sent' | 'unanswered' | 'unreadable';

export type OnReply = (reply: WebServiceResponse) => void;
export type OnFailure = (failure: RequestFailure) => void;

const sessionGone = [C_S_MSGCODE_LOGOFF_RESPONSE, C_V_MSGCODES_SSO_TOKEN_NOT_FOUND];
const longestWait = 30_000;

/**
 * Posts a request text, "/" and the session token to a web method. Without `onFailure` a failure stays
 * silent: give it where the client has to be told.
 */
export function AjaxCall(
  service: string,
  method: string,
  request: string,
  onReply: OnReply,
  onFailure?: OnFailure,
): void {
  const [text = '', token] = request.split('/');
  void post(service, method, text, token, onReply, onFailure);
}

/** The same for a request that is JSON itself and may hold "/". */
export function AjaxCallForJSON(
  service: string,
  method: string,
  request: string,
  onReply: OnReply,
  onFailure?: OnFailure,
  token?: string,
): void {
  // The server reads it in single quotes, which a value must not close.
  const text = request.replaceAll("'", '\\u0027').replaceAll('"', "'");
  void post(service, method, text, token, onReply, onFailure);
}

/** A request of start-up: without text or token, and its failure ends the start. */
export function startUpRequest(method: string, text = ''): Promise<WebServiceResponse> {
  return new Promise((resolve, reject) => {
    const onFailure = (failure: RequestFailure) => reject(new Error(`${method}: ${failure}`));
    AjaxCall(Global.URL_ZENTRAWCF, method, text, resolve, onFailure);
  });
}

/** A plain call of the broker's single-sign-on service; `onFailure` hears of every failure. */
export function ThirdPartySSOAjaxCall<Reply>(
  baseAddress: string,
  operation: string,
  content: string,
  onReply: (reply: Reply) => void,
  onFailure: OnFailure,
): void {
  void postJSON(baseAddress + operation, content).then(({ reply, failure }) =>
    failure ? onFailure(failure) : onReply(reply as Reply),
  );
}

async function post(
  service: string,
  method: string,
  text: string,
  token: string | undefined,
  onReply: OnReply,
  onFailure: OnFailure | undefined,
): Promise<void> {
  const sender = Global.User;
  const envelope = envelopeOf(method, text, token);
  if (!envelope || (Device.isPhone && !ViewGlobal.isNetworkAvailable)) return onFailure?.('not sent');
  const { reply, failure } = await postJSON(service + method, JSON.stringify(envelope));
  // What an ended session asked for must not reach the next one.
  if (token && sender !== Global.User) return;
  if (failure) return onFailure?.(failure);
  const answer = reply as WebServiceResponse;
  if (sessionGone.includes(String(answer.ResponseCode))) return endSession(answer, sender);
  try {
    onReply(answer);
  } catch (error) {
    // A damaged reply must not leave its screen waiting.
    logFailure(error, method, 'init_CustomClasses');
    onFailure?.('unreadable');
  }
}

/** Nothing when the token can't be encrypted: a request never goes out without it. */
function envelopeOf(method: string, text: string, token: string | undefined) {
  if (token === undefined) return { strRequest: text };
  const strQCToken = usesTripleDES() ? TripleDESEncryptQCToken(token) : EncryptQCToken(token);
  if (strQCToken === undefined) return undefined;
  const details = method === 'ProcessCommRequest' ? {} : { isDetailsReq: 'true' };
  return { strRequest: text, strQCToken, EncQCToken: 'true', ...details };
}

async function postJSON(
  address: string,
  body: string,
): Promise<{ reply: unknown; failure?: RequestFailure }> {
  try {
    const response = await fetch(address, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json; charset=utf-8' },
      body,
      signal: AbortSignal.timeout(longestWait),
    });
    const text = await response.text();
    if (!response.ok) return { reply: null, failure: 'unanswered' };
    const reply = readJSON(text);
    return reply ? { reply } : { reply, failure: 'unreadable' };
  } catch {
    return { reply: null, failure: 'unanswered' };
  }
}

/** Servers write null for a field that they don't have; to the callers it is absent. */
function readJSON(text: string): unknown {
  try {
    const reply = JSON.parse(text) as unknown;
    if (typeof reply !== 'object' || reply === null) return reply;
    return Object.fromEntries(Object.entries(reply).filter(([, value]) => value !== null));
  } catch {
    return null;
  }
}

function endSession(reply: WebServiceResponse, user: fn_User): void {
  if (!isFirstWordOfEnd(user)) return;
  const line = `QC_SOCKET_LOG ResponseCode:${reply.ResponseCode}`;
  Global.LogManager.WriteLog(line, 'AjaxCall', 'init_CustomClasses', '');
  Global.pubsub.publish('SESEXPRES', 'true');
  Global.Popup.showAlert(Global.AppMsgBoxTitle, 'You have been logged off due to inactivity');
}
