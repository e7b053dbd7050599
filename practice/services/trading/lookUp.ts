/*
 * Finds the contracts and spreads that fit a search text, puts them in order of rank and cuts the
 * list to a limit before writing it. Records are joined by '#' and lists by '$', and an untidy
 * broker sends two overlapping lists. The compress level of the broker decides between plain text
 * and deflated bytes.
 */
import { deflateSync } from 'node:zlib';
import { C_V_TAG_SCRIPTOKEN, C_V_TAG_SERIES, C_V_TAG_SYMBOL } from '@/core/constants';
import { segmentOf } from '@/core/segmentTable';
import type { Instrument } from '../../market/instruments';
import { scripRecord, untidyScripRecord } from '../../market/scripRecords';
import type { Handler } from '../handlers';

const most = 80;
const mostOfUntidy = 1000;

/** How well a contract answers a search, the best first; nothing when it does not. */
function rank({ symbol, name, expiry }: Instrument, words: string[]): number | undefined {
  const title = `${symbol} ${name}`.toUpperCase();
  if (!words.every((word) => title.includes(word))) return undefined;
  const first = words[0]!;
  // The expiry only breaks ties: an exact symbol with an expiry ranks 0 * 2 + 1 = 1, still ahead
  // of a symbol that merely starts with the word, at 2.
  const match = symbol === first ? 0 : symbol.startsWith(first) ? 1 : 2;
  return match * 2 + (expiry ? 1 : 0);
}

/** What is to stand first comes last, and some contracts are in both lists. */
function inTwoLists(found: readonly Instrument[]): string[][] {
  const records = found.map(untidyScripRecord);
  // Of the indexes 0 to 5 this list takes 0, 2, 3 and 5, and the next one 0, 1, 3 and 4, so no
  // record is lost and every third is sent twice.
  const others = records.filter((_, index) => index % 3 !== 1);
  const first = records.filter((_, index) => index % 3 !== 2);
  return [others, first];
}

/** Searches contracts by symbol and name. The reply begins with the number of the search. */
export const GetUniversalLookUpForKova: Handler = ({ broker, fields }) => {
  // With no word left nothing gets a rank, and the reply has no records.
  const words = (fields[C_V_TAG_SYMBOL] ?? '').toUpperCase().split(' ').filter(Boolean);
  const mask = fields[C_V_TAG_SCRIPTOKEN];
  const found = [...broker.market.quotes, ...broker.market.spreads]
    .map(({ instrument }) => ({ instrument, rank: words.length > 0 ? rank(instrument, words) : undefined }))
    .filter(({ instrument }) => {
      const { mapped } = segmentOf(instrument.segment)!;
      // All bits of the mapped id must be in the mask: a mask of 5 lets 4 through, but not 2.
      return mask === undefined || (Number(mask) & mapped) === mapped;
    })
    .filter((entry): entry is { instrument: Instrument; rank: number } => entry.rank !== undefined)
    .sort((one, other) => one.rank - other.rank)
    .slice(0, broker.isUntidy ? mostOfUntidy : most)
    .map(({ instrument }) => instrument);
  const lists = broker.isUntidy ? inTwoLists(found) : [found.map((instrument) => scripRecord(instrument))];
  const text = [fields[C_V_TAG_SERIES], ...lists.map((records) => records.join('#'))].join('$');
  if (broker.configuration.CHART_COMPRESS_LEVEL !== '5')
    return { ResponseStatus: true, ResponseString: text };
  return { ResponseStatus: true, ByteData: [...deflateSync(Buffer.from(text, 'latin1'))] };
};
