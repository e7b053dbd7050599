import { C_S_STATE_NAME_GL, C_S_STATE_NAME_QT } from '@/core/constants';
import { Global } from '@/core/Global';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { BrokerInformation } from './BrokerInformation';

/** What the broker shows to anybody: its memberships, the exchanges' hours, and the ways into the app. */
export class InitialCtrl extends ScreenModel implements ScreenController {
  InitialTitle = Global.dConfigMaster.KOVA_INITIAL_PAGE_PRODUCT_NAME ?? '';
  readonly information = new BrokerInformation();

  loaded(): void {
    this.information.load();
  }

  /** Nothing leads back from here, and every other screen is built anew. */
  entering(): void {
    ViewGlobal.viewHistory.clearHistory();
    ViewGlobal.viewHistory.clearCache();
    ViewGlobal.LastVisitedMenu = [];
    ViewGlobal.LastVisitedMenuData.clear();
  }

  leaving(): void {
    this.information.leave();
  }

  PageNavtoGuestAcc(): void {
    ViewGlobal.State.go(C_S_STATE_NAME_GL);
  }

  QuickTour(): void {
    ViewGlobal.State.go(C_S_STATE_NAME_QT);
  }

  AboutUs(): void {
    ViewGlobal.State.go('Main.AboutUs');
  }
}
