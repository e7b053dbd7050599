import {
  C_V_MSGCODES_SCRIPPROFILEUPDATE_REQUEST,
  C_V_TAG_MKTSEGID,
  C_V_TAG_MSGCODE,
  C_V_TAG_PROFILEID,
  C_V_TAG_PROFILENAME,
  C_V_TAG_SCRIPTOKEN,
  C_V_TAG_SI_TEMPLATEID,
  C_V_TAG_USERCODE,
  C_V_TAG_USERID,
  C_V_TEMPLATENAME,
  C_V_TEMPLATESTRING,
} from '@/core/constants';
import type { fn_ScripKey } from '@/core/fn_ScripKey';
import { AjaxCall, type OnFailure, type OnReply } from '@/core/gateway';
import { Global } from '@/core/Global';
import type { ProfileEntry } from '@/core/Profile';
import { type Field, tagValues } from '@/core/records';

/** Sends a request about the watch lists of the session user. */
export function askAboutProfiles(
  method: string,
  fields: readonly Field[],
  onReply: OnReply,
  onFailure?: OnFailure,
): void {
  const { UserId, UserCode, SITemplateId, QCToken } = Global.User;
  const user: Field[] = [
    [C_V_TAG_USERID, UserId],
    [C_V_TAG_USERCODE, UserCode],
    [C_V_TAG_SI_TEMPLATEID, SITemplateId],
  ];
  // A request that names the user only ends with a delimiter.
  const text = tagValues([...user, ...fields]) + (fields.length ? '' : '|');
  AjaxCall(Global.URL_TRADINGWCF, method, `${text}/${QCToken}`, onReply, onFailure);
}

const profileUpdate = ({ ProfileId, ProfileName }: ProfileEntry): Field[] => [
  [C_V_TAG_MSGCODE, C_V_MSGCODES_SCRIPPROFILEUPDATE_REQUEST],
  [C_V_TAG_PROFILEID, ProfileId],
  [C_V_TAG_PROFILENAME, ProfileName],
];

export function loadProfiles(onReply: OnReply, onFailure?: OnFailure): void {
  askAboutProfiles('GetProfileList', [], onReply, onFailure);
}

/** Stores a new, empty list. */
export function createProfile(profile: ProfileEntry, onReply: OnReply, onFailure?: OnFailure): void {
  const layout: Field[] = [
    [C_V_TEMPLATENAME, ''],
    [C_V_TEMPLATESTRING, ''],
  ];
  askAboutProfiles('SaveMarketWatchProfile', [...profileUpdate(profile), ...layout], onReply, onFailure);
}

export function addScripToProfile(
  profile: ProfileEntry,
  { MktSegId, Token }: fn_ScripKey,
  onReply: OnReply,
  onFailure?: OnFailure,
): void {
  const scrip: Field[] = [
    [C_V_TAG_MKTSEGID, MktSegId],
    [C_V_TAG_SCRIPTOKEN, Token],
    [C_V_TEMPLATENAME, 0],
    [C_V_TEMPLATESTRING, 0],
  ];
  const fields = [...profileUpdate(profile), ...scrip];
  askAboutProfiles('SaveMarketWatchProfileForLookUpApps', fields, onReply, onFailure);
}
