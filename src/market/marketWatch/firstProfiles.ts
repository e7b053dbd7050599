import { C_S_MYSTOCK_PROFILEID, C_S_SYSTEM_PROFILEID } from '@/core/constants';
import { Global } from '@/core/Global';
import type { ProfileEntry } from '@/core/Profile';
import { isFixedProfile } from '../watchLists/profiles';

export function findProfile(id: string | undefined): ProfileEntry | undefined {
  return Global.User.ProfileList.find(({ ProfileId }) => Number(ProfileId) === Number(id));
}

/**
 * The list that a client sees first, and the one to take in its place when it is empty: the preferred list;
 * without one the holdings, if there are any, else the default list.
 */
export function firstProfiles(): [first?: ProfileEntry, whenEmpty?: ProfileEntry] {
  const preferred = findProfile(Global.User.MarketWatchPerfDetails?.[0]?.nDefaultProfileId);
  if (preferred) return [preferred];
  const lists = Global.User.ProfileList;
  const usual =
    findProfile(C_S_SYSTEM_PROFILEID) ?? lists.find((profile) => !isFixedProfile(profile)) ?? lists[0];
  const holdings = Global.User.MYSTOCK_EXISTS === '1' && findProfile(C_S_MYSTOCK_PROFILEID);
  return holdings ? [holdings, usual] : [usual];
}
