/*
 * Logs a client in through the broker's sign-on service in two steps, password and then one-time
 * code. logInBySignOn must come first: it fills the shared Global.TPSSOLogin, keeps the session
 * and opens the popup. sendSignOnCode then reads that record, and its success leads on to the
 * login by token, for which withSignOnSession builds an attempt from the same record.
 * changePasswordBySignOn can stand in front and ends in logInBySignOn.
 */
import {
  C_V_CONSTANT_ERROR_CODE,
  C_V_INCORRECT_CLIENTID_PWD,
  C_V_KOVA_MOBILE,
  C_V_MSGCODE_LOGON_REQUEST_BYTOKEN,
} from '@/core/constants';
import { readMoment } from '@/core/days';
import { Global } from '@/core/Global';
import { loadEncryption } from '@/core/request';
import { nameSessionUser } from '@/core/sessionUser';
import type { fn_LoginModel } from '../fn_LoginModel';
import { lostChange } from '../lostAnswer';
import {
  askSignOnService,
  keepSignOnSession,
  refusalOf,
  type SignOnReply,
  succeeded,
} from '../signOnService';
import type { Attempt } from './Attempt';
import { showRefusal } from './reply';

/** The broker's own service checks the password; on success the client is asked for a one-time password. */
export async function logInBySignOn(model: fn_LoginModel, attempt: Attempt): Promise<void> {
  const { login, signal } = attempt;
  const record = Global.TPSSOLogin;
  // The address is written to the shared record as well, because the code step and the login by
  // session read it from there.
  const ClientIP = (record.ClientIP = Global.User.ClientIPAddress);
  const UserID = (record.TPSSOUserId = login.userId.toUpperCase());
  const answer = await askSignOnService(
    'login',
    { UserID, Password: login.password ?? '', ClientIP },
    signal,
  );
  if (!answer) return model.stopWaitingFor(attempt);
  const { reply } = answer;
  if (!reply || !succeeded(reply)) return refuse(model, reply, 'Login');
  keepSignOnSession(reply);
  nameSessionUser(record.TPSSOTradingClientId);
  // The service's own spelling of the user replaces the typed one, since sendSignOnCode sends this
  // field. It becomes empty if the reply has no data.
  record.TPSSOUserId = reply.ResponseData?.UserID ?? '';
  model.showPopupVelanSSO();
}

/**
 * A changed password goes straight on to the login, so that the client need not type it again. From then on it is
 * the old one that the form must not send any more. Who has gone meanwhile still hears of the change.
 */
export async function changePasswordBySignOn(model: fn_LoginModel, attempt: Attempt): Promise<void> {
  const { userId, password = '', newPassword = '' } = attempt.login;
  const ClientIP = Global.User.ClientIPAddress;
  const request = { UserID: userId, Password: password, NewPassword: newPassword, ClientIP };
  // No signal is passed here, unlike in the login: leaving the form does not call off the request,
  // so its outcome can still be told below.
  const answer = await askSignOnService('changePassword', request);
  if (!answer) return model.stopWaitingFor(attempt);
  const { reply, failure } = answer;
  const lost = failure && lostChange('password', failure);
  // Once the client has left, a popup tells the outcome, and no login follows. A lost answer comes
  // first, then the text of the reply.
  if (attempt.signal.aborted) {
    const text = lost ?? (succeeded(reply) ? reply?.ResponseMessage : refusalOf(reply).text);
    return Global.Popup.showAlert('Change Password', text || changed);
  }
  if (lost) return model.endAttempt('Change Password', lost);
  if (!reply || !succeeded(reply)) return refuse(model, reply, 'Change Password');
  keepSignOnSession(reply);
  model.passwordIsChanged();
  // The new password takes the place of the old: 'a' with new 'b' becomes password 'b' and no new
  // one. The signal is carried over below, so the login can still be cancelled.
  const login = { ...attempt.login, password: newPassword, newPassword: undefined };
  await logInBySignOn(model, { ...attempt, login });
}

const changed = 'Your new password is in force.';

/** Nothing of the code or the session travels unless it could be encrypted. */
export async function sendSignOnCode(model: fn_LoginModel, attempt: Attempt, code: string): Promise<void> {
  const record = Global.TPSSOLogin;
  const { TripleDESEncryptQCToken: encrypt } = await loadEncryption();
  const [SessionID, OTP] = [encrypt(record.TPSSOSessionId), encrypt(code)];
  // Either value may fail to encrypt, and one failure is enough to end the attempt before anything
  // is sent.
  if (SessionID === undefined || OTP === undefined) {
    return model.endAttempt('2FA Response', Global.dMsgMaster['10062']);
  }
  const { TPSSOUserId: UserID, ClientIP, TPSSOTradingClientId: TradingClientID } = record;
  const request = { UserID, SessionID, OTP, ClientIP, TradingClientID };
  const answer = await askSignOnService('2FA', request, attempt.signal);
  if (!answer) return model.stopWaitingFor(attempt);
  const { reply } = answer;
  if (!reply || !succeeded(reply)) return model.endAttempt('2FA Response', refusalOf(reply, true).text);
  keepSignOnSession(reply);
  const { LastLoginTimestamp, TodaysLoginAttempts, NoofDayPasswordExpire } = reply.ResponseData ?? {};
  record.TPSSOLastLogin = new Date(readMoment(LastLoginTimestamp));
  record.TPSSOTodaysLoginAttempt = TodaysLoginAttempts ?? 0;
  // A missing number becomes -1, so that a real 0 stays distinct from it.
  record.TPSSONoOfDaysPwdExp = NoofDayPasswordExpire ?? -1;
  model.loginbySSOToken(attempt);
}

/** Logs in with the session that the service gave, in place of a password. */
export function withSignOnSession(attempt: Attempt, force: boolean): Attempt {
  const { TPSSOTradingClientId, TPSSOSessionId, ClientIP } = Global.TPSSOLogin;
  const login = {
    messageCode: C_V_MSGCODE_LOGON_REQUEST_BYTOKEN,
    userId: TPSSOTradingClientId,
    clientAddress: ClientIP,
    productCode: C_V_KOVA_MOBILE,
    force,
    signOnSession: TPSSOSessionId,
  };
  // The login is replaced as a whole, so a typed password is not carried along, while the rest of
  // the attempt, its signal included, stays.
  return { ...attempt, login };
}

const wordedByService = [C_V_CONSTANT_ERROR_CODE, C_V_INCORRECT_CLIENTID_PWD];

/**
 * The caller's title stays if there is no reply, if the reply has a true status, or if its code is
 * in the list above. Any other refusal appears under 'Login', even after a password change.
 */
function refuse(model: fn_LoginModel, reply: SignOnReply | undefined, title: string): void {
  const { code, text } = refusalOf(reply);
  const own = !reply || reply.ResponseStatus || wordedByService.includes(code);
  showRefusal(model, code, own ? title : 'Login', text);
}
