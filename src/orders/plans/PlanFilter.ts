/*
 * Holds the filter of the plan book and turns it into the fields of the requests for plans. A
 * filter starts from the offered lists and the broker's month, and the view model of the book then
 * passes it to the field builders here. They share the account, template and date fields, so that
 * the book and a change of status name the same period in the same way.
 */
import { brokerNow } from '@/core/brokerClock';
import * as constants from '@/core/constants';
import { EQSIPConstants as plan } from '@/core/constants/EQSIPConstants';
import { type Day, writeDay } from '@/core/days';
import { dayText } from '@/core/dates';
import { Global } from '@/core/Global';
import type { Field } from '@/core/records';
import { dayMask } from './planRequest';
import type { PickItem } from './planTables';

/** Which plans the book shows. */
export interface PlanFilter {
  asset: string;
  status: string;
  type: string;
  from: Day;
  to: Day;
  /** "1": the dates are those of the request, "2": of the next instalment. */
  dateType: '1' | '2';
}

/**
 * The first item of a list is the choice that an untouched filter starts with; an empty list gives
 * an empty string.
 */
export interface FilterLists {
  assets: PickItem[];
  statuses: PickItem[];
  types: PickItem[];
}

/** Every plan with an instalment in the broker's month, or those that were requested in it. */
export function usualFilter(
  { assets, statuses, types }: FilterLists,
  dateType: PlanFilter['dateType'] = '2',
): PlanFilter {
  // The month is taken from the broker's clock, which may be in another month than the device.
  const now = brokerNow();
  // Day 0 of the next month is the last day of this one: for February 2023, new Date(2023, 2, 0)
  // is 28 February. In December the month 12 rolls over into the next year, and day 0 gives 31
  // December.
  return {
    asset: assets[0]?.Value ?? '',
    status: statuses[0]?.Value ?? '',
    type: types[0]?.Value ?? '',
    from: dayText(new Date(now.getFullYear(), now.getMonth(), 1)),
    to: dayText(new Date(now.getFullYear(), now.getMonth() + 1, 0)),
    dateType,
  };
}

/**
 * A function and not a constant, so that the user is read when a request is made and not when the
 * module loads.
 */
const account = (): Field[] => [
  [constants.C_V_TAG_USERID, Global.User.UserId],
  [constants.C_V_TAG_GROUPID, Global.User.GroupId],
];
const template = (): Field => [constants.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId];
const dates = ({ from, to, dateType }: PlanFilter): Field[] => [
  [plan.C_V_EQSIP_FROMDT, writeDay(from, dayMask)],
  [plan.C_V_EQSIP_TODT, writeDay(to, dayMask)],
  [plan.C_V_EQSIP_DATETYPE, dateType],
];

export const bookFields = (filter: PlanFilter): Field[] => [
  ...account(),
  [plan.C_V_EQSIP_ASSET, filter.asset],
  [plan.C_V_EQSIP_ORDERSTATUS, filter.status],
  [plan.C_V_EQSIP_TRANSACTIONTYPE, filter.type],
  ...dates(filter),
  template(),
];

export const detailFields = (planId: string): Field[] => [
  ...account(),
  [plan.C_V_EQSIP_SIPID, planId],
  [plan.C_V_EQSIP_SDOBMODE, 1],
  template(),
];

/**
 * What a change of status takes from the row. There the plain status and type tags carry the
 * values of the plan itself, so the filter's own status and type travel under the two OBFILTER
 * tags.
 */
interface ChangedPlan {
  sSIPId: string;
  sTransactionType: string;
  sSymbol: string;
  sInvestedBy: string;
  nInvestedVal: string;
}

/** `statusId`: the status that the plan has now, which the broker turns. */
export const statusFields = (row: ChangedPlan, statusId: string, filter: PlanFilter): Field[] => [
  ...account(),
  [plan.C_V_EQSIP_SIPID, row.sSIPId],
  [plan.C_V_EQSIP_ASSET, filter.asset],
  [plan.C_V_EQSIP_ORDERSTATUS, statusId],
  [plan.C_V_EQSIP_TRANSACTIONTYPE, row.sTransactionType],
  ...dates(filter),
  [plan.C_V_EQSIP_SCRIPNAME, row.sSymbol],
  [plan.C_V_EQSIP_INVESTEDBY, row.sInvestedBy],
  [plan.C_V_EQSIP_QUANTITYORVALUE, row.nInvestedVal],
  [plan.C_V_EQSIP_OBFILTERORDERSTATUS, filter.status],
  [plan.C_V_EQSIP_OBFILTERTRANSTYPE, filter.type],
  template(),
];
