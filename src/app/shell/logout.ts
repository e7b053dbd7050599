/*
 * Ends the current session at the user's request. After a confirmation, a single sign-on session
 * is closed at its own service first, and the app's own log-off runs only when that step returns
 * true. `leaving` marks the user object whose logout is running, and comparing it or `Global.User`
 * with the object taken at the start keeps an old logout from touching a newer session. Local data
 * is cleared only after the server has answered the log-off.
 */
import {
  C_V_CONSTANT_ERROR_CODE,
  C_V_INCORRECT_CLIENTID_PWD,
  C_V_INVALID_PWD_ACCOUNT_LOCKED,
  C_V_KOVA_MOBILE,
  C_V_LOGON_SUCCESS,
  C_V_PASSWORD_EXPIRED,
} from '@/core/constants';
import { fn_TPSSOLogin } from '@/core/fn_TPSSOLogin';
import type { fn_User } from '@/core/fn_User';
import { Global } from '@/core/Global';
import { logFailure, logged } from '@/core/logFailures';
import { askAddress } from '@/core/request';
import { sendLogOff } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { SignOnReply } from '@/login/signOnService';
import { clearData } from './sessionWatch';

const fileTag = 'ctrl_Menu';

/** Whose session is being ended. */
let leaving: fn_User | undefined;

/** One log-off at a time. It ends the session that it was asked in, and no other that has begun since. */
export async function Logout(): Promise<void> {
  const user = Global.User;
  // A second tap during a running logout ends here, while a new user object passes.
  if (leaving === user) return;
  leaving = user;
  try {
    const isSure = await Global.Popup.ask(Global.AppMsgBoxTitle, 'Are you sure you want to logout?');
    if (!isSure) return;
    const bySignOn = !!Global.TPSSOLogin.TPSSOSessionId;
    if (!bySignOn || (await fn_ThirdPartySSOLogOutRequest())) await SendLogOut(user);
  } finally {
    // When a newer logout has taken over `leaving`, clearing it here would remove that one's
    // guard.
    if (leaving === user) leaving = undefined;
  }
}

async function SendLogOut(user: fn_User): Promise<void> {
  ViewGlobal.Progress.showLoader();
  const isAnswered = await sendLogOff(user);
  // If another session began during the wait, going on would clear the data of its user.
  if (user !== Global.User) return;
  ViewGlobal.Progress.hideLoader();
  if (!isAnswered) {
    const text = 'The server did not answer, so you may still be logged in. Please try again.';
    return Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
  }
  // Has to come before `clearData`, which resets the app after a delay of 100 ms.
  Global.pubsub.publish('SOCKETDISCONNECT');
  clearData();
  Global.ToastMessage.showToastMessage('You have successfully logout!');
}

/** Ends the session of the broker's single sign-on first; when that can't be reached, the logout goes on. */
const fn_ThirdPartySSOLogOutRequest = logged(
  async (): Promise<boolean> => {
    const { TPSSOTradingClientId, TPSSOUserId, TPSSOSessionId } = Global.TPSSOLogin;
    const request = { TradingClientID: TPSSOTradingClientId, UserID: TPSSOUserId };
    // The text for the log leaves out `SessionID`, which goes into the request body alone.
    const withoutSession = JSON.stringify({ ...request, ProductCode: C_V_KOVA_MOBILE });
    Global.LogManager.WriteLog(
      `ThirdPArtySSOLogoutRequest: ${withoutSession}`,
      'ThirdPArtySSOLogOutRequest()',
      fileTag,
      '',
    );
    const body = { ...request, SessionID: TPSSOSessionId, ProductCode: C_V_KOVA_MOBILE };
    const answer = await askAddress<SignOnReply>(`${Global.URL_TPSSOAPI}logout`, { body });
    if (answer?.failure) logFailure(answer.failure, 'FailureCallBackSSOLogOutRequest', fileTag);
    // An answer without a reply counts as done, so the app's own log-off still runs; no answer at
    // all stops the logout.
    return !!answer && (!answer.reply || isSignedOff(answer.reply));
  },
  'SSOLogOutRequest',
  'com_UserInfo',
);

function isSignedOff({ ResponseStatus, ResponseCode, ResponseMessage }: SignOnReply): boolean {
  // Made text first, because `===` and `includes` compare without conversion.
  const code = String(ResponseCode);
  if (!ResponseStatus) return false;
  if (code === C_V_LOGON_SUCCESS) {
    Global.TPSSOLogin = new fn_TPSSOLogin();
    return true;
  }
  const refused = [C_V_CONSTANT_ERROR_CODE, C_V_INCORRECT_CLIENTID_PWD].includes(code);
  const known = [C_V_PASSWORD_EXPIRED, C_V_INVALID_PWD_ACCOUNT_LOCKED].includes(code);
  // A refusal shows the server's own message, or text 10062 when that is empty; a known code shows
  // the text filed under it. Other codes fail without a window.
  const text = refused ? ResponseMessage || Global.dMsgMaster['10062'] : Global.dMsgMaster[code];
  if (refused || known) Global.Popup.showAlert('Logout', text);
  return false;
}
