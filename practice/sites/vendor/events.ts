/*
 * Answers the vendor's pages on company events, from announcements and dividends to mergers and
 * new names. Most rows are not stored but derived from a company's place in the list and from
 * today, so the events move along with the calendar and shift when the companies change order. A
 * page handler takes its arguments from the parts of the path, has the rows built, narrows them by
 * company, kind or day where the page allows it, cuts out the requested page and wraps it under
 * the list and item names given.
 */
import type { Broker } from '../../broker';
import { type Company, companiesOf, dayAway } from './companies';
import { dayOf, list, page, type Row, vendorPages } from './replies';

const notices = [
  ['Financial results for the quarter', 'The Board of Directors has approved the unaudited results for the quarter. The limited review report is enclosed.'],
  ['Intimation of a meeting with analysts and investors', 'Officers of the company will meet analysts and institutional investors. No price-sensitive information will be shared.'],
  ['Allotment of non-convertible debentures', 'The company has allotted secured, listed, redeemable debentures of Rs. 500 crore for five years.'],
  ['Appointment of an independent director', 'On the recommendation of the nomination committee the Board has appointed an independent director for five years.'],
  ['Closure of the trading window', 'The trading window for designated persons is closed until 48 hours after the results are declared.'],
] as const; // prettier-ignore

/** Each company speaks again after a while; the newest comes first. */
function announcements(broker: Broker, exchange: string | undefined): Row[] {
  // For "bse" the companies are all listed; for another exchange only those marked as being on
  // both.
  return companiesOf(broker)
    .filter(({ onBothExchanges }) => onBothExchanges || exchange === 'bse')
    .flatMap((company, index) =>
      [0, 1].map((again) => {
        // Two notices for each company, two places apart in a list of five, so they differ:
        // company 3 gets the fourth notice and then the first.
        const [Caption, Memo] = notices[(index + again * 2) % notices.length]!;
        // Age in working days. Four companies in a row share a day and speak again five days
        // earlier: company 9 has the ages 2 and 7. The sort below needs this number, which is then
        // dropped from the row.
        const age = Math.floor(index / 4) + again * 5;
        return {
          age,
          row: {
            co_code: company.code,
            CompanyLongName: company.name,
            Caption,
            Date: dayAway(broker, -age),
            Memo,
          },
        };
      }),
    )
    .sort((one, other) => one.age - other.age)
    .map(({ row }) => row);
}

/** A list of what companies do, one after another on working days from `first` on. */
const coming = (
  broker: Broker,
  first: number,
  write: (company: Company, day: string, index: number) => Row,
) =>
  companiesOf(broker).map((company, index) =>
    write(company, dayAway(broker, first + Math.floor(index / 3)), index),
  );

/**
 * The order matters: the first kind goes to companies at even places, and the other three take
 * turns at the odd ones.
 */
const kinds = ['Dividend', 'Bonus', 'Split', 'Rights'];
/**
 * The furthest working day ahead that a period takes in, itself included. An unknown or absent
 * period counts as today.
 */
const lengths: Record<string, number | undefined> = { today: 0, week: 4, month: 20 };

function actions(broker: Broker, period: string | undefined, kind: string | undefined): Row[] {
  const last = lengths[period ?? ''] ?? 0;
  // Company 7 is odd and floor(7 / 2) % 3 is 0, so its action is a bonus. It falls floor(7 / 3) *
  // 2 = 4 working days ahead, which "week" still includes and "today" does not.
  return companiesOf(broker).flatMap((company, index) => {
    // Half of the companies pay a dividend; the others are shared by the other kinds.
    const own = index % 2 === 0 ? 'Dividend' : kinds[1 + (Math.floor(index / 2) % 3)]!;
    // Three companies share a day, and only every second working day has actions.
    const away = Math.floor(index / 3) * 2;
    return own === kind && away <= last ? [actionOf(broker, company, own, away)] : [];
  });
}

/**
 * Writes the fields common to the kinds and adds those of the one asked for. The payment or issue
 * falls one working day after the record date.
 */
function actionOf(broker: Broker, company: Company, kind: string, away: number): Row {
  const [record, paid] = [dayAway(broker, away), dayAway(broker, away + 1)];
  // Sales are whole numbers, so a dividend lies between 1.50 and 9.50 and stays the same for a
  // company. Sales of 1000 leave 1 and give "2.50".
  const amount = ((company.sales % 9) + 1.5).toFixed(2);
  // The dividend as a percentage of the face value: 2.50 on a share of 10 is "25.00", on a share
  // of 2 "125.00".
  const per = ((Number(amount) / company.faceValue) * 100).toFixed(2);
  // The record date is spelled "RecordDate" for dividends and bonuses but "recorddate" for splits
  // and rights. The dated pages at the end name these keys to filter by, so both places must
  // change together.
  const details: Record<string, Row> = {
    Dividend: {
      remark: 'Interim dividend',
      RecordDate: record,
      DivDate: paid,
      DivAmount: amount,
      DivPer: per,
    },
    Bonus: { remark: 'Bonus issue 1:2', RecordDate: record, BonusDate: paid, BonusRatio: '1:2' },
    Split: {
      remark: 'Stock split from Rs. 10 to Rs. 2',
      recorddate: record,
      SplitDate: paid,
      SplitRatio: '10:2',
      FVBefore: '10.00',
      FVAfter: '2.00',
    },
    Rights: {
      remark: 'Rights issue 3:8 at a premium of Rs. 142',
      recorddate: record,
      RightDate: paid,
      RightsRatio: '3:8',
      premium: '142.00',
    },
  };
  return {
    co_name: company.name,
    co_code: company.code,
    symbol: company.symbol,
    AnnouncementDate: dayAway(broker, away - 8),
    Sector: company.sector,
    fv: company.faceValue.toFixed(2),
    ...details[kind],
  };
}

/**
 * Both ends are included. A bound that cannot be read as a day is replaced by the row's own date,
 * which leaves that side open. The row's day itself must be readable.
 */
const isWithin = (day: string, from: string | undefined, to: string | undefined): boolean => {
  const date = dayOf(day)!;
  return date >= (dayOf(from) ?? date) && date <= (dayOf(to) ?? date);
};

const purposes = [
  'Annual general meeting',
  'Interim dividend',
  'Special dividend',
  'Rights issue',
  'Bonus issue',
];

/**
 * A closure starts on the company's day and its end is counted four working days further: company
 * 7 starts at 2 and ends at 6, for a special dividend.
 */
const closures = (broker: Broker): Row[] =>
  coming(broker, 0, ({ name, code }, day, index) => ({
    co_code: code,
    co_name: name,
    BCStartDate: day,
    BCEndDate: dayAway(broker, Math.floor(index / 3) + 4),
    Purpose: purposes[index % purposes.length],
  }));

const mergers = (broker: Broker): Row[] => {
  const companies = companiesOf(broker);
  // Each merges into the company two places before it, so the list must hold at least 18
  // companies. The second, at place 9, merges into the one at place 7, three working days ago, at
  // 3:10.
  return [2, 9, 17].map((index, order) => ({
    co_code: companies[index]!.code,
    co_name: companies[index]!.name,
    MergerDate: dayAway(broker, -order * 3),
    MergedInto: companies[index - 2]!.name,
    Ratio: `${order + 2}:10`,
    Remark: `${order + 2} shares of ${companies[index - 2]!.name} for every 10 shares held`,
  }));
};

/**
 * Three companies meet on each working day from today on. Inside the callback, Date is the text of
 * that day and hides the global of the same name.
 */
const meetings = (broker: Broker): Row[] =>
  coming(broker, 0, ({ name, code, symbol }, Date, index) => ({
    co_code: code,
    CompanyName: name,
    Symbol: symbol,
    Date,
    Note:
      index % 2 === 0
        ? 'To consider and approve the financial results for the quarter'
        : 'To consider an interim dividend and the raising of funds',
  }));

const delisted: [name: string, reason: string][] = [
  ['Anand Rubber Works Ltd', 'Merged with its parent company.'],
  ['Bhadra Textiles Ltd', 'Voluntary delisting after an open offer at Rs. 61 a share.'],
  ['Chenab Sugar Mills Ltd', 'Compulsory delisting: the company has not met the listing agreement.'],
  ['Deccan Wires Ltd', ''],
  ['Eastern Jute Company Ltd', 'In liquidation by order of the tribunal.'],
];

/**
 * Keyed by the market's symbol; an entry whose symbol no company carries adds no row.
 */
const formerNames: Record<string, string> = {
  MERUFIN: 'Meru Leasing Ltd',
  JALTECH: 'Jal Software Exports Ltd',
  ORIENTE: 'Oriente Roads Ltd',
  GANGOTRI: 'Gangotri Power Projects Ltd',
  SAGARSHIP: 'Sagar Lines Ltd',
};

/**
 * The index is counted after the filter, so the changes lie 6, 15, 24 working days back and so on,
 * without gaps for companies that kept their names.
 */
const renamed = (broker: Broker): Row[] =>
  companiesOf(broker)
    .filter(({ symbol }) => formerNames[symbol])
    .map(({ code, name, symbol }, index) => ({
      co_code: code,
      SourceDate: dayAway(broker, -6 - index * 9),
      OldName: formerNames[symbol],
      NewName: name,
    }));

/** Of one company or all, between two days, at most so many. */
const dated =
  (item: string, rowsOf: (broker: Broker) => Row[], dayKey: string, name = `${item}List`) =>
  ([company, from, to, count]: string[], { broker }: { broker: Broker }) => {
    // A "-" in place of the company code means all companies. The day key must be one that the
    // rows carry, since the day check relies on finding a date there.
    const rows = rowsOf(broker).filter(
      (row) => (company === '-' || row.co_code === company) && isWithin(String(row[dayKey]), from, to),
    );
    // These pages have a count but no page number in their path, so the first page is what they
    // give.
    return list(name, item, page(rows, '1', count));
  };

/**
 * Takes the longest period, as the dates in the path narrow the rows afterwards.
 */
const ofKind = (kind: string) => (broker: Broker) => actions(broker, 'month', kind);

export const pages = vendorPages({
  Announcement: ([exchange, number, size], { broker }) =>
    list(
      `${exchange}annoucementlist`,
      `${exchange}annoucement`,
      page(announcements(broker, exchange), number, size),
    ),
  'Board-Meetings': ([, number, size], { broker }) =>
    list('BoardMeetingList', 'boardmeeting', page(meetings(broker), number, size)),
  'Forthcoming-results': ([number, size], { broker }) => {
    // Results start on the next working day, three companies a day, with one announcement date for
    // them all.
    const rows = coming(broker, 1, ({ code, name, isin }, resultdate) => ({
      announcementdate: dayAway(broker, -4),
      co_code: code,
      co_name: name,
      isin,
      resultdate,
    }));
    return list('ForthcomingResultlist', 'ForthcomingResult', page(rows, number, size));
  },
  'Change-of-Name': (_parts, { broker }) => list('changeofnamelist', 'changeofname', renamed(broker)),
  'De-Listed-Shares': ([number, size], { broker }) => {
    // Dates and codes follow the place in the list: the first takes effect 12 working days ahead,
    // the third today and the fifth 12 days back. A name put in between would renumber those after
    // it.
    const rows = delisted.map(([CompanyName, Reason], index) => ({
      DelistedDate: dayAway(broker, -5 - index * 6),
      EffectDate: dayAway(broker, 12 - index * 6),
      co_code: 2001 + index,
      CompanyName,
      Reason,
    }));
    return list('delistedsharelist', 'delistedshare', page(rows, number, size));
  },
  'Corporate-Action-Calander': ([period, kind, number, size], { broker }) => {
    // One list may fail again and again while the others come.
    if (broker.isUntidy && kind === 'Bonus') return undefined;
    const rows = page(actions(broker, period, kind), number, size);
    return list('CorporateActionCalanderList', 'CorporateActionCalander', rows);
  },
  'Book-Closer': ([company, from, to, number, size], { broker }) => {
    // The same choice as in the dated pages, written out because this path also carries a page
    // number.
    const rows = closures(broker).filter(
      (row) => (company === '-' || row.co_code === company) && isWithin(String(row.BCStartDate), from, to),
    );
    return list('BookCloserList', 'BookCloser', page(rows, number, size));
  },
  'Merger-Demergers': dated('MergerDemergers', mergers, 'MergerDate', 'MergerDemergerslist'),
  BoardMeeting: dated('BoardMeeting', meetings, 'Date'),
  Dividend: dated('Dividend', ofKind('Dividend'), 'RecordDate'),
  Bonus: dated('Bonus', ofKind('Bonus'), 'RecordDate'),
  Splits: dated('Splits', ofKind('Split'), 'recorddate'),
  rights: dated('rights', ofKind('Rights'), 'recorddate'),
  'Advance-Bonus': (_parts, { broker }) => list('BonusList', 'Bonus', actions(broker, 'month', 'Bonus')),
});
