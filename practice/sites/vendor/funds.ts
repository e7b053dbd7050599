/*
 * Answers the vendor's mutual fund pages from a list of schemes that is built once, when the
 * module loads. Every house offers every category in every plan, and the position in that grid
 * decides a scheme's code and its base value. Gains and net asset values are drawn from seeds made
 * of the scheme code, so repeated requests agree and the best and worst of a class match what
 * those schemes report themselves. The page functions select schemes first, then build their rows,
 * and cut these to the size asked for.
 */
import type { Broker } from '../../broker';
import { seededRandom } from '../../random';
import { dayAway } from './companies';
import { list, page, type Row, vendorPages } from './replies';

const houses = ['Samudra Mutual Fund', 'Narmada Mutual Fund', 'Blue Lagoon Mutual Fund'];
const categories = ['Equity, flexi cap', 'Equity, large cap', 'Hybrid, balanced', 'Debt, short duration'];
/**
 * The ending of a plan matters: dividends recognises a paying scheme by a name that ends in
 * "Income".
 */
const growth = ['Direct Plan - Growth', 'Regular Plan - Growth', 'Direct Plan - Income'];

interface Scheme {
  code: string;
  house: string;
  /**
   * Position in categories, not the code that the pages show; categoryCode turns it into that.
   */
  category: number;
  name: string;
  /** Net asset value in rupees. */
  value: number;
}

/**
 * Both the schemes and the list of houses use this, so a house from the list can be used to filter
 * schemes.
 */
const houseCode = (index: number): string => String(41 + index);

const schemes: Scheme[] = houses.flatMap((house, index) =>
  categories.flatMap((category, kind) =>
    growth.map((plan, form) => {
      // Numbers the grid without gaps, the plan changing fastest. House 1, category 2 and plan 1
      // give (1 * 4 + 2) * 3 + 1 = 19, hence the code 2220 and a value of 18 + 703 % 130 = 71.
      // Adding or moving an entry in the three lists changes the codes of later schemes.
      const number = (index * categories.length + kind) * growth.length + form;
      // Takes what follows the comma, so "Hybrid, balanced" becomes "Balanced" in the name.
      const title = category.split(', ').pop()!;
      return {
        code: String(2201 + number),
        house: houseCode(index),
        category: kind,
        name: `${house.replace(' Mutual Fund', '')} ${title.charAt(0).toUpperCase()}${title.slice(1)} Fund, ${plan}`,
        value: 18 + ((number * 37) % 130),
      };
    }),
  ),
);

const categoryCode = (index: number): string => String(1042 + index);

/** The vendor's own spelling of each period: its key, then those of the best, the worst and the average of its class. */
const periods = [
  ['Oneweek', 'WeekMax', 'WeekMaxCode', 'WeekMaxname', 'WeekMin', 'WeekMinCode', 'WeekMinname', 'WeekAverage'],
  ['OneMonth', 'OneMonthMax', 'OneMonthMaxCode', 'OneMonthMaxname', 'OneMonthMin', 'OneMonthMinCode', 'OneMonthMinname', 'OneMonthAverage'],
  ['ThreeMonth', 'ThreeMonthMax', 'ThreeMonthMaxCODE', 'ThreeMonthMaxname', 'ThreeMonthMin', 'ThreeMonthMinCODE', 'ThreeMonthMinname', 'ThreeMonthAverage'],
  ['SixMonth', 'SixMonthMax', 'SixMonthMaxCODE', 'SixMonthMaxname', 'SixMonthin', 'SixMonthMinCODE', 'SixMonthinname', 'SixMonthAverage'],
  ['OneYear', 'OneYearMax', 'OneYearMaxCode', 'OneYearMaxname', 'OneYearMin', 'OneYearMinCode', 'OneYearMinname', 'OneYearAverage'],
  ['ThreeYear', 'ThreeYearMax', 'ThreeYearMaxCode', 'ThreeYearMaxname', 'ThreeYearMin', 'ThreeYearMinCode', 'ThreeYearrMinname', 'ThreeYearAverage'],
  ['FiveYear', 'FiveYearMax', 'FiveYearMaxCode', 'FiveYearMaxname', 'FiveYearMin', 'FiveYearMinCode', 'FiveYearMinname', 'FiveYearAverage'],
  ['Inception', 'INCMax', 'INCMaxCODE', 'InceptionMaxName', 'INCMin', 'INCMinCODE', 'InceptionMinName', 'INCAverage'],
] as const; // prettier-ignore

const perCent = [0.4, 1.6, 3.8, 8, 16, 33, 52, 90];

/** What a scheme has gained over a period; the same for everybody who asks. */
const gain = ({ code }: Scheme, period: number): number =>
  perCent[period]! * (0.3 + seededRandom(Number(code) * 10 + period)() * 1.2) - 0.3;

function performance(broker: Broker, scheme: Scheme): Row {
  // The scheme is among its own peers, so the list has at least one entry and the best, the worst
  // and the average exist.
  const peers = schemes.filter(({ category }) => category === scheme.category);
  // The position of a period here also picks its entry in perCent, so both lists must keep the
  // same order. It is the last digit of the seed too, which keeps the seeds of different schemes
  // apart: 2201 uses 22010 to 22017. For one year, a draw of 0.5 gives 16 * 0.9 - 0.3 = 14.10.
  const figures = periods.map(([own, max, maxCode, maxName, min, minCode, minName, average], period) => {
    // Sorted into a new array from the highest gain to the lowest; peers keeps its order for the
    // next period.
    const ranked = peers.toSorted((one, other) => gain(other, period) - gain(one, period));
    const [best, worst] = [ranked[0]!, ranked.at(-1)!];
    const sum = peers.reduce((total, peer) => total + gain(peer, period), 0);
    return {
      [own]: gain(scheme, period).toFixed(2),
      [max]: gain(best, period).toFixed(2),
      [maxCode]: best.code,
      [maxName]: best.name,
      [min]: gain(worst, period).toFixed(2),
      [minCode]: worst.code,
      [minName]: worst.name,
      [average]: (sum / peers.length).toFixed(2),
    };
  });
  // Joins the eight partial objects into one flat row. A key used by two periods would keep just
  // the later value, so the names must differ.
  return Object.assign(
    {
      Date: dayAway(broker, -1),
      SchemeClassCode: categoryCode(scheme.category),
      SchemeClass: categories[scheme.category],
    },
    ...figures,
  );
}

const netAssetValues = (broker: Broker, { code, value }: Scheme): Row[] =>
  Array.from({ length: 10 }, (_, age) => {
    // The value falls by 0.2% for each day further back, with a small draw on top. A base of 100,
    // an age of 5 and a draw of 0.5 give 100 * (1 - 0.01 + 0.0015) = 99.15.
    const now = value * (1 - age * 0.002 + seededRandom(Number(code) + age)() * 0.003);
    return {
      NavDate: dayAway(broker, -1 - age),
      NavRS: now.toFixed(4),
      NavRepurchasePrice: (now * 0.995).toFixed(4),
      NavSalePrice: now.toFixed(4),
      SaleLoad: '0.00',
      PurchaseLoad: '0.00',
      Entry: '0.00',
      Exit: '0.50',
      FiftyTwoWeekHigh: (value * 1.05).toFixed(4),
      FiftyTwoWHightDate: dayAway(broker, -35),
      FiftyTwoWeekLow: (value * 0.83).toFixed(4),
      FiftyTwoWLowDate: dayAway(broker, -210),
      LaunchDate: '14-Aug-2012',
      Size: (value * 130).toFixed(2),
    };
  });

/**
 * Four payouts, 65 days apart with the newest first, each with its record date one day before. The
 * keys of the gains follow the order of perCent but stop before the one since inception, and the
 * first is spelled OneWeek here, unlike in periods.
 */
const dividends = (broker: Broker, scheme: Scheme): Row[] =>
  // Only income plans pay.
  scheme.name.endsWith('Income')
    ? Array.from({ length: 4 }, (_, index) => ({
        DivPer: (15 - index * 1.25).toFixed(2),
        NavRS: (scheme.value * (1 - index * 0.04)).toFixed(4),
        DividendAmount: (1.5 - index * 0.125).toFixed(2),
        DividendPercentagePU: (1.5 - index * 0.125).toFixed(2),
        DividendType: 'Interim',
        DividendDate: dayAway(broker, -24 - index * 65),
        RecordDate: dayAway(broker, -25 - index * 65),
        VClassCode: 12,
        DividendTypeCode: 'I',
        VClass: 'Payout',
        TypeName: 'Regular',
        NavPrice: (scheme.value * (1 - index * 0.04)).toFixed(4),
        NavDate: dayAway(broker, -25 - index * 65),
        ...Object.fromEntries(
          ['OneWeek', 'OneMonth', 'ThreeMonth', 'SixMonth', 'OneYear', 'ThreeYear', 'FiveYear'].map(
            (key, period) => [key, gain(scheme, period).toFixed(2)],
          ),
        ),
      }))
    : [];

/**
 * Codes are unique, so this holds one scheme or none. Returning a list lets the pages map over it,
 * and an unknown code ends as an empty answer without a check.
 */
const found = (code: string | undefined): Scheme[] => schemes.filter((scheme) => scheme.code === code);

/**
 * Dividend-Details wants the house to match as well as the code; the performance and value pages
 * skip the parts before the code.
 */
export const pages = vendorPages({
  'Fund-House': () =>
    list(
      'amclist',
      'amc',
      houses.map((CompanyName, index) => ({ MF_cocode: houseCode(index), CompanyName })),
    ),
  Category: () =>
    list(
      'schemescategorylist',
      'category',
      categories.map((SchemeClass, index) => ({ SchemeClassCode: categoryCode(index), SchemeClass })),
    ),
  'Scheme-Master': ([house, code, number, size]) => {
    // A "-" in the path leaves that filter out. Filtering comes before paging, so the page number
    // counts matching schemes.
    const rows = schemes
      .filter((scheme) => (house === '-' || scheme.house === house) && (code === '-' || scheme.code === code))
      .map(({ code, name }) => ({ MF_SchemeCode: code, CompanyName: name }));
    return list('schemelist', 'scheme', page(rows, number, size));
  },
  'Scheme-Performance': ([, , code], { broker }) =>
    list(
      'schemelist',
      'scheme',
      found(code).map((scheme) => performance(broker, scheme)),
    ),
  'Scheme-NAV-Details': ([, , code, count], { broker }) =>
    list(
      'schemelist',
      'scheme',
      found(code).flatMap((scheme) => page(netAssetValues(broker, scheme), '1', count)),
    ),
  'Dividend-Details': ([house, code, , count], { broker }) =>
    list(
      'schemelist',
      'scheme',
      found(code)
        .filter((scheme) => scheme.house === house)
        .flatMap((scheme) => page(dividends(broker, scheme), '1', count)),
    ),
});
