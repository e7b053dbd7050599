import { subscribe } from '@/channel/RequestStore';
import { fn_MultiTouchLineRequest } from '@/channel/records/fn_MultiTouchLineRequest';
import { ScripMap } from '@/channel/ScripMap';
import { configuredMilliseconds } from '@/core/configuredTimes';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_LastVisted } from './fn_LastVisted';
import { fn_MarketWatchModel } from './fn_MarketWatchModel';
import { copyOfKey } from './priceList/PriceSubscription';

export type MarketTab = 'watchlist' | 'favourites' | 'lastVisited';

/** A guest shall not look at rows without prices for a whole period. */
const untilListIsLoaded = 500;

const titles: Record<MarketTab, string> = {
  watchlist: 'Watchlist',
  favourites: 'Favourites',
  lastVisited: 'Last Visited',
};

/** The lists of the home screen, one on show at a time: only it asks for live prices. */
export class fn_MarketMainModel extends ScreenModel {
  MWModel = new fn_MarketWatchModel();
  LVModel = new fn_LastVisted();
  selectedTab: MarketTab;
  private isActive = false;
  private isWatchListLoaded = false;
  private AutoRefreshTime: ReturnType<typeof setInterval> | undefined;
  private firstPoll: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    super();
    this.selectedTab = this.IsMktWatchVisible ? 'watchlist' : 'lastVisited';
  }

  /** A client or a guest has a watch list. */
  get IsMktWatchVisible(): boolean {
    return ViewGlobal.RootScope.IsLoggedIn || ViewGlobal.RootScope.IsGuestLoggedIn;
  }

  /** Only clients can mark favourites. */
  get tabs(): { id: MarketTab; title: string }[] {
    const shown: MarketTab[] = [
      ...(this.IsMktWatchVisible ? (['watchlist'] as const) : []),
      ...(ViewGlobal.RootScope.IsLoggedIn ? (['favourites'] as const) : []),
      'lastVisited',
    ];
    return shown.map((id) => ({ id, title: titles[id] }));
  }

  Activate(): void {
    this.isActive = true;
    this.activateTab();
    this.startPolling();
  }

  Deactivate(): void {
    this.isActive = false;
    this.stopPolling();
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
    this.stopPolling();
    if (Global.User.QCToken || Global.CMOTAllowed === '1') return;
    const period = configuredMilliseconds('AUTOREFRESH_TIMER_VALUE', 0);
    if (period === 0) return;
    this.firstPoll = setTimeout(() => this.AutoRefreshCallbackEvent(), untilListIsLoaded);
    this.AutoRefreshTime = setInterval(() => this.AutoRefreshCallbackEvent(), period);
  }

  private stopPolling(): void {
    clearTimeout(this.firstPoll);
    clearInterval(this.AutoRefreshTime);
  }

  AutoRefreshCallbackEvent(): void {
    const scrips = new ScripMap<fn_ScripKey>();
    for (const list of [this.MWModel, this.LVModel]) {
      if (list.IsActivated) list.ScripKey.forEach((key) => scrips.set(key, copyOfKey(key)));
    }
    const request = new fn_MultiTouchLineRequest();
    request.OperationType = subscribe;
    request.BypassRequestStore = true;
    request.ScripList = scrips.values();
    ViewGlobal.MarketDataService.sendTouchLineRequest(request);
  }
}

logFailures(fn_MarketMainModel, 'tr_MarketMain', {
  AutoRefreshCallbackEvent: { name: 'AutoRefreshCallbackEvent' },
});
