/*
 * Ranks the quotes of one segment and writes the leading ones as a list. The segment comes from
 * field 1 of the request and the ranking from field 95; `list` then cuts the sorted quotes and
 * formats them. Filtering makes a new array, so sorting it leaves `market.quotes` in its own
 * order.
 */
import type { Dictionary } from '@/core/Global';
import type { Market, Quote } from '../market/Market';
import { expiryText } from '../market/scripRecords';
import { tagged } from '../records';

const change = ({ last, close }: Quote) => (last - close) / close;

const record = (quote: Quote): string => {
  const { instrument, last, close, volume, turnover } = quote;
  return tagged(
    [
      [7, instrument.token],
      [31, instrument.symbol],
      [32, instrument.series],
      [43, instrument.kind],
      [33, expiryText(instrument.expiry)],
      [35, instrument.optionType ?? 'XX'],
      [34, instrument.strike ?? 0],
      [47, instrument.lot],
      [48, instrument.tick],
      [399, instrument.locator],
      [8, last],
      [92, close],
      [87, last < close ? '-' : '+'],
      [99, Math.abs(change(quote) * 100).toFixed(2)],
      [79, volume],
      [91, (turnover / instrument.locator).toFixed(2)],
    ],
    '$',
  );
};

const list = (code: number, request: Dictionary, quotes: Quote[]): string => {
  // A count that is absent, zero or not a number becomes 10; a negative one asks for the full
  // list.
  const most = Number(request['36']) || 10;
  const chosen = most < 0 ? quotes : quotes.slice(0, most);
  // Three separators nest here: `#` ends the head, `|` parts the records and `$` the fields within
  // a record.
  return [
    `64=${code}|1=${request['1']}|38=${request['38']}`,
    [`36=${chosen.length}`, ...chosen.map(record)].join('|'),
  ].join('#');
};

const inSegment = (market: Market, request: Dictionary): Quote[] =>
  market.quotes.filter(({ instrument }) => String(instrument.segment) === request['1']);

/** The scrips of a segment that rose most, or fell most. */
export function movers(market: Market, request: Dictionary): string {
  // The sign turns both the filter and the sorting round: with -1, a fall of 5% comes before one
  // of 2%. Unchanged scrips appear in neither list.
  const sign = request['95'] === '1' ? 1 : -1;
  const moved = inSegment(market, request).filter((quote) => sign * change(quote) > 0);
  return list(
    161,
    request,
    moved.sort((one, other) => sign * (change(other) - change(one))),
  );
}

/** The scrips of a segment that traded most, by volume or by value. */
export function mostActive(market: Market, request: Dictionary): string {
  const measure = ({ volume, turnover }: Quote) => (request['95'] === '1' ? volume : turnover);
  return list(
    162,
    request,
    inSegment(market, request).sort((one, other) => measure(other) - measure(one)),
  );
}
