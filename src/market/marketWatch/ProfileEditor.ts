import { C_S_INVALIDPROFILEID } from '@/core/constants';
import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import type { ProfileEntry } from '@/core/Profile';
import { ScreenModel } from '@/core/ScreenModel';
import type { ModalDialog } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import * as profiles from '../watchLists/profiles';
import { createProfile, isDone, loadProfiles, removeProfile, renameProfile } from '../watchLists/requests';

/** The watch list that the editor was opened from. */
interface Owner {
  readonly SelectedProfile: ProfileEntry | null;
  updateProfileList(): void;
  LoadSelectedProfile(profile: ProfileEntry): void;
}

const alert = (text: string) => Global.Popup.showAlert(Global.AppMsgBoxTitle, text);

/** Creates, renames and removes the client's watch lists, in a dialog. */
export class ProfileEditor extends ScreenModel {
  ProfileList: ProfileEntry[] = [];
  NewProfileName = '';
  /** Why the new name was refused. */
  newNameError = '';
  /** The list whose name is being changed, and what was typed for it. */
  editedId = '';
  typedName = '';
  typedNameError = '';
  /** A change is on its way to the server. */
  busy = false;
  private ProfileModal: ModalDialog | undefined;

  constructor(private owner: Owner) {
    super();
    this.updateProfileList();
  }

  showModal(): void {
    this.ProfileModal = ViewGlobal.ModalDialog.fromTemplateUrl('templates/Mw_Profile', {
      scope: this,
      onHidden: () => this.closeProfile(),
    });
    this.ProfileModal.show();
  }

  private updateProfileList(): void {
    this.owner.updateProfileList();
    this.ProfileList = [...Global.User.ProfileList];
  }

  /** A name that was typed and not saved is asked about. */
  private get IsProfileChange(): boolean {
    const edited = this.ProfileList.find(({ ProfileId }) => ProfileId === this.editedId);
    return !!edited && this.typedName.trim().toUpperCase() !== edited.ProfileName;
  }

  async closeProfile(): Promise<void> {
    if (!this.ProfileModal) return;
    if (!this.IsProfileChange || !Global.User.QCToken) return this.CloseProfileModalWindow();
    const question = 'Some changes are made in profile list. Do you want to save the changes?';
    const edited = this.ProfileList.find(({ ProfileId }) => ProfileId === this.editedId)!;
    const save = await Global.Popup.ask('Confirmation', question);
    if (save) this.RenameProfile(edited);
    // A name that was refused stays on show, with the reason.
    if (!save || !this.typedNameError) this.CloseProfileModalWindow();
    else this.ProfileModal?.show();
  }

  CloseProfileModalWindow(): void {
    const modal = this.ProfileModal;
    this.ProfileModal = undefined;
    modal?.remove();
  }

  AddAndSaveNewProfile(): void {
    const name = this.NewProfileName;
    const refusal = profiles.refusalOfNewProfile(name) ?? profiles.conflictOfProfileName(name);
    this.newNameError = refusal ?? (profiles.isDefaultName(name) ? 'Cannot save default profile' : '');
    if (this.newNameError || this.busy) return;
    this.busy = true;
    const profile = profiles.unsavedProfile(name.toUpperCase());
    Global.User.ProfileList.push(profile);
    createProfile(
      profile,
      (reply) => this.fn_SaveMarketWatchProfileCompleted(profile, reply),
      () => this.fn_SaveMarketWatchProfileCompleted(profile),
    );
  }

  private fn_SaveMarketWatchProfileCompleted(saved: ProfileEntry, reply?: WebServiceResponse): void {
    profiles.dropUnsavedProfile();
    const isSaved = !!reply && isDone(reply);
    const tell = (isThere: boolean) => {
      if (isThere) this.NewProfileName = '';
      this.finish(isThere ? 'New Watchlist Added Successfully' : 'Watchlist not added successfully.');
    };
    // Only the server knows the id of the new list.
    const isSame = ({ ProfileName }: ProfileEntry) => ProfileName === saved.ProfileName;
    this.readListsAgain(() => tell(isSaved || this.isListed(isSame)));
  }

  /**
   * The server's lists have the last word: an answer may be lost, and a browser then asks a second time, which
   * the server refuses. `onEnd` is called when the lists can't be had, too.
   */
  private readListsAgain(onEnd: () => void): void {
    loadProfiles(({ ResponseStatus, ResponseString = '' }) => {
      if (ResponseStatus) profiles.takeProfileList(ResponseString);
      onEnd();
    }, onEnd);
  }

  private isListed(isWanted: (profile: ProfileEntry) => boolean): boolean {
    return Global.User.ProfileList.some(isWanted);
  }

  private finish(text: string): void {
    this.busy = false;
    this.updateProfileList();
    alert(text);
  }

  fn_EditButtonEnable({ ProfileId, ProfileName }: ProfileEntry): void {
    this.editedId = ProfileId;
    this.typedName = ProfileName;
    this.typedNameError = '';
  }

  RenameProfile(profile: ProfileEntry): void {
    const name = this.typedName.trim().toUpperCase();
    this.typedNameError = this.refusalOfRename(profile, this.typedName) ?? '';
    if (this.typedNameError || this.busy) return;
    if (name === profile.ProfileName) {
      this.editedId = '';
      return;
    }
    this.busy = true;
    const { ProfileId } = profile;
    const completed = (isRenamed: boolean) => {
      if (!isRenamed) return this.finish('Cannot rename the profile');
      this.editedId = '';
      profiles.renameInList(ProfileId, name);
      this.finish('Profile renamed successfully');
    };
    const isRenamed = (other: ProfileEntry) => other.ProfileId === ProfileId && other.ProfileName === name;
    const inDoubt = () => this.readListsAgain(() => completed(this.isListed(isRenamed)));
    const onReply = (reply: WebServiceResponse) => (isDone(reply) ? completed(true) : inDoubt());
    renameProfile(profile, name, onReply, inDoubt);
  }

  private refusalOfRename(profile: ProfileEntry, name: string): string | undefined {
    if (name.trim() === '') return 'Please enter the Profile Name';
    if (profiles.isDefaultProfile(profile)) return 'Cannot rename the Default profile';
    if (!profiles.isProfileName(name)) return 'Please enter a new Profile Name';
    return profiles.conflictOfProfileName(name, profile.ProfileId);
  }

  async RemoveProfile(profile: ProfileEntry): Promise<void> {
    if (this.busy) return;
    this.editedId = '';
    if (profiles.isDefaultProfile(profile)) return alert('Cannot delete DEFAULT Profile');
    const question = `Do you want to delete the profile: ${profile.ProfileName}`;
    if (await Global.Popup.ask('Profile List', question)) this.yesCallbackDeleteProfile(profile);
  }

  private yesCallbackDeleteProfile(profile: ProfileEntry): void {
    this.busy = true;
    const { ProfileId } = profile;
    const completed = (isRemoved: boolean) => {
      if (!isRemoved) return this.finish('Profile not removed');
      Global.User.ProfileList = Global.User.ProfileList.filter((other) => other.ProfileId !== ProfileId);
      Global.MWScripList.removeItem(ProfileId);
      const wasOnShow = this.owner.SelectedProfile?.ProfileId === ProfileId;
      this.finish('Profile deleted successfully');
      const [first] = Global.User.ProfileList;
      if (wasOnShow && first) this.owner.LoadSelectedProfile(first);
    };
    const isStillThere = (other: ProfileEntry) => other.ProfileId === ProfileId;
    const inDoubt = () => this.readListsAgain(() => completed(!this.isListed(isStillThere)));
    const onReply = ({ ResponseStatus, ResponseString }: WebServiceResponse) =>
      ResponseStatus && ResponseString?.split('|')[0] === '0' ? completed(true) : inDoubt();
    removeProfile(profile, onReply, inDoubt);
  }

  /** Only lists that the client made can be changed. */
  canChange(profile: ProfileEntry): boolean {
    return !profiles.isFixedProfile(profile) && profile.ProfileId !== C_S_INVALIDPROFILEID;
  }
}

logFailures(ProfileEditor, 'tr_MarketWatch');
