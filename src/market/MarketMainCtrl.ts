import { menus } from '@/core/services/menuItemService';
import { Global } from '@/core/Global';
import type { ScreenController } from '@/core/ScreenModel';
import { TitledScreen } from '@/core/TitledScreen';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_AddendumNoticeDisplayModel } from '@/login/fn_AddendumNoticeDisplayModel';
import { fn_MarketMainModel } from './fn_MarketMainModel';
import { GlobalNewsIndicator } from './news';
import { SortMenu } from './SortMenu';

const liveNews = '1070';

/** Whoever is using the app: a new session is somebody else. */
const currentUser = () => Global.User.QCToken || ViewGlobal.RootScope.UserId;

/** The first screen: what the broker has to say to a client comes before everything else. */
export class MarketMainCtrl extends TitledScreen implements ScreenController {
  protected readonly menuId = '1200';
  protected readonly ownTitle = 'Market';
  AddendumNotice = new fn_AddendumNoticeDisplayModel();
  MarketModel = new fn_MarketMainModel();
  private madeFor = currentUser();
  private sortMenu = new SortMenu((chosen) => this.MarketModel.MWModel.sortBy(chosen));

  loaded(): void {
    if (Global.User.QCToken && Global.AdvertiseService.ShowAdvertise()) {
      Global.AdvertiseService.displayAdvertise();
    }
  }

  override entering(): void {
    super.entering();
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

  /** Hides the title, which the logo of this app says already. */
  get ShowTitle(): boolean {
    return ViewGlobal.ApplicationName === 'Varnel';
  }

  leaving(): void {
    this.MarketModel.Deactivate();
  }

  destroyed(): void {
    this.MarketModel.DestroyView();
  }

  /** Not while the rows are being put in order by hand. */
  OpenSort(): void {
    const { edit, sorted } = this.MarketModel.MWModel;
    if (!edit) this.sortMenu.open(sorted);
  }

  /** The screen with the news, when the client is given any. */
  get newsScreen(): string | undefined {
    const name = menus.getMenus().find(({ nMenuId }) => nMenuId === liveNews)?.sMenuName;
    return Global.User.NewsCategories && !ViewGlobal.missingScreens.has(name ?? '') ? name : undefined;
  }

  OpenNewsDetail(): void {
    if (!this.newsScreen) return;
    GlobalNewsIndicator();
    ViewGlobal.State.go(this.newsScreen);
  }

  /** Once a login; why one was refused has been told there. */
  private showLoginMessage(): void {
    const { AuthMsg, QCToken } = Global.User;
    if (!AuthMsg || !QCToken || Global.LoginMsgDisplayFlag) return;
    Global.LoginMsgDisplayFlag = true;
    Global.Popup.showAlert(Global.AppMsgBoxTitle, AuthMsg);
  }
}
