import * as tags from '@/core/constants/tags';
import {
  C_V_TAG_MAPPEDMKTSEGID,
  C_V_TAG_SI_TEMPLATEID,
  ScripStoreGenDenominator,
  ScripStoreGenNumerator,
  ScripStoreInstrumentName,
  ScripStoreOptionType,
  ScripStorePriceDenominator,
  ScripStorePriceNumerator,
  ScripStoreSymbol,
  ScripStoreToken,
} from '@/core/constants';
import { type OnFailure, type OnReply, request, type WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { amountOf } from '@/core/numbers';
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

/** The question as the trading service reads it: only the fields given travel, in this order. */
export function contractFields(question: ContractQuestion): string {
  const asked = (Object.keys(tagOf) as (keyof ContractQuestion)[]).filter((field) => field in question);
  return tagValues([
    [C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
    ...asked.map((field): Field => [tagOf[field], question[field]]),
  ]);
}

export async function askForContracts(
  method: string,
  question: ContractQuestion,
  onReply: OnReply,
): Promise<void> {
  await request('trading', method, contractFields(question), { read: onReply });
}

/** Makes a question for a list about a symbol, and notes the exchange that it is about. */
export function listOf(manager: { ExchName: string }, method: string) {
  return (
    exchange: string,
    segmentId: number | string,
    instrument: string,
    symbol: string,
    onReply: OnReply,
  ): void => {
    manager.ExchName = exchange;
    void askForContracts(method, { segmentId, instrument, symbol }, onReply);
  };
}

/** How the prices and quantities of a contract are multiplied into its value. */
export interface ScripParameters {
  Token: string;
  PriceNumerator: number;
  PriceDenominator: number;
  GenNumerator: number;
  GenDenominator: number;
}

type ParameterQuestion = (
  segmentId: number | string,
  marketLot: number | string,
  symbol: string,
  instrument: string,
  series: string,
  expiry: string,
  optionType: string,
  strikePrice: string,
) => void;

/** Makes a question for the parameters of one kind of contract; the answer is kept in `target`. */
export function parametersInto(
  target: ScripParameters,
  method: string,
  asked: readonly ('series' | 'expiry' | 'strikePrice' | 'optionType')[],
): ParameterQuestion {
  return (segmentId, _marketLot, symbol, instrument, series, expiry, optionType, strikePrice) => {
    const terms = { series, expiry, strikePrice, optionType };
    const question: ContractQuestion = { segmentId, instrument, symbol };
    for (const term of asked) question[term] = terms[term];
    void askForContracts(method, question, (reply) => {
      if (reply.ResponseStatus && reply.ResponseString) {
        Object.assign(target, scripParameters(reply.ResponseString));
      }
    });
  };
}

function scripParameters(record: string): ScripParameters {
  const fields = record.split('|');
  const multiplier = (position: number) => amountOf(fields[position] || 1);
  return {
    Token: fields[ScripStoreToken] ?? '',
    PriceNumerator: multiplier(ScripStorePriceNumerator),
    PriceDenominator: multiplier(ScripStorePriceDenominator),
    GenNumerator: multiplier(ScripStoreGenNumerator),
    GenDenominator: multiplier(ScripStoreGenDenominator),
  };
}

/** Asks for the special pre-open session of an MSE cash scrip. The session travels as a field here. */
export async function askForPreOpenSession(
  mappedSegmentId: number | string,
  token: number | string,
  onReply: OnReply,
  onFailure?: OnFailure,
): Promise<void> {
  const fields: Field[] = [
    [C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
    [tags.C_V_TAG_SESSIONID, Global.User.QCToken],
    [C_V_TAG_MAPPEDMKTSEGID, mappedSegmentId],
    [tags.C_V_TAG_SCRIPTOKEN, token],
  ];
  const terms = { withoutToken: true, read: onReply };
  const answer = await request('trading', 'GetSPOSStatusForMCXSXEQ', fields, terms);
  if (answer?.failure) onFailure?.(answer.failure);
}

/** The entries of a list reply; nothing when the server refused. */
export function entriesOf(reply: WebServiceResponse): string[] | undefined {
  return reply.ResponseStatus ? reply.ResponseString?.split('#') : undefined;
}

export const distinct = <Item>(items: readonly Item[]): Item[] => [...new Set(items)];

export function optionTypesOf(scrips: readonly string[], instrument: string, symbol: string): string[] {
  return scrips
    .map((scrip) => scrip.split('|'))
    .filter(
      (fields) => fields[ScripStoreInstrumentName] === instrument && fields[ScripStoreSymbol] === symbol,
    )
    .map((fields) => fields[ScripStoreOptionType] ?? '');
}
