import * as constants from '@/core/constants';
import { fn_TPSSOLogin } from '@/core/fn_TPSSOLogin';
import { Global } from '@/core/Global';
import { logFailure, logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import { loadEncryption, request, type WebServiceResponse } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import type { OpenPopup } from '@/core/services/dialogs';
import type { menuItemService } from '@/core/services/menuItemService';
import { endSession, sendLogOff, showUser } from '@/core/session';
import { nameSessionUser } from '@/core/sessionUser';
import { ViewGlobal } from '@/core/ViewGlobal';
import { readAuthenticationStatus } from './authenticationStatus';
import type { MPINLoginDetails } from './fn_FillMPINDetails';
import { fn_ProcessLoginRequest, type LoginRequest } from './fn_ProcessLoginRequest';
import type { fn_SecondLevelAuthViewModel } from './fn_SecondLevelAuthViewModel';
import { byField, type FieldErrors, numbered } from './formErrors';
import { isOn } from './isOn';
import { lostChange } from './lostAnswer';
import { endAbandonedSession } from './loginModel/abandoned';
import type { Attempt } from './loginModel/Attempt';
import { findErrors, type LoginField, newPasswordProblem } from './loginModel/checks';
import { askForSecondFactor, askForSignOnCode } from './loginModel/popups';
import { readReply } from './loginModel/reply';
import { askAuthenticationStatus, askServerTime } from './loginModel/requests';
import {
  changePasswordBySignOn,
  logInBySignOn,
  sendSignOnCode,
  withSignOnSession,
} from './loginModel/signOn';
import { loadTrading } from './tradingStart';
import { loginOnShow } from './underWay';

const notEncrypted =
  'Your password could not be encrypted, so nothing was sent. Start the app again, please.';

/** Logs a client in: from the typed user id and password to the start of trading. */
export class fn_LoginModel extends ScreenModel {
  UserId = '';
  UserPassword = '';
  NewPassword = '';
  ConfirmPassword = '';
  GroupId = '';
  ClientIPAddress = '';
  errors: FieldErrors<LoginField> = {};

  /** Change-password mode: the new password is asked for and sent too. */
  isNewPasswordVisible = false;
  IsChangePwdMandatory = false;

  MenuItemService?: menuItemService;
  Obj2FA?: fn_SecondLevelAuthViewModel;
  myPopup?: OpenPopup;
  ssoPopup?: OpenPopup;
  OTPToken = '';

  /** What goes on between the tap and the start of trading. */
  private attempt?: Attempt;
  /** Trading starts; the screen is still there. */
  private startsTrading = false;
  private questions = new Questions();

  constructor() {
    super();
    Global.URL_TPSSOAPI = Global.dConfigMaster.THIRD_PARTY_SSO_URL ?? '';
  }

  /** An attempt is under way. */
  get isLoginEnabled(): boolean {
    return !!this.attempt || (this.startsTrading && !!Global.User.QCToken);
  }

  async Login(): Promise<void> {
    if (this.isLoginEnabled) return;
    // Keyboards put a blank behind a word that they complete.
    this.UserId = this.UserId.trim();
    if (!this.isNewPasswordVisible) this.NewPassword = this.ConfirmPassword = '';
    const found = findErrors(this, this.isNewPasswordVisible);
    this.errors = byField(found);
    if (found.length > 0) return this.endAttempt('Login Error!', numbered(found));
    const problem = this.NewPassword ? newPasswordProblem(this) : undefined;
    if (problem) {
      this.errors = { [problem.field]: problem.text };
      return this.endAttempt(problem.title, problem.text);
    }
    await this.sendTyped();
  }

  /** What is typed from here on belongs to the next attempt. */
  private async sendTyped(): Promise<void> {
    const { UserId, UserPassword, NewPassword, GroupId, ClientIPAddress } = this;
    const started = this.begin({
      messageCode: constants.C_V_MSGCODES_LOGINREQUEST,
      userId: UserId,
      clientAddress: ClientIPAddress,
      groupId: GroupId.toUpperCase(),
      productCode: Global.User.intProductCode,
    });
    try {
      const { encryptPassword } = await loadEncryption();
      const password = encryptPassword(UserPassword);
      const newPassword = NewPassword && encryptPassword(NewPassword);
      if (started.signal.aborted) return;
      const login = { ...started.login, password, newPassword };
      this.fn_ValidateLogin({ ...started, login, typedId: UserId });
    } catch (error) {
      logFailure(error, 'Login', 'com_Login');
      if (!started.signal.aborted) this.endAttempt('Login Error!', notEncrypted);
    }
  }

  /** The attempt before, if one still goes on, is nobody's any more. */
  private begin(login: LoginRequest): Attempt {
    const attempt = { login, signal: this.questions.newest() };
    this.startsTrading = false;
    loginOnShow.value = this;
    // What the sign-on service said to an earlier attempt isn't for this one.
    Global.TPSSOLogin = new fn_TPSSOLogin();
    return (this.attempt = attempt);
  }

  /** The second factor comes before a change of password, and after a plain login. */
  fn_ValidateLogin(attempt: Attempt): void {
    const { userId, groupId, newPassword } = attempt.login;
    if (isOn('THIRD_PARTY_SSOKEY')) {
      Global.dConfigMaster.CONST_SECONDLEVEL_AUTH_STATUS = constants.C_S_OFF;
      Global.dConfigMaster.CONST_SECONDLEVEL_EVERYTIME_AUTH_STATUS = constants.C_S_OFF;
      void (newPassword ? changePasswordBySignOn : logInBySignOn)(this, attempt);
    } else if (newPassword && !attempt.factorPassed && isOn('CONST_SECONDLEVEL_AUTH_STATUS')) {
      nameSessionUser(userId);
      Global.User.GroupId = groupId ?? '';
      void this.Get2FAAuthenticationStatus(attempt);
    } else {
      void this.fn_ProcessLogin(attempt);
    }
  }

  /** Logs in with the session that the broker's single-sign-on service gave, in place of a password. */
  loginbySSOToken(attempt: Attempt): void {
    void this.fn_ProcessLogin(withSignOnSession(attempt, isOn('THIRD_PARTY_SSOKEY')));
  }

  /**
   * Logs in who has shown to be the client by MPIN or fingerprint, which the server is only told. A session that is
   * open elsewhere ends.
   */
  async loginByMPIN(client: MPINLoginDetails): Promise<void> {
    const attempt = this.begin({
      messageCode: constants.C_V_MSGCODES_LOGINREQUEST,
      userId: client.USERID,
      groupId: client.GROUPID.toUpperCase(),
      clientAddress: client.CLIENTIPADDR,
      productCode: client.INTPRODUCTCODE,
      force: true,
      byMPIN: true,
    });
    ViewGlobal.Progress.showLoader();
    await this.fn_ProcessLogin({ ...attempt, typedId: client.USERID, factorPassed: true });
  }

  /** The answer is always heard: it may open a session for a client who has gone. */
  async fn_ProcessLogin(attempt: Attempt): Promise<void> {
    nameSessionUser(attempt.login.userId);
    const text = fn_ProcessLoginRequest(attempt.login);
    const answer = await request('main', 'Login', text, { forAnyone: true });
    const changes = !!attempt.login.newPassword;
    const lost = changes && answer?.failure ? lostChange('password', answer.failure) : undefined;
    if (attempt.signal.aborted) endAbandonedSession(attempt, answer?.reply, lost);
    else if (lost) this.endAttempt('Change Password', lost);
    else this.fn_LoginCompleted(attempt, answer?.reply);
  }

  fn_LoginCompleted(attempt: Attempt, reply?: WebServiceResponse): void {
    try {
      nameSessionUser(attempt.login.userId);
      readReply(this, attempt, reply);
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

  /** From now on the new password is the one to log in with. */
  passwordIsChanged(): void {
    this.IsChangePwdMandatory = this.isNewPasswordVisible = false;
    this.forgetPasswords();
  }

  forgetPasswords(): void {
    this.UserPassword = this.NewPassword = this.ConfirmPassword = '';
  }

  /** Back to the form, with the reason. */
  endAttempt(title: string, text?: string): void {
    ViewGlobal.Progress.hideLoader();
    this.attempt = undefined;
    if (text) Global.Popup.showAlert(title, text);
  }

  /** What was asked brings nothing any more, since the client has gone or the session is over. */
  stopWaitingFor(attempt: Attempt): void {
    if (!attempt.signal.aborted) this.endAttempt('');
  }

  /**
   * The client has left the screen or closed a question: nothing that still arrives lets anybody in, and a session
   * that has begun ends, whatever the server answers.
   */
  cancelAttempt(): void {
    const hasSession = !!this.attempt && !!Global.User.QCToken;
    loginOnShow.value = undefined;
    this.questions.drop();
    if (this.attempt) this.endAttempt('');
    this.Close2FAPopup();
    if (!hasSession) return;
    void sendLogOff();
    endSession();
  }

  /** Takes over a session that is open elsewhere, where the broker allows it; once an attempt. */
  fn_CheckForceLogin(attempt: Attempt): void {
    const { login } = attempt;
    if (!login.force && isOn('CONST_FORCE_LOGOUT')) {
      const messageCode = login.newPassword ? login.messageCode : constants.C_V_MSGCODE_FORCELOGIN;
      const groupId = login.groupId || Global.User.GroupId;
      void this.fn_ProcessLogin({ ...attempt, login: { ...login, messageCode, groupId, force: true } });
      return;
    }
    if (login.newPassword) this.errors = { NewPassword: Global.dMsgMaster.ZQML17 };
    this.endAttempt(Global.AppMsgBoxTitle, Global.dMsgMaster.ZQML251);
  }

  /** Without an answer the session starts all the same, with the device's own time. */
  async NavigateToMain(attempt: Attempt): Promise<void> {
    const time = await askServerTime(attempt.signal);
    if (time === undefined) return this.stopWaitingFor(attempt);
    this.fn_SetServerTimeDiff(time);
    await this.fn_LoadCommunicator(attempt);
  }

  fn_SetServerTimeDiff(time: string | undefined): void {
    if (time !== undefined) Global.User.ServerDiff = time;
  }

  /** Hands over to trading. */
  async fn_LoadCommunicator(attempt: Attempt): Promise<void> {
    ViewGlobal.Progress.showLoader();
    const startTrading = await loadTrading();
    if (attempt.signal.aborted) return;
    if (!startTrading || !Global.User.QCToken) {
      this.cancelAttempt();
      return this.endAttempt('Login Error!', Global.dMsgMaster['10001']);
    }
    this.attempt = undefined;
    this.startsTrading = true;
    this.Close2FAPopup();
    this.forgetPasswords();
    showUser({ loggedIn: true, guest: false, id: Global.User.UserId });
    Global.CMOTSService?.unsubscribeFeedsList([], true);
    ViewGlobal.GuestUserLoginStatus = false;
    Global.IsGuestUser = false;
    startTrading();
  }

  fn_ChangePwd2FAResponse(attempt: Attempt): void {
    this.Close2FAPopup();
    ViewGlobal.Progress.showLoader();
    this.fn_ValidateLogin({ ...attempt, factorPassed: true });
  }

  async Get2FAAuthenticationStatus(attempt: Attempt): Promise<void> {
    const answer = await askAuthenticationStatus(attempt.signal);
    if (answer) this.SetAuthenticationStatus(attempt, answer.reply);
    else this.stopWaitingFor(attempt);
  }

  SetAuthenticationStatus(attempt: Attempt, reply?: WebServiceResponse): void {
    if (!reply?.ResponseStatus) {
      this.cancelAttempt();
      return this.endAttempt('Login Error!', Global.dMsgMaster['10001']);
    }
    const changesPassword = !!attempt.login.newPassword;
    if (changesPassword) Global.User.AuthVendorId = reply.ResponseObject ?? '';
    readAuthenticationStatus(reply.ResponseString ?? '', changesPassword);
    this.ShowHideAuthDiv(attempt, Global.User.IsLoginLevel);
  }

  ShowHideAuthDiv(attempt: Attempt, asksSecondFactor: boolean): void {
    if (asksSecondFactor) this.showPopup2FA(attempt);
    else if (attempt.login.newPassword) this.fn_ValidateLogin({ ...attempt, factorPassed: true });
    else void this.NavigateToMain(attempt);
  }

  showPopup2FA(attempt: Attempt): void {
    ViewGlobal.Progress.hideLoader();
    askForSecondFactor(this, attempt);
  }

  Close2FAPopup(): void {
    const popup = this.myPopup;
    this.myPopup = undefined;
    popup?.close();
  }

  /** Without the second factor nobody gets in, and the next person finds no password in the form. */
  fn_Close2FAPopup(): void {
    this.cancelAttempt();
    this.forgetPasswords();
  }

  showPopupVelanSSO(): void {
    ViewGlobal.Progress.hideLoader();
    this.OTPToken = '';
    askForSignOnCode(this);
  }

  AuthenticateTPSSOClick(): void {
    if (!this.OTPToken) return Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Please enter Token');
    const { attempt, OTPToken } = this;
    this.hideSignOnPopup();
    if (!attempt) return;
    ViewGlobal.Progress.showLoader();
    sendSignOnCode(this, attempt, OTPToken).catch((error) => {
      logFailure(error, 'AuthenticateTPSSOClick', 'com_Login');
      if (!attempt.signal.aborted) this.endAttempt('2FA Response', Global.dMsgMaster['10062']);
    });
  }

  CloseTPSSOPopup(): void {
    this.hideSignOnPopup();
    this.fn_Close2FAPopup();
  }

  private hideSignOnPopup(): void {
    const popup = this.ssoPopup;
    this.ssoPopup = undefined;
    this.OTPToken = '';
    popup?.close();
  }

  /** Which kind of second factor the broker's clients have; known before anybody logs in. */
  async GetPTNType(): Promise<void> {
    const answer = await request('main', 'GetPTNType', '', { forAnyone: true });
    if (!answer?.reply?.ResponseStatus) return;
    const { Table1 } = JSON.parse(answer.reply.ResponseString ?? '') as { Table1: { nPTNTypeId: string }[] };
    Global.User.PTNType = String(Table1[0]?.nPTNTypeId ?? '');
  }
}

logFailures(fn_LoginModel, 'com_Login', {
  fn_ValidateLogin: { name: 'ValidateLogin' },
  fn_ProcessLogin: { name: 'ProcessLogin' },
});
