import * as tags from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import { type Field, replaceDelimiters } from '@/core/records';
import { request, type WebServiceResponse } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';

/** Asks for the second factor, such as a token's code, and has the server check it. */
export class fn_SecondLevelAuthViewModel extends ScreenModel {
  /** "Login" asks the server for a single-sign-on session as well. */
  PageSource = '';
  /** What goes on once the factor is accepted. */
  ParentCallback: (() => void) | null = null;
  ClosePopup: (() => void) | null = null;

  SecondLevelCaption = Global.dConfigMaster.SEONDLEVELAUTH_OTP_CAPTION || '2FA PASSWORD';
  AuthenticateCaption = Global.dConfigMaster.AUTHENTICATE_BUTTON_CAPTION || 'Authenticate';
  SecondLevelTokenLength =
    Global.User.AuthVendorId === tags.C_S_VENDOR_PTN ? Number(Global.dConfigMaster.PTN_LENGTH) || 10 : 10;
  OTPToken = '';
  OTPMsg = '';
  /** What an e-cipher client is asked; the server words it. */
  ECipherMsg = '';
  IsValid = false;
  disable2FAAuthButton = false;
  /** Whoever closes the question drops them: a factor that is accepted later lets nobody in. */
  readonly questions = new Questions();

  AuthenticateClick(): void {
    this.OTPMsg = '';
    if (Number(this.OTPToken) === 0) this.OTPMsg = Global.dMsgMaster.OTP5 ?? '';
    else void this.Authenticate2FA();
  }

  async Authenticate2FA(): Promise<void> {
    this.disable2FAAuthButton = true;
    const answer = await this.ask('AuthenticateUser', [
      [tags.C_V_TAG_2FA_TOKEN, replaceDelimiters(this.OTPToken)],
      [tags.C_V_TAG_2FA_IsLoginLevel, Global.User.IsLoginLevel],
      [tags.C_V_TAG_2FA_CREATE_SSO_LOGIN_SESSION, this.PageSource === 'Login'],
    ]);
    this.disable2FAAuthButton = false;
    if (answer) this.Auhenticate2FACompleted(answer.reply);
  }

  Auhenticate2FACompleted(reply?: WebServiceResponse): void {
    const [status, message] = (reply?.ResponseString ?? '').split('|');
    if (message === undefined) {
      this.OTPMsg = Global.dMsgMaster['10001'] ?? '';
      return;
    }
    this.OTPToken = '';
    if (status === '0') {
      this.IsValid = true;
      this.ParentCallback?.();
    } else {
      this.OTPMsg = message;
    }
  }

  async GenerateValidCipher(): Promise<void> {
    const answer = await this.ask('GenerateCipher', [
      [tags.C_V_TAG_2FA_CIPHERMODE, Global.User.CipherValidity],
    ]);
    if (answer?.reply) this.ValidCipherGenerated(answer.reply);
  }

  ValidCipherGenerated(reply: WebServiceResponse): void {
    if (!reply.ResponseStatus || !reply.ResponseString) return;
    const fields = reply.ResponseString.split('|');
    const [status, first = '', , third = '', fourth, fifth] = fields;
    this.ECipherMsg = '';
    if (status === '0' && fifth === '3') this.ECipherMsg = first;
    else if (status === '3' && fourth === '3') this.ECipherMsg = third;
    else if (fields.length === 2) this.OTPMsg = first;
  }

  private ask(method: string, fields: Field[]) {
    const { UserId, GroupId } = Global.User;
    const client: Field[] = [
      [tags.C_V_TAG_USERID, UserId],
      [tags.C_V_TAG_GROUPID, GroupId],
    ];
    const signal = this.questions.newest(method);
    return request('main', method, [...client, ...fields], { signal, withoutToken: true });
  }
}

logFailures(fn_SecondLevelAuthViewModel, 'com_SecondLevelAuth');
