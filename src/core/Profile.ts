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
  /** The `dayMark` of then. */
  readOn: number;
}
