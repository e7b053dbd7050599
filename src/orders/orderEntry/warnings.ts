import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { request, type WebServiceResponse } from '@/core/request';
import { segmentIds } from '@/core/segmentTable';
import { inTime } from '../books/positions/positionInUse';
import { agrees, alertTitle, isFrom, isInCash, type OrderForm, review } from './form';

type Id = number | string;

/** Whether the contract may be traded. Once an order has gone out nobody is asked about that any more. */
export const ban = 'GetBannedScriptsStatus';

async function ask(
  form: OrderForm,
  method: string,
  segmentId: Id,
  token: Id,
): Promise<WebServiceResponse | undefined> {
  const { QCToken, SITemplateId } = Global.User;
  if (!QCToken) return undefined;
  const fields = [
    [constants.C_V_TAG_MKTSEGID, segmentId],
    [constants.C_V_TAG_SCRIPTOKEN, token],
    [constants.C_V_TAG_SI_TEMPLATEID, SITemplateId],
  ] as const;
  return (await request('trading', method, fields, { signal: form.questions.newest(method) }))?.reply;
}

/** Asks for what the client has to be warned of before a new order. */
export function askForWarnings(form: OrderForm): void {
  Global.bIsBanned = false;
  Global.GSMCategoryGrade = undefined;
  const { MarketSegmentId, MapMarketSegmentId, SelToken, SelInstrument } = form;
  const isDerivative = /^(FUT|OPT)/.test(SelInstrument);
  const mayBeBanned = segmentIds('derivatives', 'equity', 'mapped').includes(Number(MapMarketSegmentId));
  if (isDerivative && mayBeBanned) void form.BannedScriptRequest(MarketSegmentId, SelToken);
  const isGraded = Global.User.GSM_GRADE_CATEGORY === constants.C_S_ON;
  if (isGraded && isInCash(form)) {
    form.gradeAsked = form.GSMGradeCategoryMessageRequest(MapMarketSegmentId, SelToken);
  }
}

const usualTradeToTradeText =
  'You are placing order in Trade to trade Scrip and Intraday square off is not allowed.';

/** Some series can't be sold on the day that they are bought: "8:T,Z$1:BE" lists them by segment. */
export function checkTradeToTrade(form: OrderForm): void {
  const { T2T_SERIES_LIST, T2T_SCRIP_ERROR_MESSAGE } = Global.dConfigMaster;
  if (!T2T_SERIES_LIST) return;
  form.T2TScripErrorMsg = T2T_SCRIP_ERROR_MESSAGE || usualTradeToTradeText;
  form.isT2TSeriesScrip = T2T_SERIES_LIST.split('$').some((entry) => {
    const [segment, series = ''] = entry.split(':');
    return (
      Number(segment) === Number(form.MapMarketSegmentId) &&
      form.SelSeries !== '' &&
      series.split(',').includes(form.SelSeries)
    );
  });
}

export async function BannedScriptRequest(form: OrderForm, segmentId: Id, token: Id): Promise<void> {
  const reply = await ask(form, ban, segmentId, token);
  if (reply) form.fn_BannedScriptStatusForApp(reply);
}

/** Reads "1$D_5_2": banned, delivered physically, warned of from 5 days before expiry, intraday from 2. */
export function fn_BannedScriptStatusForApp(form: OrderForm, reply: WebServiceResponse): void {
  if (reply.ResponseStatus === false) return;
  if (reply.ResponseString) {
    const [ban, settlement] = reply.ResponseString.split('$');
    Global.bIsBanned = ban !== '0';
    if (settlement === undefined) {
      form.showPhysicalSettlementPopup = false;
    } else {
      const [type = '', ...days] = settlement.split('_');
      form.settlementType = type;
      if (days.length > 0) [form.noOfDaysCarryFwd, form.noOfDaysIntraday] = days;
    }
  }
  if (Global.bIsBanned && Global.BannedScriptStatusFlag) void askAboutBan(form);
}

async function askAboutBan(form: OrderForm): Promise<void> {
  const signal = form.questions.newest(ban);
  const text = 'Security is in banned list, do you want to place order?';
  const yes = await Global.Popup.ask(alertTitle, text, { signal });
  // An answer that comes after the form was left must not leave the next screen.
  if (!signal.aborted) form.yesCallbackBannedValue(yes);
}

export function yesCallbackBannedValue(form: OrderForm, yes: boolean): void {
  if (!yes) form.ContextCtrl.noCallBackBannedScript();
}

export async function GSMGradeCategoryMessageRequest(
  form: OrderForm,
  mappedSegmentId: Id,
  token: Id,
): Promise<void> {
  const reply = await ask(form, 'GetGSMGradeCategory', mappedSegmentId, token);
  if (reply) form.fn_GSMGradeCategoryForApp(reply);
}

const isUnderNoGrade = (grade: string): boolean => [0, 99].includes(Number(grade));

export function fn_GSMGradeCategoryForApp(form: OrderForm, reply: WebServiceResponse): void {
  if (reply.ResponseStatus === false || !reply.ResponseString) return;
  const [grade = '', message] = reply.ResponseString.split('|');
  Global.GSMCategoryGrade = grade;
  if (message === undefined || Global.User.GSM_GRADE_CATEGORY !== constants.C_S_ON) return;
  form.GSMCategoryMsg = message
    .replace('<<Exchange>>', () => form.SelExchange)
    .replace('<<Scrip Name>>', () => form.SelSymbol)
    .replace('<<Series/Group>>', () => form.SelSeries)
    .replace('<<Grade Number>>', () => (isUnderNoGrade(grade) ? '' : grade));
}

/** Grades by which the exchanges say that a scrip is under no surveillance. */
const freeGrades: Record<string, number | undefined> = {
  [constants.C_S_NSE_EXCHANGE_TEXT]: 0,
  [constants.C_S_BSE_EXCHANGE_TEXT]: 100,
};

const isGradeNeeded = (form: OrderForm): boolean =>
  Global.User.GSM_GRADE_CATEGORY === constants.C_S_ON && !form.ModifyFlag && isInCash(form);

const gradeUnknown = 'It is not known if this security is under surveillance.';
/** The grade is asked for as the form opens, and a quick client has reviewed his order by then. */
const longestWait = 1_000;

const isGradeMissing = (form: OrderForm): boolean =>
  isGradeNeeded(form) && Global.GSMCategoryGrade === undefined;

/** Gives the grade the time to come. */
export async function awaitGrade(form: OrderForm): Promise<void> {
  if (isGradeMissing(form)) await inTime(form.gradeAsked, longestWait);
}

/** A grade that never came is no clearance. */
export const gradeDoubt = (form: OrderForm): string => (isGradeMissing(form) ? gradeUnknown : '');

/** Before the confirmation of a new order in shares. */
export async function GSMGradeCategoryMessage(form: OrderForm): Promise<void> {
  if (isGradeNeeded(form) && !(await acceptsGrade(form))) return;
  form.OEOpenModelPopup();
}

async function acceptsGrade(form: OrderForm): Promise<boolean> {
  if (Global.GSMCategoryGrade === undefined) {
    // Who closes a position has been asked about all that is in doubt.
    if (isFrom(form, constants.C_V_NETPOSITION_PAGENO)) return true;
    const signal = form.questions.newest(review);
    await awaitGrade(form);
    if (signal.aborted) return false;
  }
  const isFree = Number(Global.GSMCategoryGrade) === freeGrades[form.SelExchange];
  const unknown = `${gradeUnknown} Do you want to place the order?`;
  return isFree || agrees(form, form.GSMCategoryMsg || unknown, 'GSM Category');
}
