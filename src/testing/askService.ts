import { Global } from '@/core/Global';
import { requestAt, type WebServiceResponse } from '@/core/request';

/** Asks a web method with a text and, after "/", the token of any session. */
export async function askService(
  method: string,
  textAndToken: string,
  address = Global.URL_TRADINGWCF,
): Promise<WebServiceResponse> {
  const [text = '', token] = textAndToken.split('/');
  const answer = await requestAt(address, method, text, token, {});
  if (!answer?.reply) throw new Error(answer?.failure ?? 'The session has ended');
  return answer.reply;
}
