/*
 * Signs clients on in two steps, and changes passwords. The first step checks the password, sends
 * a code and starts a session marked false. The second, exported under the name 2FA, decrypts the
 * session id and the code and starts a session marked true. Broker state carries the sign-on from
 * one request to the next.
 */
import * as codes from '@/core/constants/loginStatuses';
import type { SignOnReply } from '@/login/signOnService';
import type { Client } from '../../accounts/clients';
import { readPassword } from '../../accounts/readPassword';
import type { Broker } from '../../broker';
import { decryptTripleDES } from '../../keys';
import type { Call } from '../load';

type Operation = (call: Call) => SignOnReply;
type Request = Partial<Record<string, string>>;

const refuse = (ResponseCode: string, ResponseMessage = ''): SignOnReply => ({
  ResponseStatus: false,
  ResponseCode,
  ResponseMessage,
});

const accept = (client: Client, SessionID: string, further = {}): SignOnReply => ({
  ResponseStatus: true,
  ResponseCode: codes.C_V_LOGON_SUCCESS,
  ResponseMessage: '',
  ResponseData: { SessionID, TradingClientID: client.userId, UserID: client.userId, ...further },
});

function clientBy(broker: Broker, { UserID = '', Password }: Request): Client | undefined {
  // The id is put in upper case first, so clients may type it in lower case.
  const client = broker.clients.find(({ userId }) => userId === UserID.toUpperCase());
  return client?.password === readPassword(broker, Password) ? client : undefined;
}

/**
 * A wrong password and an unknown user id get the same answer.
 */
const unknown = () => refuse(codes.C_V_INCORRECT_CLIENTID_PWD, 'No account has this user id and password.');

/** Checks the password and sends a one-time password to the client's mobile. */
export const login: Operation = ({ broker, content }) => {
  const client = clientBy(broker, content as Request);
  if (!client) return unknown();
  // Checked before the code is sent, so an expired password starts no session. changePassword does
  // not check it, or such a client could never get on.
  if (client.passwordExpired) return refuse(codes.C_V_PASSWORD_EXPIRED);
  broker.textMessages.sendCode(client.mobile);
  return accept(client, broker.signOn.start(client, false));
};

export const changePassword: Operation = ({ broker, content }) => {
  const request = content as Request;
  const client = clientBy(broker, request);
  if (!client) return unknown();
  // Runs only after the old password has matched.
  client.password = readPassword(broker, request.NewPassword);
  client.passwordExpired = false;
  return accept(client, broker.signOn.start(client, false));
};

const confirm: Operation = ({ broker, content }) => {
  const { SessionID = '', OTP = '' } = content as Request;
  const read = (text: string) => decryptTripleDES(text, broker.configuration.KOVA_API_KEY ?? '');
  const client = broker.signOn.clientOf(read(SessionID));
  // The order matters: the client's mobile is needed to check the code, so an unknown session ends
  // here without touching any code.
  if (!client || !broker.textMessages.useCode(client.mobile, read(OTP))) {
    return refuse(codes.C_V_CONSTANT_ERROR_CODE, 'That is not the one-time password. Log in again.');
  }
  return accept(client, broker.signOn.start(client, true), {
    LastLoginTimestamp: broker.market.now().toISOString(),
    TodaysLoginAttempts: 1,
    NoofDayPasswordExpire: -1,
  });
};

export const logout: Operation = () => ({ ResponseStatus: true, ResponseCode: codes.C_V_LOGON_SUCCESS });

/**
 * A name that begins with a digit cannot be declared, so it is given as text in the export.
 */
export { confirm as '2FA' };
