import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { resumeGuestSession } from '@/core/guestSession';
import { logFailures } from '@/core/logFailures';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { settings } from '@/core/settings';
import { ViewGlobal } from '@/core/ViewGlobal';
import { loadBrokerText, showBrokerText } from './brokerTexts';
import { createAccount, fn_GuestLogin, type GuestField, signIn, signUp } from './fn_GuestLogin';
import type { FieldErrors } from './formErrors';
import { type GuestDetails, guestIdOf } from './guestDetails';
import { guestFormErrors } from './guestRules';
import { openAccount } from './openAccount';
import { openWebPage } from './openWebPage';

const signUpScreen = 'Main.GuestSignUp';
const forgotPasswordScreen = 'Main.GuestForgotPassword';

const titles: Record<string, { menuId: string; title: string } | undefined> = {
  [constants.C_S_STATE_NAME_GL]: { menuId: '1302', title: 'Guest Login' },
  [signUpScreen]: { menuId: '1509', title: 'Guest Sign-Up' },
  [forgotPasswordScreen]: { menuId: '1510', title: 'Guest Forgot password' },
};

/** The screens of people who are no clients: log in as a guest, sign up, recover, ask for an account. */
export class GuestLoginCtrl extends ScreenModel implements ScreenController {
  readonly screenName = ViewGlobal.State.current.name;
  readonly eKYCAddress = settings().knowYourCustomerAddress;
  GusetMenuTitle = '';
  GuestObj = new fn_GuestLogin();
  /** Fields that the guest has been in: only these show what is wrong with them. */
  visited: Partial<Record<GuestField, boolean>> = {};
  /** On the forgot-password screen: the guest knows neither password nor user id. */
  UserIdIsVisible = false;

  loaded(): void {
    void loadBrokerText('policy');
    void loadBrokerText('terms');
    if (this.screenName !== constants.C_S_STATE_NAME_CA) resumeGuestSession();
  }

  entering(): void {
    const { menuId = '', title = 'Open Trading Account' } = titles[this.screenName] ?? {};
    this.GusetMenuTitle = Global.objMenuDisplayNames[menuId] || title;
    void this.GuestObj.DropDown();
  }

  leaving(): void {
    this.GuestObj.leave();
    if (ViewGlobal.State.current.name !== constants.C_S_STATE_NAME_CA) ViewGlobal.LastVisitedMenu = [];
  }

  get form(): GuestDetails {
    return this.GuestObj.form;
  }

  /** What keeps the form from being sent, and what the last attempt found. */
  get problems(): FieldErrors<GuestField> {
    return guestFormErrors(this.fields, this.form, this.GuestObj.selectOtherCountry);
  }

  get fields(): GuestField[] {
    switch (this.screenName) {
      case signUpScreen:
        return ['name', 'email', 'mobile', 'password', 'ConfirmPassword', 'terms'];
      case constants.C_S_STATE_NAME_CA:
        return ['name', 'email', 'mobile', 'terms', this.GuestObj.IsVisible ? 'pin' : 'selectOtherCountry'];
      case forgotPasswordScreen:
        return this.UserIdIsVisible ? ['email', 'mobile'] : ['UserId', 'email', 'mobile'];
      default:
        return ['email', 'mobile'];
    }
  }

  get canSubmit(): boolean {
    return Object.keys(this.problems).length === 0;
  }

  errorAt(field: GuestField): string | undefined {
    return this.GuestObj.errors[field] ?? (this.visited[field] ? this.problems[field] : undefined);
  }

  /** What is wrong with a field moves the rest of the form down: not before the tap that left it has landed. */
  leaveField(field: GuestField): void {
    ViewGlobal.Timeout(() => (this.visited[field] = true), 300);
  }

  signUp(): void {
    this.submit(signUp);
  }

  signIn(): void {
    if (!this.fields.includes('UserId')) this.form.UserId = guestIdOf(this.form.email);
    this.submit(signIn);
  }

  CreateAccount(): void {
    if (this.form.terms) this.submit(createAccount);
    else Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Kindly Checked Terms & Condition');
  }

  /** A second tap would have a second code sent. */
  private submit(requestType: typeof signUp | typeof signIn | typeof createAccount): void {
    if (this.GuestObj.isWaiting) return;
    void this.GuestObj.ValidateData(this.form, requestType);
  }

  OnForgotPwd(): void {
    this.UserIdIsVisible = false;
    this.form.UserId = '';
  }

  OnForgotUserID(): void {
    this.UserIdIsVisible = true;
    this.form.UserId = '';
  }

  TermsAndCondition(): void {
    void showBrokerText('terms');
  }

  ClientPolicy(): void {
    void showBrokerText('policy');
  }

  PageNavtoSignUp(): void {
    ViewGlobal.State.go(signUpScreen);
  }

  PagNavForgotPassword(): void {
    ViewGlobal.State.go(forgotPasswordScreen);
  }

  PagNavGuestLogin(): void {
    ViewGlobal.State.go(constants.C_S_STATE_NAME_GL);
  }

  PagNavLoginBack(): void {
    ViewGlobal.State.go(constants.C_S_STATE_NAME_LOGIN);
  }

  PageNavtoCreateNewAcc(): void {
    openAccount();
  }

  OpenEKYCSite(): void {
    openWebPage(this.eKYCAddress, 'over the app');
  }
}

logFailures(GuestLoginCtrl, 'tr_GuestLogin');
