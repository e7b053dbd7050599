import { ScripMap } from '@/channel/ScripMap';
import { configuredMilliseconds } from '@/core/configuredTimes';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_LastVisted } from './fn_LastVisted';
import { fn_MarketWatchModel } from './fn_MarketWatchModel';
import { askForPricesOnce } from './priceList/PriceSubscription';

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
  private AutoRefreshTime: ReturnType<typeof setInterval> | undefined;

  Activate(): void {
    this.isActive = true;
    this.activateTab();
    this.startPolling();
  }

  Deactivate(): void {
    this.isActive = false;
    clearInterval(this.AutoRefreshTime);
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

  /** Before login nothing is pushed: the prices on show are asked for again and again. */
  private startPolling(): void {
    clearInterval(this.AutoRefreshTime);
    if (Global.User.QCToken || Global.CMOTAllowed === '1') return;
    const period = configuredMilliseconds('AUTOREFRESH_TIMER_VALUE', 0);
    if (period > 0) this.AutoRefreshTime = setInterval(() => this.AutoRefreshCallbackEvent(), period);
  }

  AutoRefreshCallbackEvent(): void {
    const scrips = new ScripMap<fn_ScripKey>();
    for (const list of [this.MWModel, this.LVModel]) {
      if (list.IsActivated) list.ScripKey.forEach((key) => scrips.set(key, key));
    }
    askForPricesOnce(scrips.values());
  }
}

logFailures(fn_MarketMainModel, 'tr_MarketMain', {
  AutoRefreshCallbackEvent: { name: 'AutoRefreshCallbackEvent' },
});
