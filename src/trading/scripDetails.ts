import { C_V_TAG_MKTSEGID, C_V_TAG_SCRIPTOKEN, C_V_TAG_SI_TEMPLATEID } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { tagValues } from '@/core/records';
import { type Answer, request } from '@/core/request';
import { ConvertScripDetailStringToObj } from './methods/scripDetails';
import { mappedSegmentIdOnWire } from './methods/segments';

type ScripId = Pick<fn_ScripKey, 'MktSegId' | 'Token'>;

/**
 * Asks for all that is known of scrips. Those that nobody knows are missing in the reply, and so are those that have
 * expired, unless `orExpired`.
 */
export function scripsOf(
  scrips: readonly ScripId[],
  signal?: AbortSignal,
  { orExpired = false } = {},
): Promise<Answer<fn_Scrip[]> | undefined> {
  const template = tagValues([[C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId]]);
  const records = scrips.map(({ MktSegId, Token }) => {
    const segment = tagValues([[C_V_TAG_MKTSEGID, mappedSegmentIdOnWire(MktSegId)]]);
    return `${segment}$${tagValues([[C_V_TAG_SCRIPTOKEN, Token]])}`;
  });
  return request('trading', 'LoadScripDetailsForApp', `${[template, ...records].join('|')}|`, {
    signal,
    withoutToken: true,
    read: ({ ResponseStatus, ResponseString = '' }) => {
      const found = ResponseStatus ? ResponseString.split('|').filter((record) => record !== '') : [];
      return found.flatMap((record) => ConvertScripDetailStringToObj(record, 'device list', orExpired) ?? []);
    },
  });
}

/** The same for one scrip, which may be missing. */
export async function scripDetailsOf(
  scrip: ScripId,
  signal?: AbortSignal,
): Promise<Answer<fn_Scrip | undefined> | undefined> {
  const answer = await scripsOf([scrip], signal);
  return answer?.reply ? { reply: answer.reply.at(-1) } : answer;
}
