import { Global } from '@/core/Global';

/** Adds a scrip's record to what is kept of a watch list; false when nothing is kept of it. */
export function addToCachedProfile(profileId: string, record: string): boolean {
  const cached = Global.MWScripList.getItem(profileId);
  if (!cached) return false;
  const { ProfileData, ScripCnt } = cached;
  Global.MWScripList.setItem(profileId, {
    ProfileData: `${ProfileData}|${record}`,
    ScripCnt: ScripCnt + 1,
  });
  return true;
}
