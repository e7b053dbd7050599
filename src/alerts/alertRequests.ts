/*
 * Turns price alerts into tagged fields for the trading service and fetches the figures of the day
 * before. The client's identity is read from `Global.User` at the moment of a call, so a session
 * must be under way. Adding, changing and deleting write their fields to text through `written`,
 * while the fetch hands `request` its fields as a list and reads the reply itself.
 */
import type { ScripId } from '@/channel/ScripMap';
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { endOfFieldOnly, type Field, tagValues } from '@/core/records';
import { request, type WebServiceResponse } from '@/core/request';
import { mappedSegmentIdOnWire } from '@/trading/methods/segments';
import type { PreviousDay } from './alertChecks';
import type { AlertTerms, PriceAlert } from './PriceAlert';

/** A remark may hold a "/": only what ends a field is taken out. */
const written = (fields: readonly Field[]): string => tagValues(fields, endOfFieldOnly);

/**
 * The segment goes out as its mapped id, not as the `MktSegId` that the alert holds.
 */
const scripFields = ({ MktSegId, Token }: ScripId): Field[] => [
  [constants.C_V_TAG_MKTSEGID, mappedSegmentIdOnWire(MktSegId)],
  [constants.C_V_TAG_SCRIPTOKEN, Token],
];

const conditionFields = ({ UseValue, Param1, Param2, Operator, MsgMode, GTC }: AlertTerms): Field[] => [
  [constants.C_S_SETALERTS_USEVALUE, UseValue],
  [constants.C_S_SETALERTS_PARAM1, Param1],
  [constants.C_S_SETALERTS_PARAM2, Param2],
  [constants.C_S_SETALERTS_OPERATOR, Operator],
  [constants.C_S_SETALERTS_MODESALLOWED, MsgMode],
  [constants.C_S_VALUE_GTC, GTC ? 1 : 0],
];

/**
 * `terms` takes along whatever is not picked out by name, the alert's numbers included, but just
 * the remark and the condition are written from it. Callers add the numbers that their own call
 * needs.
 */
function definition({ ScripData, Decimals, Symbol, ...terms }: PriceAlert): Field[] {
  const { UserCode, UserId, GroupId, SITemplateId, ManagerVersion } = Global.User;
  return [
    [constants.C_V_TAG_USERCODE, UserCode],
    [constants.C_V_TAG_USERID, UserId],
    [constants.C_V_TAG_GROUPID, GroupId],
    [constants.C_V_TAG_SI_TEMPLATEID, SITemplateId],
    [constants.C_V_TAG_MANAGERVERSION, ManagerVersion],
    ...scripFields(ScripData),
    [constants.C_V_TAG_ALERTREMARK, terms.Remark],
    ...conditionFields(terms),
    [constants.C_V_TAG_DECIMALLOCATOR, Decimals],
    [constants.C_S_TAG_SYMBOL, Symbol],
  ];
}

/** Each change resolves with the broker's answer, or with nothing once the session has ended. */
export const addAlert = (alert: PriceAlert) =>
  request(
    'trading',
    'AddAlert',
    written([...definition(alert), [constants.C_S_SETALERTS_PREDEFINEDID, alert.PredefinedId]]),
  );

/**
 * `QueryStampId` tells the broker which alert is meant. A new alert carries 0 there until the
 * alerts are read again, so a change needs one that came from the broker.
 */
export const updateAlert = (alert: PriceAlert) =>
  request(
    'trading',
    'UpdateAlert',
    `${written([
      ...definition(alert),
      [constants.C_S_SETALERTS_QUERYSTAMPID, alert.QueryStampId],
      [constants.C_S_SETALERTS_PREDEFINEDID, alert.PredefinedId],
    ])}|`,
  );

/**
 * Has its own order of fields and sends no symbol, so it does not build on `definition`. The
 * locator goes out as a number here: "10000" becomes 10000.
 */
export function deleteAlert(alert: PriceAlert) {
  const { UserCode, UserId, GroupId, SITemplateId, ManagerVersion } = Global.User;
  const fields: Field[] = [
    [constants.C_V_TAG_USERCODE, UserCode],
    [constants.C_V_TAG_SI_TEMPLATEID, SITemplateId],
    ...scripFields(alert.ScripData),
    [constants.C_V_TAG_USERID, UserId],
    [constants.C_V_TAG_GROUPID, GroupId],
    [constants.C_V_TAG_MANAGERVERSION, ManagerVersion],
    [constants.C_S_SETALERTS_QUERYSTAMPID, alert.QueryStampId],
    [constants.C_S_SETALERTS_PREDEFINEDID, alert.PredefinedId],
    [constants.C_V_TAG_ALERTREMARK, alert.Remark],
    ...conditionFields(alert),
    [constants.C_V_TAG_DECIMALLOCATOR, Number.parseInt(alert.Decimals, 10)],
  ];
  return request('trading', 'DeleteAlert', `${written(fields)}|`);
}

/** What the exchange has published of the day before. */
export const previousDayOf = (scrip: ScripId, signal: AbortSignal) =>
  request(
    'trading',
    'GetBhavCopyData',
    [
      [constants.C_V_TAG_USERCODE, Global.User.UserCode],
      [constants.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
      ...scripFields(scrip),
    ],
    {
      signal,
      // An empty list gives a record without figures, which `missingFigure` takes as 0 and so as
      // missing. A reply without text makes `JSON.parse` throw instead, so it can't pass for a day
      // without figures.
      read: ({ ResponseString }: WebServiceResponse): PreviousDay =>
        (JSON.parse(ResponseString ?? '') as { BhavCopyData: PreviousDay[] }).BhavCopyData[0] ?? {},
    },
  );
