/*
 * Builds the requests that read and change the watch lists of the session user and sends them to
 * the 'trading' service. Changes other than a removal go through askAboutProfiles, which puts the
 * three user fields in front of what its caller adds; requests with another order of fields or
 * another ending are put together on their own. The answer can go to textOf, which gives undefined
 * for a failed reply, or to isDone, which accepts the text 0 alone. Nothing is kept here between
 * calls.
 */
import {
  C_S_INVALIDPROFILEID,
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
import { Global } from '@/core/Global';
import type { ProfileEntry } from '@/core/Profile';
import { type Field, tagValues } from '@/core/records';
import { type Answer, request } from '@/core/request';
import { GetExchangeName } from '@/trading/methods/segments';
import { isSegmentShown } from '../shownSegments';

/** Nothing once the session that asked is over. */
type Answered = Promise<Answer | undefined>;

/** The text of a reply that brings what was asked for. */
export const textOf = (answer: Answer | undefined): string | undefined =>
  answer?.reply?.ResponseStatus ? (answer.reply.ResponseString ?? '') : undefined;

/** Whether the server has made the change that it was asked for. */
export const isDone = (answer: Answer): boolean => textOf(answer)?.trim() === '0';

type NamedList = Pick<ProfileEntry, 'ProfileId' | 'ProfileName'>;

/**
 * A function rather than a constant, so that each request reads Global.User as it is at that
 * moment; values taken when the module loads would outlast a change of user. The fixed length of
 * three lets callers take the fields apart by position.
 */
const userFields = (): [Field, Field, Field] => [
  [C_V_TAG_USERID, Global.User.UserId],
  [C_V_TAG_USERCODE, Global.User.UserCode],
  [C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
];

/** Sends a request about the watch lists of the session user. */
export function askAboutProfiles(method: string, fields: readonly Field[]): Answered {
  // A request that names the user only ends with a delimiter.
  const text = tagValues([...userFields(), ...fields]) + (fields.length ? '' : '|');
  return request('trading', method, text);
}

/**
 * Shared by saving, adding and deleting, so all three send the same message code and the list name
 * in capitals: "Growth" goes out as "GROWTH".
 */
const profileUpdate = ({ ProfileId, ProfileName }: NamedList): Field[] => [
  [C_V_TAG_MSGCODE, C_V_MSGCODES_SCRIPPROFILEUPDATE_REQUEST],
  [C_V_TAG_PROFILEID, ProfileId],
  [C_V_TAG_PROFILENAME, ProfileName.toUpperCase()],
];

/**
 * Spread into each request and never changed, so one array can serve all callers.
 */
const noLayout: Field[] = [
  [C_V_TEMPLATENAME, ''],
  [C_V_TEMPLATESTRING, ''],
];

export const loadProfiles = (): Answered => askAboutProfiles('GetProfileList', []);

/** `columns` names the set of columns that the list is loaded for. */
export function loadProfileScrips(profile: ProfileEntry, columns: string): Answered {
  // The fields are taken apart because the template id goes behind the profile here, an order that
  // askAboutProfiles can't give.
  const [userId, userCode, template] = userFields();
  const fields: Field[] = [
    userId,
    userCode,
    [C_V_TAG_PROFILEID, profile.ProfileId],
    [C_V_TAG_PROFILENAME, profile.ProfileName],
    template,
    ['ColProfileId', columns],
  ];
  return request('trading', 'GetProfileScripsForApps', `${tagValues(fields)}|`);
}

/** The client's holdings, in the form of a watch list. */
export function loadHoldings(profile: ProfileEntry): Answered {
  const { GroupId, GroupCode, ManagerVersion, ExchangeAllowedVal } = Global.User;
  const [userId, userCode, template] = userFields();
  // Splitting on "$" leaves empty parts at a doubled or closing delimiter; they are dropped first,
  // as Number('') would turn them into segment 0. Two segments left, with exchanges A and B,
  // become "COMBINED$A$B$" below: the empty last element gives the closing "$". With none left,
  // "COMBINED$" is sent.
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
  return request('trading', 'GetMyHoldingScriptForApps', fields);
}

/** Asks for the prices that scrips had on the previous day. */
export function loadPreviousDay(scrips: readonly fn_ScripKey[], signal: AbortSignal): Answered {
  // Pairs such as "1=22$1=33", keyed by MapMktSegId and not by the MktSegId that the changes below
  // send. Without scrips, the text ends right after the "|".
  const keys = scrips.map(({ MapMktSegId, Token }) => `${MapMktSegId}=${Token}`).join('$');
  const text = `${tagValues(userFields())}|${keys}`;
  return request('trading', 'GetPivotPointDataForZentra', text, { signal });
}

/** Stores a new, empty list. Only the server knows the id that it gets. */
export const createProfile = (ProfileName: string): Answered =>
  saveProfileScrips({ ProfileId: C_S_INVALIDPROFILEID, ProfileName }, []);

/** Replaces all that a list holds. */
export function saveProfileScrips(profile: NamedList, scrips: readonly ScripId[]): Answered {
  // One field for each scrip: the token, with its own tag, is packed into the value of the segment
  // field, so that the two stay together when many scrips follow one another.
  const records = scrips.map(({ MktSegId, Token }): Field => [
    C_V_TAG_MKTSEGID,
    `${MktSegId}$${C_V_TAG_SCRIPTOKEN}=${Token}`,
  ]);
  // The scrips stand between the profile and the blank layout. An empty array leaves just those
  // two, which is how createProfile stores a list without scrips.
  return askAboutProfiles('SaveMarketWatchProfile', [...profileUpdate(profile), ...records, ...noLayout]);
}

const scripFields = ({ MktSegId, Token }: ScripId): Field[] => [
  [C_V_TAG_MKTSEGID, MktSegId],
  [C_V_TAG_SCRIPTOKEN, Token],
];

export function addScripToProfile(profile: ProfileEntry, scrip: ScripId): Answered {
  // Adding sends 0 for both layout fields, where saving and deleting send them blank through
  // noLayout, so the two are not interchangeable.
  const layout: Field[] = [
    [C_V_TEMPLATENAME, 0],
    [C_V_TEMPLATESTRING, 0],
  ];
  const fields = [...profileUpdate(profile), ...scripFields(scrip), ...layout];
  return askAboutProfiles('SaveMarketWatchProfileForLookUpApps', fields);
}

export function deleteScripOfProfile(profile: ProfileEntry, scrip: ScripId): Answered {
  const fields = [...profileUpdate(profile), ...scripFields(scrip), ...noLayout];
  return askAboutProfiles('DeleteMarketWatchProfileScrip', fields);
}

export function renameProfile(profile: ProfileEntry, name: string): Answered {
  // The current name is put in capitals as in profileUpdate, while the new one goes out just as
  // the caller gives it.
  const fields: Field[] = [
    [C_V_TAG_MSGCODE, C_V_MSGCODES_RENAMEPROFILE],
    [C_V_TAG_PROFILENAME, profile.ProfileName.toUpperCase()],
    [C_V_TAG_PROFILEID, profile.ProfileId],
    [C_V_TAG_NEWPROFILENAME, name],
  ];
  return askAboutProfiles('RenameMarketWatchProfile', fields);
}

/**
 * Ends with "|" although it has fields of its own; askAboutProfiles adds that only when there are
 * none, so the text is built here.
 */
export function removeProfile({ ProfileId, ProfileName }: ProfileEntry): Answered {
  const fields: Field[] = [
    ...userFields(),
    [C_V_TAG_PROFILEID, ProfileId],
    [C_V_TAG_PROFILENAME, ProfileName],
  ];
  return request('trading', 'RemoveMarketWatchProfile', `${tagValues(fields)}|`);
}
