import { C_S_MSGCODE_LOGOFF_RESPONSE, C_V_MSGCODES_SSO_TOKEN_NOT_FOUND } from './constants';
import type * as Encryption from './encryption';
import type { fn_User } from './fn_User';
import { Global } from './Global';
import { loadScript } from './loadScript';
import { logFailure } from './logFailures';
import { type Field, tagValues } from './records';
import { isFirstWordOfEnd } from './sessionEnd';
import { signalWithin } from './signalWithin';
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

export type Answer<Reply = WebServiceResponse> =
  { reply: Reply; failure?: undefined } | { reply?: undefined; failure: RequestFailure };

export type OnReply = (reply: WebServiceResponse) => void;
export type OnFailure = (failure: RequestFailure) => void;

/** The broker's JSON services: session and content, trading, payments and depository, systematic plans. */
const services = {
  main: 'URL_ZENTRAWCF',
  trading: 'URL_TRADINGWCF',
  payments: 'URL_PGDPWCF',
  plans: 'URL_EQSIPWCF',
} as const;

export type Service = keyof typeof services;

interface Asker {
  /**
   * Who waits for the answer, such as a screen's `Questions`. For what only reads: what changes something is
   * heard of until its session ends.
   */
  signal?: AbortSignal;
  /** The answer is good for whoever uses the app by then. Else it is lost with the session that asked. */
  forAnyone?: boolean;
}

interface Terms<Reply> extends Asker {
  /** Makes of a reply what the caller wants of it. A reply on which it fails counts as unreadable. */
  read?: (reply: WebServiceResponse) => Reply;
  /** The request's own text names the session, or needs none: the token doesn't travel beside it. */
  withoutToken?: boolean;
  /** Beside the text travels nothing but the token: the service knows no further fields. */
  tokenAlone?: boolean;
}

const longestWait = 30_000;

/**
 * Asks one of the broker's JSON services, in the name of the session. Settles always: with a reply, with why there
 * is none, or with nothing once nobody waits for the answer any more.
 *
 * `content` is a record of fields, a text that its caller has made safe, or an object that travels as JSON.
 */
export function request<Reply = WebServiceResponse>(
  service: Service,
  method: string,
  content: readonly Field[] | string | object = '',
  terms: Terms<Reply> = {},
): Promise<Answer<Reply> | undefined> {
  const token = terms.forAnyone || terms.withoutToken ? undefined : String(Global.User.QCToken ?? '');
  return requestAt(Global[services[service]], method, textOf(content), token, terms);
}

/** A request of start-up, whose failure ends the start. */
export async function startUpRequest(method: string, text = ''): Promise<WebServiceResponse> {
  const answer = await request('main', method, text, { forAnyone: true });
  if (answer?.reply) return answer.reply;
  throw new Error(`${method}: ${answer?.failure}`);
}

function textOf(content: readonly Field[] | string | object): string {
  if (typeof content === 'string') return content;
  return Array.isArray(content) ? tagValues(content as Field[]) : inSingleQuotes(JSON.stringify(content));
}

/** The server reads JSON in single quotes, which a value must not close. */
export function inSingleQuotes(json: string): string {
  const withoutQuotes = json.replace(/\\(.)/g, (pair, escaped) => (escaped === '"' ? '\\u0022' : pair));
  return withoutQuotes.replaceAll("'", '\\u0027').replaceAll('"', "'");
}

const sessionGone = [C_S_MSGCODE_LOGOFF_RESPONSE, C_V_MSGCODES_SSO_TOKEN_NOT_FOUND];

/** The same for a service that is known by its address, with the text and the token as they travel. */
export async function requestAt<Reply = WebServiceResponse>(
  address: string,
  method: string,
  text: string,
  token: string | undefined,
  { read, tokenAlone, ...asker }: Terms<Reply>,
): Promise<Answer<Reply> | undefined> {
  const sender = Global.User;
  if (token !== undefined && !encryption) await loadEncryption().catch(() => undefined);
  const envelope = envelopeOf(text, token, tokenAlone || method === 'ProcessCommRequest');
  // Offline, an attempt would fail in a way that leaves open whether it arrived.
  if (!envelope || !ViewGlobal.isNetworkAvailable) return { failure: 'not sent' };
  if (!isWanted(asker, sender)) return undefined;
  const answer = await askAddress<WebServiceResponse>(address + method, { ...asker, body: envelope });
  if (!answer?.reply) return answer;
  const { reply } = answer;
  if (sessionGone.includes(String(reply.ResponseCode))) {
    endSession(reply, sender);
    return undefined;
  }
  // Some write it as a text, and "false" would pass for a yes.
  const status = String(reply.ResponseStatus).toLowerCase();
  if (status === 'true' || status === 'false') reply.ResponseStatus = status === 'true';
  try {
    return { reply: read ? read(reply) : (reply as Reply) };
  } catch (error) {
    logFailure(error, method, 'init_CustomClasses');
    return { failure: 'unreadable' };
  }
}

const isWanted = ({ signal, forAnyone }: Asker, sender: fn_User): boolean =>
  !signal?.aborted && (forAnyone === true || sender === Global.User);

let encryption: typeof Encryption | undefined;
const fetchEncryption = () => import('./encryption');

/** Nothing needs it before a login: it is fetched while the client types, or with the first token. */
export async function loadEncryption(): Promise<typeof Encryption> {
  return (encryption ??= await loadScript(fetchEncryption));
}

/** Nothing when the token can't be encrypted: a request never goes out without it. */
function envelopeOf(text: string, token: string | undefined, tokenAlone: boolean) {
  if (token === undefined) return { strRequest: text };
  try {
    const strQCToken = encryption!.encryptToken(token);
    const details = tokenAlone ? {} : { isDetailsReq: 'true' };
    return strQCToken && { strRequest: text, strQCToken, EncQCToken: 'true', ...details };
  } catch (error) {
    logFailure(error, 'encryptToken', 'CommonMethods');
    return undefined;
  }
}

/** Asks any service that answers in JSON: by POST when there is a body, else by GET. */
export async function askAddress<Reply>(
  address: string,
  { body, signal, forAnyone }: Asker & { body?: object } = {},
): Promise<Answer<Reply> | undefined> {
  const sender = Global.User;
  const answer = await exchange(address, body, signal);
  return isWanted({ signal, forAnyone }, sender) ? (answer as Answer<Reply>) : undefined;
}

async function exchange(address: string, body?: object, signal?: AbortSignal): Promise<Answer<unknown>> {
  const posted = body && {
    method: 'POST',
    headers: { 'Content-Type': 'application/json; charset=utf-8' },
    body: JSON.stringify(body),
  };
  try {
    const response = await fetch(address, { ...posted, signal: signalWithin(longestWait, signal) });
    const text = await response.text();
    if (!response.ok) return { failure: 'unanswered' };
    const reply = readJSON(text);
    return reply ? { reply } : { failure: 'unreadable' };
  } catch {
    return { failure: 'unanswered' };
  }
}

/** Servers write null for a field that they don't have; to the callers it is absent. */
function readJSON(text: string): unknown {
  try {
    const reply = JSON.parse(text) as unknown;
    if (typeof reply !== 'object' || reply === null || Array.isArray(reply)) return reply;
    return Object.fromEntries(Object.entries(reply).filter(([, value]) => value !== null));
  } catch {
    return undefined;
  }
}

function endSession(reply: WebServiceResponse, user: fn_User): void {
  if (!isFirstWordOfEnd(user)) return;
  const line = `QC_SOCKET_LOG ResponseCode:${reply.ResponseCode}`;
  Global.LogManager.WriteLog(line, 'AjaxCall', 'init_CustomClasses', '');
  Global.pubsub.publish('SESEXPRES', 'true');
  Global.Popup.showAlert(Global.AppMsgBoxTitle, 'You have been logged off due to inactivity');
}
