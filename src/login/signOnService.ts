import * as codes from '@/core/constants';
import { Global } from '@/core/Global';
import { type Answer, askAddress } from '@/core/request';
import { openWebPage } from './openWebPage';

/** What the broker's own single-sign-on service answers. */
export interface SignOnReply {
  ResponseStatus?: boolean;
  ResponseCode?: string | number;
  ResponseMessage?: string;
  ResponseData?: {
    SessionID?: string;
    TradingClientID?: string;
    UserID?: string;
    LastLoginTimestamp?: string;
    TodaysLoginAttempts?: number;
    /** -1 when the client need not hear of it. */
    NoofDayPasswordExpire?: number;
  };
}

const secrets = ['Password', 'NewPassword', 'SessionID', 'OTP'];

const logTitles = {
  login: 'LoginRequestDetails: ',
  changePassword: 'SSOChangePwdRequest: ',
  '2FA': 'SSO2FARequest: ',
};

/** Sends a request and logs it without its secrets. Settles as every request does. */
export function askSignOnService(
  operation: keyof typeof logTitles,
  request: Record<string, string>,
  signal?: AbortSignal,
): Promise<Answer<SignOnReply> | undefined> {
  const body = { ...request, ProductCode: codes.C_V_KOVA_MOBILE };
  const shown = Object.entries(body).filter(([name]) => !secrets.includes(name));
  const line = logTitles[operation] + JSON.stringify(Object.fromEntries(shown));
  Global.LogManager.WriteLog(line, 'askSignOnService', 'com_Login', '');
  return askAddress<SignOnReply>(Global.URL_TPSSOAPI + operation, { body, signal });
}

export const succeeded = (reply?: SignOnReply) =>
  reply?.ResponseStatus === true && String(reply.ResponseCode) === codes.C_V_LOGON_SUCCESS;

/** Keeps the ids that the service wants to see again. */
export function keepSignOnSession({ ResponseMessage, ResponseData }: SignOnReply): void {
  const record = Global.TPSSOLogin;
  record.TPSSOResponseMsg = ResponseMessage ?? '';
  record.TPSSOSessionId = ResponseData?.SessionID ?? '';
  record.TPSSOTradingClientId = ResponseData?.TradingClientID ?? '';
}

const general = () => Global.dMsgMaster['10062'] ?? '';

export interface Refusal {
  code: string;
  /** Nothing when the service sent a page instead, which is open now. */
  text?: string;
}

/** What a refusal tells the client. The service words only what its codes don't. */
export function refusalOf(reply: SignOnReply | undefined, wordsUnknownCodes = false): Refusal {
  const code = String(reply?.ResponseCode ?? '');
  const message = reply?.ResponseMessage || general();
  if (reply?.ResponseStatus) return { code, text: message };
  switch (code) {
    case codes.C_V_PASSWORD_EXPIRED:
    case codes.C_V_INVALID_PWD_ACCOUNT_LOCKED:
      return { code, text: Global.dMsgMaster[code] ?? general() };
    case codes.C_V_CONSTANT_ERROR_CODE:
    case codes.C_V_INCORRECT_CLIENTID_PWD:
      return { code, text: message };
    case codes.C_V_URL_ERROR_CODE:
      return openWebPage(reply?.ResponseMessage ?? '') ? { code } : { code, text: general() };
    default:
      return { code, text: wordsUnknownCodes ? message : general() };
  }
}
