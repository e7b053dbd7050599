/*
 * Answers the vendor's market pages: large deals, futures against their shares, put-call ratios,
 * and indices with their constituents. Deals and world indices are made up from the companies'
 * random generators, while the other pages read the quotes of the practice market at the moment of
 * the request. Filters run before page, so a count applies to the rows that match. Quotes hold
 * prices in hundredths of a rupee, and the code here divides by 100 or leaves that to inRupees.
 */
import { C_V_NSE_DERIVATIVES } from '@/core/constants/segments';
import type { Broker } from '../../broker';
import type { Quote } from '../../market/Market';
import { expiryText } from '../../market/scripRecords';
import { companyCode, indexGroup } from '../../market/vendorCodes';
import { companiesOf, dayAway } from './companies';
import { cashSegment, indexRow, inRupees, sharesOf } from './quotes';
import { dayOf, dayText, list, page, type Row, vendorPages } from './replies';

const parties = [
  'Samudra Growth Fund',
  'Kaveri Family Trust',
  'Aravalli Securities Private Ltd',
  'Narmada Opportunities Fund, Scheme II, through its manager',
  'Blue Lagoon Holdings Ltd',
  'Shyam Lal Mehta',
];

/** Large trades of the last two weeks, a few a day, the newest first. */
function deals(broker: Broker, exchange: string | undefined, purpose: number): Row[] {
  // The exchange must have at least one share, as each deal picks one from this list.
  const shares = sharesOf(broker.market, exchange);
  // A company serves here as the source of random numbers for one day, not as the subject of the
  // deals. Ten of them give today and the nine days before: 6 deals today and 3 on each other day,
  // 33 in all.
  return companiesOf(broker)
    .slice(0, 10)
    .flatMap((company, age) => {
      // The purpose tells bulk deals from block deals; without it both pages would ask for the
      // same draws.
      const chance = company.random(purpose);
      return Array.from({ length: age === 0 ? 6 : 3 }, (_, index) => {
        const { instrument, close } = shares[Math.floor(chance() * shares.length)]!;
        return {
          Date: dayAway(broker, -age),
          ScripName: instrument.symbol,
          ClientName: parties[Math.floor(chance() * parties.length)],
          BuySell: index % 2 === 0 ? 'B' : 'S',
          QuantityShares: Math.round(20 + chance() * 900) * 1000,
          AveragePrice: ((close / 100) * (0.99 + chance() * 0.02)).toFixed(2),
        };
      });
    });
}

const dealsPage =
  (purpose: number) =>
  ([exchange, from, to, count]: string[], { broker }: { broker: Broker }) => {
    // A bound that can't be read as a day leaves that side open: below, the row's own date takes
    // its place and the comparison holds. Both bounds are inclusive.
    const [first, last] = [dayOf(from), dayOf(to)];
    const rows = deals(broker, exchange, purpose).filter(({ Date: day }) => {
      const date = dayOf(String(day))!;
      return date >= (first ?? date) && date <= (last ?? date);
    });
    return list('stocklist', 'stock', page(rows, '1', count));
  };

/**
 * Having no strike separates futures from options. The test for an underlying is what lets premium
 * read it without a check.
 */
const futures = ({ market }: Broker): Quote[] =>
  market.quotes.filter(
    ({ instrument }) =>
      instrument.segment === C_V_NSE_DERIVATIVES && instrument.underlying && instrument.strike === undefined,
  );

/** How much more than its share a future costs, in rupees; below 0 it is at a discount. */
function premium({ market }: Broker, future: Quote): number {
  const { segment, token } = future.instrument.underlying!;
  // Both prices are in hundredths: 250500 for the future and 250000 for the share make a premium
  // of 5.
  return (future.last - market.quote(segment, token)!.last) / 100;
}

function premiums(broker: Broker, kind: string | undefined): Row[] {
  // Turning the sign for discounts lets one filter and one descending sort serve both pages: -3.5
  // becomes 3.5 and is printed as a discount. A kind that doesn't start with "d", or none, means
  // premiums. A future at exactly its share's price is on neither page.
  const sign = kind?.startsWith('d') ? -1 : 1;
  return futures(broker)
    .map((future) => ({ future, amount: premium(broker, future) * sign }))
    .filter(({ amount }) => amount > 0)
    .sort((one, other) => other.amount - one.amount)
    .map(({ future: { instrument }, amount }) => ({
      symbol: instrument.symbol,
      expdate: dayText(instrument.expiry!),
      premium: sign > 0 ? amount.toFixed(2) : '',
      discount: sign < 0 ? amount.toFixed(2) : '',
    }));
}

function putCallRatio({ market }: Broker, symbol: string | undefined, expiry: string | undefined): Row[] {
  // The path writes the expiry with hyphens, so "25-Jun-2026" is compared as "25JUN2026".
  const options = market.quotes.filter(
    ({ instrument }) =>
      instrument.symbol === symbol &&
      instrument.optionType &&
      expiryText(instrument.expiry) === expiry?.replaceAll('-', '').toUpperCase(),
  );
  // Past this point there is a first option to read the expiry from.
  if (options.length === 0) return [];
  // A type without options adds up to 0.
  const sum = (type: string, key: 'openInterest' | 'volume') =>
    options
      .filter(({ instrument }) => instrument.optionType === type)
      .reduce((total, quote) => total + quote[key], 0);
  // Puts are divided by calls: an open interest of 1500 in puts and 1000 in calls gives 1.50.
  const [PutOI, CallOI] = [sum('PE', 'openInterest'), sum('CE', 'openInterest')];
  const [PutQty, CallQty] = [sum('PE', 'volume'), sum('CE', 'volume')];
  return [
    {
      Symbol: symbol,
      expdate: dayText(options[0]!.instrument.expiry!),
      PutOI,
      CallOI,
      TotOI: PutOI + CallOI,
      PCRatioOI: (PutOI / CallOI).toFixed(2),
      PutQty,
      CallQty,
      TotQty: PutQty + CallQty,
      PCRatioQty: (PutQty / CallQty).toFixed(2),
    },
  ];
}

/**
 * The closes are those of the day before; the page adds a drawn change to get today's.
 */
const worldIndices: [name: string, country: string, close: number][] = [
  ['Alder Composite', 'United States', 5988.4],
  ['Thames 100', 'United Kingdom', 8291.75],
  ['Rhein 40', 'Germany', 20341.2],
  ['Sakura 225', 'Japan', 39280.55],
  ['Harbour Index', 'Hong Kong', 19866.1],
  ['Straits Index', 'Singapore', 3807.9],
];

const constituents = ({ market }: Broker, exchange: string | undefined, group: string | undefined): Row[] => {
  const index = market.indexQuotes.find(
    (quote) => quote.segment === cashSegment(exchange) && indexGroup(quote) === group,
  );
  // An exchange and group that match no index give an empty list.
  if (!index) return [];
  // These two indices hold all shares of the exchange. Another takes every fourth, beginning at
  // the remainder of its token: a token of 26 leaves 2 and so takes positions 2, 6, 10 and on.
  // Membership therefore depends on the order in which sharesOf lists the shares.
  const isWhole = ['NIFTY', 'SENSEX'].includes(group!);
  return sharesOf(market, exchange)
    .filter((_, position) => isWhole || position % 4 === Number(index.token) % 4)
    .map((quote) => ({
      co_code: companyCode(quote.instrument),
      symbol: quote.instrument.symbol,
      Price: inRupees(quote).last,
      prevclosePrice: inRupees(quote).close,
    }));
};

export const pages = vendorPages({
  'Bulk-Deals': dealsPage(21),
  'Block-Deals': dealsPage(22),
  'premium-discount': ([kind, , count], { broker }) =>
    list('premiumdiscountList', 'premiumdiscount', page(premiums(broker, kind), '1', count)),
  'Pull-Call-Ratio': ([symbol, expiry], { broker }) =>
    list('putcallratioList', 'putcallratio', putCallRatio(broker, symbol, expiry)),
  'World-Indices': (_parts, { broker }) =>
    list(
      'worldindiceslist',
      'worldindices',
      worldIndices.map(([IndexName, IndexCountry, close], index) => {
        // Each index borrows the generator of the company at its position, so there must be at
        // least as many companies as indices. A draw of 0.75 on a close of 8291.75 gives 0.25 *
        // 0.02 = 0.5%, a change of 41.46 and a new close of 8333.21.
        const change = close * ((companiesOf(broker)[index]!.random(31)() - 0.5) * 0.02);
        return {
          IndexId: 301 + index,
          IndexName,
          IndexCountry,
          Date: dayAway(broker, 0),
          ClosePrice: (close + change).toFixed(2),
          Change: change.toFixed(2),
          PercentageChange: ((change / close) * 100).toFixed(2),
          PreviousClosePrice: close.toFixed(2),
        };
      }),
    ),
  'indices-info': ([exchange], { broker: { market } }) =>
    list(
      'indexlist',
      'index',
      market.indexQuotes
        .filter(({ segment }) => segment === cashSegment(exchange))
        .map((index) => indexRow(index, market.now())),
    ),
  'Index-Constituents': ([exchange, group, count], { broker }) =>
    list('stocklist', 'stock', page(constituents(broker, exchange, group), '1', count)),
});
