import type { ScripId } from '@/channel/ScripMap';
import * as tags from '@/core/constants';
import { Global } from '@/core/Global';
import { type Field, tagValues } from '@/core/records';
import { request, type WebServiceResponse } from '@/core/request';
import { mappedSegmentIdOnWire } from '@/trading/methods/segments';
import type { PreviousDay } from './alertChecks';
import type { AlertTerms, PriceAlert } from './PriceAlert';

/** A remark may hold a "/": only what ends a field is taken out. */
const written = (fields: readonly Field[]): string => tagValues(fields, /\|/g);

const scripFields = ({ MktSegId, Token }: ScripId): Field[] => [
  [tags.C_V_TAG_MKTSEGID, mappedSegmentIdOnWire(MktSegId)],
  [tags.C_V_TAG_SCRIPTOKEN, Token],
];

const conditionFields = ({ UseValue, Param1, Param2, Operator, MsgMode, GTC }: AlertTerms): Field[] => [
  [tags.C_S_SETALERTS_USEVALUE, UseValue],
  [tags.C_S_SETALERTS_PARAM1, Param1],
  [tags.C_S_SETALERTS_PARAM2, Param2],
  [tags.C_S_SETALERTS_OPERATOR, Operator],
  [tags.C_S_SETALERTS_MODESALLOWED, MsgMode],
  [tags.C_S_VALUE_GTC, GTC ? 1 : 0],
];

function definition({ ScripData, Decimals, Symbol, ...terms }: PriceAlert): Field[] {
  const { UserCode, UserId, GroupId, SITemplateId, ManagerVersion } = Global.User;
  return [
    [tags.C_V_TAG_USERCODE, UserCode],
    [tags.C_V_TAG_USERID, UserId],
    [tags.C_V_TAG_GROUPID, GroupId],
    [tags.C_V_TAG_SI_TEMPLATEID, SITemplateId],
    [tags.C_V_TAG_MANAGERVERSION, ManagerVersion],
    ...scripFields(ScripData),
    [tags.C_V_TAG_ALERTREMARK, terms.Remark],
    ...conditionFields(terms),
    [tags.C_V_TAG_DECIMALLOCATOR, Decimals],
    [tags.C_S_TAG_SYMBOL, Symbol],
  ];
}

/** Each change resolves with the broker's answer, or with nothing once the session has ended. */
export const addAlert = (alert: PriceAlert) =>
  request(
    'trading',
    'AddAlert',
    written([...definition(alert), [tags.C_S_SETALERTS_PREDEFINEDID, alert.PredefinedId]]),
  );

export const updateAlert = (alert: PriceAlert) =>
  request(
    'trading',
    'UpdateAlert',
    `${written([
      ...definition(alert),
      [tags.C_S_SETALERTS_QUERYSTAMPID, alert.QueryStampId],
      [tags.C_S_SETALERTS_PREDEFINEDID, alert.PredefinedId],
    ])}|`,
  );

export function deleteAlert(alert: PriceAlert) {
  const { UserCode, UserId, GroupId, SITemplateId, ManagerVersion } = Global.User;
  const fields: Field[] = [
    [tags.C_V_TAG_USERCODE, UserCode],
    [tags.C_V_TAG_SI_TEMPLATEID, SITemplateId],
    ...scripFields(alert.ScripData),
    [tags.C_V_TAG_USERID, UserId],
    [tags.C_V_TAG_GROUPID, GroupId],
    [tags.C_V_TAG_MANAGERVERSION, ManagerVersion],
    [tags.C_S_SETALERTS_QUERYSTAMPID, alert.QueryStampId],
    [tags.C_S_SETALERTS_PREDEFINEDID, alert.PredefinedId],
    [tags.C_V_TAG_ALERTREMARK, alert.Remark],
    ...conditionFields(alert),
    [tags.C_V_TAG_DECIMALLOCATOR, Number.parseInt(alert.Decimals, 10)],
  ];
  return request('trading', 'DeleteAlert', `${written(fields)}|`);
}

/** What the exchange has published of the day before. */
export const previousDayOf = (scrip: ScripId, signal: AbortSignal) =>
  request(
    'trading',
    'GetBhavCopyData',
    [
      [tags.C_V_TAG_USERCODE, Global.User.UserCode],
      [tags.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
      ...scripFields(scrip),
    ],
    {
      signal,
      read: ({ ResponseString }: WebServiceResponse): PreviousDay =>
        (JSON.parse(ResponseString ?? '') as { BhavCopyData: PreviousDay[] }).BhavCopyData[0] ?? {},
    },
  );
