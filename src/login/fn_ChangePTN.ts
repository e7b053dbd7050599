import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import { type Field, replaceDelimiters } from '@/core/records';
import { request, type WebServiceResponse } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import { Captcha } from './Captcha';
import { byField, type FieldErrors, type FoundError, withBars } from './formErrors';
import { isOn } from './isOn';
import { lostChange } from './lostAnswer';

type PTNField = 'txtPTN' | 'txtNewPTN' | 'txtConfirmPTN' | 'CaptchaAns';

const title = 'Perferences';
const longest = 30;

/** Lets a logged-in client replace the code that is his second factor. */
export class fn_ChangePTN extends ScreenModel {
  txtPTN = '';
  txtNewPTN = '';
  txtConfirmPTN = '';
  errors: FieldErrors<PTNField> = {};
  isSending = false;
  readonly captcha = new Captcha(isOn('CAPTCHA_ACTIVE_STATUS'));
  readonly PtnMaxlength =
    String(Global.User.AuthVendorId) === constants.C_S_VENDOR_PTN
      ? Number(Global.dConfigMaster.PTN_LENGTH) || longest
      : longest;
  private questions = new Questions();

  private findErrors(): FoundError<PTNField>[] {
    const { txtPTN, txtNewPTN, txtConfirmPTN, captcha } = this;
    const checks: [failed: boolean, field: PTNField, text: string][] = [
      [!txtPTN.trim(), 'txtPTN', 'Please enter Old 2FA'],
      [!txtNewPTN.trim(), 'txtNewPTN', 'Please enter New 2FA'],
      [!txtConfirmPTN.trim(), 'txtConfirmPTN', 'Please enter Confirm 2FA'],
      [txtNewPTN !== txtConfirmPTN, 'txtConfirmPTN', 'Enter Confirm 2FA same as New 2FA'],
      [txtNewPTN === txtPTN, 'txtNewPTN', 'New 2FA cannot be same as old 2FA'],
      [
        captcha.isCaptchaEnabled && !captcha.CaptchaAns.trim(),
        'CaptchaAns',
        'Please enter the value for captcha',
      ],
    ];
    const found = checks
      .filter(([failed]) => failed)
      .map(([, field, text]): FoundError<PTNField> => [field, text]);
    return [...found, ...withBars<PTNField>({ txtPTN, txtNewPTN, txtConfirmPTN, CaptchaAns: '' })];
  }

  async ValidateChangePtn(): Promise<void> {
    if (this.isSending) return;
    const found = this.findErrors();
    this.errors = byField(found);
    if (found.length > 0) {
      return Global.Popup.showAlert(Global.AppMsgBoxTitle, found.map(([, text]) => text).join('\n'));
    }
    this.isSending = true;
    const codes = this.CreateReqChangePtn();
    const isAllowed = await this.captcha.fn_ValidateCaptcha(this.questions.newest());
    if (isAllowed) await this.ChangePtn(codes);
    this.isSending = false;
  }

  /** Both codes travel as they are, which the server wants; outside this machine that needs a safe line. */
  private async ChangePtn(codes: Field[]): Promise<void> {
    if (!isSafeLine(Global.URL_TRADINGWCF)) {
      return Global.Popup.showAlert(title, 'The connection is not safe, so nothing was sent.');
    }
    const answer = await request('trading', 'GetChangePTNForEmberonApp', codes, { withoutToken: true });
    if (answer?.failure) Global.Popup.showAlert(title, lostChange('2FA', answer.failure));
    else if (answer) this.ChangePTNCompleted(answer.reply);
  }

  private CreateReqChangePtn(): Field[] {
    const { UserId, GroupId, QCToken } = Global.User;
    return [
      [constants.C_V_TAG_USERID, UserId.toUpperCase()],
      [constants.C_V_TAG_GROUPID, GroupId.toUpperCase()],
      [constants.C_V_TAG_Change_OldPtn, replaceDelimiters(this.txtPTN)],
      [constants.C_V_TAG_Change_NewPtn, replaceDelimiters(this.txtNewPTN)],
      [constants.C_S_IS_PWD_ENCRYPT, 'true'],
      [constants.C_V_TAG_IPADDRESS, ''],
      [constants.C_V_TAG_SESSIONID, QCToken],
    ];
  }

  /** The server's words say whether the code was changed. Without an answer the entries stay. */
  ChangePTNCompleted(reply: WebServiceResponse): void {
    if (reply.ResponseString || !reply.ResponseStatus) {
      Global.Popup.showAlert(title, reply.ResponseString || Global.dMsgMaster['10062']);
    }
    this.ClearFields();
    void this.captcha.RefreshCaptcha();
  }

  ClearFields(): void {
    this.txtPTN = this.txtNewPTN = this.txtConfirmPTN = this.captcha.CaptchaAns = '';
    this.errors = {};
  }

  /** The form is closed: what has not been sent yet isn't sent any more. */
  leave(): void {
    this.questions.drop();
  }
}

const isSafeLine = (address: string) =>
  /^https:/i.test(address) || ['localhost', '127.0.0.1', '[::1]'].includes(new URL(address).hostname);

logFailures(fn_ChangePTN, 'tr_ChangePtn');
