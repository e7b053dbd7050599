/*
 * Logs clients in with a password and then a one-time password. `login` and `changePassword` both
 * go through `check`, which returns either the client or a finished refusal, and then start a
 * session with `false`. `confirm` finds the client by that session, uses up the code sent to his
 * mobile and starts a session with `true`. Wrong tries are counted on the client object itself, so
 * they add up across calls.
 */
import * as codes from '@/core/constants/loginStatuses';
import type { SignOnReply } from '@/login/signOnService';
import type { Client } from '../../accounts/clients';
import { mostWrongPasswords } from '../../accounts/rules';
import { readPassword } from '../../accounts/readPassword';
import type { Broker } from '../../broker';
import { decryptTripleDES } from '../../keys';
import type { Call } from '../handlers';

type Operation = (call: Call) => SignOnReply;
type Request = Partial<Record<string, string>>;

const refuse = (ResponseCode: string, ResponseMessage = ''): SignOnReply => ({
  ResponseStatus: false,
  ResponseCode,
  ResponseMessage,
});

/**
 * `further` is spread last, so a field in it would replace one of the same name.
 */
const accept = (client: Client, SessionID: string, further = {}): SignOnReply => ({
  ResponseStatus: true,
  ResponseCode: codes.C_V_LOGON_SUCCESS,
  ResponseMessage: '',
  ResponseData: { SessionID, TradingClientID: client.userId, UserID: client.userId, ...further },
});

/** The client who gave the right password, or why there is none. */
function check(broker: Broker, { UserID = '', Password }: Request): Client | SignOnReply {
  // The typed id is raised to capitals, so a stored id has to be in capitals to be found.
  const client = broker.clients.find(({ userId }) => userId === UserID.toUpperCase());
  if (!client) return refuse(codes.C_V_INCORRECT_CLIENTID_PWD, 'No account has this User ID and password.');
  const isRight = client.password === readPassword(broker, Password);
  if (!isRight) client.wrongPasswords++;
  // This stands after the count and before the answer to a wrong password. With a limit of three,
  // the third wrong try is already told of the lock, and a right password after it is refused too,
  // without reaching the reset below.
  if (client.wrongPasswords >= mostWrongPasswords) return refuse(codes.C_V_INVALID_PWD_ACCOUNT_LOCKED);
  if (!isRight) return refuse(codes.C_V_INCORRECT_CLIENTID_PWD, 'That is not the password.');
  client.wrongPasswords = 0;
  return client;
}

/** Checks the password and sends a one-time password to the client's mobile. */
export const login: Operation = ({ broker, content }) => {
  const client = check(broker, content as Request);
  // A refusal has no `userId` at its top level, which tells it from a client.
  if (!('userId' in client)) return client;
  // Comes after the password check, so that only who knows the password learns that it has
  // expired, and before any code is sent.
  if (client.passwordExpired) return refuse(codes.C_V_PASSWORD_EXPIRED);
  broker.textMessages.sendCode(client.mobile);
  return accept(client, broker.signOn.start(client, false));
};

/**
 * The old password has to pass `check`, so wrong ones count towards the lock here as well.
 */
export const changePassword: Operation = ({ broker, content }) => {
  const request = content as Request;
  const client = check(broker, request);
  if (!('userId' in client)) return client;
  client.password = readPassword(broker, request.NewPassword);
  client.passwordExpired = false;
  return accept(client, broker.signOn.start(client, false));
};

const confirm: Operation = ({ broker, content }) => {
  const { SessionID = '', OTP = '' } = content as Request;
  const read = (text: string) => decryptTripleDES(text, broker.configuration.KOVA_API_KEY ?? '');
  const client = broker.signOn.clientOf(read(SessionID));
  // Without a client for the session, no code is tried. Both failures get the same answer.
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
 * A name that starts with a digit cannot be declared, but it can be exported as a string, and
 * handlers are found by their exported names.
 */
export { confirm as '2FA' };
