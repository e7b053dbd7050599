import { C_V_CONSTANT_ERROR_CODE, C_V_INCORRECT_CLIENTID_PWD } from '@/core/constants';
import { TripleDESEncryptQCToken } from '@/core/encryption';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { fn_LoginModel } from '../fn_LoginModel';
import { nameSessionUser } from '../sessionUser';
import {
  askSignOnService,
  keepSignOnSession,
  refusalOf,
  type SignOnReply,
  succeeded,
} from '../signOnService';
import { showRefusal } from './reply';

/** The broker's own service checks the password; on success the client is asked for a one-time password. */
export function logInBySignOn(model: fn_LoginModel, userId: string, password: string): void {
  const record = Global.TPSSOLogin;
  record.TPSSOUserId = userId.toUpperCase();
  record.ClientIP = Global.User.ClientIPAddress;
  const request = { UserID: record.TPSSOUserId, Password: password, ClientIP: record.ClientIP };
  askSignOnService('login', request, (reply) => {
    if (!reply || !succeeded(reply)) return refuse(model, reply, 'Login');
    keepSignOnSession(reply);
    nameSessionUser(record.TPSSOTradingClientId);
    record.TPSSOUserId = reply.ResponseData?.UserID ?? '';
    model.showPopupVelanSSO();
  });
}

/** A changed password goes straight on to the login, so that the client need not type it again. */
export function changePasswordBySignOn(
  model: fn_LoginModel,
  userId: string,
  password: string,
  newPassword: string,
): void {
  ViewGlobal.Progress.showLoader();
  const ClientIP = Global.User.ClientIPAddress;
  const request = { UserID: userId, Password: password, NewPassword: newPassword, ClientIP };
  askSignOnService('changePassword', request, (reply) => {
    if (!reply || !succeeded(reply)) return refuse(model, reply, 'Change Password');
    keepSignOnSession(reply);
    logInBySignOn(model, userId, newPassword);
  });
}

export function sendSignOnCode(model: fn_LoginModel, code: string): void {
  const record = Global.TPSSOLogin;
  const encrypt = (text: string) => TripleDESEncryptQCToken(text) ?? '';
  const request = {
    UserID: record.TPSSOUserId,
    SessionID: encrypt(record.TPSSOSessionId),
    OTP: encrypt(code),
    ClientIP: record.ClientIP,
    TradingClientID: record.TPSSOTradingClientId,
  };
  ViewGlobal.Progress.showLoader();
  askSignOnService('2FA', request, (reply) => {
    model.disableAuthButton = false;
    if (!reply || !succeeded(reply)) {
      const { text } = refusalOf(reply, true);
      return model.endAttempt('2FA Response', text);
    }
    keepSignOnSession(reply);
    const { LastLoginTimestamp, TodaysLoginAttempts, NoofDayPasswordExpire } = reply.ResponseData ?? {};
    record.TPSSOLastLogin = new Date(LastLoginTimestamp ?? '');
    record.TPSSOTodaysLoginAttempt = TodaysLoginAttempts ?? 0;
    record.TPSSONoOfDaysPwdExp = NoofDayPasswordExpire ?? -1;
    model.loginbySSOToken(record.TPSSOTradingClientId, '', record.TPSSOSessionId);
  });
}

const wordedByService = [C_V_CONSTANT_ERROR_CODE, C_V_INCORRECT_CLIENTID_PWD];

function refuse(model: fn_LoginModel, reply: SignOnReply | undefined, title: string): void {
  const { code, text } = refusalOf(reply);
  const own = !reply || reply.ResponseStatus || wordedByService.includes(code);
  showRefusal(model, code, own ? title : 'Login', text);
}
