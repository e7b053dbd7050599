import type { ScripId } from '@/channel/ScripMap';
import { Global } from '@/core/Global';
import { withoutScrip } from './profileReply';

/** Keeps what a watch list holds until the session ends, so that it opens at once the next time. */
export function cacheProfile(profileId: string, ProfileData: string, ScripCnt: number): void {
  if (!Global.MWScripList.ContainsKey(profileId)) {
    Global.MWScripList.setItem(profileId, { ProfileData, ScripCnt });
  }
}

/** Adds a scrip's record to what is kept of a watch list; false when nothing is kept of it. */
export function addToCachedProfile(profileId: string, record: string): boolean {
  return changeCachedProfile(profileId, (data) => `${data}|${record}`, 1);
}

export function removeFromCachedProfile(profileId: string, scrip: ScripId): void {
  changeCachedProfile(profileId, (data) => withoutScrip(data, scrip), -1);
}

function changeCachedProfile(profileId: string, change: (data: string) => string, scrips: number): boolean {
  const cached = Global.MWScripList.getItem(profileId);
  if (!cached) return false;
  const { ProfileData, ScripCnt } = cached;
  Global.MWScripList.setItem(profileId, {
    ProfileData: change(ProfileData),
    ScripCnt: ScripCnt + scrips,
  });
  return true;
}
