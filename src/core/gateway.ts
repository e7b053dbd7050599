import {
  askAddress,
  inSingleQuotes,
  type OnFailure,
  type OnReply,
  requestAt,
  type WebServiceResponse,
} from './request';

export type { KeyValue, OnFailure, OnReply, RequestFailure, WebServiceResponse } from './request';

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
  void post(service, method, inSingleQuotes(request), token, onReply, onFailure);
}

async function post(
  service: string,
  method: string,
  text: string,
  token: string | undefined,
  onReply: OnReply,
  onFailure: OnFailure | undefined,
): Promise<void> {
  const read = (reply: WebServiceResponse) => onReply(reply);
  const answer = await requestAt(service, method, text, token, { forAnyone: token === undefined, read });
  if (answer?.failure) onFailure?.(answer.failure);
}

/** A plain call of the broker's single-sign-on service; `onFailure` hears of every failure. */
export async function ThirdPartySSOAjaxCall<Reply>(
  baseAddress: string,
  operation: string,
  content: string,
  onReply: (reply: Reply) => void,
  onFailure: OnFailure,
): Promise<void> {
  const body = JSON.parse(content) as object;
  const answer = await askAddress<Reply>(baseAddress + operation, { body });
  if (answer?.reply) onReply(answer.reply);
  else if (answer?.failure) onFailure(answer.failure);
}
