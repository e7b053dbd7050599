import { C_S_STATE_NAME_GL, C_S_STATE_NAME_QT } from '@/core/constants';
import { Global } from '@/core/Global';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import type { ModalDialog } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_ExchangeTimeModel } from '@/trading/fn_ExchangeTimeModel';
import { fn_MembershipDetailsModel } from './fn_MembershipDetailsModel';

/** What the broker shows to anybody: its memberships, the exchanges' hours, and the ways into the app. */
export class InitialCtrl extends ScreenModel implements ScreenController {
  InitialTitle = Global.dConfigMaster.KOVA_INITIAL_PAGE_PRODUCT_NAME ?? '';
  MembershipDetails = new fn_MembershipDetailsModel();
  ExchangeTimeDetails = new fn_ExchangeTimeModel();
  private memberships?: ModalDialog;
  private timings?: ModalDialog;

  loaded(): void {
    const service = ViewGlobal.MarketDataService;
    const { ExchangeTimeDetails } = this;
    this.MembershipDetails.load();
    if (Global.MTimings.length > 0) ExchangeTimeDetails.result = Global.MTimings;
    else service.loadExchangeTimeDetails((reply) => ExchangeTimeDetails._responseTime(reply));
  }

  /** Nothing leads back from here, and every other screen is built anew. */
  entering(): void {
    ViewGlobal.viewHistory.clearHistory();
    ViewGlobal.viewHistory.clearCache();
    ViewGlobal.LastVisitedMenu = [];
    ViewGlobal.LastVisitedMenuData.clear();
    this.memberships = ViewGlobal.ModalDialog.fromTemplateUrl('MembershipDialog', {
      scope: this.MembershipDetails,
    });
    this.timings = ViewGlobal.ModalDialog.fromTemplateUrl('ExchangeTimeDialog', {
      scope: this.ExchangeTimeDetails,
    });
  }

  leaving(): void {
    this.memberships?.remove();
    this.timings?.remove();
  }

  callMD(): void {
    this.memberships?.show();
  }

  callET(): void {
    this.timings?.show();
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
