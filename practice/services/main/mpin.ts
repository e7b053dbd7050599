/*
 * Registers, changes, resets and checks MPINs through one request whose flag picks the action, and
 * counts wrong tries. The handlers change the client's quick-login record in place. A lock is no
 * flag of its own: it raises the client's wrong passwords to their limit, which Login then
 * refuses. A failed check does not count itself as a wrong try; that takes a further request with
 * the flag for invalid attempts.
 */
import * as constants from '@/core/constants';
import type { Client } from '../../accounts/clients';
import { mostWrongMPINs, quickLoginOf } from '../../accounts/quickLogin';
import { mostWrongPasswords } from '../../accounts/rules';
import type { Broker } from '../../broker';
import { decryptTripleDES } from '../../keys';
import type { Handler } from '../handlers';

interface MPINRequest {
  UserId: string;
  MPINNew: string;
  MPINOld: string;
  MPINRequestFlag: string;
}

const daysValid = 90;

const clientNamed = (broker: Broker, userId = '') =>
  broker.clients.find((client) => client.userId === userId);

/**
 * The count of wrong MPINs is read while the reply is built, so a change to it has to come before
 * this call. Valid is 1 except for an expired MPIN, which gets 2.
 */
function answer(client: Client, isAccepted: boolean, message = '', Valid = 1) {
  const row = {
    Valid,
    ExpiryDaysRem: daysValid,
    nMPINSkipped: 0,
    nMPINInvalidAttempt: quickLoginOf(client).wrongMPINs,
  };
  return {
    ResponseStatus: isAccepted,
    ResponseString: JSON.stringify({ Table: [row] }),
    Messages: message ? [message] : [],
  };
}

const lock = (client: Client) => (client.wrongPasswords = mostWrongPasswords);

/** An MPIN of one digit four times over is refused, as brokers do. */
export const MPINRequest: Handler = ({ broker, text, session }) => {
  // The request is written with single quotes, so {'UserId':'CD5678'} has to become
  // {"UserId":"CD5678"} before it parses.
  const asked = JSON.parse(text.replaceAll("'", '"')) as MPINRequest;
  const client = clientNamed(broker, asked.UserId);
  if (!client) return { ResponseStatus: false, Messages: ['No account has this User ID.'] };
  const quickLogin = quickLoginOf(client);
  // An empty or absent MPIN is handed back as it is and never decrypted.
  const read = (mpin: string) => mpin && decryptTripleDES(mpin, broker.configuration.KOVA_API_KEY ?? '');
  const [fresh, old] = [read(asked.MPINNew), read(asked.MPINOld)];

  const set = (isAllowed: boolean, refusal: string) => {
    if (!isAllowed) return answer(client, false, refusal);
    // The pattern wants the first digit repeated to the end: 7777 is refused, 7778 passes.
    if (/^(\d)\1*$/.test(fresh))
      return answer(client, false, 'Choose four digits that are not all the same.');
    // Clearing mayReset together with the rest makes one permission good for one reset.
    Object.assign(quickLogin, { mpin: fresh, isExpired: false, wrongMPINs: 0, mayReset: false });
    return answer(client, true, 'Your new MPIN is in force.');
  };

  switch (asked.MPINRequestFlag) {
    case constants.C_S_MPIN_REQ_REGISTRATION:
      return set(session?.client === client, 'Log in first.');
    case constants.C_S_MPIN_REQ_CHANGE_RESET:
    case constants.C_S_MPIN_REQ_CHANGE_PREFERENCES:
      return set(old === quickLogin.mpin, 'That is not your old MPIN.');
    case constants.C_S_MPIN_REQ_RESET:
      return set(!!quickLogin.mayReset, 'Ask for a one-time password first.');
    case constants.C_S_MPIN_REQ_CHECK_VALIDATE: {
      // Without a stored MPIN the check fails at once, so an empty entry can not match an empty
      // record.
      if (!quickLogin.mpin || fresh !== quickLogin.mpin) return answer(client, false);
      if (quickLogin.isExpired) return answer(client, true, 'Your MPIN has expired. Choose a new one.', 2);
      quickLogin.wrongMPINs = 0;
      return answer(client, true);
    }
    case constants.C_S_MPIN_REQ_INVALID_ATTEMPTS: {
      // This try is counted before the comparison, and the reply shows the new count.
      if (++quickLogin.wrongMPINs >= mostWrongMPINs) lock(client);
      return answer(client, true);
    }
    default:
      return answer(client, true);
  }
};

export const LockUserAfterMPINFaliure: Handler = ({ broker, fields }) => {
  const client = clientNamed(broker, fields[constants.C_V_TAG_USERID]);
  // The request alone locks nobody; the count must have reached its limit. It then starts from 0,
  // so that after an unlock the client has all tries again.
  if (client && quickLoginOf(client).wrongMPINs >= mostWrongMPINs) {
    lock(client);
    quickLoginOf(client).wrongMPINs = 0;
  }
  return { ResponseStatus: true };
};
