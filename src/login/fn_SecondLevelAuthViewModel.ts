import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import { type Field, replaceDelimiters } from '@/core/records';
import { request, type WebServiceResponse } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import { Countdown } from './Countdown';
import { withBars } from './formErrors';

const grid = '3';
const configured = (key: string) => Global.dConfigMaster[key] ?? '';
const fieldsOf = (reply?: WebServiceResponse) => (reply?.ResponseString ?? '').split('|');

/** Asks for the second factor, such as a token's code or numbers of a cipher card, and has the server check it. */
export class fn_SecondLevelAuthViewModel extends ScreenModel {
  /** "Login" asks the server for a single-sign-on session as well. */
  PageSource = '';
  /** What goes on once the factor is accepted. */
  ParentCallback: (() => void) | null = null;
  ClosePopup: (() => void) | null = null;

  SecondLevelCaption = configured('SEONDLEVELAUTH_OTP_CAPTION') || '2FA PASSWORD';
  AuthenticateCaption = configured('AUTHENTICATE_BUTTON_CAPTION') || 'Authenticate';
  SecondLevelTokenLength =
    String(Global.User.AuthVendorId) === constants.C_S_VENDOR_PTN
      ? Number(configured('PTN_LENGTH')) || 10
      : 10;
  OTPToken = '';
  OTPMsg = '';
  /** What an e-cipher client is asked; the server words it. */
  ECipherMsg = '';
  /** What an e-cipher client is asked has not come: he may have it asked for again. */
  isCipherMissing = false;
  IsValid = false;
  disable2FAAuthButton = false;
  /** The client may ask for another cipher. */
  ShowRegenerateCipher =
    Global.User.IsCipherEnabled && Number(Global.User.CipherValidity) !== constants.ECIPHER_VAL_SESSION;
  /** Until it ends no further cipher can be had. */
  readonly cooling = new Countdown();
  /** Whoever closes the question drops them: a factor that is accepted later lets nobody in. */
  readonly questions = new Questions();

  get RegCipherText(): string {
    const caption = configured('GENERATE_CIPHER_CAPTION') || 'New cipher';
    return this.cooling.isRunning ? `${caption} in ${this.cooling.left} seconds` : caption;
  }

  /** A code may be all zeros. */
  AuthenticateClick(): void {
    const [delimiter] = withBars({ OTPToken: this.OTPToken });
    this.OTPMsg = delimiter?.[1] ?? (this.OTPToken.trim() ? '' : (Global.dMsgMaster.OTP5 ?? ''));
    if (!this.OTPMsg) void this.Authenticate2FA();
  }

  async Authenticate2FA(): Promise<void> {
    if (this.disable2FAAuthButton) return;
    this.disable2FAAuthButton = true;
    const answer = await this.ask('AuthenticateUser', [
      [constants.C_V_TAG_2FA_TOKEN, replaceDelimiters(this.OTPToken)],
      [constants.C_V_TAG_2FA_IsLoginLevel, Global.User.IsLoginLevel],
      [constants.C_V_TAG_2FA_CREATE_SSO_LOGIN_SESSION, this.PageSource === 'Login'],
    ]);
    this.disable2FAAuthButton = false;
    if (answer) this.Auhenticate2FACompleted(answer.reply);
  }

  Auhenticate2FACompleted(reply?: WebServiceResponse): void {
    const fields = fieldsOf(reply);
    if (fields.length < 2) {
      this.OTPMsg = Global.dMsgMaster['10001'] ?? '';
      return;
    }
    this.OTPToken = '';
    if (fields[0] === '0') {
      this.IsValid = true;
      this.ParentCallback?.();
    } else if (String(Global.User.AuthVendorId) === constants.C_S_VENDOR_ECIPHER) {
      this.OTPMsg = this.refusalOfCipher(fields);
    } else {
      this.OTPMsg = fields[1]!;
    }
  }

  private refusalOfCipher([status, first = '', second = '', third]: string[]): string {
    if (status === '4') return attemptsExhausted(first, second);
    if (third === grid) return first + second;
    const isOver = second === '10' || (status === '9' && Global.User.IsCipherEnabled);
    if (isOver) this.ShowRegenerateCipher = false;
    return second === '10' ? '' : first;
  }

  async GenerateValidCipher(): Promise<void> {
    this.isCipherMissing = false;
    const answer = await this.ask('GenerateCipher', [
      [constants.C_V_TAG_2FA_CIPHERMODE, Global.User.CipherValidity],
    ]);
    if (answer?.reply?.ResponseStatus) this.ValidCipherGenerated(answer.reply);
    else if (answer) this.isCipherMissing = String(Global.User.AuthVendorId) === constants.C_S_VENDOR_ECIPHER;
  }

  ValidCipherGenerated(reply: WebServiceResponse): void {
    if (!reply.ResponseStatus || !reply.ResponseString) return;
    const fields = fieldsOf(reply);
    this.ECipherMsg = '';
    if (fields[0] === '0' && fields[5] === grid) this.ECipherMsg = fields[1]!;
    else if (fields[0] === '3' && fields[4] === grid) this.ECipherMsg = fields[3]!;
    else if (fields.length === 2) this.OTPMsg = fields[1]!;
  }

  /** The new cipher comes at once; the next one only after the time that the server sets. */
  async RegenerateCipherClick(): Promise<void> {
    if (this.cooling.isRunning) return;
    // A question that comes late would take the place of the new one, and be answered wrongly.
    this.questions.drop('GenerateCipher');
    this.OTPMsg = this.ECipherMsg = '';
    this.isCipherMissing = false;
    const signal = this.questions.newest('GetCipherCoolingPeriod');
    const answer = await request('main', 'GetCipherCoolingPeriod', '', { signal, withoutToken: true });
    if (!answer) return;
    const [, seconds, isSet] = fieldsOf(answer.reply);
    const rest = Number.parseInt(seconds ?? '', 10) - 1;
    if (isSet === '1' && rest > 0) this.cooling.start(rest, () => undefined);
    await this.RegenerateCipherForUser();
  }

  private async RegenerateCipherForUser(): Promise<void> {
    const answer = await this.ask('GenerateNewCipher', [
      [constants.C_V_TAG_2FA_CIPHERSCREEN, Global.User.CipherValidity],
    ]);
    if (!answer) return;
    if (answer.reply?.ResponseStatus) this.RegenerateCipherCompleted(answer.reply);
    else this.OTPMsg = Global.dMsgMaster['10001'] ?? '';
  }

  RegenerateCipherCompleted(reply: WebServiceResponse): void {
    if (!reply.ResponseString) return;
    const fields = fieldsOf(reply);
    const [status, first = '', second = '', third = '', fourth = '', fifth] = fields;
    if (fields.length === 2) this.OTPMsg = first;
    else if (status === '4') this.ECipherMsg = attemptsExhausted(first, second);
    else if (status !== '0') this.ECipherMsg = '';
    else if (fifth === grid) this.ECipherMsg = first;
    else if (fields.length > 5) this.ECipherMsg = `${fourth} on ${second} at ${third}`;
    else this.ECipherMsg = fields.length > 3 ? `${third} on ${first} at ${second}` : '';
  }

  /** Nothing of the question goes on once it is closed. */
  leave(): void {
    this.questions.drop();
    this.cooling.stop();
  }

  private ask(method: string, fields: Field[]) {
    const { UserId, GroupId } = Global.User;
    const client: Field[] = [
      [constants.C_V_TAG_USERID, UserId],
      [constants.C_V_TAG_GROUPID, GroupId],
    ];
    const signal = this.questions.newest(method);
    return request('main', method, [...client, ...fields], { signal, withoutToken: true });
  }
}

function attemptsExhausted(date: string, time: string): string {
  const text = Global.dMsgMaster.A15 ?? '';
  return text.replace(constants.CONST_DATEFORMATTER, date).replace(constants.CONST_TIMEFORMATTER, time);
}

logFailures(fn_SecondLevelAuthViewModel, 'com_SecondLevelAuth');
