import { type Dictionary, Global } from '@/core/Global';
import { type Answer, askAddress } from '@/core/request';

/** A part of an address: the name of a query, or one of its arguments. */
export type Piece = string | number;

/** The records of a reply, every value a text, and how many the vendor says there are. */
export interface VendorList {
  rows: Dictionary[];
  recordcount: number;
}

interface Terms {
  signal?: AbortSignal;
  /** What the broker's log calls the request; nothing is logged without it. */
  logName?: string;
}

type Members = Record<string, unknown>;

/**
 * Asks the market-data vendor. `list` names the records in the reply's data, as in "SectorList.Sector"; in
 * "SectorList?.Sector" the vendor may leave out the list when it is empty. Without a name the first list counts.
 */
export async function askVendor(
  path: readonly Piece[],
  list: string | undefined,
  { signal, logName }: Terms = {},
): Promise<Answer<VendorList> | undefined> {
  if (!Global.CMOTApiBaseURL) return { failure: 'not sent' };
  const address = Global.CMOTApiBaseURL + path.map(escaped).join('/');
  if (logName) WriteLog(address, logName);
  const terms = { signal, forAnyone: true };
  const answer = await askAddress<{ response?: { data?: Members } }>(
    address + (Global.CMOTApiURLSuffix ?? ''),
    terms,
  );
  if (!answer?.reply) return answer;
  const records = readList(answer.reply.response?.data, list);
  return records ? { reply: records } : { failure: 'unreadable' };
}

/** Lets no argument end the path; what is escaped already stays as it is. */
const escaped = (piece: Piece): string => String(piece).replace(/[/?#]/g, encodeURIComponent);

/** The address comes without the vendor's key. */
function WriteLog(address: string, functionName: string): void {
  if (!Global.CMOTLogWritting) return;
  Global.LogManager.WriteCMOTLog(`CMOT REQUEST : Function : ${functionName} URL : ${address}`);
}

const isRecord = (value: unknown): value is Members =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

function readList(data: unknown, name: string | undefined): VendorList | undefined {
  if (!isRecord(data)) return undefined;
  const [list = Object.keys(data)[0] ?? '', item] = name?.split(/\??\./) ?? [];
  if (!(list in data) && name && !name.includes('?')) return undefined;
  const members = isRecord(data[list]) ? data[list] : {};
  const records = item ? members[item] : Object.values(members).find((value) => typeof value === 'object');
  // One record stands alone, without a list around it.
  const rows = [records].flat().filter(isRecord).map(inTexts);
  return { rows, recordcount: Number.parseInt(String(members.recordcount), 10) || 0 };
}

/** Null stands for a value that there isn't. */
const inTexts = (record: Members): Dictionary =>
  Object.fromEntries(
    Object.entries(record).flatMap(([key, value]) => (value === null ? [] : [[key, String(value)]])),
  );
