import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { startGuestSession } from '@/core/guestSession';
import { logFailure, logFailures } from '@/core/logFailures';
import { type Field, replaceDelimiters } from '@/core/records';
import { loadEncryption, request, type WebServiceResponse } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { byField, type FieldErrors, withDelimiters } from './formErrors';
import { GuestCodeStep } from './GuestCodeStep';
import { deviceFields, type GuestDetails, guestIdOf } from './guestDetails';
import { lostRequest } from './lostAnswer';

const fileTag = 'tr_GuestLogin';

export const signUp = 0;
export const signIn = 1;
export const createAccount = 2;
type RequestType = typeof signUp | typeof signIn | typeof createAccount;

export interface State {
  StateId: string;
  StateName: string;
  CountryId: string;
}

const india = '1';
const noState: State = { StateId: '0', StateName: 'Select State', CountryId: india };

const tagName = 666;
const tagCountry = 669;
const tagState = 670;
const tagCity = 671;
const tagPinCode = 679;
const tagPushKey = 681;

export type GuestField = keyof GuestDetails | 'selectOtherCountry';

/** Lets people who are no clients sign up, come back, or ask for a trading account. */
export class fn_GuestLogin extends GuestCodeStep {
  flag: RequestType = signUp;
  /** As it stood on the tap, like `UserData`. */
  private residence = { country: 'INDIA', state: '' };
  errors: FieldErrors<GuestField> = {};
  States: State[] = [];
  selectState: State = noState;
  /** "1" India, "0" any other country. */
  DefaultCountrys: '0' | '1' = india;
  selectOtherCountry = '';

  get IsVisible(): boolean {
    return this.DefaultCountrys === india;
  }

  get FilterState(): State[] {
    return this.States.filter((state) => state.CountryId === india);
  }

  /** The states are asked for once a run. */
  async DropDown(): Promise<void> {
    const known = (Global.StateList ?? []) as State[];
    if (known.length > 0) {
      this.States = known;
      this.selectState = noState;
      return;
    }
    const signal = this.questions.newest('states');
    const answer = await request('main', 'CountryStateDropdown', '', { signal });
    if (answer) this.CallBackDropDown(answer.reply ?? {});
  }

  CallBackDropDown(reply: WebServiceResponse): void {
    const rows = reply.ResponseString ? reply.ResponseString.split('$') : [];
    const states = rows.map((row): State => {
      const [StateId = '', StateName = '', CountryId = ''] = row.split('|');
      return { StateId, StateName, CountryId };
    });
    this.States = states.length > 0 ? [...states, noState] : [];
    this.selectState = noState;
    Global.StateList = this.States;
  }

  OnStateChange(state: State): void {
    this.selectState = state;
  }

  async ValidateData(form: GuestDetails, requestType: RequestType): Promise<void> {
    if (!form.email || !form.mobile) {
      return Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Please Enter Valid Details');
    }
    if (requestType === signUp) form.UserId = guestIdOf(form.email);
    const { UserId, name, email, mobile, pin } = form;
    const { selectOtherCountry } = this;
    this.errors = byField<GuestField>(
      withDelimiters({ email, UserId, name, mobile, pin, selectOtherCountry }),
    );
    if (requestType === signUp && form.password !== form.ConfirmPassword) {
      this.errors.ConfirmPassword = 'The two passwords differ.';
    }
    if (Object.keys(this.errors).length > 0) return;
    this.UserData = { ...form };
    this.flag = requestType;
    this.residence = this.chosenResidence;
    await this.sendForm();
  }

  private get chosenResidence() {
    const { IsVisible, selectState, selectOtherCountry } = this;
    return {
      country: IsVisible ? 'INDIA' : selectOtherCountry,
      state: selectState.StateId === noState.StateId ? '' : selectState.StateName,
    };
  }

  async sendForm(): Promise<void> {
    const { UserId, email, mobile } = this.UserData;
    const fields: Field[] = [
      [constants.C_S_GUEST_REQUESTTYPE, this.flag],
      [constants.C_V_TAG_USERID, UserId],
      [constants.C_V_TAG_PWD, ''],
      [constants.C_S_GUEST_EMAIL, email.toLowerCase()],
      [constants.C_S_GUEST_MOBILE, mobile],
      ...deviceFields(),
      [constants.C_S_GUEST_APPVERSIONNO, ViewGlobal.ApplicationVersion],
    ];
    this.showWaiting(true);
    const answer = await request('main', 'GuestValidation', fields, {
      signal: this.questions.newest('form'),
    });
    if (answer) this.CallBackValidateData(answer.reply ?? {});
  }

  CallBackValidateData(reply: WebServiceResponse): void {
    this.showWaiting(false);
    const [status = '', message, asksForCode] = (reply.ResponseString ?? '').split('|');
    if (status === '1' && asksForCode === 'True') this.showPopupOTP();
    else if (status === '2') this.fn_LoadGuestUser({ ResponseString: '0' });
    else if (status === '3') void this.SaveUserData(this.UserData);
    else Global.Popup.showAlert(Global.AppMsgBoxTitle, message || status || Global.dMsgMaster['10001']);
  }

  /** That an account was asked for is told wherever the person is by then. */
  async SaveUserData(form: GuestDetails): Promise<void> {
    this.showWaiting(true);
    const signal = this.questions.newest('form');
    const fields = await this.guestFields(form).catch((error) => logFailure(error, 'SaveUserData', fileTag));
    const onlyReads = this.flag !== createAccount;
    const answer =
      fields &&
      (await request('main', 'GuestLogin', fields, {
        withoutToken: true,
        ...(onlyReads && { signal }),
      }));
    const mayHaveArrived = answer?.failure && answer.failure !== 'not sent';
    if (mayHaveArrived && !onlyReads) {
      this.showWaiting(false);
      Global.Popup.showAlert(Global.AppMsgBoxTitle, lostRequest);
    } else if (answer || !fields) this.fn_LoadGuestUser(answer?.reply ?? {}, signal.aborted);
  }

  private async guestFields(form: GuestDetails): Promise<Field[]> {
    const { flag, residence } = this;
    const { encryptPassword } = await loadEncryption();
    return [
      [constants.C_S_GUEST_REQUESTTYPE, flag],
      [constants.C_V_TAG_USERID, form.UserId],
      [constants.C_V_TAG_PWD, form.password && replaceDelimiters(encryptPassword(form.password))],
      [tagName, form.name],
      [constants.C_S_GUEST_EMAIL, form.email.toLowerCase()],
      [constants.C_S_GUEST_MOBILE, form.mobile],
      [tagCountry, residence.country],
      [tagState, residence.state],
      [tagCity, ''],
      ...deviceFields(),
      [tagPinCode, form.pin],
      [constants.C_S_GUEST_APPVERSIONNO, ViewGlobal.ApplicationVersion],
      [tagPushKey, ViewGlobal.UserPushNotificationRegId],
    ];
  }

  fn_LoadGuestUser(reply: WebServiceResponse, hasLeft = false): void {
    this.showWaiting(false);
    const [status] = (reply.ResponseString ?? '').split('|');
    if (status === '0') {
      this.empty('password', 'ConfirmPassword');
      startGuestSession(this.UserData);
    } else if (status === '2') {
      Global.Popup.showAlert(Global.AppMsgBoxTitle, Global.Constants.C_S_CREATEACC_SUCCESS_MSG);
      if (!hasLeft) ViewGlobal.State.go(constants.C_S_STATE_NAME_MARKET_MAIN);
    } else Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Try again');
  }
}

logFailures(fn_GuestLogin, fileTag);
