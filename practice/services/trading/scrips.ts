import * as tags from '@/core/constants/tags';
import type { Dictionary } from '@/core/Global';
import type { Instrument } from '../../market/instruments';
import { expiryText, scripRecord, strikeText } from '../../market/scripRecords';
import { row } from '../../records';
import { answered, type ClientCall, forClient, type Handler } from '../handlers';

/** What a question can name of a contract, by the tag that carries it. */
const named: [tag: number, read: (instrument: Instrument) => string | undefined][] = [
  [tags.C_V_TAG_MKTSEGID, ({ segment }) => String(segment)],
  [tags.C_V_TAG_INSTRUMENTID, ({ kind }) => kind],
  [tags.C_V_TAG_SYMBOL, ({ symbol }) => symbol],
  [tags.C_V_TAG_SERIES, ({ series }) => series],
  [tags.C_V_TAG_EXPIRYDATE, ({ expiry }) => expiryText(expiry)],
  [tags.C_V_TAG_STRIKEPRICE, strikeText],
  [tags.C_V_TAG_OPTIONTYPE, ({ optionType }) => optionType],
];

/** Whether a contract has all the terms that a question names. */
export const matches = (instrument: Instrument, fields: Dictionary): boolean =>
  named.every(([tag, read]) => (fields[tag] ?? read(instrument)) === read(instrument));

/** The contracts that a client asks for, of the segments that he may see. */
function asked({ broker, fields, client }: ClientCall): Instrument[] {
  return broker.market.quotes
    .map(({ instrument }) => instrument)
    .filter(({ segment }) => client.segments.includes(segment))
    .filter((instrument) => matches(instrument, fields));
}

const list = (write: (instrument: Instrument) => string): Handler =>
  forClient((call) => {
    const entries = asked(call).map(write);
    return { ResponseStatus: entries.length > 0, ResponseString: entries.join('#') };
  });

export const LoadScripSeries = list(({ series }) => series);
export const LoadScripExpDateNOptionType = list(({ expiry, optionType }) =>
  row([expiryText(expiry), optionType ?? 'XX']),
);
export const LoadScripStrikePrice = list(strikeText);

const details = forClient((call) => {
  const [instrument] = asked(call);
  return { ResponseStatus: !!instrument, ResponseString: instrument && scripRecord(instrument) };
});

export const LoadScripDetailsForEQ = details;
export const LoadScripDetailsForFutures = details;
export const LoadScripDetailsForOptions = details;
export const LoadScripDetailsForSPOT = details;

/** No MSE scrip is in a special pre-open session here. */
export const GetSPOSStatusForMCXSXEQ: Handler = () => answered('0|0');
