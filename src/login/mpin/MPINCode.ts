/*
 * Confirms a client by a code sent to the mobile number on record, in a dialog that its owner
 * opens. GenerateOTP asks for a code and starts a countdown, ValidateOTP checks the typed one, and
 * both go through CheckOTP, which lets one request run at a time. The dialog ends in GoBack, which
 * clears the state for the next opening and calls onGivenUp unless the code was right. After a
 * right code ValidateOTP calls onConfirmed instead.
 */
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import { request } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import type { ModalDialog } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Countdown, secondsOf } from '../Countdown';
import type { MPINLoginDetails } from '../fn_FillMPINDetails';

const mobileLength = 10;
/**
 * Counted from the start of the number, so of ten digits the last two are shown: 9800000077 reads
 * ********77.
 */
const shownFrom = 8;
const generate = 1;
const validate = 3;

const purposes = {
  'forgotten MPIN': {
    type: '1',
    title: constants.C_S_PAGE_TITLE_OTP_FORGOT,
    message: constants.C_S_PAGE_MESSAGE_OTP_FORGOT,
  },
  fingerprint: {
    type: '2',
    title: constants.C_S_PAGE_TITLE_OTP_FINGERPRINT,
    message: constants.C_S_PAGE_MESSAGE_OTP_FINGERPRINT,
  },
};

/** The dialog that confirms by a one-time password who wants a new MPIN, or to log in by fingerprint. */
export class MPINCode extends ScreenModel {
  OTP = '';
  /** The place for the password is shown. */
  boolOTP = false;
  strOTPMessage = '';
  strButtonName = constants.C_S_BUTTON_TEXT_GENERATE;
  isAsking = false;
  readonly countdown = new Countdown();
  private OTPModal?: ModalDialog;
  private questions = new Questions();

  constructor(
    private client: MPINLoginDetails | undefined,
    private purpose: keyof typeof purposes,
    private onConfirmed: () => void,
    private onGivenUp: () => void = () => undefined,
  ) {
    super();
  }

  get UserId(): string {
    return this.client?.USERID ?? '';
  }

  private get strUserMobNum(): string {
    return this.client?.MOBILENO ?? '';
  }

  get strTitleOTPPage(): string {
    return purposes[this.purpose].title;
  }

  get strTitleOTPPageMessage(): string {
    return purposes[this.purpose].message;
  }

  /** Only the end of the number is shown. */
  get strNewMobNum(): string {
    return `********${this.strUserMobNum.slice(shownFrom)}`;
  }

  /** The back key goes back as the button does. */
  OpenOTPPopup(): void {
    this.OTPModal = ViewGlobal.ModalDialog.fromTemplateUrl('MPIN/MPINGenerateOTP', {
      scope: this,
      // GoBack returns at once when the dialog is already closed, so hiding it after the button
      // was used does nothing more.
      onHidden: () => this.GoBack(0),
    });
    this.OTPModal.show();
  }

  async GenerateOTP(): Promise<void> {
    if (this.strUserMobNum.length !== mobileLength) {
      this.strOTPMessage = constants.C_S_MSG_INVALID_MOBILE_NO;
      return;
    }
    const isSent = await this.CheckOTP('', generate);
    // False means that the server refused to send a code. With undefined CheckOTP has already set
    // a text if there was one to set, so nothing is added here.
    if (isSent === false) this.strOTPMessage = Global.dMsgMaster['10062'] ?? '';
    if (!isSent) return;
    this.boolOTP = true;
    // When the time is up, the typed digits go and the field closes, which leaves asking for
    // another code.
    this.countdown.start(secondsOf(Global.dConfigMaster[constants.C_S_KEY_APP_OTPTIMER]), () => {
      this.OTP = '';
      this.boolOTP = false;
      this.strButtonName = constants.C_S_BUTTON_TEXT_REGENERATE;
      this.strOTPMessage = constants.C_S_MSG_OTP_TIMEOUT;
    });
  }

  async ValidateOTP(): Promise<void> {
    if (!this.OTP) this.strOTPMessage = constants.C_S_MSG_OTP_BLANK;
    else if (!/^\d{6}$/.test(this.OTP)) this.strOTPMessage = constants.C_S_MSG_OTP_NOT_SIX_DIGIT;
    else {
      const isRight = await this.CheckOTP(this.OTP, validate);
      // Without an answer the typed digits stay, so the client can send them again. After a clear
      // yes or no they are emptied.
      if (isRight === undefined) return;
      this.OTP = '';
      if (!isRight) {
        this.strOTPMessage = constants.C_S_MSG_OTP_INVALID;
        return;
      }
      // The dialog closes first, and with 1, so that onGivenUp does not run for a client who has
      // just been confirmed.
      this.GoBack(1);
      this.onConfirmed();
    }
  }

  /** Nothing when there was no answer, which is told then, or nobody waits for one. */
  private async CheckOTP(code: string, requestType: number): Promise<boolean | undefined> {
    if (this.isAsking) return undefined;
    this.strOTPMessage = '';
    this.isAsking = true;
    const fields = [
      [constants.C_S_GUEST_MOBILE, this.strUserMobNum],
      [constants.C_S_OTP, code],
      [constants.C_S_REQUESTTYPE, requestType],
      [constants.C_S_MPIN_OTP_TYPE, purposes[this.purpose].type],
    ] as const;
    // GoBack drops this question, so an answer that arrives after closing changes nothing in a
    // dialog opened anew.
    const answer = await request('main', 'OTPValidate', fields, { signal: this.questions.newest() });
    if (!answer) return undefined;
    this.isAsking = false;
    // The result is the second part between bars: 'x|1' gives '1' and counts as yes, 'x|0' as no.
    // A reply without a bar gives undefined and is treated like a missing one.
    const result = answer.reply?.ResponseString?.split('|')[1];
    if (result === undefined) this.strOTPMessage = Global.dMsgMaster['10001'] ?? '';
    return result === undefined ? undefined : result === '1';
  }

  /** Closes the dialog; 1 after the password was right. */
  GoBack(flag: 0 | 1): void {
    const dialog = this.OTPModal;
    if (!dialog) return;
    // Cleared before the dialog is removed, because hiding it may call GoBack(0) again. That call
    // then finds no dialog and cannot report a confirmed client as having given up.
    this.OTPModal = undefined;
    this.questions.drop();
    this.countdown.stop();
    this.isAsking = this.boolOTP = false;
    this.OTP = this.strOTPMessage = '';
    this.strButtonName = constants.C_S_BUTTON_TEXT_GENERATE;
    dialog.remove();
    if (flag === 0) this.onGivenUp();
  }
}

logFailures(MPINCode, 'com_MPIN');
