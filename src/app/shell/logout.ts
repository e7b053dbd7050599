import {
  C_S_ON,
  C_V_CONSTANT_ERROR_CODE,
  C_V_INCORRECT_CLIENTID_PWD,
  C_V_INVALID_PWD_ACCOUNT_LOCKED,
  C_V_KOVA_MOBILE,
  C_V_LOGON_SUCCESS,
  C_V_PASSWORD_EXPIRED,
} from '@/core/constants';
import { fn_TPSSOLogin } from '@/core/fn_TPSSOLogin';
import { ThirdPartySSOAjaxCall } from '@/core/gateway';
import { Global } from '@/core/Global';
import { logFailure, logged } from '@/core/logFailures';
import { sendLogOff } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { SignOnReply } from '@/login/signOnService';
import { clearData } from './sessionWatch';

const fileTag = 'ctrl_Menu';

export async function Logout(): Promise<void> {
  if (!(await Global.Popup.ask(Global.AppMsgBoxTitle, 'Are you sure you want to logout?'))) return;
  if (Global.dConfigMaster.THIRD_PARTY_SSOKEY === C_S_ON) fn_ThirdPartySSOLogOutRequest();
  else SendLogOut();
}

function SendLogOut(): void {
  ViewGlobal.Progress.showLoader();
  sendLogOff(logged(_LogOutCallBack, '_LogOutCallBack', fileTag), () => {
    ViewGlobal.Progress.hideLoader();
    const text = 'The server did not answer, so you may still be logged in. Please try again.';
    Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
  });
}

function _LogOutCallBack(): void {
  Global.pubsub.publish('SOCKETDISCONNECT');
  clearData();
  Global.ToastMessage.showToastMessage('You have successfully logout!');
}

/** Ends the session of the broker's single sign-on first; when that can't be reached, the logout goes on. */
const fn_ThirdPartySSOLogOutRequest = logged(
  () => {
    const { TPSSOTradingClientId, TPSSOUserId, TPSSOSessionId } = Global.TPSSOLogin;
    const request = { TradingClientID: TPSSOTradingClientId, UserID: TPSSOUserId };
    const withoutSession = JSON.stringify({ ...request, ProductCode: C_V_KOVA_MOBILE });
    Global.LogManager.WriteLog(
      `ThirdPArtySSOLogoutRequest: ${withoutSession}`,
      'ThirdPArtySSOLogOutRequest()',
      fileTag,
      '',
    );
    ThirdPartySSOAjaxCall<SignOnReply>(
      Global.URL_TPSSOAPI,
      'logout',
      JSON.stringify({ ...request, SessionID: TPSSOSessionId, ProductCode: C_V_KOVA_MOBILE }),
      logged(SuccessCallBackSSOLogOutRequest, 'SuccessCallBackSSOLogOutRequest', fileTag),
      (failure) => {
        logFailure(failure, 'FailureCallBackSSOLogOutRequest', fileTag);
        SendLogOut();
      },
    );
  },
  'SSOLogOutRequest',
  'com_UserInfo',
);

function SuccessCallBackSSOLogOutRequest({ ResponseStatus, ResponseCode, ResponseMessage }: SignOnReply) {
  const code = String(ResponseCode);
  if (!ResponseStatus) return;
  if (code === C_V_LOGON_SUCCESS) {
    Global.TPSSOLogin = new fn_TPSSOLogin();
    return SendLogOut();
  }
  const refused = [C_V_CONSTANT_ERROR_CODE, C_V_INCORRECT_CLIENTID_PWD].includes(code);
  const known = [C_V_PASSWORD_EXPIRED, C_V_INVALID_PWD_ACCOUNT_LOCKED].includes(code);
  const text = refused ? ResponseMessage || Global.dMsgMaster['10062'] : Global.dMsgMaster[code];
  if (refused || known) Global.Popup.showAlert('Logout', text);
}
