/*
 * Answers the vendor's pages of new and further share issues. Two fixed tables are turned into
 * Issue objects at load; each page takes a slice of one table and a stage, and issueRow dates the
 * issues relative to the broker's day, so the stages move along with the calendar. The stage also
 * decides which spelling of the keys a row has.
 */
import type { Broker } from '../../broker';
import { dayAway } from './companies';
import { list, page, type Row, vendorPages } from './replies';

interface Issue {
  name: string;
  shares: string;
  /**
   * Shares times the upper price, in crores: 1.2 crore shares at 400 make 480.00. It is stored as
   * text, so a change of shares or price needs a change here.
   */
  crores: string;
  prices: [from: string, to: string];
  lot: number;
  purpose: string;
}

/**
 * The mapping function stands further down and is usable here because function declarations are
 * hoisted; as a const arrow function it would throw at load.
 */
const first: Issue[] = [
  ['Nilgiri Instruments Ltd', '1,20,00,000', '480.00', '380', '400', 37, 'To build a second factory at Coimbatore and to repay loans.'],
  ['Saraswati Publishing House Ltd', '64,50,000', '62.57', '92', '97', 150, 'To buy printing machines and for general purposes of the company.'],
  ['Vayu Coolers Ltd', '2,10,00,000', '1302.00', '590', '620', 24, 'To let early investors sell a part of their shares.'],
  ['Malwa Grains Ltd', '88,00,000', '133.76', '145', '152', 95, 'To build a second milling plant at Dewas, to repay part of the loans, and for general purposes of the company.'],
  ['Konkan Ferries Ltd', '1,05,00,000', '342.30', '310', '326', 45, 'To order four ferries and to renew the jetties at three ports.'],
  ['Tungabhadra Cements Ltd', '3,00,00,000', '1890.00', '600', '630', 23, 'To add a kiln and a power plant that runs on its waste heat.'],
].map(issue); // prettier-ignore

const further: Issue[] = [
  ['Gangotri Hydro Power Ltd', '4,00,00,000', '600.00', '145', '150', 100, 'To finish the second power station on the Bhagirathi.'],
  ['Sagar Shipping Company Ltd', '90,00,000', '153.00', '165', '170', 85, 'To buy two bulk carriers.'],
  ['Elmwood Paper Mills Ltd', '1,50,00,000', '127.50', '82', '85', 175, 'To replace the oldest paper machine.'],
].map(issue); // prettier-ignore

function issue([name, shares, crores, from, to, lot, purpose]: (string | number)[]): Issue {
  // The lot is left out because it stays a number, which is why the purpose is at position 5 and
  // not 6.
  const text = [name, shares, crores, from, to, purpose].map(String);
  return {
    name: text[0]!,
    shares: text[1]!,
    crores: text[2]!,
    prices: [text[3]!, text[4]!],
    lot: Number(lot),
    purpose: text[5]!,
  };
}

type Stage = 'open' | 'forthcoming' | 'closed';

/** Days from today on which an issue of a stage opens. */
const opening: Record<Stage, number> = { open: -1, forthcoming: 6, closed: -20 };

function issueRow(
  broker: Broker,
  { name, shares, crores, prices, lot, purpose }: Issue,
  stage: Stage,
  index: number,
) {
  // Closed issues go 12 days further back for each position, the others one day forward. The
  // second closed issue opens at -20 - 12 = -32, closes at -29 and is listed at -24.
  const opens = opening[stage] - (stage === 'closed' ? index * 12 : -index);
  const row: Row = {
    OPENDATE: dayAway(broker, opens),
    CLOSDATE: dayAway(broker, opens + 3),
    NOSHISSUED: shares,
    IssueSize: crores,
    PARVALUE: 10,
    MULTIPLES: lot,
    ISSUEPRICE: prices[0],
    // The band of an issue that is still to come may be open at its upper end.
    ISSUEPRI2: stage === 'forthcoming' && index === 0 ? undefined : prices[1],
    MIN_APPLN: lot,
  };
  // The key of the name is lname, LNAME or Lname depending on the stage, and that of the type
  // varies too, so these fields can't move into the shared row.
  if (stage === 'open') return { lname: name, ISSUETYPE: 'Book built', ...row };
  if (stage === 'forthcoming') return { LNAME: name, IssueType: 'Book built', ...row };
  // The results depend on the position: the totals run 1842.60, 921.30, 614.20. The listing price
  // is 12.5% above the upper price, so 152 gives 171.00.
  return {
    Lname: name,
    IssueType: 'Book built',
    ...row,
    RATING1: `${3 + (index % 3)} of 5`,
    TOTAL: (1842.6 / (index + 1)).toFixed(2),
    LISTPRICE: (Number(prices[1]) * 1.125).toFixed(2),
    LISTSTEXCH: 'NSE',
    LISTDATE: dayAway(broker, opens + 8),
    TOT_EQTY: '35,20,00,000',
    OBJECTDET: purpose,
  };
}

/**
 * Rows are built before the page is cut, so an issue keeps its position, and with it its dates, on
 * whichever page it appears.
 */
const of =
  (issues: Issue[], stage: Stage) =>
  ([number, size]: string[], { broker }: { broker: Broker }) =>
    list(
      'companylist',
      'company',
      page(
        issues.map((entry, index) => issueRow(broker, entry, stage, index)),
        number,
        size,
      ),
    );

/**
 * The forthcoming further issues have an empty table, which gives an empty list.
 */
export const pages = vendorPages({
  'Open-IPOs': of(first.slice(0, 3), 'open'),
  'ForthComing-IPOs': of(first.slice(5), 'forthcoming'),
  'Closed-IPO': of(first.slice(3), 'closed'),
  'Open-FPO': of(further.slice(0, 1), 'open'),
  'ForthComing-FPO': of([], 'forthcoming'),
  'Closed-FPO': of(further.slice(1), 'closed'),
});
