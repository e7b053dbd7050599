import * as tags from '@/core/constants';
import { type Field, replaceDelimiters, tagValues } from '@/core/records';
import { Global } from '@/core/Global';

/** All that the web method "Login" is told; what is absent travels empty or off. */
export interface LoginRequest {
  messageCode: number;
  userId: string;
  /** Both encrypted. */
  password?: string;
  newPassword?: string;
  clientAddress?: string;
  groupId?: string;
  productCode: number;
  /** Ends a session of the client that is open elsewhere. */
  force?: boolean;
  /** The client has shown to be the client by MPIN or fingerprint. */
  byMPIN?: boolean;
  /** Session id that the broker's single-sign-on service gave. */
  signOnSession?: string;
}

export function fn_ProcessLoginRequest(login: LoginRequest): string {
  const flag = (on: boolean | undefined) => (on ? 1 : 0);
  const changesPassword = login.messageCode === tags.C_V_MSGCODES_CHANGEPWDREQUEST;
  const session: Field[] = changesPassword ? [[tags.C_V_TAG_SESSIONID, Global.User.QCToken]] : [];
  const way: Field[] = changesPassword ? [] : [[tags.C_V_TAG_MPINLOGINFLAG, flag(login.byMPIN)]];
  if (login.messageCode === tags.C_V_MSGCODE_LOGON_REQUEST_BYTOKEN) {
    way.push([tags.C_V_TAG_SSO_TOKEN, login.signOnSession]);
  }
  return tagValues([
    [tags.C_V_TAG_MSGCODE, login.messageCode],
    [tags.C_V_TAG_USERID, login.userId.toUpperCase()],
    [tags.C_V_TAG_PWD, replaceDelimiters(login.password ?? '')],
    [tags.C_V_TAG_NEWPWD, replaceDelimiters(login.newPassword ?? '')],
    [tags.C_V_TAG_CONNECTION_TYPE, tags.C_S_CONNECTIONTYPE],
    [tags.C_V_TAG_IPADDRESS, login.clientAddress],
    [tags.C_V_TAG_GROUPID, login.groupId],
    [tags.C_S_IS_PWD_ENCRYPT, 'true'],
    ...session,
    [tags.C_V_TAG_UVNOLOGONTAG, login.productCode],
    [tags.C_V_TAG_FORCELOGININPUTFLAG, flag(login.force)],
    [tags.C_V_TAG_AuthenticateFlag, 0],
    ...way,
  ]);
}
