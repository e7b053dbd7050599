/*
 * Asks the broker for the terms of the scrips in a device list, brings the stored list up to date
 * with the reply, and returns the scrips in stored order. Entries that have gone are removed
 * before `scripsOf` stores newly learnt expiry dates: the other way round, the date of a new
 * contract would overwrite the old one by which the change of token is noticed. The list is read
 * from storage again after the request, because it may have changed during the wait.
 */
import { isSameScrip, type ScripId, ScripMap } from '@/channel/ScripMap';
import {
  C_S_TAG_EXPIRYDATE,
  C_S_TAG_MKTSEGID,
  C_S_TAG_SCRIPTOKEN,
  C_V_BSE_CASH,
  C_V_NSE_CASH,
  C_V_TAG_SI_TEMPLATEID,
} from '@/core/constants';
import { request } from '@/core/request';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { type Dictionary, Global } from '@/core/Global';
import { readTagValues, tagValues } from '@/core/records';
import { mappedSegmentIdOnWire } from '@/trading/methods/segments';
import { isVendorMode } from '@/channel/vendorFeed';
import { hasExpired } from '@/trading/hasExpired';
import { ConvertScripDetailStringToObj } from '@/trading/methods/scripDetails';
import { nameForVendor } from '../nameForVendor';
import { isSegmentShown } from '../shownSegments';
import { type DeviceList, expiryOf, type Learnt } from './DeviceList';

const expiredTag = '701';

/**
 * The raw text is kept beside its fields because the conversion to a scrip takes the text.
 */
type Records = ScripMap<{ text: string; fields: Dictionary }>;

/**
 * Asks for the terms of a list's scrips and gives them in the order of the list as it is then: what was removed in
 * the meantime is left out, and what was added is asked for first. Expired scrips leave the list. Nothing when they
 * could not be had, or when nobody waits for them any more.
 */
export async function loadScrips<Entry extends Learnt>(
  list: DeviceList<Entry>,
  signal: AbortSignal,
): Promise<fn_Scrip[] | undefined> {
  const asked = shownScrips(list);
  // An empty array means that there is nothing to show, whereas undefined means that the load did
  // not succeed.
  if (asked.length === 0) return [];
  const records = await askForScrips(asked, signal);
  if (!records) return undefined;
  const entries = list.read();
  // An entry without a record in the reply is checked as well: it leaves if its known expiry is
  // past, and stays otherwise.
  const left = entries.filter((entry) => !isGone(entry, records.get(list.idOf(entry))?.fields));
  if (left.length < entries.length) list.write(left);
  // If A and B were asked for and C was added meanwhile, all three are asked for in another round.
  // A removal alone needs none.
  const isComplete = shownScrips(list).every((scrip) => asked.some((other) => isSameScrip(scrip, other)));
  return isComplete ? scripsOf(list, records) : loadScrips(list, signal);
}

/** The broker says so, or tells of another contract that has got its token. */
function isGone({ ExpiryDate = '' }: Learnt, fields: Dictionary = {}): boolean {
  // An entry with 28JAN2027 whose token now comes with 29APR2027 leaves once the January date is
  // past. With equal dates it stays until the broker flags it. Stored dates are in upper case,
  // hence the conversion.
  const isAnother = fields[C_S_TAG_EXPIRYDATE]?.toUpperCase() !== ExpiryDate;
  return Number(fields[expiredTag]) === 1 || (isAnother && hasExpired({ ExpiryDate }));
}

/** The scrips of a list that the user may see. */
export function shownScrips<Entry extends Learnt>(list: DeviceList<Entry>): ScripId[] {
  return list
    .read()
    .map(list.idOf)
    .filter(({ MktSegId, Token }) => String(Token) !== '0' && isSegmentShown(MktSegId));
}

async function askForScrips(scrips: ScripId[], signal: AbortSignal): Promise<Records | undefined> {
  const template = tagValues([[C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId]]);
  const records = scrips.map(({ MktSegId, Token }) => {
    const segment = tagValues([[C_S_TAG_MKTSEGID, mappedSegmentIdOnWire(MktSegId)]]);
    return `${segment}$${tagValues([[C_S_TAG_SCRIPTOKEN, Token]])}`;
  });
  const text = `${[template, ...records].join('|')}|`;
  const answer = await request('trading', 'GetDeviceWatchListDetails', text, { withoutToken: true, signal });
  const { ResponseStatus, ResponseString } = answer?.reply ?? {};
  // An empty reply text counts as a failure too, so it takes nothing out of the stored list.
  return ResponseStatus && ResponseString ? readRecords(ResponseString) : undefined;
}

function readRecords(reply: string): Records {
  const records: Records = new ScripMap();
  for (const text of reply.split('|')) {
    const fields = readTagValues(text, '$');
    const MktSegId = fields[C_S_TAG_MKTSEGID];
    const Token = fields[C_S_TAG_SCRIPTOKEN];
    // Pieces without a segment or a token, such as the empty one after a closing bar, are skipped.
    if (MktSegId && Token) records.set({ MktSegId, Token }, { text, fields });
  }
  return records;
}

function scripsOf<Entry extends Learnt>(list: DeviceList<Entry>, records: Records) {
  const entries = list.read();
  let hasLearnt = false;
  const scrips = entries.flatMap((entry) => {
    const id = list.idOf(entry);
    const record = records.get(id);
    const scrip =
      record && isSegmentShown(id.MktSegId) && ConvertScripDetailStringToObj(record.text, 'device list');
    // Without a usable record the scrip is not shown, but its entry stays stored and is asked for
    // next time.
    if (!scrip) return [];
    const expiry = expiryOf(scrip);
    // Entries are changed in place and written once at the end, only if something was learnt.
    if (expiry && entry.ExpiryDate !== expiry) {
      entry.ExpiryDate = expiry;
      hasLearnt = true;
    }
    if (isVendorMode()) {
      const isCash = [C_V_NSE_CASH, C_V_BSE_CASH].includes(Number(id.MktSegId));
      if (!entry.CMOTCode && isCash && record.fields.cmotCode) {
        entry.CMOTCode = record.fields.cmotCode;
        hasLearnt = true;
      }
      nameForVendor(scrip, entry.CMOTCode ?? '0');
    }
    return scrip;
  });
  if (hasLearnt) list.write(entries);
  return scrips;
}
