import { Global } from '@/core/Global';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { OpenPopup } from '@/core/services/dialogs';
import { ViewClosePopupService } from '@/core/services/ViewClosePopupService';
import { sortList, SortMenu } from '@/market/SortMenu';
import type { fn_MWData } from '@/market/priceList/fn_MWData';

/** The client's favourites, which the shell shows in a drawer over every screen. */
export interface FavouritesContainer {
  /** The list has been set up for the current user. */
  IsMktWatchVisible: boolean;
  FavListModel: {
    shouldShowReorder: boolean;
    SortColumnAsc(property: number): void;
    SortColumnDesc(property: number): void;
    ProcessQuote(scrip: unknown, fromWatchList?: boolean): void;
  };
  Init(): void;
  Activate(): void;
  Deactivate(): void;
}

/** Makes the favourites for the shell; without one there is no drawer. */
const createFavourites: ((shell: FavouritesShell) => FavouritesContainer) | undefined = undefined;

/** The shell's favourites drawer, the menu of a price row and the order of the favourites. */
export abstract class FavouritesShell extends ScreenModel {
  FavListMain: FavouritesContainer | null = null;
  isDrawerOpen = false;

  /** The row that the open row menu is for, and whether it stands in the favourites. */
  item_script: fn_MWData | null = null;
  IsFavList = false;
  /** Takes the row out of its list, where the user may. */
  removeRow: (() => void) | undefined;
  private rowMenu: OpenPopup | undefined;

  private sortMenu = new SortMenu((chosen) => {
    if (this.FavListMain) sortList(this.FavListMain.FavListModel, chosen);
  });

  private isKnown(): boolean {
    return ViewGlobal.RootScope.IsLoggedIn || ViewGlobal.RootScope.IsGuestLoggedIn;
  }

  protected setUpFavourites(): void {
    this.FavListMain ??= createFavourites?.(this) ?? null;
    if (this.isKnown() && this.FavListMain?.IsMktWatchVisible === false) this.FavListMain.Init();
  }

  protected dropFavourites(): void {
    this.isDrawerOpen = false;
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
      void import('@/market/rowActions').then((actions) => actions.ProcessQuote(row.ScripDetail));
    else this.openRowMenu(row, false, remove);
  }

  private openRowMenu(row: fn_MWData, fromFavourites: boolean, remove?: () => void): void {
    this.closePopover();
    this.item_script = row;
    this.IsFavList = fromFavourites;
    this.removeRow = remove;
    this.rowMenu = ViewGlobal.Popup.show({ template: 'BuySellPopover', scope: this });
    ViewClosePopupService.register(this.rowMenu);
  }

  closePopover(): void {
    this.rowMenu?.close();
  }

  OpenSort(): void {
    if (!this.FavListMain?.FavListModel.shouldShowReorder) this.sortMenu.open();
  }
}
