import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { request } from '@/core/request';

/** How far the server's clock is ahead: nothing when nobody waits any more, "0" when the server doesn't say. */
export async function askServerTime(signal: AbortSignal): Promise<string | undefined> {
  const { SITemplateId, UserCode } = Global.User;
  const fields = [
    [constants.C_V_TAG_SI_TEMPLATEID, SITemplateId],
    [constants.C_V_TAG_USERCODE, UserCode],
  ] as const;
  const answer = await request('main', 'GetDynamicDateTime', fields, { signal });
  return answer && ((answer.reply?.ResponseStatus && answer.reply.ResponseString) || '0');
}

/** Where the client has to pass a second factor. */
export function askAuthenticationStatus(signal: AbortSignal) {
  const fields = [
    [constants.C_V_TAG_USERID, Global.User.UserId],
    [constants.C_V_TAG_GROUPID, Global.User.GroupId],
    [constants.C_V_TAG_UVNOLOGONTAG, constants.C_V_2FA_PRODUCTID_ZENTRA],
  ] as const;
  return request('main', 'SetAuthenticationStatus', fields, { signal, withoutToken: true });
}
