/** One of the client's watch lists, as the list of them and its editor show it. */
export interface ProfileEntry {
  ProfileId: string;
  ProfileName: string;
  ProfileNameDisplay: string;
  ProfileClass?: string;
  IsProfileNameTxtVisible: boolean;
  ShowProfileName: boolean;
  ProfileNameFocus: boolean;
  IsEditRenameButtonVisible: boolean;
  isEditButtonEnable: boolean;
}

/** What a watch list holds, as the server sent it, with the records of scrips added since. */
export interface CachedProfile {
  ProfileData: string;
  ScripCnt: number;
}

/** The watch list that a screen shows, and those it offers. */
export class Profile {
  /** The same list as that of the session user. */
  ProfileList: ProfileEntry[] = [];
  dcProfileList: ProfileEntry[] = [];
  /** "-1" asks the next load to select the last list, the one just created. */
  SelectedProfileId = '';
  SelectedProfileName = '';
  /** The next load fetches the lists from the server again. */
  ForceProfileLoad = false;
  ProfileNameDisplay = '';
}
