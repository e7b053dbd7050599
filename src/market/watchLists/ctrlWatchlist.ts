import { watch } from 'vue';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { chosenAgain } from '@/core/lists/chosenAgain';
import { logFailures } from '@/core/logFailures';
import type { ProfileEntry } from '@/core/Profile';
import { ScreenModel } from '@/core/ScreenModel';
import { ScreenPopup } from '@/core/services/ScreenPopup';
import { whenSessionEnds } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import { DeviceWatchList, entryFor } from '../deviceLists/DeviceList';
import { addToContent, forgetContent } from './contents';
import { exchangeToken } from './exchangeToken';
import { makeList, readLists } from './lists';
import * as profiles from './profiles';
import { addScripToProfile, textOf } from './requests';

const existingList = '1';
const newList = '2';

/**
 * Each scrip is added by a control of its own, and the next one starts with the list chosen in the last, until another
 * list is opened.
 */
let chosenBefore: string | undefined;
const forgetChoice = () => (chosenBefore = undefined);
whenSessionEnds(forgetChoice);
watch(() => Global.LastSelMWProfile?.ProfileId, forgetChoice, { flush: 'sync' });

const notAdded = 'Watchlist not added successfully.';
const alert = (text: string, title = 'Market') => Global.Popup.showAlert(title, text);

/**
 * Adds a scrip to a watch list: to a client's on the server, picked or named anew in a popup, or to the one
 * that a guest keeps on the device. Make one for each scrip: a new list may still be on its way to the server
 * when the next scrip is added.
 */
export class ctrlWatchlist extends ScreenModel {
  SelectedScrip: fn_Scrip | null = null;
  /** The lists on offer. */
  ProfileList: ProfileEntry[] = [];
  SelectedProfile: ProfileEntry | null = null;
  rdWatchlistOption: '1' | '2' = existingList;
  CreateProfileName = '';
  /** Why the name was refused. */
  nameError = '';
  /** A new list, or the scrip, is on its way to the server. */
  adding = false;
  private hasChosenOption = false;
  private popup = new ScreenPopup('templates/WatchlistPopup', () => (this.ProfileList = []));

  /** `addedOnDevice` lets a market watch on the same screen show a guest's scrip at once. */
  constructor(private addedOnDevice?: (scrip: fn_Scrip) => void) {
    super();
  }

  get WatchlistExist(): boolean {
    return this.rdWatchlistOption === existingList;
  }

  ShowPopUpForWatchList(scrip: fn_Scrip): void {
    this.SelectedScrip = scrip;
    if (!ViewGlobal.RootScope.IsLoggedIn) return void this.askForDeviceWatchList();
    this.SelectedProfile = null;
    this.hasChosenOption = false;
    void this.LoadProfileList();
    this.CreateProfileName = '';
    this.rdWatchlistOption = this.ProfileList.length > 0 ? existingList : newList;
    this.popup.open(this);
  }

  closeModal(): void {
    this.popup.close();
  }

  WatchlistOption(option: string): void {
    this.hasChosenOption = true;
    this.rdWatchlistOption = option === existingList ? existingList : newList;
    Global.WatchlistValue = this.WatchlistExist ? 1 : 2;
    if (this.WatchlistExist) void this.LoadProfileList();
    else this.CreateProfileName = this.nameError = '';
  }

  OnProfileChange(selection: { SelectedProfile: ProfileEntry | null }): void {
    this.SelectedProfile = selection.SelectedProfile;
  }

  async AddToWatchList(): Promise<void> {
    if (this.adding) return;
    if (!Global.User.QCToken) {
      this.closeModal();
      return Global.Popup.showConfirmAction('', '', () => void this.AddToDeviceWatchList());
    }
    if (this.WatchlistExist) return this.fn_AddToWatchlist();
    if (this.AddProfile()) await this.SaveProfile();
  }

  /** The lists are known as a rule: any screen may have read them. */
  async LoadProfileList(): Promise<void> {
    const areKnown = Global.User.ProfileList.length > 0;
    if (!areKnown && !(await readLists())) return;
    this.ProfileList = profiles.profilesToAddTo();
    if (!this.hasChosenOption && !areKnown && this.ProfileList.length > 0 && !this.CreateProfileName) {
      this.rdWatchlistOption = existingList;
    }
    const kept = Global.WatchlistValue === 2 ? chosenBefore : undefined;
    const usual = this.ProfileList.find(({ ProfileId }) => ProfileId === kept);
    const { row } = chosenAgain(this.ProfileList, this.SelectedProfile, ({ ProfileId }) => ProfileId, usual);
    this.SelectedProfile = row ?? null;
  }

  /** False when the name is refused; the client is told why. */
  private AddProfile(): boolean {
    const name = this.CreateProfileName;
    this.nameError =
      (name.length > 8 ? 'Max 8 characters allowed' : undefined) ??
      profiles.refusalOfNewProfile(name) ??
      profiles.conflictOfProfileName(name) ??
      (profiles.isDefaultName(name) ? 'Cannot save default profile' : '');
    return this.nameError === '';
  }

  /** The scrip goes into the new list as soon as the server says under which id it has it. */
  private async SaveProfile(): Promise<void> {
    this.adding = true;
    const made = await makeList(this.CreateProfileName.toUpperCase());
    this.adding = false;
    if (!made) return;
    this.SelectedProfile = made.list ?? null;
    if (made.list) await this.fn_AddToWatchlist();
    else alert(made.isMade ? 'The new list is there, but the scrip could not be added.' : notAdded);
  }

  private async fn_AddToWatchlist(): Promise<void> {
    const { SelectedProfile: profile, SelectedScrip: scrip } = this;
    if (!scrip) return;
    if (!profile) return alert('Kindly select profile to add scrip.');
    this.adding = true;
    chosenBefore = profile.ProfileId;
    const answer = await addScripToProfile(profile, scrip.ScripDet);
    this.adding = false;
    if (!answer) return;
    if (answer.failure !== 'unanswered') {
      return this.SaveMarketWatchProfileCompleted(textOf(answer) ?? '', profile, scrip);
    }
    forgetContent(profile.ProfileId);
    alert(
      `There was no answer. It is not known if the scrip is in ${profile.ProfileName}: look there first.`,
    );
  }

  private SaveMarketWatchProfileCompleted(
    text: string,
    { ProfileId, ProfileName }: ProfileEntry,
    Scrip: fn_Scrip,
  ): void {
    const [result, record = ''] = text.split('|');
    const list = ProfileName ? `(${ProfileName}).` : '';
    if (result === '-1') {
      // It may have been added on another device: the list as it is known here would not show it.
      forgetContent(ProfileId);
      return alert(`Scrip already exist in watchlist${list}`);
    }
    if (result !== '0') return alert(`Unable to add Scrip in watchlist${list}`);
    this.closeModal();
    alert(`New Scrip successfully added to watchlist${list}`);
    if (!addToContent(ProfileId, record)) Global.WatchlistValue = 2;
    Global.pubsub.publish('WTLSTADD', { Scrip, ProfileId });
  }

  private async askForDeviceWatchList(): Promise<void> {
    const question = 'Do you want to add this scrip in Device Watchlist? ';
    if (await Global.Popup.ask('Device Watchlist', question)) await this.AddToDeviceWatchList();
  }

  private async AddToDeviceWatchList(): Promise<void> {
    const scrip = this.SelectedScrip;
    if (!scrip) return;
    const Token = Number(scrip.ScripDet.Token) ? scrip.ScripDet.Token : await exchangeToken(scrip);
    if (!Token) return alert('Failed to add in watchlist');
    const added = DeviceWatchList.add({ ...entryFor(scrip), Token });
    this.closeModal();
    if (!added) return alert('Scrip already exist in watchlist.');
    alert('New Script successfully added to watchlist.');
    this.addedOnDevice?.(scrip);
  }
}

logFailures(ctrlWatchlist, 'app');
