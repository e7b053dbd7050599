import * as constants from '@/core/constants';
import { fn_HashTable } from '@/core/fn_HashTable';
import type { fn_User } from '@/core/fn_User';
import { type Dictionary, dictionary, Global } from '@/core/Global';
import { ungrouped } from '@/core/numbers';
import { GetMappedMarketSegmentId } from '@/trading/methods/segments';
import { isOn } from './isOn';

/** Fields of the session user that take such a value. */
type FieldsFor<Type> = {
  [Name in keyof fn_User]-?: Type extends fn_User[Name] ? Name : never;
}[keyof fn_User];
type Table<Type> = [field: FieldsFor<Type>, tag: number | string][];

/**
 * Reads "tag=value|" fields. What follows the last "|", or a second "=" in a field, is no part of the reply.
 */
export function readLoginReply(text: string): Dictionary {
  const fields = dictionary();
  for (const field of text.trim().split('|').slice(0, -1)) {
    const [tag = '', value = ''] = field.split('=');
    fields[tag] = value;
  }
  return fields;
}

const texts: Table<string> = [
  ['UserName', constants.C_V_TAG_USERNAME],
  ['UserCode', constants.C_V_TAG_USERCODE],
  ['QCToken', constants.C_V_TAG_SESSIONID],
  ['AppSessionId', constants.C_V_TAG_APP_SESSIONID],
  ['AuthCode', constants.C_V_TAG_AUTHCODE],
  ['GroupCode', constants.C_V_TAG_GROUPCODE],
  ['ExchangeAllowedVal', constants.C_S_TAG_EXCHANGEALLOWED],
  ['LoginAllowedVal', constants.C_S_TAG_LOGINALLOWED],
  ['MarginPlusAllowedVal', constants.C_V_TAG_MARGINPLUSALLOWED],
  ['NSEEQParticipantID', constants.C_V_TAG_NSEEQPARTCODE],
  ['NSEDERVParticipantID', constants.C_V_TAG_NSEDERVPARTCODE],
  ['BSEPartType', constants.C_V_TAG_BSEPARTTYPE],
  ['NSXParticipantID', constants.C_V_TAG_NSXPARTCODE],
  ['QC_INTERACTIVE_IP_ADDRESS', constants.C_V_TAG_QCINTERACTIVEIP],
  ['QC_BROADCAST_IP_ADDRESS', constants.C_V_TAG_QCBROADCASTIP],
  ['TPXBINARY_IP_ADDRESS', constants.C_V_TAG_TPXBINARYIP],
  ['MULTIQC', constants.C_V_TAG_MULTIQC],
  ['SITemplateId', constants.C_V_TAG_SI_TEMPLATEID],
  ['ManagerVersion', constants.C_V_TAG_MANAGERVERSION],
  ['LastLoginTime', constants.C_S_TAG_LASTLOGONDATETIME],
  ['LastLoginIP', constants.C_V_TAG_LASTLOGINIPADDR],
  ['LastLoginMAC', constants.C_V_TAG_LASTLOGINMACADDR],
  ['ManagerIP', constants.C_V_TAG_MANAGERIP],
  ['OEProductString', 'OEPRODUCT'],
  ['BannedScriptStatus', 'BANNED_SCRIP_POPUP'],
  ['GSM_GRADE_CATEGORY', 'GSM_GRADE_CATEGORY'],
];

/** An empty value leaves these as they were. */
const filledTexts: Table<string> = [
  ['mobile', 'mobile'],
  ['email', 'email'],
  ['TSLAllowed', 'TSLAllowed'],
  ['MPINEXPIRYDAYS', constants.C_S_USER_MPINEXPIRYDAYS],
  ['MPINSKIPPED', constants.C_S_USER_MPINSKIPPED],
  ['MPININVALIDATTEMPT', constants.C_S_USER_MPININVALIDATTEMPT],
];

const secondFactorTexts: Table<string> = [
  ['AuthVendorId', constants.C_V_TAG_2FA_VENDORID],
  ['PTNType', constants.C_V_TAG_PTN],
];

const flags: Table<boolean> = [
  ['HarnUser', constants.C_V_TAG_HARNUSER],
  ['LoginThruHarn', constants.C_V_TAG_LOGINTHRUHARN],
  ['StreamingAllowed', constants.C_V_TAG_STREAMINGALLOWED],
  ['IsNSEFAOCOLAllowed', constants.C_V_TAG_COL],
  ['IsJumpBothLTPAndTrigPrice', constants.C_V_TAG_JUMPBOTHLTPANDTRIGPRICE],
];

/** Fills the session user from a login reply. A field whose tag is not in the reply keeps its value. */
export function fn_FillUser(reply: Dictionary): void {
  const user = Global.User;
  const configuration = Global.dConfigMaster;
  const has = (tag: number | string) => reply[tag] !== undefined;
  const number = (tag: number | string) => Number.parseInt(reply[tag] ?? '', 10);

  const given = [...texts, ...filledTexts.filter(([, tag]) => reply[tag])];
  if (isOn('CONST_SECONDLEVEL_AUTH_STATUS')) given.push(...secondFactorTexts);
  for (const [field, tag] of given) if (has(tag)) user[field] = reply[tag]!;
  for (const [field, tag] of flags) if (has(tag)) user[field] = reply[tag] === 'True';

  if (has(constants.C_V_TAG_LOGINGROUPID)) user.GroupId = reply[constants.C_V_TAG_LOGINGROUPID]!.trim();
  if (has(constants.C_V_TAG_ORDERRORSTRING))
    user.AuthMsg = loginMessage(reply[constants.C_V_TAG_ORDERRORSTRING]!);
  if (has(constants.C_V_TAG_CLIENTORDERNO)) user.ClientOrderNumber = number(constants.C_V_TAG_CLIENTORDERNO);
  if (has(constants.C_V_TAG_TPXBINARYPORT)) user.TPXBINARY_PORT = number(constants.C_V_TAG_TPXBINARYPORT);
  if (has(constants.C_V_TAG_SSO_ENABLED_FLAG))
    user.SSOEnabled = reply[constants.C_V_TAG_SSO_ENABLED_FLAG] === '1';

  const secure = Global.SecurePort.Protocol === 'wss';
  if (has(constants.C_V_TAG_QCINTERACTIVEPORT)) {
    user.QC_INTERACTIVE_PORT = number(
      secure ? constants.C_V_TAG_QCINTERACTIVEWSSPORT : constants.C_V_TAG_QCINTERACTIVEPORT,
    );
  }
  if (has(constants.C_V_TAG_QCBROADCASTPORT)) {
    user.QC_BROADCAST_PORT = number(
      secure ? constants.C_V_TAG_QCBROADCASTWSSPORT : constants.C_V_TAG_QCBROADCASTPORT,
    );
  }

  if (has(constants.C_S_TAG_EXCHANGEALLOWED)) {
    user.ExchangeAllowedValDict = fn_GetExchangeAllowedCombination(reply[constants.C_S_TAG_EXCHANGEALLOWED]!);
  }
  if (has(constants.C_V_TAG_ALLOWEDPRODUCTSLIST)) {
    user.AllowedProductsList = fn_GetAllowedProductsList(reply[constants.C_V_TAG_ALLOWEDPRODUCTSLIST]!);
  }
  if (has(constants.C_V_TAG_MKT_PROT_PERC)) {
    user.MarketProtPercList = fn_GetMarketProtPercList(reply[constants.C_V_TAG_MKT_PROT_PERC]!);
  }
  if (has(constants.C_V_TAG_MANAGERTIME)) {
    user.HarnMgrDate = serverDate(reply[constants.C_V_TAG_MANAGERTIME]!);
    user.loggedInAt = Date.now();
  }

  user.MCXSXEQDQPerc = has(constants.C_V_TAG_MCXSXDQEQPERC)
    ? number(constants.C_V_TAG_MCXSXDQEQPERC)
    : (configuration.MCXSX_EQ_DQPERC ?? '');
  user.MCXSXFAODQPerc = has(constants.C_V_TAG_MCXSXDQFAOPERC)
    ? number(constants.C_V_TAG_MCXSXDQFAOPERC)
    : (configuration.MCXSX_FAO_DQPERC ?? '');
  user.HarnCategory = has(constants.C_V_TAG_HARNCATEGORY) ? number(constants.C_V_TAG_HARNCATEGORY) : -1;
  user.MYSTOCK_EXISTS = reply.MYSTOCKEXISTS ?? '0';
  if (reply.BANNED_SCRIP_POPUP === constants.C_S_ON) Global.BannedScriptStatusFlag = true;
}

/** Who logs in through the broker's single sign-on hears from it when the password expires. */
function loginMessage(text: string): string {
  const { TPSSOSessionId, TPSSONoOfDaysPwdExp } = Global.TPSSOLogin;
  if (!TPSSOSessionId) return text;
  const days = Number(TPSSONoOfDaysPwdExp);
  return days === -1 ? Global.User.AuthMsg : `${Global.dMsgMaster['10061'] ?? ''} ${days} Day(s)`;
}

/** The server's clock: year, month, day, hour, minute, second. */
function serverDate(text: string): Date {
  const [year = NaN, month = NaN, day, hours, minutes, seconds = NaN] = text.split(',').map(Number);
  return new Date(year, month - 1, day, hours, minutes, seconds);
}

/** "code@detail" joined by "$", by code. */
export function fn_GetAllowedProductsList(text: string): Dictionary {
  const products = dictionary();
  for (const entry of text.split('$')) {
    const [code = '', detail = ''] = entry.split('@');
    products[code] = detail;
  }
  return products;
}

/** "mapped segment:hundredths of a per cent" joined by "$", by segment. */
export function fn_GetMarketProtPercList(text: string): fn_HashTable<string> {
  const highest = new fn_HashTable<string>();
  for (const entry of text.split('$')) {
    const [segment = '', value = ''] = entry.split(':');
    highest.Add(segment, ungrouped(value));
  }
  return highest;
}

/** The mask of a list of segment ids; spot markets without a bit of their own are no part of it. */
export function fn_GetExchangeAllowedCombination(text: string): number {
  const ids = text.split('$').map((id) => Number.parseInt(id, 10));
  return ids.reduce((mask, id) => mask + GetMappedMarketSegmentId(id, true), 0);
}
