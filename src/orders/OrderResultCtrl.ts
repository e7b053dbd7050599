import { C_S_STATE_NAME_MARKET_MAIN, C_S_STATE_NAME_NP, C_S_STATE_NAME_OB } from '@/core/constants';
import { Global } from '@/core/Global';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { lastOrder } from './sentOrder';

const menuId = '1506';
const aboveTheApp = 150;

/** What became of the order that was sent last. The way back leads past its form, which is done with. */
export class OrderResultCtrl extends ScreenModel implements ScreenController {
  ORMenuTitle = '';
  readonly sent = lastOrder;
  private releaseBackKey = () => {};

  entering(): void {
    ViewGlobal.Progress.hideLoader();
    this.sent.isOnShow = true;
    this.ORMenuTitle = Global.objMenuDisplayNames[menuId] || 'Order Result';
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
    ViewGlobal.State.go(C_S_STATE_NAME_OB);
  }

  netPositions(): void {
    ViewGlobal.State.go(C_S_STATE_NAME_NP);
  }
}
