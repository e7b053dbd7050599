/*
 * Hands out a captcha's key with its picture and checks the answer, which comes back by position.
 */
import { nextCaptcha, useCaptcha } from '../../accounts/captchas';
import { row } from '../../records';
import { answered, type Handler } from '../handlers';

export const GetCaptcha: Handler = ({ broker }) => {
  const { key, picture } = nextCaptcha(broker);
  return answered(row([key, picture]));
};

export const ValidateCaptcha: Handler = ({ broker, text }) => {
  // A missing part counts as empty, and anything after a second "|" is ignored.
  const [key = '', answer = ''] = text.split('|');
  return useCaptcha(broker, key, answer)
    ? { ResponseStatus: true }
    : {
        ResponseStatus: false,
        ResponseString: 'Those are not the characters of the picture. Try the next one.',
      };
};
