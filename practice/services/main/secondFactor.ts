import * as constants from '@/core/constants';
import type { Call, Handler } from '../handlers';

const clientOf = ({ broker, fields }: Call) =>
  broker.clients.find((client) => client.userId === fields[constants.C_V_TAG_USERID]);

/** Whether a second factor is wanted at login and for transactions; with the vendor of the client's factor. */
export const SetAuthenticationStatus: Handler = (call) => {
  const factor = clientOf(call)?.secondFactor;
  return {
    ResponseStatus: true,
    ResponseString: factor ? '1|1' : '0|0',
    ResponseObject: factor?.vendor ?? '0',
  };
};

export const AuthenticateUser: Handler = (call) => {
  const right = call.fields[constants.C_V_TAG_2FA_TOKEN] === clientOf(call)?.secondFactor?.code;
  return { ResponseStatus: true, ResponseString: right ? '0|' : '1|That is not the code. Try again.' };
};

/** No practice client has a cipher card. */
export const GenerateCipher: Handler = () => ({ ResponseStatus: false });
