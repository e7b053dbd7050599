/*
 * Switches the parts of the home screen on and off, so that the ticker, the chosen indices and the
 * selected tab follow the screen's visibility. `listOf` maps a tab to its model; favourites are
 * the exception, as their model belongs to the shell and is told only that the place called 'tab'
 * shows them or no longer does. `isActive` and `selectedTab` together decide what may start, also
 * after a wait.
 */
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_LastVisted } from './fn_LastVisted';
import { fn_MarketWatchModel } from './fn_MarketWatchModel';
import { fn_DefaultIndicesModel } from './indices/fn_DefaultIndicesModel';
import { fn_IndicesModel } from './indices/fn_IndicesModel';
import { fn_MarketTickerModel } from './indices/fn_MarketTickerModel';
import { type MarketTab, marketTabs } from './marketTabs';
import { fn_MASModel } from './movers/fn_MASModel';
import { fn_TGLModel } from './movers/fn_TGLModel';
import { fn_PremiumDiscountModel } from './vendorLists/fn_PremiumDiscountModel';
import { GlobalIndices } from './vendorLists/VendorList';

interface List {
  Activate(): void;
  Deactivate(): void;
  DestroyView(): void;
}

/**
 * The home screen: what runs across its top, the chosen indices, and lists of which one is on show at a time. Only
 * what is on show has live prices. Each user has a new one.
 */
export class fn_MarketMainModel extends ScreenModel {
  MTickerModel = new fn_MarketTickerModel();
  DefIndiceM = new fn_DefaultIndicesModel();
  MWModel = new fn_MarketWatchModel();
  TPGModel = new fn_TGLModel();
  MASVModel = new fn_MASModel();
  IndicesModel = new fn_IndicesModel();
  GlobalIndicesModel = new GlobalIndices();
  PremiumDiscountView = new fn_PremiumDiscountModel();
  LVModel = new fn_LastVisted();
  readonly TickerOn = Global.TickerDisplay;
  readonly tabs = marketTabs();
  /**
   * Needs `marketTabs` to give at least one tab.
   */
  selectedTab = this.tabs[0]!.id;
  private isActive = false;

  private listOf(tab: MarketTab): List | undefined {
    return {
      watchlist: this.MWModel,
      toppers: this.TPGModel,
      mostActive: this.MASVModel,
      indices: this.IndicesModel,
      globalIndices: this.GlobalIndicesModel,
      premiumDiscount: this.PremiumDiscountView,
      lastVisited: this.LVModel,
      favourites: undefined,
    }[tab];
  }

  Activate(): void {
    // Set before the tab is activated, since the favourites check it after their wait.
    this.isActive = true;
    if (this.TickerOn) this.MTickerModel.Activate();
    this.DefIndiceM.Activate();
    this.activateTab();
  }

  Deactivate(): void {
    this.isActive = false;
    this.MTickerModel.Deactivate();
    this.DefIndiceM.Deactivate();
    this.MWModel.closeProfile();
    this.deactivateTab();
  }

  DestroyView(): void {
    // Leaving first gives up the favourites' place in the shell. The loop below skips them,
    // because the drawer may still use that model.
    this.Deactivate();
    this.MTickerModel.DestroyView();
    this.DefIndiceM.DestroyView();
    for (const { id } of this.tabs) this.listOf(id)?.DestroyView();
  }

  onSlideMove(tab: MarketTab): void {
    if (tab === this.selectedTab) return;
    // The old tab must be switched off before `selectedTab` changes, because `deactivateTab` looks
    // it up there. While the screen is hidden, the choice is only remembered and takes effect with
    // the next `Activate`.
    this.deactivateTab();
    this.selectedTab = tab;
    if (this.isActive) this.activateTab();
  }

  private activateTab(): void {
    if (this.selectedTab === 'favourites') void this.activateFavourites();
    else this.listOf(this.selectedTab)?.Activate();
  }

  private deactivateTab(): void {
    if (this.selectedTab === 'favourites') ViewGlobal.Shell?.FavListMain?.Deactivate('tab');
    else this.listOf(this.selectedTab)?.Deactivate();
  }

  /** The shell may still be loading them. */
  private async activateFavourites(): Promise<void> {
    await ViewGlobal.Shell?.setUpFavourites();
    // During the wait the client may have left the screen or changed the tab; without this check,
    // prices would be live for favourites that nobody sees.
    if (this.isActive && this.selectedTab === 'favourites') ViewGlobal.Shell?.FavListMain?.Activate('tab');
  }
}

logFailures(fn_MarketMainModel, 'tr_MarketMain');
