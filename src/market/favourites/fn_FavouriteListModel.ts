/*
 * Shows the favourites stored on this device as a price list and lets the client change them. An
 * added scrip is stored first and the list is then loaded again, while a removal or a move changes
 * both storage and the rows at once, without a load.
 */
import { isSameScrip } from '@/channel/ScripMap';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { DeviceFavScripList, entryFor } from '../deviceLists/DeviceList';
import { PriceList } from '../priceList/PriceList';

export const mostFavourites = 20;

/** A short list of scrips that a client marks, kept on the device. */
export class fn_FavouriteListModel extends PriceList {
  /** The rows can be moved and taken out. */
  shouldShowReorder = false;

  constructor() {
    super('MTLREQ');
  }

  /** The quote screen changes the stored list too. */
  Activate(): void {
    this.Subscribe();
    this.LoadDeviceList();
  }

  override Deactivate(): void {
    super.Deactivate();
    this.shouldShowReorder = false;
  }

  reload(): void {
    this.LoadDeviceList();
  }

  LoadDeviceList(): void {
    void this.showDeviceList(DeviceFavScripList);
  }

  AddToFavScripList(scrip: fn_Scrip): void {
    const say = (text: string) => Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
    // Checked before the limit, so a scrip that is already in a full list is reported as present.
    // The limit counts stored entries, also those not on show.
    if (DeviceFavScripList.has(scrip.ScripDet)) return say('Scrip already exist in Favourite');
    if (DeviceFavScripList.read().length >= mostFavourites) {
      return say(`Max. no of scrips in Favourite list reached : ${mostFavourites}`);
    }
    DeviceFavScripList.add(entryFor(scrip));
    this.LoadDeviceList();
    say('Scrip added in Favourite successfully');
  }

  deleteItem(index: number): void {
    // The index belongs to the rows as they are sorted now, not to the stored order, so the scrip
    // is looked up through its row.
    const scrip = this.MWScripList[index]?.ScripDetail.ScripDet;
    if (!scrip) return;
    DeviceFavScripList.remove(scrip);
    this.show(this.MWScripList.filter((_row, position) => position !== index));
    if (this.MWScripList.length === 0) this.shouldShowReorder = false;
  }

  showReorder(): void {
    this.shouldShowReorder = !this.shouldShowReorder && this.MWScripList.length > 0;
    this.hideShowButton();
  }

  /** The new order is kept; scrips that are not on show stay behind the others. */
  ReorderItem(from: number, to: number): void {
    const rows = [...this.MWScripList];
    // The inner splice runs first, so `to` counts without the moved row: moving 0 to 2 in A, B, C
    // gives B, C, A.
    rows.splice(to, 0, ...rows.splice(from, 1));
    this.show(rows);
    this.keepOrder();
    const entries = DeviceFavScripList.read();
    const shown = this.ScripKey.map(({ MktSegId, Token }) => {
      // The known entry is spread in to keep its vendor code and expiry, which a row's key alone
      // would lose.
      const known = entries.find((entry) => isSameScrip(entry, { MktSegId, Token }));
      return { ...known, MktSegId, Token };
    });
    DeviceFavScripList.write([...shown, ...entries.filter((scrip) => !this.rowOf(scrip))]);
  }
}

logFailures(fn_FavouriteListModel, 'tr_FavouriteList');
