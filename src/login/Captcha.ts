import { Global } from '@/core/Global';
import { Questions } from '@/core/Questions';
import { positional } from '@/core/records';
import { request } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';

/** Neither 0 nor 1, which look like letters. */
const usualCharacters = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ23456789'].join(',');

/** The picture of characters that shows a person at work, and what he reads in it. */
export class Captcha extends ScreenModel {
  CaptchaAns = '';
  /** A JPEG picture in Base64; empty until one has come. */
  strJpegImagePath = '';
  strAllowedChar = usualCharacters;
  /** The server's name for the picture on show. */
  private CaptchaValue = '';
  private questions = new Questions();

  constructor(public isCaptchaEnabled: boolean) {
    super();
  }

  /** Without an answer the picture on show stays. */
  async RefreshCaptcha(): Promise<void> {
    if (!this.isCaptchaEnabled) return;
    this.CaptchaAns = '';
    const signal = this.questions.newest();
    const answer = await request('main', 'GetCaptcha', this.strAllowedChar, { signal, forAnyone: true });
    if (!answer?.reply?.ResponseStatus) return;
    const [value = '', picture = ''] = (answer.reply.ResponseString ?? '').split('|');
    this.CaptchaValue = value;
    this.strJpegImagePath = picture;
    // What has been typed meanwhile was read in the picture before.
    this.CaptchaAns = '';
  }

  /** Whether what follows may be sent. A wrong answer is told, and another picture comes. */
  async fn_ValidateCaptcha(signal: AbortSignal): Promise<boolean> {
    if (!this.isCaptchaEnabled) return true;
    const text = `${this.CaptchaValue}|${positional([this.CaptchaAns.trim().toUpperCase()])}`;
    const answer = await request('main', 'ValidateCaptcha', text, { signal, forAnyone: true });
    if (answer?.reply?.ResponseStatus) return true;
    if (answer) {
      const told = answer.reply?.ResponseString || Global.dMsgMaster['10001'];
      Global.Popup.showAlert(Global.AppMsgBoxTitle, told);
      void this.RefreshCaptcha();
    }
    return false;
  }
}
