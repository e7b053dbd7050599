import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import type { WebServiceResponse } from '@/core/request';
import { newGuestUser, sendLogOff } from '@/core/session';
import { readLoginReply } from '../fn_FillUser';
import type { Attempt } from './Attempt';

/**
 * The client has gone, but the server has let him in: that session ends again, whoever has logged in since. That
 * his password was changed on the way, or may have been, is news for him all the same.
 */
export function endAbandonedSession(
  { login }: Attempt,
  reply: WebServiceResponse | undefined,
  lostChange?: string,
): void {
  const fields = readLoginReply(reply?.ResponseString ?? '');
  const token = fields[constants.C_V_TAG_SESSIONID];
  const UserId = login.userId.toUpperCase();
  if (token) {
    const user = Object.assign(newGuestUser(), {
      UserId,
      GroupId: fields[constants.C_V_TAG_LOGINGROUPID]?.trim() ?? '',
      UserCode: fields[constants.C_V_TAG_USERCODE] ?? '',
      QCToken: token,
      LoginThruHarn: fields[constants.C_V_TAG_LOGINTHRUHARN] === 'True',
      SITemplateId: fields[constants.C_V_TAG_SI_TEMPLATEID] ?? Global.DefaultSITemplate,
    });
    void sendLogOff(user);
  }
  const news = token && login.newPassword ? fields[constants.C_V_TAG_ORDERRORSTRING] : lostChange;
  const isSomebodyElse = !['', UserId].includes(Global.User.UserId);
  if (news && !isSomebodyElse) Global.Popup.showAlert('Change Password', news);
}
