/*
 * Answers the login request and, through the same handler, the request to change a password; two
 * fixed replies follow. Login looks at the message code, finds the client, lets refuse check the
 * credentials, settles a session that is already open, and only then stores a new password and
 * starts the session. The count of wrong passwords on the client ties the paths together: a
 * password login raises or resets it, and once it reaches the limit both password and MPIN logins
 * are turned away.
 */
import * as constants from '@/core/constants';
import type { Dictionary } from '@/core/Global';
import { loginReply, writeReply } from '../../accounts/loginReply';
import type { Client } from '../../accounts/clients';
import { mostWrongPasswords } from '../../accounts/rules';
import { quickLoginOf } from '../../accounts/quickLogin';
import { readPassword } from '../../accounts/readPassword';
import type { Broker } from '../../broker';
import { tagged } from '../../records';
import type { Handler } from '../handlers';

/**
 * Refusals carry a ResponseStatus of true as well; the outcome is told by the code inside the
 * reply string.
 */
const answer = (code: string, text: string) => ({
  ResponseStatus: true,
  ResponseString: writeReply({
    [constants.C_V_TAG_AUTHCODE]: code,
    [constants.C_V_TAG_ORDERRORSTRING]: text,
  }),
});

/**
 * The word "three" is fixed text and not taken from mostWrongPasswords, so the two have to change
 * together.
 */
const locked = answer(
  constants.C_V_INVALID_PWD_ACCOUNT_LOCKED,
  'Your account is locked after three wrong passwords. Unlock it under "Forgot password".',
);

export const Login: Handler = ({ broker, fields }) => {
  if (fields[constants.C_V_TAG_MSGCODE] === String(constants.C_V_MSGCODES_CHANGEPWDREQUEST)) {
    return changePassword(broker, fields);
  }
  const userId = (fields[constants.C_V_TAG_USERID] ?? '').trim();
  const client = broker.clients.find((known) => known.userId === userId);
  if (!client) {
    return answer(
      constants.C_V_INCORRECT_CLIENTID_PWD,
      'No account has this User ID and password. Check both.',
    );
  }
  // Credentials are checked before the open session, so a wrong password neither reveals that the
  // client is logged in elsewhere nor ends that session.
  const refusal = refuse(broker, client, fields);
  if (refusal) return refusal;

  const open = broker.sessions.of(client);
  if (open && fields[constants.C_V_TAG_FORCELOGININPUTFLAG] !== '1') {
    return answer(constants.C_V_USER_ALREADYLOGGED, 'You are logged in on another device.');
  }
  if (open) broker.sessions.end(open, constants.C_V_LOGOUT_ERRORCODE_FORCE_LOGOUT);
  // An empty new password counts as none. It is stored only here, so a login stopped by the
  // question about the other device leaves the old password in force.
  const changed = !!fields[constants.C_V_TAG_NEWPWD];
  if (changed) takePassword(broker, client, fields);
  const session = broker.sessions.start(client, broker.market.now());
  const code = changed ? constants.C_V_NEWPASSWORD_CHANGED_SUCCESS : constants.C_V_LOGON_SUCCESS;
  const text = changed ? 'Your new password is in force.' : '';
  return { ResponseStatus: true, ResponseString: loginReply(broker, client, session, code, text) };
};

/** Who comes from the single sign-on has proved it there. Of an MPIN this request says no more than that it was right. */
function refuse(broker: Broker, client: Client, fields: Dictionary) {
  if (fields[constants.C_V_TAG_MSGCODE] === String(constants.C_V_MSGCODE_LOGON_REQUEST_BYTOKEN)) {
    return broker.signOn.use(client, fields[constants.C_V_TAG_SSO_TOKEN] ?? '')
      ? undefined
      : answer(constants.C_V_INCORRECT_CLIENTID_PWD, 'Your sign-on has ended. Log in again.');
  }
  if (fields[constants.C_V_TAG_MPINLOGINFLAG] === '1') {
    const { mpin, isExpired } = quickLoginOf(client);
    // The lock is tested before the MPIN, so a locked client reads about the lock even if the MPIN
    // has expired too.
    if (client.wrongPasswords >= mostWrongPasswords) return locked;
    return mpin && !isExpired
      ? undefined
      : answer(constants.C_V_INCORRECT_CLIENTID_PWD, 'Log in with your password.');
  }
  if (client.wrongPasswords >= mostWrongPasswords) return locked;
  if (readPassword(broker, fields[constants.C_V_TAG_PWD]) !== client.password) {
    // The count is raised before it is subtracted, so this try is included: with a limit of 3 and
    // one earlier mistake, 3 - 2 leaves 1 try. At 0 the reply is already the one for a locked
    // account.
    const left = mostWrongPasswords - ++client.wrongPasswords;
    if (left === 0) return locked;
    const tries = left === 1 ? '1 try is left' : `${left} tries are left`;
    return answer(constants.C_V_INCORRECT_CLIENTID_PWD, `That is not the password. ${tries}.`);
  }
  // Resetting comes before the expiry check, so a right but expired password clears the count too.
  client.wrongPasswords = 0;
  if (client.passwordExpired && !fields[constants.C_V_TAG_NEWPWD]) {
    return answer(constants.C_V_PASSWORD_EXPIRED, 'Your password has expired. Choose a new one.');
  }
  return undefined;
}

/**
 * Storing a password also ends its expiry, else the next login would ask for a new one again.
 */
function takePassword(broker: Broker, client: Client, fields: Dictionary): void {
  client.password = readPassword(broker, fields[constants.C_V_TAG_NEWPWD]);
  client.passwordExpired = false;
}

/** The app reads the code and the text of this reply by their position. */
function changePassword(broker: Broker, fields: Dictionary) {
  // The client is found by session and not by User ID. An unknown session leaves client undefined
  // and gets the same reply as a wrong password.
  const client = broker.sessions.find(fields[constants.C_V_TAG_SESSIONID] ?? '')?.client;
  const right = client && readPassword(broker, fields[constants.C_V_TAG_PWD]) === client.password;
  if (right) takePassword(broker, client, fields);
  const [code, text] = right
    ? [constants.C_V_NEWPASSWORD_CHANGED_SUCCESS, 'Your new password is in force.']
    : [constants.C_V_INCORRECT_CLIENTID_PWD, 'That is not your password. Nothing was changed.'];
  return {
    ResponseStatus: true,
    ResponseString: `${tagged([
      [constants.C_V_TAG_MSGCODE, 272],
      [constants.C_V_TAG_AUTHCODE, code],
      [constants.C_V_TAG_ORDERRORSTRING, text],
    ])}|`,
  };
}

/** Seconds by which the app's clock is behind. */
export const GetDynamicDateTime: Handler = () => ({ ResponseStatus: true, ResponseString: '0' });

export const GetPTNType: Handler = () => ({
  ResponseStatus: true,
  ResponseString: JSON.stringify({ Table1: [{ nPTNTypeId: '1' }] }),
});
