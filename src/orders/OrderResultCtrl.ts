import { C_S_STATE_NAME_MARKET_MAIN, C_S_STATE_NAME_NP, C_S_STATE_NAME_OB } from '@/core/constants';
import { Global } from '@/core/Global';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { lastOrder } from './sentOrder';

const aboveTheApp = 150;

/** What became of the order that was sent last. The way back leads past its form, which is done with. */
export class OrderResultCtrl extends ScreenModel implements ScreenController {
  ORMenuTitle = '';
  readonly sent = lastOrder;
  /** Where such an order stands from now on. */
  protected readonly book: string = C_S_STATE_NAME_OB;
  private releaseBackKey = () => {};

  protected get title(): string {
    return Global.objMenuDisplayNames['1506'] || 'Order Result';
  }

  entering(): void {
    ViewGlobal.Progress.hideLoader();
    this.sent.isOnShow = true;
    this.ORMenuTitle = this.title;
    this.releaseBackKey = Device.backKey.register(() => this.goBack(), aboveTheApp);
  }

  leaving(): void {
    this.sent.isOnShow = false;
    this.releaseBackKey();
  }

  goBack(): void {
    const screen = ViewGlobal.LastVisitedMenu.pop();
    if (screen === undefined) return ViewGlobal.State.go(C_S_STATE_NAME_MARKET_MAIN);
    ViewGlobal.SharedObject = ViewGlobal.LastVisitedMenuData.removeItem(screen) ?? null;
    ViewGlobal.viewHistory.back(2);
  }

  ordStatus(): void {
    ViewGlobal.State.go(this.book);
  }

  netPositions(): void {
    ViewGlobal.State.go(C_S_STATE_NAME_NP);
  }
}
