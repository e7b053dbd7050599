/*
 * Runs the preferences screen: it works out which tabs the visitor is offered and gives the
 * sections models of their own. Entering settles on a tab, loads the broker's information and
 * replaces the other models with new ones, so that input from an earlier visit is gone. Leaving
 * has models end what they still have running. Without a login, the information tab is the only
 * one.
 */
import { C_S_STATE_NAME_MARKET_MAIN, C_S_VENDOR_PTN } from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { BrokerInformation } from '../BrokerInformation';
import { fn_ChangePasswordModel } from '../fn_ChangePasswordModel';
import { fn_ChangePTN } from '../fn_ChangePTN';
import { isOn } from '../isOn';
import { fn_MPINModel } from '../mpin/fn_MPINModel';
import { fn_Preferences } from './fn_Preferences';
import { IndexPreferences } from './IndexPreferences';
import { Notifications } from './Notifications';

const menuId = '1300';
const askedForPassword = '1';

const sections = [
  'General',
  'Information',
  'Application',
  'Change Password',
  'Change MPIN',
  'Change 2FA',
  'Index Preference',
] as const;
/**
 * Derived from the list above, so a name added there becomes a valid section without a second
 * edit.
 */
export type Section = (typeof sections)[number];

/** All that a client can set, and what the app tells of itself and its broker. Each visit reads it anew. */
export class PreferencesCtrl extends ScreenModel implements ScreenController {
  PRFMenuTitle = '';
  section: Section = 'General';
  readonly strClientAppName = 'HARN-KOVA';
  readonly ClientAppName = Global.dConfigMaster.KOVA_CLIENT_APPLICATION_NAME ?? '';
  readonly AppVersion = Global.dConfigMaster.KOVA_PREFERENCES_APPLICATION_VERSION ?? '';
  readonly information = new BrokerInformation();
  Preferences = new fn_Preferences();
  notifications = new Notifications();
  indices = new IndexPreferences();
  ChangePwdModel = new fn_ChangePasswordModel();
  ChangePTNModel = new fn_ChangePTN();
  objMPIN = new fn_MPINModel('preferences', true);

  /** The client, or nobody. */
  get UserInfo() {
    return ViewGlobal.RootScope.IsLoggedIn ? Global.User : undefined;
  }

  get tabs(): { id: Section; title: string }[] {
    // A section that isn't named in this map gives undefined and therefore stays on offer; 'Change
    // MPIN', for example, is there for every client who is logged in.
    const hidden: Partial<Record<Section, boolean>> = {
      'Change Password': !Global.User.UserId,
      'Change 2FA': !this.IsChangePTN,
    };
    const offered = this.UserInfo ? sections.filter((name) => !hidden[name]) : (['Information'] as const);
    return offered.map((name) => ({ id: name, title: name }));
  }

  /** The client's second factor is a code of his own. */
  private get IsChangePTN(): boolean {
    const { PTNType, AuthVendorId } = Global.User;
    // String lets 1 and '1' match alike.
    const isOwnCode = String(PTNType) === askedForPassword && String(AuthVendorId) === C_S_VENDOR_PTN;
    return isOn('CONST_SECONDLEVEL_AUTH_STATUS') && isOwnCode;
  }

  entering(): void {
    this.PRFMenuTitle = Global.objMenuDisplayNames[menuId] || 'Preferences';
    // The tab of the last visit is kept if it is still offered. After a logout 'Change MPIN' is
    // not, so the choice falls to 'Information'. The list is never empty, as 'General' or
    // 'Information' is in it in either case, and that is what [0]! relies on.
    this.section = this.tabs.find(({ id }) => id === this.section)?.id ?? this.tabs[0]!.id;
    this.information.load();
    this.Preferences = new fn_Preferences();
    this.Preferences.PopulateProductType();
    this.notifications = new Notifications();
    this.notifications.load();
    this.indices = new IndexPreferences();
    this.indices.fillDefaultIndices();
    this.ChangePwdModel = new fn_ChangePasswordModel();
    this.ChangePTNModel = new fn_ChangePTN();
    // The captcha belongs to the new model, so it has to be fetched after the replacement, and
    // only if the tab can be opened.
    if (this.IsChangePTN) void this.ChangePTNModel.captcha.RefreshCaptcha();
    this.objMPIN = new fn_MPINModel('preferences', true);
    this.objMPIN.GetSetFingerprintFlag();
  }

  /**
   * The next visit overwrites the references to these models, except for the broker's information,
   * so their timers and questions must be ended now.
   */
  leaving(): void {
    this.Preferences.DestroyView();
    this.notifications.leave();
    this.information.leave();
    this.ChangePTNModel.leave();
    this.objMPIN.leave();
  }

  CancelPreferencesDetails(): void {
    ViewGlobal.State.go(C_S_STATE_NAME_MARKET_MAIN);
  }

  OpenPasswordPolicy(): void {
    ViewGlobal.Progress.showLoader();
    ViewGlobal.MarketDataService.loadPasswordPolicyForApps();
  }
}

logFailures(PreferencesCtrl, 'ctrl_Preferences');
