import type { ScripId } from '@/channel/ScripMap';
import { C_S_TAG_MKTSEGID, C_S_TAG_SCRIPTOKEN } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { readTagValues } from '@/core/records';
import { ConvertScripDetailStringToObj } from '@/trading/methods/scripDetails';
import { isSegmentShown } from '../shownSegments';

/** Fields before the first scrip. */
const headerLength = 10;

export interface ProfileContent {
  scrips: fn_Scrip[];
  /** Scrips of segments that the client may not see at present; they stay in the list. */
  hidden: ScripId[];
}

/** What a watch list holds, as the server writes it: a header and a record a scrip, joined by "|". */
export function readProfileScrips(reply: string): ProfileContent {
  const content: ProfileContent = { scrips: [], hidden: [] };
  for (const record of reply.split('|').slice(headerLength)) {
    const id = idOfRecord(record);
    if (!id) continue;
    const scrip = isSegmentShown(id.MktSegId)
      ? ConvertScripDetailStringToObj(record, 'server list')
      : undefined;
    if (scrip) content.scrips.push(scrip);
    else content.hidden.push(id);
  }
  return content;
}

/** The list without one scrip, in the same form. */
export function withoutScrip(reply: string, { MktSegId, Token }: ScripId): string {
  const fields = reply.split('|');
  const index = fields.findIndex((record, position) => {
    const id = position >= headerLength && idOfRecord(record);
    return id && Number(id.MktSegId) === Number(MktSegId) && id.Token === String(Token);
  });
  if (index >= 0) fields.splice(index, 1);
  return fields.join('|');
}

/** The list with one scrip more, at its end. */
export function withScrip(reply: string, record: string): string {
  const id = idOfRecord(record);
  return `${id ? withoutScrip(reply, id) : reply}|${record}`;
}

function idOfRecord(record: string): ScripId | undefined {
  const fields = readTagValues(record, '$');
  const MktSegId = fields[C_S_TAG_MKTSEGID];
  const Token = fields[C_S_TAG_SCRIPTOKEN];
  return MktSegId && Token ? { MktSegId, Token } : undefined;
}
