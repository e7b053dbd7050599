import {
  C_S_INVALIDPROFILEID,
  C_S_TAG_NOOFRECORDS,
  C_V_TAG_MKTSEGID,
  C_V_TAG_NEWPROFILENAME,
  C_V_TAG_PROFILEID,
  C_V_TAG_PROFILENAME,
} from '@/core/constants';
import type { WebServiceResponse } from '@/core/request';
import { readTagValues } from '@/core/records';
import { holdingsOf } from '../../accounts/holdings';
import { addWatchList, type WatchList, watchListsOf } from '../../accounts/watchLists';
import { expiredOption } from '../../market/expiredOption';
import type { Instrument } from '../../market/instruments';
import { namedByMappedId, namedQuote } from '../../market/namedQuote';
import { watchListRecord } from '../../market/watchListRecord';
import { table, tagged } from '../../records';
import { answered, type Call, type ClientCall, forClient, type Handler } from '../handlers';

const done = answered('0');
const failed = answered('1');

type Answer = (call: ClientCall, lists: WatchList[], list: WatchList | undefined) => WebServiceResponse;

/** Answers with the client's own lists, and the one that the request names. */
const aboutLists = (respond: Answer): Handler =>
  forClient((call) => {
    const lists = watchListsOf(call.client, call.broker.market);
    const id = call.fields[C_V_TAG_PROFILEID];
    return respond(
      call,
      lists,
      lists.find((list) => list.id === id),
    );
  });

const instrumentOf = ({ broker }: Call, fields: Call['fields']): Instrument | undefined =>
  namedQuote(broker.market, fields)?.instrument;

/** All contracts of a request that names each as "1=segment$7=token". */
function instrumentsOf(call: Call): (Instrument | undefined)[] {
  return call.text
    .split('|')
    .filter((field) => field.startsWith(`${C_V_TAG_MKTSEGID}=`))
    .map((field) => instrumentOf(call, readTagValues(field, '$')));
}

export const GetProfileList = aboutLists((_call, lists) =>
  answered(table(lists.map(({ id, name }) => [id, name])) || `${C_S_INVALIDPROFILEID}|`),
);

/** Ten fields about the list come before its scrips. */
function content({ broker }: Call, listId: string, scrips: Instrument[]): WebServiceResponse {
  const header = tagged([
    [C_V_TAG_PROFILEID, listId],
    [C_S_TAG_NOOFRECORDS, scrips.length],
  ]);
  const records = scrips.map((instrument) => watchListRecord(instrument, broker.isUntidy));
  return answered([header, ...Array<string>(8).fill(''), ...records].join('|'));
}

export const GetProfileScripsForApps = aboutLists((call, _lists, list) =>
  list ? content(call, list.id, list.scrips) : answered(''),
);

/** What the client owns, in the form of a watch list; each share on the first exchange that lists it. */
export const GetMyHoldingScriptForApps = aboutLists((call) => {
  const { broker, client, fields } = call;
  const instruments = broker.market.quotes.map((quote) => quote.instrument);
  const scrips = holdingsOf(client).map((holding) =>
    instruments.find(({ symbol }) => symbol === holding.symbol)!,
  );
  return content(call, fields[C_V_TAG_PROFILEID] ?? '', scrips);
});

/** Creates an empty list, or replaces what a list holds. */
export const SaveMarketWatchProfile = aboutLists((call, lists, list) => {
  if (call.fields[C_V_TAG_PROFILEID] === C_S_INVALIDPROFILEID) {
    return addWatchList(lists, call.fields[C_V_TAG_PROFILENAME] ?? '') ? done : failed;
  }
  const scrips = instrumentsOf(call);
  if (!list || scrips.includes(undefined)) return failed;
  list.scrips = scrips as Instrument[];
  return done;
});

export const SaveMarketWatchProfileForLookUpApps = aboutLists((call, _lists, list) => {
  const instrument = instrumentOf(call, call.fields);
  if (!list || !instrument) return failed;
  if (list.scrips.includes(instrument)) return answered('-1');
  list.scrips.push(instrument);
  return call.broker.isUntidy ? done : answered(`0|${watchListRecord(instrument)}`);
});

export const DeleteMarketWatchProfileScrip = aboutLists((call, _lists, list) => {
  const index = list?.scrips.indexOf(instrumentOf(call, call.fields)!) ?? -1;
  if (!list || index < 0) return failed;
  list.scrips.splice(index, 1);
  return done;
});

export const RenameMarketWatchProfile = aboutLists((call, lists, list) => {
  const name = call.fields[C_V_TAG_NEWPROFILENAME];
  if (!list || !name || lists.some((other) => other !== list && other.name === name)) return failed;
  list.name = name;
  return done;
});

export const RemoveMarketWatchProfile = aboutLists((_call, lists, list) => {
  if (!list) return failed;
  lists.splice(lists.indexOf(list), 1);
  return done;
});

/** The terms of scrips that a device keeps in lists of its own, logged in or not; segments by mapped id. */
export const GetDeviceWatchListDetails: Handler = ({ broker, text }) => {
  const records = text.split('|').flatMap((field) => {
    const quote = namedByMappedId(broker.market, readTagValues(field, '$'));
    return quote ? watchListRecord(quote.instrument, broker.isUntidy) : [];
  });
  return answered(records.join('|'));
};

/** The same of single contracts, for screens that open with one. Tag 701 says which have expired. */
export const LoadScripDetailsForApp: Handler = async (call) => {
  const { ResponseString = '' } = await GetDeviceWatchListDetails(call);
  const { instrument } = expiredOption(call.broker.market);
  const isAsked = call.text.includes(`=${instrument.token}|`);
  return answered(isAsked ? `${ResponseString}|${watchListRecord(instrument)}$701=1` : ResponseString);
};
