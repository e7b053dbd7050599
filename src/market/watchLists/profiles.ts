import { C_S_INVALIDPROFILEID, C_S_MYSTOCK_PROFILEID, C_S_SYSTEM_PROFILEID } from '@/core/constants';
import type { fn_User } from '@/core/fn_User';
import { Global } from '@/core/Global';
import type { ProfileEntry } from '@/core/Profile';

const holdings: [id: string, name: string] = [C_S_MYSTOCK_PROFILEID, 'MY STOCK'];

type Named = Pick<ProfileEntry, 'ProfileId' | 'ProfileName'>;

/** The broker's default list is known by its id, or by its name. */
export function isDefaultProfile({ ProfileId, ProfileName }: Named): boolean {
  return ProfileId === C_S_SYSTEM_PROFILEID || isDefaultName(ProfileName);
}

/** The default list and the holdings list, which the client can't change. */
export function isFixedProfile(profile: Named): boolean {
  return profile.ProfileId === C_S_MYSTOCK_PROFILEID || isDefaultProfile(profile);
}

function entry(ProfileId: string, ProfileName: string, further: Partial<ProfileEntry> = {}): ProfileEntry {
  return {
    ProfileId,
    ProfileName,
    ProfileNameDisplay: ProfileName,
    IsProfileNameTxtVisible: false,
    ShowProfileName: true,
    ProfileNameFocus: false,
    IsEditRenameButtonVisible: false,
    isEditButtonEnable: false,
    ...further,
  };
}

/** Who waits for a new list to be stored. Until then it is offered nowhere, and no other can be made. */
let maker: fn_User | undefined;

export async function whileBeingMade<Made>(made: Promise<Made>): Promise<Made> {
  const mine = (maker = Global.User);
  try {
    return await made;
  } finally {
    if (maker === mine) maker = undefined;
  }
}

/**
 * Reads the server's "id|name" records into the lists of the session user, the holdings first. A client who
 * has saved none has the default list.
 */
export function takeProfileList(text: string): ProfileEntry[] {
  const user = Global.User;
  const records = text
    .split('$')
    .map((record) => record.split('|'))
    .filter((fields) => fields.length > 1) as [string, string][];
  const noneSaved = records.findLastIndex(([id]) => id === C_S_INVALIDPROFILEID);
  const defaultName = noneSaved < 0 ? '' : (Global.dConfigMaster.DEFAULT_PROFILE_VALUE ?? '');
  user.DefaultProfileId = noneSaved < 0 ? '' : C_S_SYSTEM_PROFILEID;
  user.DefaultProfileName = defaultName;
  user.ProfileList = [holdings, ...records.slice(Math.max(noneSaved, 0))].map(([id, name]) =>
    id === C_S_INVALIDPROFILEID
      ? entry(C_S_SYSTEM_PROFILEID, defaultName)
      : entry(id, name, {
          ProfileNameFocus: name === Global.LastSelMWProfile?.ProfileName,
          IsEditRenameButtonVisible: !isFixedProfile({ ProfileId: id, ProfileName: name }),
        }),
  );
  Global.pubsub.publish('PROFILELIST');
  return user.ProfileList;
}

/** The lists that a scrip can be added to, the one last shown in the market watch first. */
export function profilesToAddTo(): ProfileEntry[] {
  const notOffered = [C_S_SYSTEM_PROFILEID, C_S_MYSTOCK_PROFILEID];
  const profiles = Global.User.ProfileList.filter(({ ProfileId }) => !notOffered.includes(ProfileId));
  const last = Global.LastSelMWProfile?.ProfileId;
  return profiles.sort((one, other) => Number(other.ProfileId === last) - Number(one.ProfileId === last));
}

/** The record is replaced, so that whoever shows the list sees its new name. */
export function renameInList(profileId: string, name: string): void {
  Global.User.ProfileList = Global.User.ProfileList.map((profile) =>
    profile.ProfileId === profileId ? { ...profile, ProfileName: name, ProfileNameDisplay: name } : profile,
  );
}

/** Whether a name is that of the default list, which the client can't save. */
export function isDefaultName(name: string): boolean {
  const { DEFAULT_PROFILE_VALUE } = Global.dConfigMaster;
  return name === DEFAULT_PROFILE_VALUE || name.toUpperCase() === DEFAULT_PROFILE_VALUE;
}

export const isProfileName = (name: string) => /^[0-9A-Za-z]{1,8}$/.test(name);

/** Why no list can be added under a name; nothing when one can, unless another list stands in its way. */
export function refusalOfNewProfile(name: string): string | undefined {
  if (name.trim() === '') return 'Please enter a profile name';
  if (!isProfileName(name)) return 'Profile Name contains invalid characters';
  const highest = Global.dConfigMaster.MAX_PROFILE_COUNT ?? '';
  if (Global.User.ProfileList.length >= Number.parseInt(highest, 10)) {
    return (Global.dMsgMaster.ZQML120 ?? '') + highest;
  }
  return undefined;
}

/** What stands in the way of a name: a new list that is not stored yet, or another list of this name. */
export function conflictOfProfileName(name: string, exceptId?: string): string | undefined {
  if (maker === Global.User) return Global.dMsgMaster.ZQML122 ?? '';
  const wanted = name.trim().toUpperCase();
  const conflict = Global.User.ProfileList.findLast(
    ({ ProfileId, ProfileName }) => ProfileId !== exceptId && ProfileName === wanted,
  );
  return conflict && `Profile name ${conflict.ProfileName} already exist.`;
}
