import { readChosenIndices, storeChosenIndices, symbolOf } from '@/core/chosenIndices';
import { Global } from '@/core/Global';
import type { IndexRow } from '@/core/IndexRow';
import { SearchAsTyped } from '@/core/lists/SearchAsTyped';
import { logFailures } from '@/core/logFailures';
import { ScreenModel } from '@/core/ScreenModel';

const title = 'Index Preference';
const usualLimit = 4;

/** The indices that the client wants to see over the lists of the market, in his order. */
export class IndexPreferences extends ScreenModel {
  DisplayIDXScripList: IndexRow[] = [];
  /** Delete mode: each index can be taken out. */
  isDelete = false;
  readonly UserIndexLimit = Number(Global.dConfigMaster.KOVA_USER_INDEX_LIMIT) || usualLimit;
  readonly search = new SearchAsTyped<IndexRow>(async (text) => {
    const wanted = text.trim().toUpperCase();
    return Global.PreferencesAllIndices.filter((row) => symbolOf(row).toUpperCase().startsWith(wanted));
  });

  fillDefaultIndices(): void {
    this.DisplayIDXScripList = [...Global.PreferencesDefaultIndices];
    this.isDelete = false;
    this.search.clear();
  }

  addIndex(): void {
    const { picked } = this.search;
    const list = this.DisplayIDXScripList;
    if (!picked) return Global.Popup.showAlert(title, 'Please select record!');
    this.search.clear();
    if (list.length >= this.UserIndexLimit) {
      return Global.Popup.showAlert(title, `You can add maximum ${this.UserIndexLimit} records!`);
    }
    if (list.some((row) => symbolOf(row) === symbolOf(picked))) {
      return Global.Popup.showAlert(title, 'Record already added!');
    }
    this.keep([...list, picked]);
    Global.Popup.showAlert(title, 'Record added successfully!');
  }

  /** The new order is on show while the client is asked; without a yes the old one comes back. */
  async IndexListReorder(from: number, to: number): Promise<void> {
    const before = this.DisplayIDXScripList;
    const moved = before.toSpliced(from, 1).toSpliced(to, 0, before[from]!);
    this.DisplayIDXScripList = moved;
    const isWanted = await Global.Popup.ask('Confirmation', 'Do you want to save the changes?');
    if (isWanted) this.keep(moved);
    else this.DisplayIDXScripList = before;
  }

  OpenDelete(): void {
    if (this.DisplayIDXScripList.length === 0) Global.Popup.showAlert(title, 'Block view list is empty!');
    else this.isDelete = !this.isDelete;
  }

  async DeleteUserIndex(row: IndexRow): Promise<void> {
    const question = `Do you want to delete ${symbolOf(row)} from list?`;
    const isWanted = await Global.Popup.ask('Confirmation', question);
    if (isWanted) this.keep(this.DisplayIDXScripList.filter((other) => symbolOf(other) !== symbolOf(row)));
    this.isDelete = false;
  }

  /**
   * The market shows the change when it is next opened, and so does each later login on this device. What others have
   * chosen there and this client may not see stays.
   */
  private keep(list: IndexRow[]): void {
    this.DisplayIDXScripList = list;
    Global.PreferencesDefaultIndices = list;
    const seen = new Set(Global.PreferencesAllIndices.map(symbolOf));
    storeChosenIndices([...list, ...readChosenIndices().filter((row) => !seen.has(symbolOf(row)))]);
  }
}

logFailures(IndexPreferences, 'tr_Preferences');
