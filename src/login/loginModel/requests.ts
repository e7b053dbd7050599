import * as tags from '@/core/constants';
import type { OnReply } from '@/core/gateway';
import { Global } from '@/core/Global';
import { tagValues } from '@/core/records';
import { whileSessionLasts } from '@/core/session';
import { ask } from '../ask';

/** How far the server's clock is ahead. */
export function askServerTime(onReply: OnReply): void {
  const { SITemplateId, UserCode, QCToken } = Global.User;
  const request = tagValues([
    [tags.C_V_TAG_SI_TEMPLATEID, SITemplateId],
    [tags.C_V_TAG_USERCODE, UserCode],
  ]);
  ask('GetDynamicDateTime', `${request}/${QCToken}`, whileSessionLasts(onReply));
}

/** Where the client has to pass a second factor. */
export function askAuthenticationStatus(onReply: OnReply): void {
  const request = tagValues([
    [tags.C_V_TAG_USERID, Global.User.UserId],
    [tags.C_V_TAG_GROUPID, Global.User.GroupId],
    [tags.C_V_TAG_UVNOLOGONTAG, tags.C_V_2FA_PRODUCTID_ZENTRA],
  ]);
  ask('SetAuthenticationStatus', request, whileSessionLasts(onReply));
}

/** Which kind of second factor the broker's clients have; known before anybody logs in. */
export function askSecondFactorKind(onReply: OnReply): void {
  ask('GetPTNType', '', onReply);
}
