/*
 * Runs the recovery form from loading to result. load() asks which details the server wants, and
 * the rows it gets decide the fields, the secret question and the captcha. ValidateForgotPwdReq()
 * then checks the form, fixes the request's fields and passes them to send(), which needs the
 * cipher check to pass before it sends the request itself. The outcome is shown on the form or in
 * a dialog, or as an alert once the form has been left. `questions` hands out the signals that tie
 * requests to the form, and leave() drops them.
 */
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import type { Field } from '@/core/records';
import { request, type WebServiceResponse } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import type { ModalDialog } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Captcha } from '../Captcha';
import { byField, type FieldErrors, type FoundError, withBars, withDelimiters } from '../formErrors';
import { isOn } from '../isOn';
import { lostRequest } from '../lostAnswer';
import { identityIn, type IdentityField, isOfItsType, isTyped, labelOf } from './identity';

type ForgotPasswordType = 'ResetPassword' | 'UnlockAccount' | '2FA';

/** A detail that the server wants, or a switch of the form, by its place in the list. */
interface ForgotPwdParam {
  /**
   * Null or an empty text means that the row is not in use; 0 counts as in use.
   */
  nParameterId: number | string | null;
  sDisplayName: string;
  sValidationType: string;
  sParamValue: string;
}

interface SecretQuestion {
  nSecretQuestCode: string;
  sSecretQuestion: string;
}

/**
 * The number in a detail's key is its index in `details`, not its place in the server's list.
 */
export type RecoveryField =
  'GroupId' | 'UserId' | 'detail0' | 'detail1' | 'detail2' | 'SecretAnswer' | 'options' | 'CaptchaAns';

const longestId = 10;
const gridCipher = '3';
const unlock = 9;
const newSecondFactor = 99;

/** Gets a client who can't log in a new password, an unlocked account or a new second factor. */
export class fn_UserSettings extends ScreenModel {
  ForgotPasswordType: ForgotPasswordType = 'ResetPassword';
  UserId = '';
  GroupId = '';
  /** What the server asks for: up to three. */
  details: IdentityField[] = [];
  DisplaySecretQA = false;
  Questions: SecretQuestion[] = [];
  SecretQuestionCode = '';
  SecretAnswer = '';
  PwdOptn = false;
  PTNOptn = false;
  errors: FieldErrors<RecoveryField> = {};
  ResponseMsg = '';
  isSending = false;
  /** The form is here once the server has said what it asks for. */
  state: 'loading' | 'failed' | 'shown' = 'loading';
  readonly captcha = new Captcha(false);
  readonly DisplayGroupId = Global.dConfigMaster.CONST_VAL_QUARVEN !== constants.C_S_OFF;
  readonly GroupIDCaption = Global.dConfigMaster.GROUPID_CAPTION || 'Group Id';
  readonly UserIDCaption = Global.dConfigMaster.USERID_CAPTION ?? '';
  readonly IsUnlock = isOn('UNLOCK_ACCOUNT');
  Is2FA = false;
  /**
   * Kept apart from the captcha's own flag, because "2FA" overrides that flag and a change back
   * must restore it.
   */
  private isForgotPasswordCaptchaEnabled = false;
  private questions = new Questions();
  /** Shows what the server has done. */
  result?: ModalDialog;

  constructor(readonly title: string) {
    super();
  }

  load(): void {
    void this.GetForgotPasswordParam();
    if (isOn('2FA_RESETPASSWORD')) void this.fn_GetECipherType();
  }

  /** Which of his passwords a client wants, if he has two. */
  get ShowOption(): boolean {
    return this.ForgotPasswordType === 'ResetPassword' && Global.User.PTNType === '1';
  }

  /**
   * PwdOptn counts only together with PTNOptn: neither, or PwdOptn alone, gives 0, PTNOptn alone
   * 1, both 2. Where the choice isn't offered the result is 0, whatever was ticked.
   */
  private get SendMode(): number {
    if (this.ForgotPasswordType === 'UnlockAccount') return unlock;
    if (this.ForgotPasswordType === '2FA') return newSecondFactor;
    if (!this.ShowOption || !this.PTNOptn) return 0;
    return this.PwdOptn ? 2 : 1;
  }

  get canSubmit(): boolean {
    const { GroupId, UserId, details, isSending, state } = this;
    const hasGroup = !this.DisplayGroupId || GroupId.trim() !== '';
    return state === 'shown' && !isSending && hasGroup && UserId.trim() !== '' && details.every(isTyped);
  }

  async GetForgotPasswordParam(): Promise<void> {
    this.state = 'loading';
    const answer = await this.ask('GetForgotPasswordParamList', '', (reply) => {
      if (!reply.ResponseStatus) throw new Error('No list of details');
      return (JSON.parse(reply.ResponseString ?? '') as { Table: ForgotPwdParam[] }).Table;
    });
    // No answer at all leaves the state at 'loading'; an answer without a reply makes it 'failed',
    // which also keeps submission shut.
    if (!answer) return;
    this.state = answer.reply ? 'shown' : 'failed';
    if (answer.reply) this.CallbackGetForgotPwdParams(answer.reply);
  }

  /** A row that is missing counts as one that is not in use. */
  CallbackGetForgotPwdParams(rows: ForgotPwdParam[]): void {
    const inUse = (row?: ForgotPwdParam): row is ForgotPwdParam => (row?.nParameterId ?? '') !== '';
    const isSwitchedOn = (row: ForgotPwdParam | undefined, type: string) =>
      inUse(row) && row.sValidationType === type && row.sParamValue === constants.C_S_ON;
    // The place in the list gives a row its meaning, so a row that isn't in use must still hold
    // its place.
    const [first, second, third, question, captcha, characters] = rows;
    // `place` is counted before unused rows drop out, so labels don't shift: with the second row
    // missing, "M,P" in the third is still at place 2 and is called PAN.
    this.details = [first, second, third].flatMap((row, place) => {
      if (!inUse(row)) return [];
      const { sDisplayName: name, sValidationType: type } = row;
      return { label: labelOf(type, name, place), name, type, text: '' };
    });
    this.DisplaySecretQA = isSwitchedOn(question, 'Q');
    if (this.DisplaySecretQA) void this.fn_FillSecretQuestions();
    this.isForgotPasswordCaptchaEnabled = isSwitchedOn(captcha, 'C');
    if (characters?.sParamValue) this.captcha.strAllowedChar = characters.sParamValue;
    this.showCaptcha();
  }

  private async fn_FillSecretQuestions(): Promise<void> {
    const answer = await this.ask('EmberonGetSecretQuestions');
    const text = answer?.reply?.ResponseStatus ? answer.reply.ResponseString : '';
    // "7|Town?$8|School?" gives codes 7 and 8, and 7 is chosen at first. An empty text is caught
    // before the split, which would otherwise yield one blank question.
    this.Questions = (text ? text.split('$') : []).map((record) => {
      const [nSecretQuestCode = '', sSecretQuestion = ''] = record.split('|');
      return { nSecretQuestCode, sSecretQuestion };
    });
    this.SecretQuestionCode = this.Questions[0]?.nSecretQuestCode ?? '';
  }

  private async fn_GetECipherType(): Promise<void> {
    const answer = await this.ask('GetCipherType');
    const hasGrid = answer?.reply?.ResponseStatus && answer.reply.ResponseString === gridCipher;
    this.Is2FA = !!hasGrid && isOn('WEBAMIN_ECIPHER_STATUS') && isOn('WEBAMIN_CIPHERGRID_STATUS');
  }

  ForgotPasswordTypeChange(): void {
    this.ClearFields();
    this.showCaptcha();
  }

  private showCaptcha(): void {
    // For "2FA" a setting decides; for the other two types the server's list does, so this runs
    // again once the list is in.
    this.captcha.isCaptchaEnabled =
      this.ForgotPasswordType === '2FA' ? isOn('CAPTCHA_ACTIVE_STATUS') : this.isForgotPasswordCaptchaEnabled;
    void this.captcha.RefreshCaptcha();
  }

  /** The question on show stays chosen. */
  ClearFields(): void {
    // ResponseMsg goes too, so a message that is to stay must be set afterwards.
    this.UserId = this.GroupId = this.SecretAnswer = this.ResponseMsg = this.captcha.CaptchaAns = '';
    this.details.forEach((detail) => (detail.text = ''));
    this.PwdOptn = this.PTNOptn = false;
    this.errors = {};
  }

  /**
   * Gathers the gaps in the form together. Whether the details match their kinds is looked at only
   * when nothing else is wrong, and then just the first mismatch is named.
   */
  private findErrors(): FoundError<RecoveryField>[] {
    const { UserId, GroupId, SecretAnswer, DisplaySecretQA, captcha } = this;
    const message = Global.dMsgMaster;
    const found: FoundError<RecoveryField>[] = [];
    if (isOn('CONST_VAL_QUARVEN') && !GroupId.trim()) found.push(['GroupId', message.ZQML18]);
    if (!UserId.trim()) found.push(['UserId', message.ZQML3]);
    else if (UserId.trim().length > longestId) found.push(['UserId', message.ZQML4]);
    found.push(...withDelimiters({ UserId, GroupId }));
    this.details.forEach(({ name, text }, index) => {
      if (!text.trim()) found.push([`detail${index}` as RecoveryField, `Please enter ${name}`]);
    });
    if (DisplaySecretQA && !SecretAnswer) found.push(['SecretAnswer', message.ZQML170]);
    // A bar is refused because it separates the request's fields; a slash may stay, since
    // ForgotPasswordRequest() replaces it.
    found.push(...withBars({ SecretAnswer }));
    const mustChoose = this.ShowOption && isOn('CONST_SECONDLEVEL_AUTH_STATUS');
    if (mustChoose && !this.PwdOptn && !this.PTNOptn) found.push(['options', message.ZQML171]);
    if (captcha.isCaptchaEnabled && !captcha.CaptchaAns.trim()) {
      found.push(['CaptchaAns', 'Please enter the value for captcha']);
    }
    if (found.length > 0) return found;
    const wrong = this.details.findIndex((detail) => !isOfItsType(detail));
    return wrong < 0 ? [] : [[`detail${wrong}` as RecoveryField, 'Invalid Details Provided']];
  }

  async ValidateForgotPwdReq(): Promise<void> {
    if (this.isSending || this.state !== 'shown') return;
    const found = this.findErrors();
    this.errors = byField(found);
    this.ResponseMsg = '';
    if (found.length > 0) {
      return Global.Popup.showAlert(Global.AppMsgBoxTitle, found.map(([, text]) => text).join('\n'));
    }
    this.isSending = true;
    ViewGlobal.Progress.showLoader();
    const signal = this.questions.newest('submission');
    // Built before the captcha is awaited, so that typing meanwhile can't change what was checked.
    const fields = this.ForgotPasswordRequest();
    try {
      if (await this.captcha.fn_ValidateCaptcha(signal)) await this.send(fields, signal);
    } finally {
      this.isSending = false;
      ViewGlobal.Progress.hideLoader();
    }
  }

  /** What was asked for is heard of also when the client has gone back to the login. */
  private async send(fields: Field[], signal: AbortSignal): Promise<void> {
    // Relies on the order in ForgotPasswordRequest(): user and group first, the mode last.
    const client = fields.slice(0, 2);
    const mode = fields.at(-1)!;
    const cipher = await this.change('ValidateCipherForUser', [...client, mode], signal);
    if (!cipher) return;
    // Only success with an empty text lets the request proceed; any other reply is shown and
    // nothing more is sent.
    if (!cipher.ResponseStatus || cipher.ResponseString) return this.tell(signal, cipher.ResponseString);

    // Sent without the signal, so leaving the form doesn't withdraw it; the signal still tells
    // afterwards where to show the outcome.
    const sent = await this.change('SendForgotpwdRequest', fields);
    // Without a reply it is unknown whether the server acted, so the form keeps its entries and
    // says so.
    if (!sent) return this.tell(signal, lostRequest);
    void this.captcha.RefreshCaptcha();
    const text = sent.ResponseString;
    if (!sent.ResponseStatus) return this.tell(signal, text);
    if (text) {
      // The text must equal message 11008 exactly. The unlocking isn't awaited, so the dialog
      // opens without knowing its outcome.
      if (this.IsUnlock && text === Global.dMsgMaster['11008']) void this.change('UnlockAccount', client);
      return this.Popup(signal, text);
    }
    const fresh = this.Is2FA ? await this.change('GenerateNewCipher', client) : undefined;
    if (fresh?.ResponseStatus) this.Popup(signal, fresh.ResponseString);
    else this.tell(signal, fresh ? fresh.ResponseString : lostRequest);
  }

  private ForgotPasswordRequest(): Field[] {
    // Sorted by what was typed, not by field: 9800000001 in a field for "E,M" goes out as the
    // mobile number, and the e-mail tag stays empty.
    const { Email, Mobile, PAN } = identityIn(this.details);
    const { DisplaySecretQA, SecretQuestionCode, SecretAnswer } = this;
    return [
      [constants.C_V_TAG_USERID, this.UserId.trim().toUpperCase()],
      [constants.C_V_TAG_GROUPID, this.GroupId.trim().toUpperCase()],
      [constants.C_V_TAG_EMAIL, Email],
      [constants.C_V_TAG_MOBILE, Mobile],
      [constants.C_V_TAG_PAN, PAN],
      [constants.C_V_TAG_SECRETQA_FLAG, DisplaySecretQA ? 1 : 0],
      [constants.C_V_TAG_SECRETQUES, DisplaySecretQA ? SecretQuestionCode : 0],
      [constants.C_V_TAG_SECRETANS, DisplaySecretQA ? SecretAnswer.replaceAll('/', '#@@#') : ''],
      [constants.C_V_TAG_SENDMODE, this.SendMode],
    ];
  }

  private ask<Reply = WebServiceResponse>(
    method: string,
    text = '',
    read?: (reply: WebServiceResponse) => Reply,
  ) {
    return request('main', method, text, {
      signal: this.questions.newest(method),
      forAnyone: true,
      read,
    });
  }

  /**
   * Without a signal the request outlives the form. A lost answer comes back as undefined.
   */
  private async change(
    method: string,
    fields: Field[],
    signal?: AbortSignal,
  ): Promise<WebServiceResponse | undefined> {
    const answer = await request('main', method, fields, { signal, forAnyone: true });
    return answer?.reply;
  }

  /** The form keeps what was typed. */
  private tell(signal: AbortSignal, text = Global.dMsgMaster['10001'] ?? ''): void {
    // An aborted signal means that the form has been left, so a message on it would go unseen.
    if (signal.aborted) Global.Popup.showAlert(this.title, text);
    else this.ResponseMsg = text;
  }

  /** Shows what the server has done; only the way back to the login leads from there. */
  Popup(signal: AbortSignal, text?: string): void {
    if (signal.aborted) return Global.Popup.showAlert(this.title, text);
    // Clearing comes first, because it would wipe the message set next.
    this.ClearFields();
    this.ResponseMsg = text ?? '';
    const options = { scope: this, mustAnswer: true };
    this.result = ViewGlobal.ModalDialog.fromTemplateUrl('ForgotPasswordPopup', options);
    this.result.show();
  }

  PagNavLogin(): void {
    ViewGlobal.State.go(constants.C_S_STATE_NAME_LOGIN);
    this.leave();
  }

  /**
   * May run twice, from PagNavLogin() and from the screen's leaving(): once removed, the dialog is
   * forgotten, so it isn't removed again.
   */
  leave(): void {
    this.questions.drop();
    this.result?.remove();
    this.result = undefined;
  }
}

logFailures(fn_UserSettings, 'com_UserSettings');
