import * as tags from '@/core/constants/tags';
import { C_V_TAG_MAPPEDMKTSEGID, C_V_TAG_SI_TEMPLATEID } from '@/core/constants';
import { AjaxCall } from '@/core/fn_CommonMethods';
import type { OnFailure, OnReply, WebServiceResponse } from '@/core/gateway';
import { Global } from '@/core/Global';
import { type Field, tagValues } from '@/core/records';

/** What tells one contract, or a group of contracts, from the others. */
export interface ContractQuestion {
  segmentId: number | string;
  instrument: string;
  symbol: string;
  series?: string;
  expiry?: string;
  strikePrice?: string;
  optionType?: string;
}

const tagOf: Record<keyof ContractQuestion, number> = {
  segmentId: tags.C_V_TAG_MKTSEGID,
  instrument: tags.C_V_TAG_INSTRUMENTID,
  symbol: tags.C_V_TAG_SYMBOL,
  series: tags.C_V_TAG_SERIES,
  expiry: tags.C_V_TAG_EXPIRYDATE,
  strikePrice: tags.C_V_TAG_STRIKEPRICE,
  optionType: tags.C_V_TAG_OPTIONTYPE,
};

/** Asks the trading service; only the fields given travel, in this order. */
export function askForContracts(method: string, question: ContractQuestion, onReply: OnReply): void {
  const asked = (Object.keys(tagOf) as (keyof ContractQuestion)[]).filter((field) => field in question);
  const request = tagValues([
    [C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
    ...asked.map((field): Field => [tagOf[field], question[field]]),
  ]);
  AjaxCall(Global.URL_TRADINGWCF, method, `${request}/${Global.User.QCToken}`, onReply);
}

/** Asks for the special pre-open session of an MSE cash scrip. The session travels as a field here. */
export function askForPreOpenSession(
  mappedSegmentId: number | string,
  token: number | string,
  onReply: OnReply,
  onFailure?: OnFailure,
): void {
  const request = tagValues([
    [C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
    [tags.C_V_TAG_SESSIONID, Global.User.QCToken],
    [C_V_TAG_MAPPEDMKTSEGID, mappedSegmentId],
    [tags.C_V_TAG_SCRIPTOKEN, token],
  ]);
  AjaxCall(Global.URL_TRADINGWCF, 'GetSPOSStatusForMCXSXEQ', request, onReply, onFailure);
}

/** The entries of a list reply; nothing when the server refused. */
export function entriesOf(reply: WebServiceResponse): string[] | undefined {
  return reply.ResponseStatus ? reply.ResponseString?.split('#') : undefined;
}

export const distinct = <Item>(items: readonly Item[]): Item[] => [...new Set(items)];
