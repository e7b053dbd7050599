import * as constants from '@/core/constants';
import { EQSIPConstants as plan } from '@/core/constants/EQSIPConstants';
import { writeDay } from '@/core/days';
import { Global } from '@/core/Global';
import type { LockName } from '@/core/instruct';
import type { Field } from '@/core/records';
import type { fn_EQSipOrderEntryViewModel } from './fn_EQSipOrderEntryViewModel';
import { choicesIn, isMonthly } from './planSchedule';

/** How the service writes days. */
export const dayMask = 'dd-mm-yyyy';

/** By the symbol, which is all that the book says of a share. */
export const planLock = (name: string): LockName => `plan ${name.split(':')[0]!.trim()}`;

/** Where a client finds his plans, as a message says it. */
export const planPlace = (): string => `under “${Global.SysOrderBook || 'Systematic Order Book'}”`;

/** A plan without a start date is kept, and buys nothing until it has one. */
const [withoutStart, withStart] = [1, 2];

/** The plan as it is registered. The blanks in a scrip's key belong to it. */
export function saveFields(model: fn_EQSipOrderEntryViewModel): Field[] {
  const { UserId, GroupId, SITemplateId } = Global.User;
  const [token, symbol, exchange, series] = (model.scrip?.key ?? '').split(':');
  // A plan that is changed later shows how it finds its days by what it was registered with.
  const chosen = choicesIn(model);
  const monthlyOption: Field = [plan.C_V_EQSIP_MONTHLYFREQUENCYOPT, model.SelectedFrequencySpecific];
  return [
    [constants.C_V_TAG_USERID, UserId],
    [constants.C_V_TAG_GROUPID, GroupId],
    [plan.C_V_EQSIP_TRANSACTIONTYPE, model.ToggleBuySellButton],
    [constants.C_V_TAG_SCRIPTOKEN, token],
    [plan.C_V_EQSIP_SCRIPNAME, symbol],
    [constants.C_V_TAG_MKTSEGID, exchange],
    [constants.C_V_TAG_SERIES, series],
    [plan.C_V_EQSIP_LTP, model.LTP],
    [plan.C_V_EQSIP_INVESTEDBY, model.SelInvestedBy],
    [plan.C_V_EQSIP_QUANTITYORVALUE, model.SelQuantity.trim()],
    [plan.C_V_EQSIP_CAPPRICE, model.SelCapPrice.trim() || '0'],
    [plan.C_V_EQSIP_FREQUENCYTYPE, model.SelectedFrequency],
    [plan.C_V_EQSIP_FREQUENCYDAYS, chosen.day ? model.SelectedFrequencyDay : ''],
    [plan.C_V_EQSIP_FREQUENCYWEEK, chosen.every ? model.SelectedFrequencyEvery : ''],
    [plan.C_V_EQSIP_FREQSTARTDT, writeDay(model.StartDate, dayMask)],
    [plan.C_V_EQSIP_NOOFINSTALLMENT, model.NoOfInstallments.trim()],
    [plan.C_V_EQSIP_ORDERSTATUS, model.StartDate === '' ? withoutStart : withStart],
    ...(isMonthly(model) ? [monthlyOption] : []),
    [plan.C_V_EQSIP_FREQUENCYSPECIFICDT, chosen.date ? model.SelectedFrequencyDate : ''],
    [plan.C_V_EQSIP_COMPANYNAME, model.scrip?.company],
    [plan.C_V_EQSIP_TRANSACTIONTYPEFOROE, model.kindName],
    [plan.C_V_EQSIP_SIPID, model.planId],
    [constants.C_S_TAG_DEVICE_TYPE, Global.applicationType],
    [constants.C_V_TAG_SI_TEMPLATEID, SITemplateId],
  ];
}
