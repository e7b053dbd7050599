import { logFailures } from '@/core/logFailures';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_LastVisted } from './fn_LastVisted';
import { fn_MarketWatchModel } from './fn_MarketWatchModel';

type MarketTab = 'watchlist' | 'favourites' | 'lastVisited';

interface Tab {
  id: MarketTab;
  title: string;
}

/** A client or a guest has a watch list; only clients can mark favourites. */
function tabsOfUser(): [Tab, ...Tab[]] {
  const { IsLoggedIn, IsGuestLoggedIn } = ViewGlobal.RootScope;
  const watchlist: Tab = { id: 'watchlist', title: 'Watchlist' };
  const lastVisited: Tab = { id: 'lastVisited', title: 'Last Visited' };
  if (IsLoggedIn) return [watchlist, { id: 'favourites', title: 'Favourites' }, lastVisited];
  return IsGuestLoggedIn ? [watchlist, lastVisited] : [lastVisited];
}

/** The lists of the home screen, one on show at a time: only it asks for live prices. Each user has a new one. */
export class fn_MarketMainModel extends ScreenModel {
  MWModel = new fn_MarketWatchModel();
  LVModel = new fn_LastVisted();
  readonly tabs = tabsOfUser();
  selectedTab = this.tabs[0].id;
  private isActive = false;
  private isWatchListLoaded = false;

  Activate(): void {
    this.isActive = true;
    this.activateTab();
  }

  Deactivate(): void {
    this.isActive = false;
    this.MWModel.Deactivate(true);
    this.deactivateOthers();
  }

  DestroyView(): void {
    this.Deactivate();
    this.MWModel.DestroyView();
    this.LVModel.DestroyView();
  }

  onSlideMove(tab: MarketTab): void {
    if (tab === this.selectedTab) return;
    this.selectedTab = tab;
    if (this.isActive) this.activateTab();
  }

  private activateTab(): void {
    this.deactivateOthers(this.selectedTab);
    if (this.selectedTab === 'lastVisited') this.LVModel.Activate();
    else if (this.selectedTab === 'favourites') void this.activateFavourites();
    else if (this.isWatchListLoaded) this.MWModel.Activate();
    else this.MWModel.Init();
    this.isWatchListLoaded ||= this.selectedTab === 'watchlist';
  }

  private deactivateOthers(tab?: MarketTab): void {
    if (tab !== 'watchlist') this.MWModel.Deactivate();
    if (tab !== 'favourites') ViewGlobal.Shell?.FavListMain?.Deactivate('tab');
    if (tab !== 'lastVisited') this.LVModel.Deactivate();
  }

  /** The shell may still be loading them. */
  private async activateFavourites(): Promise<void> {
    await ViewGlobal.Shell?.setUpFavourites();
    if (this.isActive && this.selectedTab === 'favourites') ViewGlobal.Shell?.FavListMain?.Activate('tab');
  }
}

logFailures(fn_MarketMainModel, 'tr_MarketMain');
