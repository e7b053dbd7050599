import { Global } from '@/core/Global';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { OpenPopup } from '@/core/services/dialogs';

/** A row of a price list, as far as the shell has to know it. */
interface PriceRow {
  ScripDetail: unknown;
}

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

  /** The row that the open row menu is for, and whether it stands in the drawer. */
  item_script: PriceRow | null = null;
  IsFavList = false;
  private rowMenu: OpenPopup | undefined;

  readonly arrSortList = [
    { property: 1, title: 'Symbol' },
    { property: 2, title: 'LTP' },
    { property: 3, title: 'Change' },
  ];
  SortColumnProperty = 1;
  SortColumnOrder: 'ASC' | 'DESC' = 'ASC';
  private sortMenu: OpenPopup | undefined;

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

  openPopoverFav(row: PriceRow): void {
    this.openRowMenu(row, true);
  }

  /** While the market-data vendor gives the prices there is nothing to choose: the quote opens at once. */
  openPopoverScript(row: PriceRow): void {
    const onlyQuote = !Global.User.QCToken && Global.CMOTAllowed === '1';
    if (onlyQuote) this.FavListMain?.FavListModel.ProcessQuote(row.ScripDetail, false);
    else this.openRowMenu(row, false);
  }

  private openRowMenu(row: PriceRow, fromFavourites: boolean): void {
    this.closePopover();
    this.item_script = row;
    this.IsFavList = fromFavourites;
    this.rowMenu = ViewGlobal.Popup.show({ template: 'BuySellPopover', scope: this });
  }

  closePopover(): void {
    this.rowMenu?.close();
  }

  OpenSort(): void {
    if (this.FavListMain?.FavListModel.shouldShowReorder) return;
    this.sortMenu = ViewGlobal.Popup.show({ title: 'Sort by', template: 'SortBy', scope: this });
  }

  setSortProperty(column?: number, order?: 'ASC' | 'DESC'): void {
    this.SortColumnProperty = column ?? this.SortColumnProperty;
    this.SortColumnOrder = order ?? this.SortColumnOrder;
  }

  SortColumn(): void {
    this.closeModal();
    const list = this.FavListMain?.FavListModel;
    if (this.SortColumnOrder === 'ASC') list?.SortColumnAsc(this.SortColumnProperty);
    else list?.SortColumnDesc(this.SortColumnProperty);
  }

  closeModal(): void {
    this.sortMenu?.close();
  }
}
