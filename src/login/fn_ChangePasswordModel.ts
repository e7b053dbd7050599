import * as codes from '@/core/constants';
import { encryptPassword } from '@/core/encryption';
import type { WebServiceResponse } from '@/core/gateway';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { ScreenModel } from '@/core/ScreenModel';
import { settings } from '@/core/settings';
import { ViewGlobal } from '@/core/ViewGlobal';
import { ask } from './ask';
import { fn_ProcessLoginRequest } from './fn_ProcessLoginRequest';
import { byField, type FieldErrors, type FoundError, numbered } from './formErrors';
import { isOn } from './isOn';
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
    this.errors = byField(found);
    if (found.length > 0) Global.Popup.showAlert('Change Password Error', numbered(found));
    else this.fn_ValidateLogin();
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

  private fn_ValidateLogin(): void {
    if (isDefaultPassword(this.newPassword, settings().defaultAccountPassword)) {
      return this.refuse('newPassword', Global.dMsgMaster.ZQML280);
    }
    if (this.confirmPassword !== this.newPassword) {
      return this.refuse('confirmPassword', Global.dMsgMaster.ZQML16);
    }
    const password = encryptPassword(this.oldPassword);
    const newPassword = encryptPassword(this.newPassword);
    this.isLoginEnabled = true;
    ViewGlobal.Progress.showLoader();
    if (isOn('THIRD_PARTY_SSOKEY')) {
      this.fn_ThirdPartySSOChangePassword(password, newPassword);
    } else {
      this.fn_ProcessLogin(password, newPassword);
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

  private fn_ProcessLogin(password: string, newPassword: string): void {
    const request = fn_ProcessLoginRequest({
      messageCode: codes.C_V_MSGCODES_CHANGEPWDREQUEST,
      userId: this.UserId,
      password,
      newPassword,
      groupId: Global.User.GroupId,
      productCode: this.fn_SetProductCode(),
    });
    ask('Login', request, (reply) => this.fn_ChangePasswordCompleated(reply));
  }

  /** The reply's second and third fields are the result code and the server's words. */
  fn_ChangePasswordCompleated(reply: WebServiceResponse): void {
    this.endAttempt();
    if (!reply.ResponseStatus) return Global.Popup.showAlert(title, Global.dMsgMaster['10001']);
    const [, , message = ''] = (reply.ResponseString ?? '').split('|').map((field) => field.split('=')[1]);
    Global.Popup.showAlert(title, message);
    this.CancelChangePassword();
  }

  private fn_ThirdPartySSOChangePassword(password: string, newPassword: string): void {
    const { TPSSOTradingClientId, TPSSOUserId, ClientIP } = Global.TPSSOLogin;
    const request = {
      TradingClientID: TPSSOTradingClientId,
      UserID: TPSSOUserId.toUpperCase(),
      Password: password,
      NewPassword: newPassword,
      ClientIP,
    };
    askSignOnService('changePassword', request, (reply) => this.signOnAnswered(reply));
  }

  private signOnAnswered(reply?: SignOnReply): void {
    this.endAttempt();
    if (reply && succeeded(reply)) {
      keepSignOnSession(reply);
      this.CancelChangePassword();
      return Global.Popup.showAlert(title, reply.ResponseMessage);
    }
    const { text } = refusalOf(reply);
    if (text) Global.Popup.showAlert(title, text);
  }

  private endAttempt(): void {
    this.isLoginEnabled = false;
    ViewGlobal.Progress.hideLoader();
  }
}

logFailures(fn_ChangePasswordModel, 'com_ChangePass');
