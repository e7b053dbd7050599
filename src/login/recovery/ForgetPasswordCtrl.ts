/*
 * Gives the recovery screen its model: entering clears the view history and loads a new
 * fn_UserSettings, and leaving lets that same model drop its requests and its dialog.
 */
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_UserSettings } from './fn_UserSettings';

const menuId = '1512';

/** For clients who can't log in. Each visit begins with an empty form. */
export class ForgetPasswordCtrl extends ScreenModel implements ScreenController {
  /**
   * An empty menu name falls back to the fixed title as well.
   */
  readonly title = Global.objMenuDisplayNames[menuId] || 'Forgot password';
  model = new fn_UserSettings(this.title);

  entering(): void {
    ViewGlobal.viewHistory.clearHistory();
    this.model = new fn_UserSettings(this.title);
    this.model.load();
  }

  leaving(): void {
    this.model.leave();
  }
}

logFailures(ForgetPasswordCtrl, 'ctrl_ForgetPassword');
