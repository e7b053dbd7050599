export interface ProfileEntry {
  ProfileId: string;
  ProfileName: string;
  ProfileNameDisplay: string;
  ProfileClass?: string;
  [flag: string]: unknown;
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
