import * as codes from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailure, logFailures } from '@/core/logFailures';
import { loadEncryption, request, type WebServiceResponse } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import { settings } from '@/core/settings';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_ProcessLoginRequest } from './fn_ProcessLoginRequest';
import { byField, type FieldErrors, type FoundError, numbered } from './formErrors';
import { isOn } from './isOn';
import { lostChange } from './lostAnswer';
import { hasLetterOrDigit, isDefaultPassword, longestPassword, shortestPassword } from './passwordPolicy';
import { askSignOnService, keepSignOnSession, refusalOf, type SignOnReply, succeeded } from './signOnService';

type PasswordField = 'oldPassword' | 'newPassword' | 'confirmPassword';

const title = 'Change Password';

const phoneCodes = [codes.C_V_WEB_HTML5_MOBILE_STREAMING, codes.C_V_WEB_HTML5_MOBILE_REFRESH] as const;
const tabletCodes = [codes.C_V_WEB_HTML5_TABLET_STREAMING, codes.C_V_WEB_HTML5_TABLET_REFRESH] as const;

/** Lets a logged-in client choose a new password; the session goes on. */
export class fn_ChangePasswordModel extends ScreenModel {
  UserId = Global.User.UserId;
  oldPassword = '';
  newPassword = '';
  confirmPassword = '';
  errors: FieldErrors<PasswordField> = {};
  readonly minLengthPwd = shortestPassword;
  readonly maxLengthPwd = longestPassword();
  /** A change is under way. */
  isLoginEnabled = false;

  ValidateChangePwdReq(): void {
    const found = this.findErrors();
    // An empty field is told that it is empty, not that it equals another empty one.
    this.errors = byField(found.toReversed());
    if (found.length > 0) Global.Popup.showAlert('Change Password Error', numbered(found));
    else void this.fn_ValidateLogin();
  }

  CancelChangePassword(): void {
    this.oldPassword = this.newPassword = this.confirmPassword = '';
    this.errors = {};
  }

  private findErrors(): FoundError<PasswordField>[] {
    const { oldPassword, newPassword, confirmPassword } = this;
    const checks: [failed: boolean, field: PasswordField, text: string][] = [
      [oldPassword === newPassword, 'newPassword', 'New password cannot be same as old password'],
      [
        !hasLetterOrDigit(oldPassword),
        'oldPassword',
        'Password does not meet the policy requirement or cannot be blank',
      ],
      [
        !hasLetterOrDigit(newPassword),
        'newPassword',
        'New Password does not meet the policy requirement or cannot be blank',
      ],
      [
        !hasLetterOrDigit(confirmPassword),
        'confirmPassword',
        'Confirm Password does not meet the policy requirement or does not matches new password or cannot be blank',
      ],
    ];
    return checks.filter(([failed]) => failed).map(([, field, text]) => [field, text]);
  }

  /** The answer is heard wherever the client is by then. */
  private async fn_ValidateLogin(): Promise<void> {
    const { oldPassword, newPassword, confirmPassword } = this;
    if (isDefaultPassword(newPassword, settings().defaultAccountPassword)) {
      return this.refuse('newPassword', Global.dMsgMaster.ZQML280);
    }
    if (confirmPassword !== newPassword) {
      return this.refuse('confirmPassword', Global.dMsgMaster.ZQML16);
    }
    if (this.isLoginEnabled) return;
    this.isLoginEnabled = true;
    ViewGlobal.Progress.showLoader();
    try {
      const { encryptPassword } = await loadEncryption();
      const encrypted = [encryptPassword(oldPassword), encryptPassword(newPassword)] as const;
      if (isOn('THIRD_PARTY_SSOKEY')) await this.fn_ThirdPartySSOChangePassword(...encrypted);
      else await this.fn_ProcessLogin(...encrypted);
    } catch (error) {
      logFailure(error, 'ValidateLogin', 'com_ChangePass');
      Global.Popup.showAlert(title, Global.dMsgMaster['10062']);
    } finally {
      this.isLoginEnabled = false;
      ViewGlobal.Progress.hideLoader();
    }
  }

  private refuse(field: PasswordField, text = ''): void {
    this.errors = { [field]: text };
    Global.Popup.showAlert(title, text);
  }

  fn_SetProductCode(): number {
    const [streaming, refresh] = Global.applicationType === Global.TABLET ? tabletCodes : phoneCodes;
    return Global.User.LoginMode === codes.C_S_STREAMING_MODE ? streaming : refresh;
  }

  private async fn_ProcessLogin(password: string, newPassword: string): Promise<void> {
    const text = fn_ProcessLoginRequest({
      messageCode: codes.C_V_MSGCODES_CHANGEPWDREQUEST,
      userId: this.UserId,
      password,
      newPassword,
      groupId: Global.User.GroupId,
      productCode: this.fn_SetProductCode(),
    });
    const answer = await request('main', 'Login', text, { withoutToken: true });
    if (answer?.failure) Global.Popup.showAlert(title, lostChange('password', answer.failure));
    else if (answer) this.fn_ChangePasswordCompleated(answer.reply);
  }

  /** The reply's second and third fields are the result code and the server's words. */
  fn_ChangePasswordCompleated(reply: WebServiceResponse): void {
    if (!reply.ResponseStatus) return Global.Popup.showAlert(title, Global.dMsgMaster['10001']);
    const [, , message = ''] = (reply.ResponseString ?? '').split('|').map((field) => field.split('=')[1]);
    Global.Popup.showAlert(title, message);
    this.CancelChangePassword();
  }

  private async fn_ThirdPartySSOChangePassword(password: string, newPassword: string): Promise<void> {
    const { TPSSOTradingClientId, TPSSOUserId, TPSSOSessionId, ClientIP } = Global.TPSSOLogin;
    // That service doesn't know who has logged in by MPIN.
    if (!TPSSOSessionId) return Global.Popup.showAlert(title, 'Log in by password first, then change it.');
    const request = {
      TradingClientID: TPSSOTradingClientId,
      UserID: TPSSOUserId.toUpperCase(),
      Password: password,
      NewPassword: newPassword,
      ClientIP,
    };
    const answer = await askSignOnService('changePassword', request);
    if (answer?.failure) Global.Popup.showAlert(title, lostChange('password', answer.failure));
    else if (answer) this.signOnAnswered(answer.reply);
  }

  private signOnAnswered(reply: SignOnReply): void {
    if (succeeded(reply)) {
      keepSignOnSession(reply);
      this.CancelChangePassword();
      return Global.Popup.showAlert(title, reply.ResponseMessage);
    }
    const { text } = refusalOf(reply);
    if (text) Global.Popup.showAlert(title, text);
  }
}

logFailures(fn_ChangePasswordModel, 'com_ChangePass');
