import type { fn_Scrip } from '@/core/fn_Scrip';
import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import type { ProfileEntry } from '@/core/Profile';
import { ScreenModel } from '@/core/ScreenModel';
import { ScreenPopup } from '@/core/services/ScreenPopup';
import { whenSessionEnds } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import { DeviceWatchList } from '../deviceLists/DeviceList';
import * as profiles from './profiles';
import { addScripToProfile, createProfile, isDone, loadProfiles } from './requests';
import { addToCachedProfile } from './scripCache';

const existingList = '1';
const newList = '2';

/** Each scrip is added by a control of its own, and the next one starts with the list chosen in the last. */
let chosenBefore: string | undefined;
whenSessionEnds(() => (chosenBefore = undefined));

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
  /** A scrip is on its way to the server. */
  adding = false;
  /** The list that is being created; the scrip goes into it as soon as the server has it. */
  private newProfile: ProfileEntry | null = null;
  private ForceProfileLoad = false;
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
    this.LoadProfileList();
    this.CreateProfileName = '';
    this.rdWatchlistOption = this.ProfileList.length > 0 ? existingList : newList;
    this.popup.open(this);
  }

  closeModal(): void {
    this.popup.close();
  }

  WatchlistOption(option: string): void {
    this.rdWatchlistOption = option === existingList ? existingList : newList;
    Global.WatchlistValue = this.WatchlistExist ? 1 : 2;
    if (this.WatchlistExist) this.LoadProfileList();
    else this.CreateProfileName = '';
  }

  OnProfileChange(selection: { SelectedProfile: ProfileEntry | null }): void {
    this.SelectedProfile = selection.SelectedProfile;
  }

  AddToWatchList(): void {
    if (this.WatchlistExist) this.fn_AddToWatchlist();
    else if (this.AddProfile()) this.SaveProfile();
  }

  LoadProfileList(): void {
    if (this.ForceProfileLoad || Global.User.ProfileList.length === 0) {
      this.ForceProfileLoad = false;
      loadProfiles(
        (reply) => this.fn_GetProfileListCompleted(reply),
        () => this.giveUpNewProfile(),
      );
      return;
    }
    this.ProfileList = profiles.profilesToAddTo();
    const kept = Global.WatchlistValue === 2 ? chosenBefore : undefined;
    this.SelectedProfile =
      this.ProfileList.find(({ ProfileId }) => ProfileId === kept) ?? this.ProfileList[0] ?? null;
  }

  fn_GetProfileListCompleted(reply: WebServiceResponse): void {
    if (!reply.ResponseStatus) return this.giveUpNewProfile();
    const loaded = profiles.takeProfileList(reply.ResponseString ?? '');
    const name = this.newProfile?.ProfileName;
    if (name === undefined) return this.LoadProfileList();
    this.newProfile = null;
    this.SelectedProfile = loaded.find(({ ProfileName }) => ProfileName === name) ?? null;
    this.fn_AddToWatchlist();
  }

  /** False when the name is refused; the client has been told why. */
  private AddProfile(): boolean {
    const name = this.CreateProfileName;
    const conflict = profiles.conflictOfProfileName(name);
    let refusal =
      name.length > 8 ? 'Max 8 characters allowed' : (profiles.refusalOfNewProfile(name) ?? conflict);
    if (profiles.isDefaultName(name)) refusal ??= 'Cannot save default profile';
    if (refusal === undefined) return true;
    if (refusal === conflict) this.CreateProfileName = '';
    Global.Popup.showAlert(Global.AppMsgBoxTitle, refusal);
    return false;
  }

  /** Until the server has stored the new list, its place in the client's lists keeps a second one out. */
  private SaveProfile(): void {
    const profile = profiles.unsavedProfile(this.CreateProfileName.toUpperCase());
    this.newProfile = profile;
    Global.User.ProfileList.push(profile);
    ViewGlobal.Progress.showLoader();
    createProfile(
      profile,
      (reply) => this.AddWatchlistProfileCompleted(reply),
      () => {
        this.giveUpNewProfile();
        Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Watchlist not added successfully.');
      },
    );
  }

  private AddWatchlistProfileCompleted(reply: WebServiceResponse): void {
    ViewGlobal.Progress.hideLoader();
    if (isDone(reply)) {
      this.ForceProfileLoad = true;
      return this.LoadProfileList();
    }
    this.giveUpNewProfile();
    if (!reply.ResponseStatus) return;
    Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Watchlist not added successfully.');
  }

  /** The server may have stored the list all the same, so the next opening asks it again. */
  private giveUpNewProfile(): void {
    if (!this.newProfile) return;
    this.newProfile = null;
    this.ForceProfileLoad = true;
    profiles.dropUnsavedProfile();
    ViewGlobal.Progress.hideLoader();
  }

  private fn_AddToWatchlist(): void {
    const { SelectedProfile: profile, SelectedScrip: scrip } = this;
    if (!scrip || this.adding) return;
    if (!Global.User.QCToken) {
      this.closeModal();
      return Global.Popup.showConfirmAction('', '', () => this.AddToDeviceWatchList());
    }
    if (!profile) return Global.Popup.showAlert('Market', 'Kindly select profile to add scrip.');
    this.adding = true;
    chosenBefore = profile.ProfileId;
    addScripToProfile(
      profile,
      scrip.ScripDet,
      (reply) => this.SaveMarketWatchProfileCompleted(reply, profile, scrip),
      () => {
        this.adding = false;
        Global.Popup.showAlert('Market', `Unable to add Scrip in watchlist(${profile.ProfileName}).`);
      },
    );
  }

  private SaveMarketWatchProfileCompleted(
    reply: WebServiceResponse,
    { ProfileId, ProfileName }: ProfileEntry,
    Scrip: fn_Scrip,
  ): void {
    this.adding = false;
    if (!reply.ResponseStatus || !reply.ResponseString) return;
    const [result, record = ''] = reply.ResponseString.split('|');
    const list = ProfileName ? `(${ProfileName}).` : '';
    if (result === '-1') {
      return Global.Popup.showAlert('Market', `Scrip already exist in watchlist${list}`);
    }
    if (result !== '0') return Global.Popup.showAlert('Market', `Unable to add Scrip in watchlist${list}`);
    this.closeModal();
    Global.Popup.showAlert('Market', `New Scrip successfully added to watchlist${list}`);
    if (!addToCachedProfile(ProfileId, record)) Global.WatchlistValue = 2;
    Global.pubsub.publish('WTLSTADD', { Scrip, ProfileId });
  }

  private async askForDeviceWatchList(): Promise<void> {
    const question = 'Do you want to add this scrip in Device Watchlist? ';
    if (await Global.Popup.ask('Device Watchlist', question)) this.AddToDeviceWatchList();
  }

  private AddToDeviceWatchList(): void {
    const scrip = this.SelectedScrip;
    if (!scrip) return;
    const { MktSegId, Token } = scrip.ScripDet;
    const added = DeviceWatchList.add({ MktSegId, Token });
    this.closeModal();
    if (!added) return Global.Popup.showAlert('Market', 'Scrip already exist in watchlist.');
    Global.Popup.showAlert('Market', 'New Script successfully added to watchlist.');
    this.addedOnDevice?.(scrip);
  }
}

logFailures(ctrlWatchlist, 'app');
