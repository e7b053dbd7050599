/*
 * Turns the server's answer to a login into the next step of the attempt. readReply takes over the
 * settings, fills the session user and then goes by the result code: a success starts the session,
 * a login open elsewhere leads to the question whether to force it, and anything else is refused.
 * The steps share Global.User, so they depend on its being filled first. showRefusal is exported,
 * so that refusals from elsewhere can be shown in the same way.
 */
import * as constants from '@/core/constants';
import { type Dictionary, Global } from '@/core/Global';
import type { WebServiceResponse } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_FillUser, readLoginReply } from '../fn_FillUser';
import type { fn_LoginModel } from '../fn_LoginModel';
import { fn_SetGTDConfigDetails, fn_UpdateProductType } from '../productCaptions';
import type { Attempt } from './Attempt';
import type { LoginField } from './checks';
import { isOn } from '../isOn';
import { askServerTime } from './requests';

/**
 * Warnings that something expires in some days count as success too: the client is let in.
 */
const successCodes = [
  constants.C_V_LOGON_SUCCESS,
  constants.C_V_PWD_EXPIRES_IN_DAYS,
  constants.C_V_NEWPASSWORD_CHANGED_SUCCESS,
  constants.C_V_PWD_ACCOUNT_EXPIRES_IN_DAYS,
  constants.C_V_ACCOUNT_EXPIRES_IN_DAYS,
];

/** The field at which the server's answer belongs. */
const fieldOfCode: Dictionary<LoginField> = {
  [constants.C_V_INCORRECT_CLIENTID_PWD]: 'UserPassword',
  [constants.C_V_INVALID_PWD_ACCOUNT_LOCKED]: 'UserPassword',
  [constants.C_V_PASSWORD_EXPIRED]: 'NewPassword',
};

/** Fills the session user from a login's reply, and does what its result code asks for. */
export function readReply(model: fn_LoginModel, attempt: Attempt, reply?: WebServiceResponse): void {
  // Returns before the session user is touched.
  if (!reply?.ResponseStatus) return model.endAttempt('Login Error!', Global.dMsgMaster['10001']);
  const fields = readLoginReply(reply.ResponseString ?? '');
  const gtdSettings = fields[constants.C_V_TAG_GTDCONFIGURATION];
  const gtdSegments = fields[constants.C_V_TAG_GTDALLOWEDEXCHANGES];
  // An empty text from the server also falls back to the general message, which "??" would not do.
  const message = fields[constants.C_V_TAG_ORDERRORSTRING] || (Global.dMsgMaster['10001'] ?? '');
  const user = Global.User;

  if (fields.PRODUCTTYPENEWNAME) fn_UpdateProductType(fields.PRODUCTTYPENEWNAME);
  user.isDPMapped = fields.DP_MAPPED?.toLowerCase() ?? '';
  if (gtdSettings !== undefined && gtdSegments !== undefined) {
    fn_SetGTDConfigDetails(gtdSettings, gtdSegments);
  }
  // Without a result code the user is not filled, though the captions and settings above have been
  // taken over by then.
  if (fields[constants.C_V_TAG_AUTHCODE] === undefined) {
    return model.endAttempt(Global.AppMsgBoxTitle, message);
  }
  // Has to come before the branches below, which go by the user's AuthCode and LoginThruHarn.
  fn_FillUser(fields);
  // A reply that leaves these out keeps the values the user already has.
  user.NewsVendorId = fields[constants.C_S_TAG_NEWS_VENDORCODE] ?? user.NewsVendorId;
  user.NewsCategories = fields[constants.C_S_TAG_NEWS_CATEGORIES] ?? user.NewsCategories;

  if (successCodes.includes(user.AuthCode)) {
    // A success that should open a session but brings no session id is treated as a failed login.
    if (user.LoginThruHarn && !fields[constants.C_V_TAG_SESSIONID]) {
      return model.endAttempt('Login Error!', Global.dMsgMaster['10001']);
    }
    startSession(model, attempt, message);
  } else if (user.AuthCode === constants.C_V_USER_ALREADYLOGGED) model.fn_CheckForceLogin(attempt);
  else refuse(model, attempt, user.AuthCode, message);
}

function startSession(model: fn_LoginModel, attempt: Attempt, message: string): void {
  // Here the attempt ends with a message and no main screen, yet the steps after this block still
  // run.
  if (!Global.User.LoginThruHarn) {
    model.forgetPasswords();
    model.endAttempt(Global.AppMsgBoxTitle, message);
  } else {
    Global.User.LoginMode = constants.C_S_STREAMING_MODE;
    // An attempt that comes back with its factor passed goes straight to the main screen and is
    // not asked again.
    if (isOn('CONST_SECONDLEVEL_AUTH_STATUS') && !attempt.factorPassed) {
      void model.Get2FAAuthenticationStatus(attempt);
      // Runs beside the status request, and neither waits for the other. Both carry the attempt's
      // signal, so aborting it ends them together.
      void askServerTime(attempt.signal).then((time) => model.fn_SetServerTimeDiff(time));
    } else {
      void model.NavigateToMain(attempt);
    }
  }
  if (isOn('ADDENDUM_NOTICE_DISPLAY_FLAG')) Global.AddendumNoticeFlag = true;
  model.MenuItemService?.loadMemberContactDetails();
  const userId = attempt.typedId?.trim();
  // Without a typed id the one remembered from an earlier login stays.
  if (!userId) return;
  Global.LastLoginUserId = userId;
  ViewGlobal.LocalStorage.setObject('LastLoginUserId', userId);
}

function refuse(model: fn_LoginModel, { login }: Attempt, code: string, message: string): void {
  showRefusal(model, code, Global.AppMsgBoxTitle, message);
  // The alert is raised first; an attempt by MPIN then moves on to the login state.
  if (login.byMPIN) ViewGlobal.State.go(constants.C_S_STATE_NAME_LOGIN);
}

/** Tells why the attempt failed, in an alert and at the field that it is about. */
export function showRefusal(model: fn_LoginModel, code: string, title: string, text?: string): void {
  if (code === constants.C_V_PASSWORD_EXPIRED) model.demandNewPassword();
  const field = fieldOfCode[code];
  // A code that belongs to no field clears the earlier errors, and its text appears in the alert
  // alone.
  model.errors = field ? { [field]: text } : {};
  model.endAttempt(title, text);
}
