import { C_V_TAG_MKTSEGID, C_V_TAG_SCRIPTOKEN, C_V_TAG_SI_TEMPLATEID } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { tagValues } from '@/core/records';
import { type Answer, request } from '@/core/request';
import { ConvertScripDetailStringToObj } from './methods/scripDetails';

/** Asks for all that is known of a scrip. The reply is empty for one that has expired or that nobody knows. */
export function scripDetailsOf(
  { MktSegId, Token }: Pick<fn_ScripKey, 'MktSegId' | 'Token'>,
  signal?: AbortSignal,
): Promise<Answer<fn_Scrip | undefined> | undefined> {
  const template = tagValues([[C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId]]);
  const [segment, token] = [
    tagValues([[C_V_TAG_MKTSEGID, MktSegId]]),
    tagValues([[C_V_TAG_SCRIPTOKEN, Token]]),
  ];
  return request('trading', 'LoadScripDetailsForApp', `${template}|${segment}$${token}|`, {
    signal,
    withoutToken: true,
    read: ({ ResponseStatus, ResponseString = '' }) => {
      const records = ResponseStatus ? ResponseString.split('|').filter((record) => record !== '') : [];
      return records
        .map((record) => ConvertScripDetailStringToObj(record))
        .findLast((scrip) => scrip !== undefined);
    },
  });
}
