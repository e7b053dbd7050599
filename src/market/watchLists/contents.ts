import type { ScripId } from '@/channel/ScripMap';
import { C_S_MYSTOCK_PROFILEID, C_V_MSGCODES_TRADE_RESPONSE } from '@/core/constants';
import type { fn_User } from '@/core/fn_User';
import { Global } from '@/core/Global';
import { dayMark } from '@/core/newDay';
import type { ProfileEntry } from '@/core/Profile';
import type { Answer } from '@/core/request';
import { type ProfileContent, readProfileScrips, withoutScrip, withScrip } from './profileReply';
import { loadHoldings, loadProfileScrips, textOf } from './requests';

/** What a list holds is on its way. */
interface Load {
  /** The list has changed since it was asked for: the reply doesn't tell how it is. */
  outdated: boolean;
  answer: Promise<LoadedContent | undefined>;
}

interface LoadedContent {
  /** Nothing when it could not be had. */
  content?: ProfileContent;
}

const loadsOfUser = new WeakMap<fn_User, Map<string, Load>>();

function loads(): Map<string, Load> {
  const known = loadsOfUser.get(Global.User) ?? new Map<string, Load>();
  loadsOfUser.set(Global.User, known);
  return known;
}

/** What a list holds, as far as it was asked for in this session. */
export function knownContent(profileId: string): ProfileContent | undefined {
  const known = Global.MWScripList.getItem(profileId);
  return known && readProfileScrips(known.ProfileData);
}

/** What is known of it is not of today, if anything is: contracts may have expired since. */
export const isOutdated = (profileId: string): boolean =>
  Global.MWScripList.getItem(profileId)?.readOn !== dayMark();

/** Asks the server what a list holds; nothing when the session ends meanwhile. `columns` names a set of columns. */
export function loadContent(profile: ProfileEntry, columns: string): Promise<LoadedContent | undefined> {
  const underWay = loads().get(profile.ProfileId);
  if (underWay) return underWay.answer;
  const mine = loads();
  const load: Load = { outdated: false, answer: Promise.resolve(undefined) };
  mine.set(profile.ProfileId, load);
  load.answer = ask(profile, columns, load).finally(() => mine.delete(profile.ProfileId));
  return load.answer;
}

async function ask(profile: ProfileEntry, columns: string, load: Load): Promise<LoadedContent | undefined> {
  const isHoldings = profile.ProfileId === C_S_MYSTOCK_PROFILEID;
  const day = dayMark();
  const answer = await (isHoldings ? askForHoldings(profile, load) : loadProfileScrips(profile, columns));
  if (!answer) return undefined;
  if (load.outdated || day !== dayMark()) {
    load.outdated = false;
    return ask(profile, columns, load);
  }
  const text = textOf(answer);
  if (text === undefined) return {};
  return { content: text ? keep(profile.ProfileId, text) : readProfileScrips(text) };
}

/** A trade changes them while they are under way. */
async function askForHoldings(profile: ProfileEntry, load: Load): Promise<Answer | undefined> {
  const token = Global.pubsub.subscribe('OLRES', (_topic, { MsgCode }) => {
    if (String(MsgCode) === C_V_MSGCODES_TRADE_RESPONSE) load.outdated = true;
  });
  const answer = await loadHoldings(profile);
  Global.pubsub.unsubscribe(token);
  return answer;
}

function keep(profileId: string, ProfileData: string, readOn = dayMark()): ProfileContent {
  const content = readProfileScrips(ProfileData);
  Global.MWScripList.setItem(profileId, { ProfileData, ScripCnt: content.scrips.length, readOn });
  return content;
}

/** The next time the list is shown, the server is asked. */
export function forgetContent(profileId: string): void {
  Global.MWScripList.removeItem(profileId);
  changed(profileId);
}

/**
 * The server has put a scrip into a list. `record` is what it says of the scrip; when it says nothing, the list has to
 * be read again. False when nothing is known of the list.
 */
export function addToContent(profileId: string, record: string): boolean {
  if (record) return changeContent(profileId, (text) => withScrip(text, record));
  const isKnown = Global.MWScripList.ContainsKey(profileId);
  forgetContent(profileId);
  return isKnown;
}

export const removeFromContent = (profileId: string, scrip: ScripId): boolean =>
  changeContent(profileId, (text) => withoutScrip(text, scrip));

function changeContent(profileId: string, change: (text: string) => string): boolean {
  changed(profileId);
  const known = Global.MWScripList.getItem(profileId);
  if (known) keep(profileId, change(known.ProfileData), known.readOn);
  return known !== undefined;
}

function changed(profileId: string): void {
  const load = loads().get(profileId);
  if (load) load.outdated = true;
}
