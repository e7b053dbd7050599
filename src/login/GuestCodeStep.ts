import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import { request, type WebServiceResponse } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import type { OpenPopup } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { Countdown, secondsOf } from './Countdown';
import { delimiterProblem, withDelimiters } from './formErrors';
import { emptyGuestDetails, type GuestDetails } from './guestDetails';

const codeLength = 6;
const mostWrongCodes = 3;
const validate = 3;

const listedSenders = () =>
  (Global.dConfigMaster.EMBR_OTPSENDER ?? '')
    .split(',')
    .map((sender) => sender.trim())
    .filter((sender) => sender !== '');

/** The one-time password that confirms a guest's mobile number: asked for, counted down, checked. */
export abstract class GuestCodeStep extends ScreenModel {
  /** The form on the screen. */
  form: GuestDetails = emptyGuestDetails();
  /** What stood there on the tap that sent it: the code belongs to that. */
  UserData: GuestDetails = emptyGuestDetails();
  /** The code as typed or as read from a text message. */
  tbOTP = '';
  readonly countdown = new Countdown();
  ShowResendOTP = false;
  lblOTPMessage = '';
  isChecking = false;
  /** What the form has sent is not answered yet. */
  isWaiting = false;
  protected questions = new Questions();
  private OTPCounter = 0;
  private newCode?: ReturnType<typeof setTimeout>;
  private myPopup?: OpenPopup;
  private stopWatch?: () => void;

  /** What the right code leads to. */
  abstract SaveUserData(form: GuestDetails): void;
  /** Sends what stood in the form; the answer may be a new code. */
  abstract sendForm(): Promise<void>;

  showPopupOTP(): void {
    this.CloseOTPPopup();
    this.tbOTP = '';
    this.stopWatch = Device.smsReader.watch((message) => this.AutoReadCallback(message));
    this.countdown.start(secondsOf(Global.dConfigMaster.EMBR_OTPTIMER), () => {
      this.stopWatching();
      this.ShowResendOTP = true;
    });
    const popup = ViewGlobal.Popup.show({
      title: 'One Time Password',
      template: 'GuestOneTimePassword',
      scope: this,
    });
    this.myPopup = popup;
    void popup.then(() => this.myPopup === popup && this.CloseOTPPopup());
  }

  /** Runs with each change of the code; a whole one is checked at once. */
  Otpvalidate(form: GuestDetails, code: string): void {
    if (code.length !== codeLength) return;
    if (withDelimiters({ code }).length > 0) this.showProblem(delimiterProblem);
    else void this.CheckOTP(form.mobile, code, validate);
  }

  async CheckOTP(mobile: string, code: string, requestType: number): Promise<void> {
    this.lblOTPMessage = 'Please Wait';
    this.isChecking = true;
    const fields = [
      [constants.C_S_GUEST_MOBILE, mobile],
      [constants.C_S_OTP, code],
      [constants.C_S_REQUESTTYPE, requestType],
    ] as const;
    const answer = await request('main', 'OTPValidate', fields, { signal: this.questions.newest('code') });
    if (answer?.reply) this.CallBackOtp(answer.reply);
    else if (answer) this.showProblem(Global.dMsgMaster['10001']);
  }

  CallBackOtp(reply: WebServiceResponse): void {
    const [, result] = (reply.ResponseString ?? '').split('|');
    if (result === '1') {
      this.CloseOTPPopup();
      return this.SaveUserData(this.UserData);
    }
    this.tbOTP = '';
    const left = mostWrongCodes - ++this.OTPCounter;
    this.showProblem(`Invalid otp attempts remaining ${left}`);
    this.ShowResendOTP = !this.countdown.isRunning;
    if (left > 0) return;
    this.CloseOTPPopup();
    this.empty('email', 'mobile');
    Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Maximum attempts exceeded');
  }

  CloseOTPPopup(): void {
    this.questions.drop('code');
    this.endCountdown();
    this.ShowResendOTP = false;
    this.showProblem();
    this.OTPCounter = 0;
    this.myPopup?.close();
    this.myPopup = undefined;
  }

  RegenerateOTP(): void {
    this.CloseOTPPopup();
    this.newCode = ViewGlobal.Timeout(() => void this.sendForm(), 500);
  }

  protected empty(...fields: ('email' | 'mobile' | 'password' | 'ConfirmPassword')[]): void {
    for (const typed of [this.form, this.UserData]) for (const field of fields) typed[field] = '';
  }

  /** Whoever leaves the screen becomes no guest by a late answer. */
  leave(): void {
    clearTimeout(this.newCode);
    this.CloseOTPPopup();
    this.questions.drop();
    if (this.isWaiting) this.showWaiting(false);
  }

  protected showWaiting(isWaiting: boolean): void {
    this.isWaiting = isWaiting;
    if (isWaiting) ViewGlobal.Progress.showLoader();
    else ViewGlobal.Progress.hideLoader();
  }

  /** Takes the code from a text message: six digits after the last colon, from a sender that the broker lists. */
  AutoReadCallback({ address, body }: { address: string; body: string }): void {
    const [code] = /^\d{6}(?!\d)/.exec(body.slice(body.lastIndexOf(':') + 1).trim()) ?? [];
    if (!code || !listedSenders().includes(address)) return;
    this.endCountdown();
    this.ShowResendOTP = false;
    this.tbOTP = code;
    this.Otpvalidate(this.UserData, code);
  }

  private showProblem(text = ''): void {
    this.isChecking = false;
    this.lblOTPMessage = text;
  }

  private endCountdown(): void {
    this.countdown.stop();
    this.stopWatching();
  }

  private stopWatching(): void {
    this.stopWatch?.();
    this.stopWatch = undefined;
  }
}

logFailures(GuestCodeStep, 'tr_GuestLogin');
