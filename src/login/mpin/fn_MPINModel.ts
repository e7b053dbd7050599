import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { ScreenModel } from '@/core/ScreenModel';
import { ViewGlobal } from '@/core/ViewGlobal';
import { keepMPINRecord, mpinRecordOf, sessionDetails } from '../fn_FillMPINDetails';
import { lostChange } from '../lostAnswer';
import { MPINCode } from './MPINCode';
import { type MPINState, requestMPIN } from './requests';

const mpinLength = 4;

/** Lets a client choose an MPIN: the first one, a new one, or one in place of a forgotten one. */
export class fn_MPINModel extends ScreenModel {
  intCurrentMPIN = '';
  intSetMPIN = '';
  intConfirmMPIN = '';
  strErrorMsg = '';
  boolIsAgree = false;
  isSending = false;
  private hasLeft = false;
  readonly boolIsFingerprint = !!Global.IsFingerprintAvalable;
  boolIsFingerprintOnOff = false;
  /** Confirms that the client himself wants to log in by fingerprint. */
  readonly fingerprintCode: MPINCode;

  /** `boolIsChangeMPIN`: the MPIN so far is asked for too. Who is logged in has an MPIN of his own to choose. */
  constructor(
    readonly place: 'registration' | 'reset' | 'preferences',
    readonly boolIsChangeMPIN = false,
    private client = sessionDetails(),
  ) {
    super();
    this.fingerprintCode = new MPINCode(
      client,
      'fingerprint',
      () => this.SetFingerprintFlag(),
      () => this.GetSetFingerprintFlag(),
    );
  }

  get UserId(): string {
    return this.client.USERID;
  }

  get strFingerprintText(): string {
    return this.boolIsFingerprintOnOff ? constants.C_S_FINGERPRINT_ON : constants.C_S_FINGERPRINT_OFF;
  }

  /** Every box holds its digit. */
  get isComplete(): boolean {
    const asked = [this.intSetMPIN, this.intConfirmMPIN];
    if (this.boolIsChangeMPIN) asked.push(this.intCurrentMPIN);
    return asked.every((mpin) => mpin.length === mpinLength);
  }

  get boolIsDisable(): boolean {
    return this.isSending || !this.isComplete || (this.place === 'registration' && !this.boolIsAgree);
  }

  /** Runs with each change of a box. Who changes the MPIN accepts the terms anew. */
  Validate(): void {
    this.strErrorMsg = '';
    if (!this.isComplete) this.boolIsAgree = false;
  }

  private MPINValidations(): boolean {
    const { intSetMPIN, intConfirmMPIN, intCurrentMPIN, boolIsChangeMPIN } = this;
    if (intSetMPIN !== intConfirmMPIN) this.refuse(Global.dMsgMaster['11015']);
    else if (boolIsChangeMPIN && intCurrentMPIN === intSetMPIN) this.refuse(Global.dMsgMaster['11016']);
    else return true;
    return false;
  }

  /** The MPIN so far need not be typed again. */
  private refuse(text = ''): void {
    this.ClearRegFields();
    this.strErrorMsg = text;
    if (this.hasLeft) Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
  }

  async MPINRegistration(): Promise<void> {
    if (this.boolIsDisable || !this.MPINValidations()) return;
    this.isSending = true;
    ViewGlobal.Progress.showLoader();
    const MPINOld = this.boolIsChangeMPIN ? this.intCurrentMPIN : '';
    const answer = await requestMPIN(this.client, this.purpose, { MPINNew: this.intConfirmMPIN, MPINOld });
    this.isSending = false;
    ViewGlobal.Progress.hideLoader();
    if (!answer) return;
    if (answer.failure) return this.refuse(lostChange('MPIN', answer.failure));
    const { isAccepted, state, message } = answer.reply;
    if (isAccepted && String(state?.Valid) === '1') {
      Global.ToastMessage.showToastMessage(message || 'Your new MPIN is in force.');
      return this.SetMPINObject(state!);
    }
    const lastCheck = Global.dConfigMaster[constants.C_S_APP_MPIN_LAST_CHECK_COUNT] ?? '';
    this.refuse(message.replace('{0}', lastCheck) || Global.dMsgMaster['10001']);
    if (!isAccepted) this.intCurrentMPIN = '';
  }

  private get purpose() {
    if (this.place === 'registration') return constants.C_S_MPIN_REQ_REGISTRATION;
    if (!this.boolIsChangeMPIN) return constants.C_S_MPIN_REQ_RESET;
    return this.place === 'reset'
      ? constants.C_S_MPIN_REQ_CHANGE_RESET
      : constants.C_S_MPIN_REQ_CHANGE_PREFERENCES;
  }

  /** Keeps what the server told, and goes on; wherever the client is by then, the MPIN is in force. */
  SetMPINObject(state: MPINState): void {
    const { USERID, GROUPID } = this.client;
    const record = mpinRecordOf(this.client) ?? {
      LASTLOGGEDINTIME: new Date(),
      ISFINGERPRINT: this.boolIsFingerprintOnOff ? ('ON' as const) : ('OFF' as const),
      USERID,
      GROUPID,
    };
    keepMPINRecord({
      ...record,
      MPINEXPIRYDAYS: state.ExpiryDaysRem,
      MPINSKIPPED: state.nMPINSkipped,
      MPININVALIDATTEMPT: state.nMPINInvalidAttempt,
    });
    if (this.hasLeft) return;
    this.ClearResetMPINFields();
    if (this.place === 'registration') ViewGlobal.State.go(constants.C_S_STATE_NAME_MARKET_MAIN);
    if (this.place === 'reset') ViewGlobal.State.go(constants.C_S_STATE_NAME_MPIN_LOGIN);
  }

  ClearRegFields(): void {
    this.intSetMPIN = this.intConfirmMPIN = '';
    this.boolIsAgree = false;
  }

  ClearResetMPINFields(): void {
    this.ClearRegFields();
    this.intCurrentMPIN = this.strErrorMsg = '';
    if (this.place === 'registration') this.boolIsFingerprintOnOff = false;
  }

  GetSetFingerprintFlag(): void {
    this.boolIsFingerprintOnOff = mpinRecordOf(this.client)?.ISFINGERPRINT === 'ON';
  }

  SetFingerprintFlag(): void {
    const record = mpinRecordOf(this.client);
    if (record) keepMPINRecord({ ...record, ISFINGERPRINT: this.boolIsFingerprintOnOff ? 'ON' : 'OFF' });
  }

  /** With the first MPIN the choice is kept once that is registered; later, switching on takes a one-time password. */
  FingerprintToggleChange(isOn: boolean): void {
    this.boolIsFingerprintOnOff = isOn;
    if (this.place !== 'preferences') return;
    if (isOn) this.fingerprintCode.OpenOTPPopup();
    else this.SetFingerprintFlag();
  }

  leave(): void {
    this.hasLeft = true;
    this.fingerprintCode.GoBack(0);
  }
}

logFailures(fn_MPINModel, 'com_MPIN');
