/*
 * Answers the vendor's pages of sector news and of money flows with rows made anew for each
 * request. News crosses the broker's companies with a fixed set of stories; flows turn chance
 * figures for twenty days into purchases, sales and nets, which `foreign`, `domestic` and `funds`
 * then name as their pages want. The rows go through `list`, which makes texts of the values. No
 * state is kept here, so the codes and numbers that lead from one page to the next must come out
 * alike each time.
 */
import type { Broker } from '../../broker';
import { companiesOf, dayAway } from './companies';
import { list, page, type Row, vendorPages } from './replies';

/**
 * Sorted, so that a sector's place, and with it its code, does not depend on the order of the
 * companies.
 */
const sectorsOf = (broker: Broker) => [...new Set(companiesOf(broker).map(({ sector }) => sector))].sort();
/**
 * The first sector gets 101 and the third 103. A new sector moves the codes of those sorted after
 * it.
 */
const sectorCode = (broker: Broker, sector: string): string =>
  String(101 + sectorsOf(broker).indexOf(sector));

/**
 * A story's place counts: it sets the date and the `sno`, and the number of stories spaces the
 * companies apart.
 */
const stories: [heading: string, text: string][] = [
  [
    '{name} plans to grow in the south',
    '{name} will spend Rs. 240 crore over two years on new sites in Tamil Nadu and Karnataka, paid for from its own funds. Work begins in April.',
  ],
  [
    'Demand in {sector} steadier than expected',
    'Orders in the last quarter were 6 per cent above those of a year ago, the industry association said. {name} and its peers have raised their forecasts slightly.',
  ],
  [
    '{name} raises Rs. 500 crore in debentures',
    'The issue was subscribed 2.3 times. The money replaces older loans and lowers the yearly interest bill by about Rs. 9 crore.',
  ],
  [
    'Costs weigh on {sector}',
    'Higher freight and energy prices took about one percentage point off margins, analysts said, with little relief in sight before the summer.',
  ],
  [
    '{name} names a new head of operations',
    'The change takes effect at the start of next month. The outgoing head stays as an adviser until September.',
  ],
  [
    'Regulator proposes simpler rules for {sector}',
    'The draft is open for comments for thirty days. Smaller companies would report twice a year instead of every quarter.',
  ],
];

/** All news of the sectors, the newest first; `sno` tells one from another. */
const news = (broker: Broker) =>
  companiesOf(broker).flatMap(({ name, sector }, company) =>
    stories.map(([heading, text], index) => {
      const write = (pattern: string) => pattern.replaceAll('{name}', name).replaceAll('{sector}', sector);
      // With six stories, the fourth of the third company gets 5000 + 2 * 6 + 3 = 5015. The index
      // stays below the number of stories, so companies never share a number.
      return {
        sno: String(5000 + company * stories.length + index),
        sect_code: sectorCode(broker, sector),
        Heading: write(heading),
        Date: dayAway(broker, -index),
        text: write(text),
      };
    }),
  );

interface Day {
  date: string;
  /** From 0 to 1, one for each figure of the day. */
  chance: () => number;
}

/**
 * Needs at least one company, whose chances serve for the whole market. With 20 days, `purpose *
 * 100 + index` differs for each day of each purpose: index 4 of purpose 3 gives 304.
 */
function days(broker: Broker, purpose: number): Day[] {
  const [company] = companiesOf(broker);
  return Array.from({ length: 20 }, (_, index) => ({
    date: dayAway(broker, -1 - index),
    chance: company!.random(purpose * 100 + index),
  }));
}

const crores = (value: number): string => value.toFixed(2);

/** Purchases and sales of a kind of paper, whose net adds up from the oldest day on. */
function flows(broker: Broker, purpose: number, usual: number) {
  let total = usual;
  return days(broker, purpose)
    .reverse()
    .map(({ date, chance }) => {
      // Each side lies between 0.85 and 1.15 times the usual: of 3000, a chance of 0 makes 2550
      // and one of 0.5 makes 3000.
      const [bought, sold] = [usual * (0.85 + chance() * 0.3), usual * (0.85 + chance() * 0.3)];
      // Taken from the rounded texts, so that the columns agree: 3100.126 less 2900.004 is shown
      // as 3100.13, 2900.00 and 200.13, not 200.12.
      const net = Number(crores(bought)) - Number(crores(sold));
      total += net;
      return { date, bought: crores(bought), sold: crores(sold), net: crores(net), total: crores(total) };
    })
    .reverse();
}

function foreign(broker: Broker): Row[] {
  // Both flows cover the same days in the same order, so one index pairs them.
  const debt = flows(broker, 2, 3000);
  return flows(broker, 1, 12000).map((equity, index) => ({
    FIIDate: equity.date,
    EquityGrossPurchase: equity.bought,
    DebtGrossPurchase: debt[index]!.bought,
    EquityGrossSales: equity.sold,
    DebtGrossSales: debt[index]!.sold,
    EquityNetInvestment: equity.net,
    DebtNetInvestment: debt[index]!.net,
    EquityCumulativeNetInvestment: equity.total,
    DebtCumulativeNetInvestment: debt[index]!.total,
  }));
}

function funds(broker: Broker): Row[] {
  const debt = flows(broker, 5, 5200);
  return flows(broker, 4, 7400).map((equity, index) => ({
    TransactionDate: equity.date,
    EquityGrossPurchase: equity.bought,
    DebtGrossPurchase: debt[index]!.bought,
    EquityGrossSale: equity.sold,
    DebtGrossSale: debt[index]!.sold,
    EquityNetPurchaseSales: equity.net,
    DebtNetPurchaseSales: debt[index]!.net,
  }));
}

const domestic = (broker: Broker): Row[] =>
  flows(broker, 3, 11000).map(({ date, bought, sold, net }) => ({
    tr_date: date,
    buy_value: bought,
    sell_value: sold,
    net_value: net,
  }));

export const pages = vendorPages({
  'Sector-List': (_parts, { broker }) =>
    list(
      'SectorList',
      'Sector',
      sectorsOf(broker).map((sect_name) => ({ sect_code: sectorCode(broker, sect_name), sect_name })),
    ),
  'Sector-Wise-News': ([sector, number, size], { broker }) => {
    // A "-" asks for all sectors. Filtering comes before paging, so that pages count matching
    // rows.
    const rows = news(broker).filter(({ sect_code }) => sector === '-' || sect_code === sector);
    return list(
      'SectorNewsList',
      'SectorNews',
      page(rows, number, size).map(({ text: _text, ...row }) => row),
    );
  },
  'Sector-Wise-News-details': ([number], { broker }) => {
    // An unknown number gives an empty list, not a failure.
    const found = news(broker).filter(({ sno }) => sno === number);
    const rows = found.map(({ text, ...row }) => ({ ...row, Details: text }));
    return list('SectorNewsDetailsList', 'SectorNewsDetails', rows);
  },
  'FII-Investment': (_parts, { broker }) => list('fiiinvestmentlist', 'fiiinvestment', foreign(broker)),
  'DII-Investment': (_parts, { broker }) => list('Diiinvestmentlist', 'Diiinvestment', domestic(broker)),
  'MF-Investment': (_parts, { broker }) => list('mfinvestmentlist', 'mfinvestment', funds(broker)),
});
