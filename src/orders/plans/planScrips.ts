import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import type { Field } from '@/core/records';
import { request } from '@/core/request';

/** A share that plans can be made on. */
export interface PlanScrip {
  /** Symbol and series, as the field shows them. */
  name: string;
  company: string;
  /** Token, symbol, exchange, series, company and lot between ":". Its blanks belong to it. */
  key: string;
}

/** How the service joins the symbol to the exchange in a key; those of other exchanges are MSE's. */
const exchanges: Record<string, string | undefined> = { 1: ':NSEEQ', 8: ' : BSEEQ' };
const otherExchange = ' : MCXSXEQ';

function readScrip(record: string): PlanScrip[] {
  const [symbol = '', company = '', token = '', series = '', exchange = '', lot] = record.split(':');
  if (lot === undefined) return [];
  const key = `${token}:${symbol}${exchanges[exchange] ?? otherExchange}:${series}:${company}:${lot}`;
  return [{ name: `${symbol}:${series}`, company, key }];
}

/** The scrip of a plan that stands. */
export function scripOfKey(key: string): PlanScrip {
  const [, symbol = '', , series = '', company = ''] = key.split(':');
  return { name: `${symbol.trim()}:${series}`, company, key };
}

/** Searches the shares of an exchange; nothing when no answer came. */
export async function findPlanScrips(
  exchange: string,
  text: string,
  signal: AbortSignal,
): Promise<PlanScrip[] | undefined> {
  const fields: Field[] = [
    [constants.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
    [constants.C_V_TAG_MKTSEGID, exchange],
    [constants.C_V_TAG_INSTRUMENTID, constants.C_S_INSTRUMENT_EQUITIES_TEXT],
    [constants.C_V_TAG_SYMBOL, text.replaceAll('=', '')],
  ];
  const answer = await request('plans', 'LoadScripSymbols', fields, {
    signal,
    read: ({ ResponseString = '' }) => ResponseString.split('#').flatMap(readScrip),
  });
  return answer?.reply;
}

/** The last price of a scrip as the service writes it; nothing when no answer came. */
export async function lastPriceOf({ key }: PlanScrip, signal: AbortSignal): Promise<string | undefined> {
  const [token, , exchange] = key.split(':');
  const { UserId, GroupId, SITemplateId } = Global.User;
  const fields: Field[] = [
    [constants.C_V_TAG_USERID, UserId],
    [constants.C_V_TAG_GROUPID, GroupId],
    [constants.C_V_TAG_MKTSEGID, exchange],
    [constants.C_V_TAG_SCRIPTOKEN, token],
    [constants.C_V_TAG_SI_TEMPLATEID, SITemplateId],
  ];
  const answer = await request('plans', 'GetLTPDetails', fields, { signal });
  return answer?.reply?.ResponseString;
}
