import type { ScreenController } from '@/app/controllers';
import { Global } from '@/core/Global';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_AddendumNoticeDisplayModel } from '@/login/fn_AddendumNoticeDisplayModel';
import { fn_MarketMainModel } from './fn_MarketMainModel';
import { readStoredSort, storeSort } from './marketWatch/storedSort';
import { sortList, SortMenu } from './SortMenu';

/** Whoever is using the app: a new session is somebody else. */
const currentUser = () => Global.User.QCToken || ViewGlobal.RootScope.UserId;

/** The first screen: what the broker has to say to a client comes before everything else. */
export class MarketMainCtrl extends ScreenModel implements ScreenController {
  AddendumNotice = new fn_AddendumNoticeDisplayModel();
  MarketModel = new fn_MarketMainModel();
  private madeFor = currentUser();
  private sortMenu = new SortMenu((chosen) => {
    sortList(this.MarketModel.MWModel, chosen);
    storeSort(chosen);
  });

  loaded(): void {
    if (Global.User.QCToken && Global.AdvertiseService.ShowAdvertise()) {
      Global.AdvertiseService.displayAdvertise();
    }
  }

  /** Nothing lies behind this screen: going back from it means leaving the app. */
  entering(): void {
    ViewGlobal.viewHistory.clearHistory();
    ViewGlobal.LastVisitedMenu = [];
    ViewGlobal.LastVisitedMenuData.clear();
    if (this.madeFor !== currentUser()) {
      this.MarketModel.DestroyView();
      this.MarketModel = new fn_MarketMainModel();
      this.madeFor = currentUser();
    }
    this.MarketModel.Activate();
    this.showLoginMessage();
    if (Global.AddendumNoticeFlag && Global.User.QCToken) this.AddendumNotice.GenerateAddendumNotice();
  }

  leaving(): void {
    this.MarketModel.Deactivate();
  }

  destroyed(): void {
    this.MarketModel.DestroyView();
  }

  /** Not while the rows are being put in order by hand. */
  OpenSort(): void {
    if (!this.MarketModel.MWModel.shouldShowReorder) this.sortMenu.open(readStoredSort());
  }

  /** Once a login. */
  private showLoginMessage(): void {
    if (!Global.User.AuthMsg || Global.LoginMsgDisplayFlag) return;
    Global.LoginMsgDisplayFlag = true;
    Global.Popup.showAlert(Global.AppMsgBoxTitle, Global.User.AuthMsg);
  }
}
