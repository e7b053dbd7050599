/*
 * Leads a client through a forgotten password: which details to ask for, the secret questions, the
 * check of the answers and the unlocking. SendForgotpwdRequest compares the details and may put
 * the password back to its first value, while UnlockAccount clears the count that locks a login.
 * Both find the client by User ID.
 */
import * as constants from '@/core/constants';
import type { Client } from '../../accounts/clients';
import { messages } from '../../masters/messages/login';
import { table } from '../../records';
import { answered, type Call, type Handler } from '../handlers';

/**
 * Called with null alone, it makes a row without a parameter, which holds a place in the list.
 */
const param = (nParameterId: number | null, sDisplayName = '', sValidationType = '', sParamValue = '') => ({
  nParameterId,
  sDisplayName,
  sValidationType,
  sParamValue,
});

/** Three details, the secret question, the captcha and its characters. */
export const GetForgotPasswordParamList: Handler = () =>
  answered(
    JSON.stringify({
      Table: [
        param(1, 'E-mail address', 'E'),
        param(2, 'Mobile number', 'M'),
        param(null),
        param(4, '', 'Q', 'ON'),
        param(5, '', 'C', 'ON'),
        param(null),
      ],
    }),
  );

/**
 * Answers are put in lower case before they are compared, so this has to be lower case itself.
 * "Practice" and "PRACTICE" both pass.
 */
const answerOfAll = 'practice';

export const EmberonGetSecretQuestions: Handler = () =>
  answered(
    table([
      ['1', 'In which town were you born?'],
      ['2', 'What was your first school?'],
    ]),
  );

/** No practice client has a cipher card. */
export const GetCipherType: Handler = () => answered('0');
export const ValidateCipherForUser: Handler = () => answered('');

const clientIn = ({ broker, fields }: Call): Client | undefined =>
  broker.clients.find(({ userId }) => userId === fields[constants.C_V_TAG_USERID]);

/**
 * Send modes whose reply also speaks of the second factor. Mode 1 leaves the password alone, mode
 * 2 sets it back as well.
 */
const newSecondFactor = ['1', '2'];
const unlock = '9';

/** A new password is the first one again, which the README tells. */
export const SendForgotpwdRequest: Handler = (call) => {
  const { fields } = call;
  const client = clientIn(call);
  // Every detail has to match, and one text covers all failures, so the reply does not tell which
  // detail was wrong.
  const isKnown =
    client &&
    fields[constants.C_V_TAG_EMAIL] === client.email &&
    fields[constants.C_V_TAG_MOBILE] === client.mobile &&
    (fields[constants.C_V_TAG_SECRETANS] ?? '').toLowerCase() === answerOfAll;
  if (!isKnown) {
    return {
      ResponseStatus: false,
      ResponseString: 'These details belong to no client. Check them and try again.',
    };
  }
  const mode = fields[constants.C_V_TAG_SENDMODE] ?? '';
  // Returning here keeps the password as it is. The count of wrong passwords is not touched
  // either; UnlockAccount does that.
  if (mode === unlock) return answered(messages['11008']!);
  if (mode !== '1') client.password = 'Practice1!';
  const factor = newSecondFactor.includes(mode) ? ' Your second factor stays 2468.' : '';
  return answered(`Your password is Practice1! again, as for every practice client.${factor}`);
};

export const UnlockAccount: Handler = (call) => {
  const client = clientIn(call);
  // Too many wrong MPINs lock through this same count, so 0 lifts that lock too. An unknown User
  // ID gets the same reply.
  if (client) client.wrongPasswords = 0;
  return { ResponseStatus: true };
};
