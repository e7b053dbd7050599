import * as tags from '@/core/constants';
import { replaceDelimiters } from '@/core/records';
import type { OnReply, WebServiceResponse } from '@/core/gateway';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { type Field, tagValues } from '@/core/records';
import { ScreenModel } from '@/core/ScreenModel';
import { ask } from './ask';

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

  AuthenticateClick(): void {
    this.OTPMsg = '';
    if (Number(this.OTPToken) === 0) this.OTPMsg = Global.dMsgMaster.OTP5 ?? '';
    else this.Authenticate2FA();
  }

  Authenticate2FA(): void {
    this.disable2FAAuthButton = true;
    this.ask(
      'AuthenticateUser',
      [
        [tags.C_V_TAG_2FA_TOKEN, replaceDelimiters(this.OTPToken)],
        [tags.C_V_TAG_2FA_IsLoginLevel, Global.User.IsLoginLevel],
        [tags.C_V_TAG_2FA_CREATE_SSO_LOGIN_SESSION, this.PageSource === 'Login'],
      ],
      (reply) => this.Auhenticate2FACompleted(reply),
    );
  }

  Auhenticate2FACompleted(reply: WebServiceResponse): void {
    this.disable2FAAuthButton = false;
    const [status, message] = (reply.ResponseString ?? '').split('|');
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

  GenerateValidCipher(): void {
    this.ask('GenerateCipher', [[tags.C_V_TAG_2FA_CIPHERMODE, Global.User.CipherValidity]], (reply) =>
      this.ValidCipherGenerated(reply),
    );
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

  private ask(method: string, fields: Field[], onReply: OnReply): void {
    const { UserId, GroupId } = Global.User;
    const request = tagValues([[tags.C_V_TAG_USERID, UserId], [tags.C_V_TAG_GROUPID, GroupId], ...fields]);
    ask(method, request, onReply);
  }
}

logFailures(fn_SecondLevelAuthViewModel, 'com_SecondLevelAuth');
