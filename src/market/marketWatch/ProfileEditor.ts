/*
 * Backs the dialog in which watch lists are made, renamed and removed. A change runs one way: the
 * name is checked, busy is set, the server is asked, the session user's lists are brought up to
 * date, and finish then clears busy, copies those lists anew and tells the client. Local changes
 * must therefore be made before finish is called. Rename and removal go through isChanged, which
 * reads the lists again when the answer does not confirm the change. The dialog shares its lists
 * with the owner, which is told to refresh whenever the editor does.
 */
import type { Answer } from '@/core/request';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import type { ProfileEntry } from '@/core/Profile';
import { ScreenModel } from '@/core/ScreenModel';
import type { ModalDialog } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { forgetContent } from '../watchLists/contents';
import { makeList, readLists } from '../watchLists/lists';
import * as profiles from '../watchLists/profiles';
import { isDone, removeProfile, renameProfile, textOf } from '../watchLists/requests';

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
  /**
   * Set while the dialog is open. closeProfile takes its absence to mean that closing is already
   * done.
   */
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

  /**
   * The owner goes first, then the editor takes its own copy, so that changing the user's array in
   * place does not alter the rows of the dialog.
   */
  private updateProfileList(): void {
    this.owner.updateProfileList();
    this.ProfileList = [...Global.User.ProfileList];
  }

  /** A name that was typed and not saved is asked about. */
  private get IsProfileChange(): boolean {
    // Typing " growth " for GROWTH is no change, because the name is trimmed and put in capitals
    // before it is compared. Without a list being edited there is nothing to ask about.
    const edited = this.ProfileList.find(({ ProfileId }) => ProfileId === this.editedId);
    return !!edited && this.typedName.trim().toUpperCase() !== edited.ProfileName;
  }

  /**
   * Runs when the dialog has been hidden, so it either removes the dialog for good or shows it
   * again.
   */
  async closeProfile(): Promise<void> {
    if (!this.ProfileModal) return;
    if (!this.IsProfileChange || !Global.User.QCToken) return this.CloseProfileModalWindow();
    const question = 'Some changes are made in profile list. Do you want to save the changes?';
    const edited = this.ProfileList.find(({ ProfileId }) => ProfileId === this.editedId)!;
    const save = await Global.Popup.ask('Confirmation', question);
    // Not awaited, yet the check below can rely on typedNameError: RenameProfile sets it before
    // its first await. The dialog need not wait for the server, whose result comes as an alert.
    if (save) void this.RenameProfile(edited);
    // A name that was refused stays on show, with the reason.
    if (!save || !this.typedNameError) this.CloseProfileModalWindow();
    else this.ProfileModal?.show();
  }

  CloseProfileModalWindow(): void {
    const modal = this.ProfileModal;
    // Cleared before the removal, so that a closeProfile set off by remove() finds no dialog and
    // returns at once.
    this.ProfileModal = undefined;
    modal?.remove();
  }

  async AddAndSaveNewProfile(): Promise<void> {
    const name = this.NewProfileName;
    // The first reason found is the one shown. With none, newNameError becomes empty, which also
    // wipes the reason left by an earlier try.
    const refusal = profiles.refusalOfNewProfile(name) ?? profiles.conflictOfProfileName(name);
    this.newNameError = refusal ?? (profiles.isDefaultName(name) ? 'Cannot save default profile' : '');
    // Tested after the checks, so a bad name is explained even while another change is under way;
    // a good one is then simply not sent.
    if (this.newNameError || this.busy) return;
    this.busy = true;
    const made = await makeList(name.toUpperCase());
    if (!made) return;
    // By then the client may be typing the name of the next one.
    if (made.isMade && this.NewProfileName === name) this.NewProfileName = '';
    this.finish(made.isMade ? 'New Watchlist Added Successfully' : 'Watchlist not added successfully.');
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

  async RenameProfile(profile: ProfileEntry): Promise<void> {
    const name = this.typedName.trim().toUpperCase();
    // Checked before busy is looked at and before anything is awaited; closeProfile depends on
    // this.
    this.typedNameError = this.refusalOfRename(profile, this.typedName) ?? '';
    if (this.typedNameError || this.busy) return;
    // An unchanged name just ends the editing, without a request or a message.
    if (name === profile.ProfileName) {
      this.editedId = '';
      return;
    }
    this.busy = true;
    const { ProfileId } = profile;
    // When the answer is not a plain success, the rename still counts if the lists read afterwards
    // have the new name under the same ProfileId.
    const isRenamed = await isChanged(
      renameProfile(profile, name),
      isDone,
      (lists) => lists.find((other) => other.ProfileId === ProfileId)?.ProfileName === name,
    );
    if (isRenamed === undefined) return;
    if (!isRenamed) return this.finish('Cannot rename the profile');
    // The client may have begun to edit another list during the wait; that one stays open.
    if (this.editedId === ProfileId) this.editedId = '';
    profiles.renameInList(ProfileId, name);
    this.finish('Profile renamed successfully');
  }

  /**
   * The order decides which message is seen: for the default list, any name that is not blank gets
   * the message about the default list, even one that is no proper name.
   */
  private refusalOfRename(profile: ProfileEntry, name: string): string | undefined {
    if (name.trim() === '') return 'Please enter the Profile Name';
    if (profiles.isDefaultProfile(profile)) return 'Cannot rename the Default profile';
    if (!profiles.isProfileName(name)) return 'Please enter a new Profile Name';
    return profiles.conflictOfProfileName(name, profile.ProfileId);
  }

  async RemoveProfile(profile: ProfileEntry): Promise<void> {
    if (this.busy) return;
    // Editing of any list ends here, even if the client then declines the removal.
    this.editedId = '';
    if (profiles.isDefaultProfile(profile)) return alert('Cannot delete DEFAULT Profile');
    const question = `Do you want to delete the profile: ${profile.ProfileName}`;
    if (await Global.Popup.ask('Profile List', question)) await this.yesCallbackDeleteProfile(profile);
  }

  private async yesCallbackDeleteProfile(profile: ProfileEntry): Promise<void> {
    this.busy = true;
    const { ProfileId } = profile;
    const isRemoved = await isChanged(
      removeProfile(profile),
      (answer) => textOf(answer)?.split('|')[0] === '0',
      (lists) => !lists.some((other) => other.ProfileId === ProfileId),
    );
    if (isRemoved === undefined) return;
    if (!isRemoved) return this.finish('Profile not removed');
    Global.User.ProfileList = Global.User.ProfileList.filter((other) => other.ProfileId !== ProfileId);
    forgetContent(ProfileId);
    // Noted before finish, which has the owner refresh from the shortened lists.
    const wasOnShow = this.owner.SelectedProfile?.ProfileId === ProfileId;
    this.finish('Profile deleted successfully');
    const [first] = Global.User.ProfileList;
    // The owner needs another list only if it was showing the removed one. If no list is left,
    // nothing is loaded.
    if (wasOnShow && first) this.owner.LoadSelectedProfile(first);
  }

  /** Only lists that the client made can be changed. */
  canChange(profile: ProfileEntry): boolean {
    return !profiles.isFixedProfile(profile);
  }
}

/**
 * Whether the server has made a change. Its lists have the last word: an answer may be lost, and a browser then asks
 * a second time, which the server refuses. Nothing after the session's end.
 */
async function isChanged(
  asked: Promise<Answer | undefined>,
  isDone: (answer: Answer) => boolean,
  isListed: (lists: readonly ProfileEntry[]) => boolean,
): Promise<boolean | undefined> {
  // Kept to compare later: another user object after the wait means that this session is over, and
  // the outcome is dropped.
  const user = Global.User;
  const answer = await asked;
  if (!answer) return undefined;
  if (isDone(answer)) return true;
  const areRead = await readLists();
  // Lists that could not be read prove nothing, so the change then counts as not made.
  return user === Global.User ? areRead && isListed(user.ProfileList) : undefined;
}

logFailures(ProfileEditor, 'tr_MarketWatch');
