import { C_S_MYSTOCK_PROFILEID } from '@/core/constants';
import { Global } from '@/core/Global';
import type { ProfileEntry } from '@/core/Profile';
import { takeProfileList, whileBeingMade } from './profiles';
import { createProfile, isDone, loadProfiles, textOf } from './requests';

/** Reads the client's lists from the server; false when they could not be had. */
export async function readLists(): Promise<boolean> {
  const text = textOf(await loadProfiles());
  if (text !== undefined) takeProfileList(text);
  return text !== undefined;
}

interface MadeList {
  isMade: boolean;
  /** The list under the id that the server gave it, if that is known. */
  list?: ProfileEntry;
}

/** Makes a new list on the server; nothing when the session ends meanwhile. */
export const makeList = (name: string): Promise<MadeList | undefined> => whileBeingMade(make(name));

/**
 * The server's lists have the last word: an answer may be lost, and a browser then asks a second time, which the
 * server refuses.
 */
async function make(name: string): Promise<MadeList | undefined> {
  const asked = Global.User;
  const answer = await createProfile(name);
  if (!answer) return undefined;
  const isKnown = await readLists();
  if (asked !== Global.User) return undefined;
  const isNew = ({ ProfileId, ProfileName }: ProfileEntry) =>
    ProfileName === name && ProfileId !== C_S_MYSTOCK_PROFILEID;
  const list = isKnown ? Global.User.ProfileList.find(isNew) : undefined;
  return { isMade: isDone(answer) || list !== undefined, list };
}
