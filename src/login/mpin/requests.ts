/*
 * Sends a client's MPIN request, for whichever purpose, and turns the reply into an accepted flag,
 * an optional state and a message. The body is built first, which loads the encryption and
 * enciphers both MPINs, and only then does the request go out. An error thrown in either step is
 * logged and comes back as the failure 'not sent', so a caller looks at the answer instead of
 * catching.
 */
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { type Answer, loadEncryption, request } from '@/core/request';
import { logFailure } from '@/core/logFailures';
import type { MPINLoginDetails } from '../fn_FillMPINDetails';

type MPINPurpose =
  | typeof constants.C_S_MPIN_REQ_REGISTRATION
  | typeof constants.C_S_MPIN_REQ_CHANGE_RESET
  | typeof constants.C_S_MPIN_REQ_CHANGE_PREFERENCES
  | typeof constants.C_S_MPIN_REQ_RESET
  | typeof constants.C_S_MPIN_REQ_CHECK_VALIDATE
  | typeof constants.C_S_MPIN_REQ_INVALID_ATTEMPTS
  | typeof constants.C_S_MPIN_REQ_INVALID_ATTEMPTS_AFTER_LOGIN;

/** What the server keeps of a client's MPIN. */
export interface MPINState {
  Valid: number | string;
  ExpiryDaysRem: number | string;
  nMPINSkipped: number | string;
  nMPINInvalidAttempt: number | string;
}

interface MPINReply {
  isAccepted: boolean;
  state?: MPINState;
  /** The server's own words. */
  message: string;
}

/** An MPIN travels encrypted or not at all. */
async function fn_ProcessMPINRegRequest(
  client: MPINLoginDetails | undefined,
  purpose: MPINPurpose,
  MPINNew: string,
  MPINOld: string,
) {
  const { TripleDESEncryptQCToken } = await loadEncryption();
  const encrypted = (mpin: string) => {
    // An empty MPIN stays '' because && stops before the encryption, so a purpose that needs only
    // one of the two, or neither, still gets through. Just undefined counts as a failure.
    const text = mpin && TripleDESEncryptQCToken(mpin);
    if (text === undefined) throw new Error('An MPIN could not be encrypted');
    return text;
  };
  // Without a client both ids become '', so toUpperCase has a string to work on.
  const { USERID = '', GROUPID = '' } = client ?? {};
  return {
    UserId: USERID.toUpperCase(),
    GroupId: GROUPID.toUpperCase(),
    MPINNew: encrypted(MPINNew),
    MPINOld: encrypted(MPINOld),
    MPINRequestFlag: purpose,
    TemplateId: Global.User.SITemplateId,
  };
}

/** The counts of wrong MPINs go without the session's token. */
const withoutToken = [
  constants.C_S_MPIN_REQ_INVALID_ATTEMPTS,
  constants.C_S_MPIN_REQ_INVALID_ATTEMPTS_AFTER_LOGIN,
] as string[];

/** Sets, changes or checks the MPIN of the client whom the screen names. */
export async function requestMPIN(
  client: MPINLoginDetails | undefined,
  purpose: MPINPurpose,
  { MPINNew = '', MPINOld = '', signal }: { MPINNew?: string; MPINOld?: string; signal?: AbortSignal } = {},
): Promise<Answer<MPINReply> | undefined> {
  try {
    const content = await fn_ProcessMPINRegRequest(client, purpose, MPINNew, MPINOld);
    // The await keeps a rejection inside this try; a bare return would carry it past the catch.
    return await request('main', 'MPINRequest', content, {
      signal,
      withoutToken: withoutToken.includes(purpose),
      read: ({ ResponseStatus, ResponseString, Messages = [] }) => {
        // An empty ResponseString is read as {}, so Table becomes [] and the state undefined. Of
        // several rows the first one counts.
        const { Table = [] } = JSON.parse(ResponseString || '{}') as { Table?: MPINState[] };
        return { isAccepted: !!ResponseStatus, state: Table[0], message: Messages[0] ?? '' };
      },
    });
  } catch (error) {
    logFailure(error, 'fn_ProcessMPINRegRequest', 'com_MPIN');
    return { failure: 'not sent' };
  }
}
