import { markRaw } from 'vue';
import { type ScripId, ScripMap } from '@/channel/ScripMap';
import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { logFailure, logFailures } from '@/core/logFailures';
import type { ProfileEntry } from '@/core/Profile';
import { ViewGlobal } from '@/core/ViewGlobal';
import { DeviceWatchList } from '../deviceLists/DeviceList';
import type { fn_MWData } from '../priceList/fn_MWData';
import type { SortOrder } from '../priceList/sorting';
import { deleteScripOfProfile, isDone, saveProfileScrips } from '../watchLists/requests';
import { removeFromCachedProfile } from '../watchLists/scripCache';
import { ProfileScrips } from './ProfileScrips';
import { setRearranged } from './storedSort';

const saveQuestion = 'Some changes are made in scrip order. Do you want to save the changes?';

const alert = (text: string, title = Global.AppMsgBoxTitle) => Global.Popup.showAlert(title, text);

/**
 * Changes of what a watch list holds. In edit mode rows are moved and taken out on the screen only, until the
 * user saves or drops it all; `deleteItem` takes a single scrip out at once.
 */
export abstract class EditedScrips extends ProfileScrips {
  /** Edit mode: the rows can be moved and taken out. */
  shouldShowReorder = false;
  /** There are changes that are not saved. */
  someChanges = false;
  /** The rows as they were when edit mode began. */
  protected backup: readonly fn_MWData[] = markRaw([]);
  private sortedBefore: SortOrder | undefined;
  /** The list to show once the changes are saved or dropped. */
  private CurrSelectedProfile: ProfileEntry | null = null;
  /** The changes are on their way to the server. */
  private saving = false;

  protected get isBeingEdited(): boolean {
    return this.shouldShowReorder || this.someChanges;
  }

  showReorder(): void {
    if (this.shouldShowReorder) return void this.checkChanges();
    if (this.MWScripList.length === 0 || this.someChanges) return;
    this.hideShowButton();
    this.backup = this.MWScripList;
    this.sortedBefore = this.sorted;
    this.shouldShowReorder = true;
  }

  /** Shows another list, after a question when changes of this one are not saved. */
  LoadSelectedProfile(profile: ProfileEntry): void {
    if (this.someChanges) {
      this.CurrSelectedProfile = profile;
      return this.saving ? undefined : void this.checkChanges();
    }
    this.endEditing();
    this.LoadProfileScrips(profile);
  }

  /** Ends edit mode. Changes are saved or dropped, as the user answers. */
  async checkChanges(): Promise<void> {
    if (!this.someChanges) return this.endEditing();
    this.shouldShowReorder = false;
    if (await Global.Popup.ask('Confirmation', saveQuestion)) this.SaveUpdatedprofile();
    else this.noCallbackSaveChanges();
  }

  ReorderItemTempMWScripList(from: number, to: number): void {
    if (from === to) return;
    if (!this.IsShuffle) return alert('Cannot rearrange default profile');
    if (this.MWScripList.length < 2) return alert('More then one scrips are required for rearrange.');
    const rows = [...this.MWScripList];
    rows.splice(to, 0, ...rows.splice(from, 1));
    this.sorted = undefined;
    this.change(rows);
  }

  tempDeleteMWScripList(index: number): void {
    if (this.canDelete()) this.change(this.rowsWithout(index));
  }

  private change(rows: readonly fn_MWData[]): void {
    this.show(rows);
    this.someChanges = true;
    this.listChanged();
  }

  private restoreRows(): void {
    if (!this.someChanges) return;
    this.show(this.backup);
    this.sorted = this.sortedBefore;
  }

  private rowsWithout(index: number): fn_MWData[] {
    return this.MWScripList.filter((_row, position) => position !== index);
  }

  private canDelete(): boolean {
    if (this.MWScripList.length < 2) alert('Atleast one scrip is required.');
    else if (!this.IsShuffle) alert('Cannot remove scrip from system profile.');
    else return true;
    return false;
  }

  /** Takes one scrip out of the list, on the server or on the device. */
  deleteItem(index: number): void {
    const scrip = this.MWScripList[index]?.ScripDetail.ScripDet;
    if (!scrip || !this.canDelete()) return;
    this.show(this.rowsWithout(index));
    this.listChanged();
    if (this.SelectedProfile) this.DeleteScrip(this.SelectedProfile, scrip);
    else DeviceWatchList.remove(scrip);
  }

  /** A scrip that the server still has comes back on show. */
  private DeleteScrip(profile: ProfileEntry, scrip: ScripId): void {
    const onFailure = () => {
      const text = 'Could not delete marketwatch scrip ';
      logFailure(text, 'fn_DeleteMarketWatchScripCompleted', 'tr_MarketWatch');
      alert('Watchlist not updated successfully.');
      if (this.SelectedProfile?.ProfileId === profile.ProfileId) this.ReloadProfile();
    };
    const onReply = (reply: WebServiceResponse) => {
      if (!isDone(reply)) return onFailure();
      removeFromCachedProfile(profile.ProfileId, scrip);
      // The list may have been shown again before the server had answered.
      const row = this.SelectedProfile?.ProfileId === profile.ProfileId && this.rowOf(scrip);
      if (row) this.show(this.MWScripList.filter((other) => other !== row));
    };
    deleteScripOfProfile(profile, scrip, onReply, onFailure);
  }

  SaveUpdatedprofile(): void {
    const profile = this.SelectedProfile;
    if (!profile) return this.saveOnDevice();
    this.saving = true;
    ViewGlobal.Progress.showLoader();
    const onReply = (reply: WebServiceResponse) => this.saved(profile, isDone(reply));
    const onFailure = () => this.saved(profile, false);
    // What the client may not see at present still belongs to the list.
    saveProfileScrips(profile, [...this.ownKeys, ...this.hidden], onReply, onFailure);
  }

  private saved({ ProfileId }: ProfileEntry, successfully: boolean): void {
    this.saving = false;
    ViewGlobal.Progress.hideLoader();
    // Whether an unanswered save was made is unknown: either way the server has the last word.
    Global.MWScripList.removeItem(ProfileId);
    if (!successfully) this.restoreRows();
    else if (!this.sorted) {
      this.keepOrder();
      setRearranged(true);
    }
    alert(successfully ? 'Watchlist updated successfully.' : 'Watchlist not updated successfully.');
    this.endEditing();
    this.showChosenProfile();
  }

  /** Scrips that were not on show, since the server said nothing about them, stay at the end. */
  private saveOnDevice(): void {
    const shownBefore = new ScripMap<true>();
    for (const row of this.backup) shownBefore.set(row.ScripDetail.ScripDet, true);
    const stored = DeviceWatchList.read();
    const codes = new ScripMap<string | undefined>();
    for (const entry of stored) codes.set(entry, entry.CMOTCode);
    const entries = this.ownKeys.map((key) => {
      const { MktSegId, Token } = key;
      return { MktSegId, Token, CMOTCode: codes.get(key), ScripDet: key };
    });
    DeviceWatchList.write([...entries, ...stored.filter((entry) => !shownBefore.has(entry))]);
    if (!this.sorted) this.keepOrder();
    alert('Device Watchlist updated successfully.', 'Watch List');
    this.endEditing();
    this.showChosenProfile();
  }

  noCallbackSaveChanges(): void {
    this.restoreRows();
    setRearranged(false);
    this.endEditing();
    this.showChosenProfile();
  }

  /** A guest's only list takes up what was added to it in the meantime. */
  private showChosenProfile(): void {
    const profile = this.CurrSelectedProfile;
    this.CurrSelectedProfile = null;
    if (profile) this.LoadProfileScrips(profile);
    else if (!this.SelectedProfile) this.reload();
  }

  protected endEditing(): void {
    this.shouldShowReorder = false;
    this.someChanges = false;
    this.backup = markRaw([]);
  }
}

logFailures(EditedScrips, 'tr_MarketWatch');
