import {
  C_S_TAG_EXCHANGEALLOWED,
  C_V_MSGCODES_RENAMEPROFILE,
  C_V_MSGCODES_SCRIPPROFILEUPDATE_REQUEST,
  C_V_TAG_GROUPCODE,
  C_V_TAG_GROUPID,
  C_V_TAG_MANAGERVERSION,
  C_V_TAG_MKTSEGID,
  C_V_TAG_MSGCODE,
  C_V_TAG_NEWPROFILENAME,
  C_V_TAG_PROFILEID,
  C_V_TAG_PROFILENAME,
  C_V_TAG_SCRIPTOKEN,
  C_V_TAG_SI_TEMPLATEID,
  C_V_TAG_USERCODE,
  C_V_TAG_USERID,
  C_V_TEMPLATENAME,
  C_V_TEMPLATESTRING,
} from '@/core/constants';
import type { ScripId } from '@/channel/ScripMap';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { AjaxCall, type OnFailure, type OnReply, type WebServiceResponse } from '@/core/gateway';
import { Global } from '@/core/Global';
import type { ProfileEntry } from '@/core/Profile';
import { type Field, tagValues } from '@/core/records';
import { GetExchangeName } from '@/trading/methods/segments';
import { isSegmentShown } from '../shownSegments';

type Handlers = [onReply: OnReply, onFailure?: OnFailure];

function ask(method: string, text: string, ...handlers: Handlers): void {
  AjaxCall(Global.URL_TRADINGWCF, method, `${text}/${Global.User.QCToken}`, ...handlers);
}

/** Whether the server has made the change that it was asked for. */
export const isDone = ({ ResponseStatus, ResponseString }: WebServiceResponse): boolean =>
  !!ResponseStatus && ResponseString?.trim() === '0';

const userFields = (): [Field, Field, Field] => [
  [C_V_TAG_USERID, Global.User.UserId],
  [C_V_TAG_USERCODE, Global.User.UserCode],
  [C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
];

/** Sends a request about the watch lists of the session user. */
export function askAboutProfiles(method: string, fields: readonly Field[], ...handlers: Handlers): void {
  // A request that names the user only ends with a delimiter.
  const text = tagValues([...userFields(), ...fields]) + (fields.length ? '' : '|');
  ask(method, text, ...handlers);
}

const profileUpdate = ({ ProfileId, ProfileName }: ProfileEntry): Field[] => [
  [C_V_TAG_MSGCODE, C_V_MSGCODES_SCRIPPROFILEUPDATE_REQUEST],
  [C_V_TAG_PROFILEID, ProfileId],
  [C_V_TAG_PROFILENAME, ProfileName.toUpperCase()],
];

const noLayout: Field[] = [
  [C_V_TEMPLATENAME, ''],
  [C_V_TEMPLATESTRING, ''],
];

export function loadProfiles(...handlers: Handlers): void {
  askAboutProfiles('GetProfileList', [], ...handlers);
}

/** `columns` names the set of columns that the list is loaded for. */
export function loadProfileScrips(profile: ProfileEntry, columns: string, ...handlers: Handlers): void {
  const [userId, userCode, template] = userFields();
  const fields: Field[] = [
    userId,
    userCode,
    [C_V_TAG_PROFILEID, profile.ProfileId],
    [C_V_TAG_PROFILENAME, profile.ProfileName],
    template,
    ['ColProfileId', columns],
  ];
  ask('GetProfileScripsForApps', `${tagValues(fields)}|`, ...handlers);
}

/** The client's holdings, in the form of a watch list. */
export function loadHoldings(profile: ProfileEntry, ...handlers: Handlers): void {
  const { GroupId, GroupCode, ManagerVersion, ExchangeAllowedVal } = Global.User;
  const [userId, userCode, template] = userFields();
  const segments = ExchangeAllowedVal.split('$').filter((id) => id !== '' && isSegmentShown(id));
  const exchanges = segments.map((id) => GetExchangeName(Number(id)));
  const fields: Field[] = [
    [C_V_TAG_PROFILEID, profile.ProfileId],
    [C_V_TAG_PROFILENAME, profile.ProfileName],
    ['ColProfileId', 0],
    userId,
    userCode,
    [C_V_TAG_GROUPID, GroupId],
    [C_V_TAG_GROUPCODE, GroupCode],
    [C_V_TAG_MANAGERVERSION, ManagerVersion],
    [C_S_TAG_EXCHANGEALLOWED, ['COMBINED', ...exchanges, ''].join('$')],
    template,
  ];
  ask('GetMyHoldingScriptForApps', tagValues(fields), ...handlers);
}

/** Asks for the prices that scrips had on the previous day. */
export function loadPreviousDay(scrips: readonly fn_ScripKey[], ...handlers: Handlers): void {
  const keys = scrips.map(({ MapMktSegId, Token }) => `${MapMktSegId}=${Token}`).join('$');
  ask('GetPivotPointDataForZentra', `${tagValues(userFields())}|${keys}`, ...handlers);
}

/** Stores a new, empty list. */
export function createProfile(profile: ProfileEntry, ...handlers: Handlers): void {
  saveProfileScrips(profile, [], ...handlers);
}

/** Replaces all that a list holds. */
export function saveProfileScrips(
  profile: ProfileEntry,
  scrips: readonly ScripId[],
  ...handlers: Handlers
): void {
  const records = scrips.map(({ MktSegId, Token }): Field => [
    C_V_TAG_MKTSEGID,
    `${MktSegId}$${C_V_TAG_SCRIPTOKEN}=${Token}`,
  ]);
  askAboutProfiles(
    'SaveMarketWatchProfile',
    [...profileUpdate(profile), ...records, ...noLayout],
    ...handlers,
  );
}

const scripFields = ({ MktSegId, Token }: ScripId): Field[] => [
  [C_V_TAG_MKTSEGID, MktSegId],
  [C_V_TAG_SCRIPTOKEN, Token],
];

export function addScripToProfile(profile: ProfileEntry, scrip: ScripId, ...handlers: Handlers): void {
  const layout: Field[] = [
    [C_V_TEMPLATENAME, 0],
    [C_V_TEMPLATESTRING, 0],
  ];
  const fields = [...profileUpdate(profile), ...scripFields(scrip), ...layout];
  askAboutProfiles('SaveMarketWatchProfileForLookUpApps', fields, ...handlers);
}

export function deleteScripOfProfile(profile: ProfileEntry, scrip: ScripId, ...handlers: Handlers): void {
  const fields = [...profileUpdate(profile), ...scripFields(scrip), ...noLayout];
  askAboutProfiles('DeleteMarketWatchProfileScrip', fields, ...handlers);
}

export function renameProfile(profile: ProfileEntry, name: string, ...handlers: Handlers): void {
  const fields: Field[] = [
    [C_V_TAG_MSGCODE, C_V_MSGCODES_RENAMEPROFILE],
    [C_V_TAG_PROFILENAME, profile.ProfileName.toUpperCase()],
    [C_V_TAG_PROFILEID, profile.ProfileId],
    [C_V_TAG_NEWPROFILENAME, name],
  ];
  askAboutProfiles('RenameMarketWatchProfile', fields, ...handlers);
}

export function removeProfile({ ProfileId, ProfileName }: ProfileEntry, ...handlers: Handlers): void {
  const fields: Field[] = [
    ...userFields(),
    [C_V_TAG_PROFILEID, ProfileId],
    [C_V_TAG_PROFILENAME, ProfileName],
  ];
  ask('RemoveMarketWatchProfile', `${tagValues(fields)}|`, ...handlers);
}
