import { menus } from '@/core/services/menuItemService';
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { showUser } from '@/core/session';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_LoginModel } from './fn_LoginModel';
import { isOn } from './isOn';
import { openAccount } from './openAccount';
import { openWebPage } from './openWebPage';
import { loadWhileTyping } from './tradingStart';

const menuId = '1001';

/** Where a client logs in; nothing typed outlives the visit. */
export class LoginCtrl extends ScreenModel implements ScreenController {
  LoginMenuTitle = '';
  loginData = new fn_LoginModel();

  entering(): void {
    ViewGlobal.viewHistory.clearHistory();
    ViewGlobal.viewHistory.clearCache();
    this.LoginMenuTitle = Global.objMenuDisplayNames[menuId] || 'Login';
    const login = new fn_LoginModel();
    login.MenuItemService = menus;
    void login.GetPTNType();
    const lastUserId = ViewGlobal.LocalStorage.getObject('LastLoginUserId', Global.LastLoginUserId ?? '');
    login.UserId = typeof lastUserId === 'string' ? lastUserId : '';
    if (Global.User.AuthCode === constants.C_V_PASSWORD_EXPIRED) {
      login.demandNewPassword();
      login.UserId = Global.User.UserId;
    }
    this.loginData = login;
  }

  entered(): void {
    document.getElementById(this.loginData.UserId ? 'txtPassword' : 'txtUserIDForFocus')?.focus();
    void loadWhileTyping();
  }

  leaving(): void {
    this.loginData.CloseTPSSOPopup();
    this.loginData = new fn_LoginModel();
  }

  get isBusy(): boolean {
    return this.loginData.isLoginEnabled;
  }

  /** A client who logs in is no guest any more. */
  doLogin(): void {
    if (this.isBusy) return;
    if (ViewGlobal.RootScope.IsGuestLoggedIn) {
      ViewGlobal.GuestUserLoginStatus = false;
      ViewGlobal.GuestUserId = '';
      showUser({ loggedIn: false, guest: false, id: 'Guest' });
    }
    ViewGlobal.Progress.showLoader();
    void this.loginData.Login();
  }

  onToggleChange(choice: 'ForgetPassword' | 'Login' | 'ChangePassword'): void {
    if (choice === 'ForgetPassword') return this.recoverPassword();
    const login = this.loginData;
    login.isNewPasswordVisible = choice === 'ChangePassword';
    login.IsChangePwdMandatory = false;
    login.NewPassword = login.ConfirmPassword = '';
    login.errors = {};
  }

  private recoverPassword(): void {
    if (!isOn('THIRD_PARTY_SSOKEY')) {
      ViewGlobal.State.go(constants.C_S_STATE_NAME_FP);
    } else if (!openWebPage(Global.dConfigMaster.THIRD_PARTY_SSO_FORGOT_PWD_URL ?? '')) {
      Global.Popup.showAlert(Global.AppMsgBoxTitle, 'TPSSO Url is Empty');
    }
  }

  PageNavtoCreateNewAcc(): void {
    openAccount();
  }

  PageNavtoGuestAcc(): void {
    ViewGlobal.State.go(constants.C_S_STATE_NAME_GL);
  }

  OpenPasswordPolicy(): void {
    ViewGlobal.Progress.showLoader();
    ViewGlobal.MarketDataService.loadPasswordPolicyForApps();
  }
}

logFailures(LoginCtrl, 'ctrl_Login');
