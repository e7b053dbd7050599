/*
 * Picks the quotes worth a look from a list that the caller supplies. Each scan narrows the list
 * if it has a condition, then hands it to `ranked` with two functions: one gives the number to
 * sort by, the other the figure to show. The two often differ, as with a ratio to sort by and a
 * price to show. The scans keep no state; those for the 52 week range also ask the market for its
 * bars.
 */
import { rupees } from '../books/texts';
import type { Market, Quote } from '../market/Market';

/** What a scan has found, the best first, with the figure that it went by. */
type Found = [quote: Quote, figure: string | number][];

/**
 * `find` does not look at `of`: it ranks whatever quotes it is given, so the caller has to choose
 * the kind beforehand.
 */
interface Scan {
  id: number;
  name: string;
  /** Shares, contracts, or both. */
  of: 'shares' | 'contracts' | 'all';
  forClients?: boolean;
  find: (quotes: readonly Quote[], market: Market) => Found;
}

const most = 12;

const price = ({ instrument }: Quote, scaled: number) => rupees(scaled, instrument);

/** The highest first, by whatever is counted. */
function ranked(
  quotes: readonly Quote[],
  rank: (quote: Quote) => number,
  figure: (quote: Quote) => string | number,
) {
  // The rank is worked out once for each quote before sorting, since it may need a year of bars.
  // Sorting works on the mapped copy, so the caller's list keeps its order. Figures are worked out
  // after the cut, for twelve quotes at most.
  return quotes
    .map((quote) => ({ quote, rank: rank(quote) }))
    .sort((one, other) => other.rank - one.rank)
    .slice(0, most)
    .map(({ quote }): Found[number] => [quote, figure(quote)]);
}

/**
 * The quote's own high and low count along with the bars, so the range takes in the latest prices
 * and stays finite when there are no bars.
 */
function yearOf(market: Market, quote: Quote): { high: number; low: number } {
  const from = market.now();
  from.setFullYear(from.getFullYear() - 1);
  const bars = market.bars(quote, 'day', from);
  return {
    high: Math.max(quote.high, ...bars.map(({ high }) => high)),
    low: Math.min(quote.low, ...bars.map(({ low }) => low)),
  };
}

const change = ({ last, close }: Quote) => last / close - 1;
const none = () => '';
const openInterest = ({ openInterest: contracts }: Quote) => contracts;

export const scans: Scan[] = [
  {
    id: 3,
    name: 'Near the 52 week high',
    of: 'shares',
    find: (quotes, market) =>
      ranked(
        quotes,
        (quote) => quote.last / yearOf(market, quote).high,
        (quote) => price(quote, yearOf(market, quote).high),
      ),
  },
  {
    id: 4,
    name: 'Near the 52 week low',
    of: 'shares',
    // The sign is turned because `ranked` puts the highest first: with a low of 100, a last price
    // of 102 gives -1.02 and comes before 150 with -1.5.
    find: (quotes, market) =>
      ranked(
        quotes,
        (quote) => -quote.last / yearOf(market, quote).low,
        (quote) => price(quote, yearOf(market, quote).low),
      ),
  },
  {
    id: 5,
    name: 'Volume shockers',
    of: 'all',
    find: (quotes) =>
      ranked(
        quotes,
        ({ volume }) => volume,
        ({ volume }) => volume,
      ),
  },
  {
    id: 6,
    name: 'Near the upper price band',
    of: 'shares',
    find: (quotes) =>
      ranked(
        quotes,
        ({ last, highest }) => last / highest,
        (quote) => price(quote, quote.highest),
      ),
  },
  {
    id: 7,
    name: 'Near the lower price band',
    of: 'shares',
    find: (quotes) =>
      ranked(
        quotes,
        ({ last, lowest }) => -last / lowest,
        (quote) => price(quote, quote.lowest),
      ),
  },
  {
    id: 8,
    name: 'Open equals low',
    of: 'shares',
    // The strongest rise comes first: 105 after a close of 100 ranks as 0.05. There is no figure
    // to show, hence `none`.
    find: (quotes) =>
      ranked(
        quotes.filter(({ open, low }) => open === low),
        change,
        none,
      ),
  },
  {
    id: 9,
    name: 'Open equals high',
    of: 'shares',
    find: (quotes) =>
      ranked(
        quotes.filter(({ open, high }) => open === high),
        (quote) => -change(quote),
        none,
      ),
  },
  {
    id: 14,
    name: 'Open interest and price up',
    of: 'contracts',
    // An unchanged price gives 0 and so appears neither here nor in the scan for falling prices.
    find: (quotes) =>
      ranked(
        quotes.filter((quote) => change(quote) > 0),
        openInterest,
        openInterest,
      ),
  },
  {
    id: 15,
    name: 'Open interest up, price down',
    of: 'contracts',
    forClients: true,
    find: (quotes) =>
      ranked(
        quotes.filter((quote) => change(quote) < 0),
        openInterest,
        openInterest,
      ),
  },
];
