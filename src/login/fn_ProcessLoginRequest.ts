import * as constants from '@/core/constants';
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
  const changesPassword = login.messageCode === constants.C_V_MSGCODES_CHANGEPWDREQUEST;
  const session: Field[] = changesPassword ? [[constants.C_V_TAG_SESSIONID, Global.User.QCToken]] : [];
  const way: Field[] = changesPassword ? [] : [[constants.C_V_TAG_MPINLOGINFLAG, flag(login.byMPIN)]];
  if (login.messageCode === constants.C_V_MSGCODE_LOGON_REQUEST_BYTOKEN) {
    way.push([constants.C_V_TAG_SSO_TOKEN, login.signOnSession]);
  }
  return tagValues([
    [constants.C_V_TAG_MSGCODE, login.messageCode],
    [constants.C_V_TAG_USERID, login.userId.toUpperCase()],
    [constants.C_V_TAG_PWD, replaceDelimiters(login.password ?? '')],
    [constants.C_V_TAG_NEWPWD, replaceDelimiters(login.newPassword ?? '')],
    [constants.C_V_TAG_CONNECTION_TYPE, constants.C_S_CONNECTIONTYPE],
    [constants.C_V_TAG_IPADDRESS, login.clientAddress],
    [constants.C_V_TAG_GROUPID, login.groupId],
    [constants.C_S_IS_PWD_ENCRYPT, 'true'],
    ...session,
    [constants.C_V_TAG_UVNOLOGONTAG, login.productCode],
    [constants.C_V_TAG_FORCELOGININPUTFLAG, flag(login.force)],
    [constants.C_V_TAG_AuthenticateFlag, 0],
    ...way,
  ]);
}
