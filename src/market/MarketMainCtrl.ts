import type { ScreenController } from '@/app/controllers';
import { Global } from '@/core/Global';
import { ScreenModel } from '@/core/ScreenModel';
import { fn_AddendumNoticeDisplayModel } from '@/login/fn_AddendumNoticeDisplayModel';

/** The first screen: what the broker has to say to a client comes before everything else. */
export class MarketMainCtrl extends ScreenModel implements ScreenController {
  AddendumNotice = new fn_AddendumNoticeDisplayModel();

  entering(): void {
    this.showLoginMessage();
    if (Global.AddendumNoticeFlag && Global.User.QCToken) this.AddendumNotice.GenerateAddendumNotice();
  }

  /** Once a login. */
  private showLoginMessage(): void {
    if (!Global.User.AuthMsg || Global.LoginMsgDisplayFlag) return;
    Global.LoginMsgDisplayFlag = true;
    Global.Popup.showAlert(Global.AppMsgBoxTitle, Global.User.AuthMsg);
  }
}
