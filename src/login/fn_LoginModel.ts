import * as tags from '@/core/constants';
import { encryptPassword } from '@/core/encryption';
import type { WebServiceResponse } from '@/core/gateway';
import { Global } from '@/core/Global';
import { logFailure, logFailures } from '@/core/logFailures';
import { ScreenModel } from '@/core/ScreenModel';
import type { OpenPopup } from '@/core/services/dialogs';
import type { menuItemService } from '@/core/services/menuItemService';
import { endSession, sendLogOff, showUser, whenSessionEnds } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import { ask } from './ask';
import { readAuthenticationStatus } from './authenticationStatus';
import { fn_InitializeTradingJS } from './fn_InitializeTradingJS';
import { fn_ProcessLoginRequest, type LoginRequest } from './fn_ProcessLoginRequest';
import type { fn_SecondLevelAuthViewModel } from './fn_SecondLevelAuthViewModel';
import { byField, type FieldErrors, numbered } from './formErrors';
import { isOn } from './isOn';
import { findErrors, type LoginField, newPasswordProblem } from './loginModel/checks';
import { askForSecondFactor, askForSignOnCode } from './loginModel/popups';
import { readReply } from './loginModel/reply';
import { askAuthenticationStatus, askSecondFactorKind, askServerTime } from './loginModel/requests';
import { changePasswordBySignOn, logInBySignOn, sendSignOnCode } from './loginModel/signOn';
import { nameSessionUser } from './sessionUser';

/** A login is being answered, which may take longer than the busy sign shows. */
let isAnswerDue = false;
whenSessionEnds(() => (isAnswerDue = false));

/** Logs a client in: from the typed user id and password to the start of trading. */
export class fn_LoginModel extends ScreenModel {
  UserId = '';
  UserPassword = '';
  NewPassword = '';
  ConfirmPassword = '';
  GroupId = '';
  ClientIPAddress = '';
  errors: FieldErrors<LoginField> = {};

  /** An attempt is under way. */
  isLoginEnabled = false;
  /** Change-password mode: the new password is asked for and sent too. */
  isNewPasswordVisible = false;
  IsChangePwdMandatory = false;

  MenuItemService?: menuItemService;
  Obj2FA?: fn_SecondLevelAuthViewModel;
  myPopup?: OpenPopup;
  ssoPopup?: OpenPopup;
  OTPToken = '';
  disableAuthButton = false;
  /** What the server was last asked, for asking it again with force. */
  asked?: LoginRequest;

  constructor() {
    super();
    Global.URL_TPSSOAPI = Global.dConfigMaster.THIRD_PARTY_SSO_URL ?? '';
  }

  /** A second login would find the session of the first one open. */
  Login(): void {
    if (isAnswerDue) return;
    this.isLoginEnabled = true;
    // Keyboards put a blank behind a word that they complete.
    this.UserId = this.UserId.trim();
    if (!this.isNewPasswordVisible) this.NewPassword = this.ConfirmPassword = '';
    const found = findErrors(this, this.isNewPasswordVisible);
    this.errors = byField(found);
    if (found.length > 0) this.endAttempt('Login Error!', numbered(found));
    else this.fn_ValidateLogin({ askSecondFactor: true });
  }

  /** The second factor comes before a change of password, and after a plain login. */
  fn_ValidateLogin({ askSecondFactor }: { askSecondFactor: boolean }): void {
    const problem = this.NewPassword ? newPasswordProblem(this) : undefined;
    if (problem) {
      this.errors = { [problem.field]: problem.text };
      return this.endAttempt(problem.title, problem.text);
    }
    const password = encryptPassword(this.UserPassword);
    const newPassword = this.NewPassword && encryptPassword(this.NewPassword);
    if (isOn('THIRD_PARTY_SSOKEY')) {
      Global.dConfigMaster.CONST_SECONDLEVEL_AUTH_STATUS = tags.C_S_OFF;
      Global.dConfigMaster.CONST_SECONDLEVEL_EVERYTIME_AUTH_STATUS = tags.C_S_OFF;
      if (newPassword) changePasswordBySignOn(this, this.UserId, password, newPassword);
      else logInBySignOn(this, this.UserId, password);
    } else if (newPassword && askSecondFactor && isOn('CONST_SECONDLEVEL_AUTH_STATUS')) {
      nameSessionUser(this.UserId);
      Global.User.GroupId = this.GroupId.toUpperCase();
      this.Get2FAAuthenticationStatus();
    } else {
      this.fn_ProcessLogin({
        messageCode: tags.C_V_MSGCODES_LOGINREQUEST,
        userId: this.UserId,
        password,
        newPassword,
        groupId: this.GroupId.toUpperCase(),
        clientAddress: this.ClientIPAddress,
        productCode: Global.User.intProductCode,
      });
    }
  }

  /** Logs in with the session that the broker's single-sign-on service gave, in place of a password. */
  loginbySSOToken(userId: string, groupId: string, signOnSession: string): void {
    this.fn_ProcessLogin({
      messageCode: tags.C_V_MSGCODE_LOGON_REQUEST_BYTOKEN,
      userId,
      groupId: groupId.toUpperCase(),
      clientAddress: Global.TPSSOLogin.ClientIP,
      productCode: tags.C_V_KOVA_MOBILE,
      force: isOn('THIRD_PARTY_SSOKEY'),
      signOnSession,
    });
  }

  fn_ProcessLogin(login: LoginRequest): void {
    this.asked = login;
    nameSessionUser(login.userId);
    isAnswerDue = true;
    ask('Login', fn_ProcessLoginRequest(login), (reply) => {
      isAnswerDue = false;
      this.fn_LoginCompleted(reply);
    });
  }

  fn_LoginCompleted(reply: WebServiceResponse): void {
    try {
      readReply(this, reply);
    } catch (error) {
      logFailure(error, 'LoginCompleted', 'com_Login');
      this.endAttempt('Login Error!', Global.dMsgMaster['10001']);
    }
    if (!Global.User.QCToken) return;
    Global.pubsub.publish('TopicSubscription', { strTopic: 'registered', unsubscribe: false });
  }

  /** Opens the change-password mode that only a new password ends. */
  demandNewPassword(): void {
    this.IsChangePwdMandatory = true;
    this.isNewPasswordVisible = true;
  }

  forgetPasswords(): void {
    this.UserPassword = this.NewPassword = this.ConfirmPassword = '';
  }

  /** It is the client's turn. */
  private stopWaiting(): void {
    ViewGlobal.Progress.hideLoader();
    this.isLoginEnabled = false;
  }

  /** Back to the form, with the reason. */
  endAttempt(title: string, text?: string): void {
    this.stopWaiting();
    if (text) Global.Popup.showAlert(title, text);
  }

  /** Takes over a session that is open elsewhere, where the broker allows it; once an attempt. */
  fn_CheckForceLogin(): void {
    const asked = this.asked;
    if (asked && !asked.force && isOn('CONST_FORCE_LOGOUT')) {
      const messageCode = asked.newPassword ? asked.messageCode : tags.C_V_MSGCODE_FORCELOGIN;
      const groupId = asked.groupId || Global.User.GroupId;
      return this.fn_ProcessLogin({ ...asked, messageCode, groupId, force: true });
    }
    if (this.NewPassword) this.errors = { NewPassword: Global.dMsgMaster.ZQML17 };
    this.endAttempt(Global.AppMsgBoxTitle, Global.dMsgMaster.ZQML251);
  }

  /** Without an answer the session starts all the same, with the device's own time. */
  NavigateToMain(): void {
    askServerTime((reply) => this.fn_LoadCommunicator(reply));
  }

  fn_SetServerTimeDiff(reply: WebServiceResponse): void {
    Global.User.ServerDiff = (reply.ResponseStatus && reply.ResponseString) || '0';
  }

  /** Hands over to trading. The second factor's popup calls it without a reply. */
  fn_LoadCommunicator(reply?: WebServiceResponse): void {
    if (this.Obj2FA?.IsValid) {
      this.Close2FAPopup();
      ViewGlobal.Progress.showLoader();
    }
    this.forgetPasswords();
    showUser({ loggedIn: !!Global.User.QCToken, guest: false, id: Global.User.UserId });
    Global.CMOTSService?.unsubscribeFeedsList([], true);
    ViewGlobal.GuestUserLoginStatus = false;
    Global.IsGuestUser = false;
    if (reply) this.fn_SetServerTimeDiff(reply);
    fn_InitializeTradingJS();
  }

  fn_ChangePwd2FAResponse(): void {
    this.Close2FAPopup();
    ViewGlobal.Progress.showLoader();
    this.fn_ValidateLogin({ askSecondFactor: false });
  }

  Get2FAAuthenticationStatus(): void {
    askAuthenticationStatus((reply) => this.SetAuthenticationStatus(reply));
  }

  SetAuthenticationStatus(reply: WebServiceResponse): void {
    if (!reply.ResponseStatus) {
      this.fn_Close2FAPopup();
      return this.endAttempt('Login Error!', Global.dMsgMaster['10001']);
    }
    const changesPassword = !!this.NewPassword;
    if (changesPassword) Global.User.AuthVendorId = reply.ResponseObject ?? '';
    readAuthenticationStatus(reply.ResponseString ?? '', changesPassword);
    this.ShowHideAuthDiv(Global.User.IsLoginLevel);
  }

  ShowHideAuthDiv(asksSecondFactor: boolean): void {
    if (asksSecondFactor) this.showPopup2FA();
    else if (this.NewPassword) this.fn_ValidateLogin({ askSecondFactor: false });
    else this.NavigateToMain();
  }

  showPopup2FA(): void {
    this.stopWaiting();
    askForSecondFactor(this);
  }

  Close2FAPopup(): void {
    this.myPopup?.close();
    this.myPopup = undefined;
  }

  /** Without the second factor a session that has begun ends at once, whatever the server answers. */
  fn_Close2FAPopup(): void {
    this.Close2FAPopup();
    if (!Global.User.QCToken) return;
    sendLogOff();
    endSession();
  }

  showPopupVelanSSO(): void {
    this.stopWaiting();
    askForSignOnCode(this);
  }

  AuthenticateTPSSOClick(): void {
    if (!this.OTPToken) return Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Please enter Token');
    this.disableAuthButton = true;
    const code = this.OTPToken;
    this.CloseTPSSOPopup();
    this.isLoginEnabled = true;
    sendSignOnCode(this, code);
  }

  CloseTPSSOPopup(): void {
    this.ssoPopup?.close();
    this.ssoPopup = undefined;
    this.OTPToken = '';
    this.isLoginEnabled = false;
  }

  GetPTNType(): void {
    askSecondFactorKind((reply) => this.keepSecondFactorKind(reply));
  }

  private keepSecondFactorKind(reply: WebServiceResponse): void {
    if (!reply.ResponseStatus) return;
    const { Table1 } = JSON.parse(reply.ResponseString ?? '') as { Table1: { nPTNTypeId: string }[] };
    Global.User.PTNType = String(Table1[0]?.nPTNTypeId ?? '');
  }
}

logFailures(fn_LoginModel, 'com_Login', {
  fn_ValidateLogin: { name: 'ValidateLogin' },
  fn_ProcessLogin: { name: 'ProcessLogin' },
});
