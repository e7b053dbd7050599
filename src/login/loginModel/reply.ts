import * as tags from '@/core/constants';
import type { WebServiceResponse } from '@/core/gateway';
import { type Dictionary, Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_FillUser, readLoginReply } from '../fn_FillUser';
import type { fn_LoginModel } from '../fn_LoginModel';
import { fn_SetGTDConfigDetails, fn_UpdateProductType } from '../productCaptions';
import type { LoginField } from './checks';
import { isOn } from '../isOn';
import { askServerTime } from './requests';

const successCodes = [
  tags.C_V_LOGON_SUCCESS,
  tags.C_V_PWD_EXPIRES_IN_DAYS,
  tags.C_V_NEWPASSWORD_CHANGED_SUCCESS,
  tags.C_V_PWD_ACCOUNT_EXPIRES_IN_DAYS,
  tags.C_V_ACCOUNT_EXPIRES_IN_DAYS,
];

/** The field at which the server's answer belongs. */
const fieldOfCode: Dictionary<LoginField> = {
  [tags.C_V_INCORRECT_CLIENTID_PWD]: 'UserPassword',
  [tags.C_V_INVALID_PWD_ACCOUNT_LOCKED]: 'UserPassword',
  [tags.C_V_PASSWORD_EXPIRED]: 'NewPassword',
};

/** Fills the session user from a login's reply, and does what its result code asks for. */
export function readReply(model: fn_LoginModel, reply: WebServiceResponse): void {
  if (!reply.ResponseStatus) return model.endAttempt('Login Error!', Global.dMsgMaster['10001']);
  const fields = readLoginReply(reply.ResponseString ?? '');
  const gtdSettings = fields[tags.C_V_TAG_GTDCONFIGURATION];
  const gtdSegments = fields[tags.C_V_TAG_GTDALLOWEDEXCHANGES];
  const message = fields[tags.C_V_TAG_ORDERRORSTRING] || (Global.dMsgMaster['10001'] ?? '');
  const user = Global.User;

  if (fields.PRODUCTTYPENEWNAME) fn_UpdateProductType(fields.PRODUCTTYPENEWNAME);
  user.isDPMapped = fields.DP_MAPPED?.toLowerCase() ?? '';
  if (gtdSettings !== undefined && gtdSegments !== undefined) {
    fn_SetGTDConfigDetails(gtdSettings, gtdSegments);
  }
  if (fields[tags.C_V_TAG_AUTHCODE] === undefined) {
    return model.endAttempt(Global.AppMsgBoxTitle, message);
  }
  fn_FillUser(fields);
  user.NewsVendorId = fields[tags.C_S_TAG_NEWS_VENDORCODE] ?? user.NewsVendorId;
  user.NewsCategories = fields[tags.C_S_TAG_NEWS_CATEGORIES] ?? user.NewsCategories;

  if (successCodes.includes(user.AuthCode)) startSession(model, message);
  else if (user.AuthCode === tags.C_V_USER_ALREADYLOGGED) model.fn_CheckForceLogin();
  else refuse(model, user.AuthCode, message);
}

function startSession(model: fn_LoginModel, message: string): void {
  // A login by MPIN has a factor of its own; before a change of password the second one has been passed.
  const factorPassed = !!model.NewPassword || !!model.asked?.byMPIN;
  model.asked = undefined;
  if (!Global.User.LoginThruHarn) {
    model.forgetPasswords();
    model.endAttempt(Global.AppMsgBoxTitle, message);
  } else {
    Global.User.LoginMode = tags.C_S_STREAMING_MODE;
    if (isOn('CONST_SECONDLEVEL_AUTH_STATUS') && !factorPassed) {
      model.Get2FAAuthenticationStatus();
      askServerTime((reply) => model.fn_SetServerTimeDiff(reply));
    } else {
      model.NavigateToMain();
    }
  }
  if (isOn('ADDENDUM_NOTICE_DISPLAY_FLAG')) Global.AddendumNoticeFlag = true;
  model.MenuItemService?.loadMemberContactDetails();
  const userId = model.UserId.trim();
  if (!userId) return;
  Global.LastLoginUserId = userId;
  ViewGlobal.LocalStorage.setObject('LastLoginUserId', userId);
}

function refuse(model: fn_LoginModel, code: string, message: string): void {
  showRefusal(model, code, Global.AppMsgBoxTitle, message);
  if (model.asked?.byMPIN) ViewGlobal.State.go(tags.C_S_STATE_NAME_LOGIN);
}

/** Tells why the attempt failed, in an alert and at the field that it is about. */
export function showRefusal(model: fn_LoginModel, code: string, title: string, text?: string): void {
  if (code === tags.C_V_PASSWORD_EXPIRED) model.demandNewPassword();
  const field = fieldOfCode[code];
  model.errors = field ? { [field]: text } : {};
  model.endAttempt(title, text);
}
