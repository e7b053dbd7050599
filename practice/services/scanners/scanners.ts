/*
 * Lists the scans and the indices, and runs a chosen scan over the quotes of one segment. The
 * lists hand out the scan keys, index names and mapped segments that the analytics request sends
 * back. That request narrows the quotes by segment, index members, kind and month before the scan
 * sees them, and each hit becomes a record. An index name changed for an untidy broker is turned
 * back on the way in.
 */
import { segmentOf, segmentOfMapped } from '@/core/segmentTable';
import { rupees } from '../../books/texts';
import { constituentsOf } from '../../market/constituents';
import { indices } from '../../market/indices';
import type { Quote } from '../../market/Market';
import { secondsSince1980, strikeText } from '../../market/scripRecords';
import { table } from '../../records';
import { scans } from '../../research/scans';
import { answered, type Handler, refused } from '../handlers';

export const GetKovaScannerDetailsForAPP: Handler = () =>
  answered(
    table(
      scans.map(({ id, name, of, forClients }) => {
        // A scan of "shares" gives true and false, one of "contracts" the reverse, and any other
        // value true for both.
        const [shares, contracts] = [of !== 'contracts', of !== 'shares'];
        const segments = [shares, contracts, contracts, contracts];
        return [id, name, forClients ? 2 : 1, ...segments, 'T', `scan:${id}`, contracts, contracts];
      }),
    ),
  );

/**
 * Compared with the real name of an index, not with the one shown.
 */
const broad = ['Nifty 50', 'SENSEX', 'Nifty Midcap 100'];

/** Names may hold what ends other requests. */
const untidyNames: Record<string, string> = { 'Nifty Energy': 'OIL/GAS' };

/** What is not broad follows a sector. */
export const GetIndexSectorList: Handler = ({ broker: { isUntidy } }) =>
  answered(
    table(
      indices
        .filter(({ segment, symbols }) => segmentOf(segment)?.kind === 'cash' && symbols?.length !== 0)
        .map(({ name, segment, token }) => {
          // The filter above kept only indices with a known segment, so this lookup finds one. It
          // also dropped those with an empty list of symbols, but not those without a list.
          const { mapped, exchange } = segmentOf(segment)!;
          const shown = (isUntidy && untidyNames[name]) || name;
          return [shown, broad.includes(name) ? 1 : 2, mapped, exchange, `S${token}`];
        }),
    ),
  );

/**
 * The kind is matched by its beginning, so "FUT" takes every kind that starts so, while an option
 * type must match fully. Empty text matches all kinds.
 */
const isKind = ({ instrument: { kind, optionType } }: Quote, wanted: string): boolean =>
  wanted === 'All' || kind.startsWith(wanted) || optionType === wanted;

const months = ['Near', 'Next', 'Far'];

/** The contracts of one of the next months. */
function ofMonth(quotes: readonly Quote[], month: string): Quote[] {
  // Counts the distinct expiries among the quotes given, so segment, index and kind must be
  // filtered first. The comparison is needed because sort would otherwise order numbers as text.
  const expiries = [...new Set(quotes.map(({ instrument }) => Number(instrument.expiry)))].sort(
    (a, b) => a - b,
  );
  // "Next" takes the second earliest expiry. An unknown month or too few expiries gives undefined,
  // which no quote equals, so the result is empty.
  const wanted = expiries[months.indexOf(month)];
  return quotes.filter(({ instrument }) => Number(instrument.expiry) === wanted);
}

const inRupees = (scaled: number, { instrument }: Quote) => rupees(scaled, instrument);

/** Asked by position: what, the mapped segment, an index or "All", the scan and, of contracts, kind and month. */
export const GetAnalyticsData: Handler = ({ broker: { market, isUntidy }, text }) => {
  const [, mapped, index = 'All', key, kind, month] = text.split('|');
  const scan = scans.find(({ id }) => key === `scan:${id}`);
  const segment = segmentOfMapped(Number(mapped));
  if (!scan || !segment) return refused;
  // A name that was not changed for display is used as it came.
  const name = indices.find((one) => untidyNames[one.name] === index)?.name ?? index;
  // Undefined means no limit to members, unlike an empty list, which would let nothing through.
  const members = index === 'All' ? undefined : constituentsOf(market, name);
  const inSegment = market.quotes.filter(
    (quote) =>
      quote.instrument.segment === segment.id &&
      (!members || members.includes(quote.instrument)) &&
      isKind(quote, kind ?? 'All'),
  );
  // Without a month, the scan gets all expiries.
  const found = scan.find(month ? ofMonth(inSegment, month) : inSegment, market);
  // A last price of 105 after a close of 100 gives "5.00" percent. Quotes without an option type
  // or a strike get "XX" and "-0.01" in their place.
  const KovaScreener = found.map(([quote, sData]) => ({
    nToken: quote.instrument.token,
    nMarketSegmentId: isUntidy ? segment.id : segment.mapped,
    sSymbol: quote.instrument.symbol,
    sSeries: quote.instrument.series,
    sOptionType: quote.instrument.optionType ?? 'XX',
    nStrikePrice: strikeText(quote.instrument) || '-0.01',
    nExpiryDate: secondsSince1980(quote.instrument.expiry),
    nLTP: inRupees(quote.last, quote),
    nOpen: inRupees(quote.open, quote),
    nHigh: inRupees(quote.high, quote),
    nLow: inRupees(quote.low, quote),
    nClose: inRupees(quote.close, quote),
    nPercChange: ((quote.last / quote.close - 1) * 100).toFixed(2),
    nVolume: quote.volume,
    nOpenInterest: quote.openInterest,
    sData: String(sData),
  }));
  return { ResponseStatus: true, ResponseObject: JSON.stringify({ KovaScreener }) };
};
