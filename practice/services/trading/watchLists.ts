import {
  C_S_INVALIDPROFILEID,
  C_S_TAG_NOOFRECORDS,
  C_V_TAG_MKTSEGID,
  C_V_TAG_NEWPROFILENAME,
  C_V_TAG_PROFILEID,
  C_V_TAG_PROFILENAME,
  C_V_TAG_USERID,
} from '@/core/constants';
import type { WebServiceResponse } from '@/core/gateway';
import { readTagValues } from '@/core/records';
import { addWatchList, type WatchList, watchListsOf } from '../../accounts/watchLists';
import type { Instrument } from '../../market/instruments';
import { namedByMappedId, namedQuote } from '../../market/namedQuote';
import { watchListRecord } from '../../market/watchListRecord';
import type { Call, Handler } from '../load';

const refused: WebServiceResponse = { ResponseStatus: false };
const answer = (text: string): WebServiceResponse => ({ ResponseStatus: true, ResponseString: text });
const done = answer('0');
const failed = answer('1');

type Answer = (call: Call, lists: WatchList[], list: WatchList | undefined) => WebServiceResponse;

/** Nobody reads or changes another client's lists. */
const ofClient =
  (respond: Answer): Handler =>
  (call) => {
    const { session, fields, broker } = call;
    if (!session || session.client.userId !== fields[C_V_TAG_USERID]) return refused;
    const lists = watchListsOf(session.client, broker.market);
    return respond(
      call,
      lists,
      lists.find((list) => list.id === fields[C_V_TAG_PROFILEID]),
    );
  };

const instrumentOf = ({ broker }: Call, fields: Call['fields']): Instrument | undefined =>
  namedQuote(broker.market, fields)?.instrument;

/** All contracts of a request that names each as "1=segment$7=token". */
function instrumentsOf(call: Call): (Instrument | undefined)[] {
  return call.text
    .split('|')
    .filter((field) => field.startsWith(`${C_V_TAG_MKTSEGID}=`))
    .map((field) => instrumentOf(call, readTagValues(field, '$')));
}

export const GetProfileList = ofClient((_call, lists) =>
  answer(lists.map(({ id, name }) => `${id}|${name}`).join('$') || `${C_S_INVALIDPROFILEID}|`),
);

/** Ten fields about the list come before its scrips. */
function content(listId: string, scrips: Instrument[]): WebServiceResponse {
  const header = [`${C_V_TAG_PROFILEID}=${listId}`, `${C_S_TAG_NOOFRECORDS}=${scrips.length}`];
  const records = scrips.map(watchListRecord);
  return answer([...header, ...Array<string>(10 - header.length).fill(''), ...records].join('|'));
}

export const GetProfileScripsForApps = ofClient((_call, _lists, list) =>
  list ? content(list.id, list.scrips) : answer(''),
);

/** What the client owns, in the form of a watch list; each share on the first exchange that lists it. */
export const GetMyHoldingScriptForApps = ofClient(({ broker, session, fields }) => {
  const instruments = broker.market.quotes.map((quote) => quote.instrument);
  const scrips = session!.client.holdings.map((holding) =>
    instruments.find(({ symbol }) => symbol === holding.symbol)!,
  );
  return content(fields[C_V_TAG_PROFILEID] ?? '', scrips);
});

/** Creates an empty list, or replaces what a list holds. */
export const SaveMarketWatchProfile = ofClient((call, lists, list) => {
  if (call.fields[C_V_TAG_PROFILEID] === C_S_INVALIDPROFILEID) {
    return addWatchList(lists, call.fields[C_V_TAG_PROFILENAME] ?? '') ? done : failed;
  }
  const scrips = instrumentsOf(call);
  if (!list || scrips.includes(undefined)) return failed;
  list.scrips = scrips as Instrument[];
  return done;
});

export const SaveMarketWatchProfileForLookUpApps = ofClient((call, _lists, list) => {
  const instrument = instrumentOf(call, call.fields);
  if (!list || !instrument) return failed;
  if (list.scrips.includes(instrument)) return answer('-1');
  list.scrips.push(instrument);
  return answer(`0|${watchListRecord(instrument)}`);
});

export const DeleteMarketWatchProfileScrip = ofClient((call, _lists, list) => {
  const index = list?.scrips.indexOf(instrumentOf(call, call.fields)!) ?? -1;
  if (!list || index < 0) return failed;
  list.scrips.splice(index, 1);
  return done;
});

export const RenameMarketWatchProfile = ofClient((call, lists, list) => {
  const name = call.fields[C_V_TAG_NEWPROFILENAME];
  if (!list || !name || lists.some((other) => other !== list && other.name === name)) return failed;
  list.name = name;
  return done;
});

export const RemoveMarketWatchProfile = ofClient((_call, lists, list) => {
  if (!list) return failed;
  lists.splice(lists.indexOf(list), 1);
  return done;
});

/** The terms of scrips that a device keeps in lists of its own, logged in or not; segments by mapped id. */
export const GetDeviceWatchListDetails: Handler = ({ broker, text }) => {
  const records = text.split('|').flatMap((field) => {
    const quote = namedByMappedId(broker.market, readTagValues(field, '$'));
    return quote ? watchListRecord(quote.instrument) : [];
  });
  return answer(records.join('|'));
};

/** The terms of single contracts, for screens that open with one. */
export const LoadScripDetailsForApp: Handler = (call) => {
  const instruments = instrumentsOf(call).filter((instrument) => instrument !== undefined);
  return answer(instruments.map(watchListRecord).join('|'));
};
