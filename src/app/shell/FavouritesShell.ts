import { Global } from '@/core/Global';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { logFailure } from '@/core/logFailures';
import type { OpenPopup } from '@/core/services/dialogs';
import { ViewClosePopupService } from '@/core/services/ViewClosePopupService';
import type { fn_FavListMainModel } from '@/market/favourites/fn_FavListMainModel';
import { SortMenu } from '@/market/SortMenu';
import type { fn_MWData } from '@/market/priceList/fn_MWData';

/** The shell's favourites drawer, the menu of a price row and the order of the favourites. */
export abstract class FavouritesShell extends ScreenModel {
  FavListMain: fn_FavListMainModel | null = null;
  isDrawerOpen = false;

  /** The row that the open row menu is for, and whether it stands in the favourites. */
  item_script: fn_MWData | null = null;
  IsFavList = false;
  /** Takes the row out of its list, where the user may. */
  removeRow: (() => void) | undefined;
  private rowMenu: OpenPopup | undefined;

  private sortMenu = new SortMenu((chosen) => this.FavListMain?.FavListModel.sortBy(chosen));

  private isKnown(): boolean {
    return ViewGlobal.RootScope.IsLoggedIn || ViewGlobal.RootScope.IsGuestLoggedIn;
  }

  /** Favourites are loaded for those who can have some. */
  async setUpFavourites(): Promise<void> {
    if (this.FavListMain || !this.isKnown()) return;
    try {
      const { fn_FavListMainModel } = await import('@/market/favourites/fn_FavListMainModel');
      if (this.isKnown()) this.FavListMain ??= new fn_FavListMainModel();
    } catch (error) {
      logFailure(error, 'setUpFavourites', 'tr_FavouriteList');
    }
  }

  protected dropFavourites(): void {
    this.isDrawerOpen = false;
    this.FavListMain?.DestroyView();
    this.FavListMain = null;
  }

  showHideDrawer(): void {
    if (!this.FavListMain) return;
    this.isDrawerOpen = !this.isDrawerOpen;
    if (this.isDrawerOpen) this.FavListMain.Activate();
    else this.FavListMain.Deactivate();
  }

  hideDrawer(): void {
    if (this.isDrawerOpen && this.isKnown()) this.showHideDrawer();
  }

  openPopoverFav(row: fn_MWData, remove?: () => void): void {
    this.openRowMenu(row, true, remove);
  }

  /** While the market-data vendor gives the prices there is nothing to choose: the quote opens at once. */
  get onlyQuotes(): boolean {
    return !Global.User.QCToken && Global.CMOTAllowed === '1';
  }

  openPopoverScript(row: fn_MWData, remove?: () => void): void {
    if (this.onlyQuotes)
      void import('@/market/rowActions').then((actions) => actions.ProcessQuote(row.ScripDetail, row));
    else this.openRowMenu(row, false, remove);
  }

  private openRowMenu(row: fn_MWData, fromFavourites: boolean, remove?: () => void): void {
    this.closePopover();
    this.item_script = row;
    this.IsFavList = fromFavourites;
    this.removeRow = remove;
    this.rowMenu = ViewGlobal.Popup.show({ template: 'BuySellPopover', scope: this, ofSession: true });
    ViewClosePopupService.register(this.rowMenu);
  }

  closePopover(): void {
    this.rowMenu?.close();
  }

  OpenSort(): void {
    const list = this.FavListMain?.FavListModel;
    if (!list?.shouldShowReorder) this.sortMenu.open(list?.sorted);
  }
}
