import { markRaw } from 'vue';
import { type ScripId, ScripMap } from '@/channel/ScripMap';
import { ascending } from '@/core/lists/sortedBy';
import { Global } from '@/core/Global';
import type { ProfileEntry } from '@/core/Profile';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { DeviceWatchList } from '../deviceLists/DeviceList';
import type { fn_MWData } from '../priceList/fn_MWData';
import { listOrder, sortRows, type SortOrder } from '../priceList/sorting';
import { forgetContent } from '../watchLists/contents';
import { isFixedProfile } from '../watchLists/profiles';
import { isDone, saveProfileScrips } from '../watchLists/requests';
import { setRearranged } from './rearranged';

const saveQuestion = 'Some changes are made in scrip order. Do you want to save the changes?';

const alert = (text: string, title = Global.AppMsgBoxTitle) => Global.Popup.showAlert(title, text);

/** The list that is edited, as it is at the time: it may be loaded again, or get scrips, meanwhile. */
interface EditedList {
  /** Nothing stands for the list that a guest keeps on the device. */
  readonly SelectedProfile: ProfileEntry | null;
  readonly MWScripList: readonly fn_MWData[];
  readonly sorted: SortOrder | undefined;
  /** All that the list holds, also what the client may not see at present. */
  readonly scrips: readonly ScripId[];
}

/**
 * A watch list while its rows are moved and taken out. It works on rows of its own, so nothing that happens to the
 * list meanwhile touches the client's changes, and only it saves them.
 */
export class EditSession extends ScreenModel {
  rows: readonly fn_MWData[];
  someChanges = false;
  /** The client has been asked about the changes: no more can be made. */
  isClosing = false;
  /** The rows were moved, so their order is the list's from now on. */
  private isMoved = false;
  private scripsBefore = markRaw(new ScripMap<true>());

  constructor(private list: EditedList) {
    super();
    this.rows = list.MWScripList;
    for (const row of list.MWScripList) this.scripsBefore.set(row.ScripDetail.ScripDet, true);
  }

  ReorderItemTempMWScripList(from: number, to: number): void {
    if (from === to || this.isClosing) return;
    if (!canChange(this.list.SelectedProfile)) return alert('Cannot rearrange default profile');
    if (this.rows.length < 2) return alert('More then one scrips are required for rearrange.');
    const rows = [...this.rows];
    rows.splice(to, 0, ...rows.splice(from, 1));
    this.isMoved = true;
    this.change(rows);
  }

  tempDeleteMWScripList(index: number): void {
    if (this.isClosing || !canDelete(this.rows, this.list.SelectedProfile)) return;
    this.change(this.rows.filter((_row, position) => position !== index));
  }

  private change(rows: readonly fn_MWData[]): void {
    this.rows = markRaw(rows);
    this.someChanges = true;
  }

  /** A sort is only another way to look at a list, unless the client has moved rows in it. */
  get keepsSort(): boolean {
    return this.list.sorted !== undefined && !this.isMoved;
  }

  /**
   * What the list holds now, with the changes made to it. Scrips that it got meanwhile, and those that were not on
   * show, stay at its end.
   */
  applyTo<Entry>(entries: readonly Entry[], idOf: (entry: Entry) => ScripId): Entry[] {
    const byScrip = new ScripMap<Entry>();
    for (const entry of entries) byScrip.set(idOf(entry), entry);
    const rows = this.keepsSort ? sortRows(this.rows, listOrder.column, ascending) : this.rows;
    const edited = rows.flatMap((row) => byScrip.get(row.ScripDetail.ScripDet) ?? []);
    return [...edited, ...entries.filter((entry) => !this.scripsBefore.has(idOf(entry)))];
  }

  /**
   * Saves or drops the changes, as the client answers, and says what has become of them; nothing when the session
   * ends meanwhile.
   */
  async finish(): Promise<'dropped' | 'saved' | 'failed' | undefined> {
    const { SelectedProfile } = this.list;
    this.isClosing = true;
    if (!this.someChanges) return 'dropped';
    if (await Global.Popup.ask('Confirmation', saveQuestion)) {
      return SelectedProfile ? this.saveOnServer(SelectedProfile) : this.saveOnDevice();
    }
    setRearranged(false);
    return 'dropped';
  }

  private saveOnDevice(): 'saved' {
    DeviceWatchList.write(this.applyTo(DeviceWatchList.read(), (entry) => entry));
    alert('Device Watchlist updated successfully.', 'Watch List');
    return 'saved';
  }

  private async saveOnServer(profile: ProfileEntry): Promise<'saved' | 'failed' | undefined> {
    ViewGlobal.Progress.showLoader();
    const answer = await saveProfileScrips(
      profile,
      this.applyTo(this.list.scrips, (scrip) => scrip),
    );
    if (!answer) return undefined;
    ViewGlobal.Progress.hideLoader();
    // Whether an unanswered save was made is unknown: either way the server has the last word.
    forgetContent(profile.ProfileId);
    const isSaved = isDone(answer);
    alert(isSaved ? 'Watchlist updated successfully.' : 'Watchlist not updated successfully.');
    if (isSaved && !this.keepsSort) setRearranged(true);
    return isSaved ? 'saved' : 'failed';
  }
}

/** The broker's default list and the holdings are not the client's to change. A guest's own list has no profile. */
export const canChange = (profile: ProfileEntry | null): boolean => !profile || !isFixedProfile(profile);

/** Whether a scrip can be taken out of a list; says so when not. */
export function canDelete(rows: readonly fn_MWData[], profile: ProfileEntry | null): boolean {
  if (rows.length < 2) alert('Atleast one scrip is required.');
  else if (!canChange(profile)) alert('Cannot remove scrip from system profile.');
  else return true;
  return false;
}
