/*
 * Answers "1" or "0" for the banned scrip warning that was sent, and replaces a client's second
 * factor once the old one is given.
 */
import * as constants from '@/core/constants';
import { answered, forClient } from '../handlers';

/** Whether order entry warns the client of banned scrips; "1" when it does. */
export const SaveBannedScriptStatusForApp = forClient(({ fields }) =>
  answered(fields[constants.C_V_MSGCODES_SAVE_BANNED_SCRIP_USERCONFIG_STATUS] === 'true' ? '1' : '0'),
);

export const GetChangePTNForEmberonApp = forClient(({ client, fields }) => {
  const factor = client.secondFactor;
  // A client without a second factor gets the same refusal as one with the wrong code.
  if (!factor || fields[constants.C_V_TAG_Change_OldPtn] !== factor.code) {
    return { ResponseStatus: false, ResponseString: 'That is not your old 2FA. Nothing was changed.' };
  }
  factor.code = fields[constants.C_V_TAG_Change_NewPtn] ?? '';
  return answered('Your new 2FA is in force.');
});
