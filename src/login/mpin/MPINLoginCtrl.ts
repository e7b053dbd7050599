import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import { request } from '@/core/request';
import { type ScreenController, ScreenModel } from '@/core/ScreenModel';
import { menus } from '@/core/services/menuItemService';
import { settings } from '@/core/settings';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { mpinLoginDetails, mpinRecordOf } from '../fn_FillMPINDetails';
import { fn_LoginModel } from '../fn_LoginModel';
import { loadWhileTyping } from '../tradingStart';
import { MPINCode } from './MPINCode';
import { type MPINState, requestMPIN } from './requests';

const expired = '2';
const accepted = '1';
const lockUser = 11;

/** Logs in again who logged in last on this device, by four digits or a fingerprint. */
export class MPINLoginCtrl extends ScreenModel implements ScreenController {
  title = '';
  /** Whoever logs in on another page of this device meanwhile, this screen is this client's. */
  readonly client = Global.MPINClient ?? mpinLoginDetails();
  /** The digits typed so far. */
  intSetMPIN = '';
  strErrorMsg = '';
  readonly boolIsFingerprint =
    !!Global.IsFingerprintAvalable && mpinRecordOf(this.client)?.ISFINGERPRINT === 'ON';
  readonly objLogin = new fn_LoginModel();
  readonly forgotten = new MPINCode(this.client, 'forgotten MPIN', () => this.ResetMPIN());
  private isChecking = false;
  /** Wrong MPINs as the server counted them last in this visit. */
  private nInvalidCnt = 0;
  private questions = new Questions();
  private visit = new AbortController().signal;

  get isBusy(): boolean {
    return this.isChecking || this.objLogin.isLoginEnabled;
  }

  entering(): void {
    ViewGlobal.viewHistory.clearHistory();
    ViewGlobal.viewHistory.clearCache();
    this.title =
      Global.objMenuDisplayNames[constants.C_S_MPIN_LOGIN] || constants.C_S_MPIN_LOGIN_DISPLAY_NAME;
    this.visit = this.questions.newest('visit');
    this.intSetMPIN = this.strErrorMsg = '';
    this.isChecking = false;
    this.nInvalidCnt = 0;
    this.objLogin.MenuItemService = menus;
  }

  entered(): void {
    void loadWhileTyping();
    if (this.boolIsFingerprint) void this.showAuth();
  }

  leaving(): void {
    this.questions.drop();
    if (this.isChecking) ViewGlobal.Progress.hideLoader();
    this.forgotten.GoBack(0);
    this.objLogin.cancelAttempt();
  }

  /** The prompt of the device. Whoever gives up still has the number pad. */
  async showAuth(): Promise<void> {
    const { visit } = this;
    const isRecognised = await Device.fingerprint.recognise(settings().fingerprintSecret);
    if (isRecognised && !visit.aborted && !this.isBusy) await this.ProcessMPINLoginRequest();
  }

  /** The fourth digit sends the MPIN. */
  async MPINLogin(): Promise<void> {
    if (this.isBusy) return;
    const { visit, intSetMPIN: MPINNew } = this;
    this.strErrorMsg = '';
    this.isChecking = true;
    ViewGlobal.Progress.showLoader();
    const answer = await requestMPIN(this.client, constants.C_S_MPIN_REQ_CHECK_VALIDATE, {
      MPINNew,
      signal: visit,
    });
    const reply = answer?.reply;
    if (reply && !reply.isAccepted) await this.reportInvalidMPIN(MPINNew);
    const valid = reply?.isAccepted && String(reply.state?.Valid);
    const mayLogIn = valid === accepted && (await this.UpdatedInvalidMPINZero());
    if (visit.aborted) return;
    this.isChecking = false;
    ViewGlobal.Progress.hideLoader();
    if (mayLogIn) return this.ProcessMPINLoginRequest();
    this.intSetMPIN = '';
    if (valid === expired) this.ChangeMPIN(reply!.message);
    else if (!reply || reply.isAccepted) this.strErrorMsg = Global.dMsgMaster['10001'] ?? '';
  }

  /** Only the server counts wrong MPINs; it hears of this one also when the client has gone meanwhile. */
  private async reportInvalidMPIN(MPINNew: string): Promise<void> {
    const { visit } = this;
    const answer = await requestMPIN(this.client, constants.C_S_MPIN_REQ_INVALID_ATTEMPTS, { MPINNew });
    const state = answer?.reply?.isAccepted ? answer.reply.state : undefined;
    const [count, most] = [Number(state?.nMPINInvalidAttempt), mostInvalid()];
    this.nInvalidCnt = count || 0;
    if (count >= most) await this.lockUser(visit);
    else if (!visit.aborted) this.strErrorMsg = warning(state, most);
  }

  /** After wrong MPINs the server has to confirm that it counts none any more. */
  private async UpdatedInvalidMPINZero(): Promise<boolean> {
    if (this.nInvalidCnt === 0) return true;
    this.nInvalidCnt = 0;
    const answer = await requestMPIN(this.client, constants.C_S_MPIN_REQ_INVALID_ATTEMPTS_AFTER_LOGIN);
    return !!answer?.reply?.isAccepted;
  }

  /** The account stays locked until the client unlocks it. */
  private async lockUser(visit: AbortSignal): Promise<void> {
    const { USERID = '', GROUPID = '' } = this.client ?? {};
    const fields = [
      [constants.C_V_TAG_USERID, USERID.toUpperCase()],
      [constants.C_V_TAG_GROUPID, GROUPID.toUpperCase()],
      [constants.C_V_TAG_EMAIL, ''],
      [constants.C_V_TAG_MOBILE, ''],
      [constants.C_V_TAG_PAN, ''],
      [constants.C_V_TAG_SECRETQA_FLAG, 0],
      [constants.C_V_TAG_SECRETQUES, 0],
      [constants.C_V_TAG_SECRETANS, 0],
      [constants.C_V_TAG_SENDMODE, lockUser],
    ] as const;
    await request('main', 'LockUserAfterMPINFaliure', fields, { withoutToken: true });
    await requestMPIN(this.client, constants.C_S_MPIN_REQ_INVALID_ATTEMPTS_AFTER_LOGIN);
    Global.ToastMessage.showToastMessage(Global.dMsgMaster['11021'] ?? '');
    if (!visit.aborted) ViewGlobal.State.go(constants.C_S_STATE_NAME_LOGIN);
  }

  async ProcessMPINLoginRequest(): Promise<void> {
    if (!this.client) return this.NotYou();
    await this.objLogin.loginByMPIN(this.client);
    if (!this.objLogin.isLoginEnabled) this.intSetMPIN = '';
  }

  private ChangeMPIN(message: string): void {
    Global.ToastMessage.showToastMessage(message);
    this.openReset(true);
  }

  ForgotMPIN(): void {
    void this.UpdatedInvalidMPINZero();
    this.forgotten.OpenOTPPopup();
  }

  /** Whoever confirmed a one-time password need not know the old MPIN. */
  private ResetMPIN(): void {
    this.openReset(false);
  }

  private openReset(asksOldMPIN: boolean): void {
    Global.boolIsChangeMPIN = asksOldMPIN;
    Global.MPINClient = this.client;
    ViewGlobal.State.go(constants.C_S_STATE_NAME_MPIN_RESET);
  }

  NotYou(): void {
    Global.LastLoginUserId = '';
    ViewGlobal.LocalStorage.setObject('LastLoginUserId', '');
    ViewGlobal.State.go(constants.C_S_STATE_NAME_LOGIN);
  }
}

logFailures(MPINLoginCtrl, 'ctrl_MPINLogin');

const mostInvalid = () =>
  Number.parseInt(Global.dConfigMaster[constants.C_S_APP_MPIN_MAX_INVALID_ATTEMPT] ?? '', 10);

/** What the client reads after a wrong MPIN; the last try has a text of its own. */
function warning(state: MPINState | undefined, most: number): string {
  const count = Number(state?.nMPINInvalidAttempt);
  const { 11011: told, 11012: last } = Global.dMsgMaster;
  if (!state || Number.isNaN(most)) return 'That is not your MPIN.';
  return (count === most - 1 ? last : told?.replace('{0}', String(count)).replace('{1}', String(most))) ?? '';
}
