/*
 * Makes up a company's accounts and answers the vendor's company pages with them. Each page takes
 * the company code from the first part of its path; statements go through results or yearly to
 * statementRows, the other pages through ofCompany, and on both ways an unknown code gives an
 * empty list. periods decides which columns or rows there are, and figures derives the amounts
 * from the company, the period and the type, so statements and ratios of one period rest on the
 * same calculation.
 */
import type { Broker } from '../../broker';
import { type Company, companyOf } from './companies';
import { list, type Row, vendorPages } from './replies';

/** The last periods that have ended, the newest first: "202612" is the one until December 2026. */
function periods(broker: Broker, months: number, count: number): string[] {
  const now = broker.market.now();
  // Starting from day 1 keeps the steps back exact: from the 31st, setMonth would overflow a
  // shorter month and land in the one after it.
  const first = new Date(now.getFullYear(), now.getMonth(), 1);
  // One step back is taken before the test, so the running month is left out. The loop then stops
  // at a month that ends a period in a year closing in March: March, June, September or December
  // for 3 months, March or September for 6, March for 12. In May 2026 all three give "202603".
  do first.setMonth(first.getMonth() - 1);
  while ((first.getMonth() + 1 - 3) % months !== 0);
  return Array.from({ length: count }, (_, index) => {
    // A negative month rolls into the year before: March is 2, less 3 is -1, which Date takes as
    // December, so "202603" is followed by "202512".
    const end = new Date(first.getFullYear(), first.getMonth() - index * months, 1);
    return `${end.getFullYear()}${String(end.getMonth() + 1).padStart(2, '0')}`;
  });
}

const crores = (value: number): string => value.toFixed(2);

/** What a company sold and kept in a period of so many months; consolidated figures include its subsidiaries. */
function figures(company: Company, period: string, months: number, type: string | undefined) {
  const chance = company.random(Number(period));
  // Sales grow by 8 points a year around 2026: a period in 2024 has an age of -0.16 and so 84% of
  // the base.
  const age = (Number(period.slice(0, 4)) - 2026) * 0.08;
  // A type other than 'C', a missing one included, gives the company without its subsidiaries.
  const whole = type === 'C' ? 1.22 : 1;
  // The company's yearly sales are cut to the length of the period. With 1000 a year, a quarter of
  // 2026 and a draw of 0.5, this is 1000 * 0.25 * 1 * 1 = 250.
  const sales = company.sales * (months / 12) * (1 + age) * (0.97 + chance() * 0.06) * whole;
  const otherIncome = sales * 0.02;
  // A higher margin lowers the expenses. With a margin of 0.1 and draws of 0.5, expenses are 72%
  // of sales and interest 3%, so 1000 of sales leaves 230 before tax and a profit of 172.5.
  const expenses = sales * (0.8 + chance() * 0.04 - company.margin);
  const interest = sales * (0.025 + chance() * 0.01);
  const depreciation = sales * 0.04;
  const beforeTax = sales + otherIncome - expenses - interest - depreciation;
  const tax = beforeTax * 0.25;
  return { sales, otherIncome, expenses, interest, depreciation, beforeTax, tax, profit: beforeTax - tax };
}

type Figures = ReturnType<typeof figures>;

const incomeLines: [string, (figures: Figures) => number][] = [
  ['Net sales', ({ sales }) => sales],
  ['Other income', ({ otherIncome }) => otherIncome],
  ['Total income', ({ sales, otherIncome }) => sales + otherIncome],
  ['Expenditure', ({ expenses }) => expenses],
  ['Interest', ({ interest }) => interest],
  ['Depreciation', ({ depreciation }) => depreciation],
  ['Profit before tax', ({ beforeTax }) => beforeTax],
  ['Tax', ({ tax }) => tax],
  ['Net profit', ({ profit }) => profit],
];

/**
 * Both totals must stay equal. Liabilities are 5% and 40% of sales, plus profit and loans; assets
 * are 42%, then 10% as five times the other income, less 7%, plus the same profit and loans.
 * Changing one share, or that of other income in figures, upsets the balance.
 */
const balanceLines: [string, (figures: Figures) => number][] = [
  ['Share capital', ({ sales }) => sales * 0.05],
  ['Reserves and surplus', ({ sales, profit }) => sales * 0.4 + profit],
  ['Loan funds', ({ interest }) => interest * 11],
  ['Total liabilities', ({ sales, profit, interest }) => sales * 0.45 + profit + interest * 11],
  ['Net block', ({ sales }) => sales * 0.42],
  ['Investments', ({ otherIncome }) => otherIncome * 5],
  ['Net current assets', ({ sales, profit, interest }) => sales * -0.07 + profit + interest * 11],
  ['Total assets', ({ sales, profit, interest }) => sales * 0.45 + profit + interest * 11],
];

interface Statement {
  lines: typeof incomeLines;
  /**
   * Put before the period to form the key of a column, as in "y202603".
   */
  prefix: string;
  months: number;
  count: number;
}

/** One row a line, named by `particulars`, with a value for each period. */
function statementRows(
  broker: Broker,
  company: Company | undefined,
  type: string | undefined,
  { lines, prefix, months, count }: Statement,
): Row[] {
  if (!company) return [];
  // The figures are worked out once for each period and shared by all lines, so the lines of a
  // column agree with each other.
  const columns = periods(broker, months, count).map((period) => ({
    key: prefix + period,
    figures: figures(company, period, months, type),
  }));
  return lines.map(([particulars, valueOf]) => ({
    particulars,
    ...Object.fromEntries(columns.map((column) => [column.key, crores(valueOf(column.figures))])),
  }));
}

/**
 * The path gives code, count and type. A count that is missing, zero or not a number becomes 4.
 */
const results =
  (name: string, item: string, months: number) =>
  ([code, count, type]: string[], { broker }: { broker: Broker }) =>
    list(
      name,
      item,
      statementRows(broker, companyOf(broker, code), type, {
        lines: incomeLines,
        prefix: 'Year',
        months,
        count: Number(count) || 4,
      }),
    );

/**
 * Here the type follows the code directly, because the number of years is fixed at five.
 */
const yearly =
  (name: string, item: string, lines: typeof incomeLines) =>
  ([code, type]: string[], { broker }: { broker: Broker }) =>
    list(
      name,
      item,
      statementRows(broker, companyOf(broker, code), type, { lines, prefix: 'y', months: 12, count: 5 }),
    );

function ratios(broker: Broker, company: Company, type: string | undefined): Row[] {
  return periods(broker, 12, 5).map((yrc) => {
    const { sales, profit, interest, beforeTax } = figures(company, yrc, 12, type);
    // Share capital is 5% of sales, as in balanceLines, and divided by the face value it gives the
    // number of shares. Sales of 1000 and a face value of 10 make 5 shares, so a profit of 172.5
    // earns 34.50 on each.
    const shares = (sales * 0.05) / company.faceValue;
    // Share capital and reserves together, so this and the debt of 11 times the interest must
    // follow balanceLines.
    const worth = sales * 0.45 + profit;
    return {
      yrc,
      co_code: company.code,
      EPS: crores(profit / shares),
      BookValue: crores(worth / shares),
      NetProfitMargin: crores((profit / sales) * 100),
      ReturnOnNetWorth: crores((profit / worth) * 100),
      DebtEquityRatio: crores((interest * 11) / worth),
      InterestCover: crores((beforeTax + interest) / interest),
    };
  });
}

function holdings(broker: Broker, company: Company): Row[] {
  return periods(broker, 3, 5).map((yrc) => {
    // The added 1 turns 202603 into 202604, a number that no quarter end has, so the argument
    // differs from those that figures passes.
    const chance = company.random(Number(yrc) + 1);
    const [promoters, foreign, funds] = [48 + chance() * 4, 17 + chance() * 2, 11 + chance() * 2];
    // Others is taken from the rounded values, not the raw ones, so that the four printed holdings
    // add up to 100.
    return {
      yrc,
      co_code: company.code,
      PromoterHolding: crores(promoters),
      FIIHolding: crores(foreign),
      MutualFundHolding: crores(funds),
      Others: crores(100 - Number(crores(promoters)) - Number(crores(foreign)) - Number(crores(funds))),
    };
  });
}

const schemes = ['Samudra Flexi Growth Fund', 'Narmada Opportunities Fund', 'Blue Lagoon Balanced Fund'];

/**
 * Dates and addresses are derived from the code, which must be numeric. The day runs from 1 to 9,
 * which is why a fixed 0 can stand before it: a code of 500 gives 06-Apr-1980.
 */
const background = (company: Company): Row => ({
  co_code: company.code,
  hse_s_name: company.name.replace(/ (Ltd|Company Ltd)$/, ''),
  ind_l_name: company.sector,
  inc_dt: `0${1 + (Number(company.code) % 9)}-Apr-${1970 + (Number(company.code) % 35)}`,
  reg_name: 'Banyan Share Registry Pvt Ltd',
  auditor: `${company.directors[4]} & Associates`,
  reg_add1: `${Number(company.code) % 90} Station Road`,
  reg_add2: 'Industrial Estate',
  reg_add3: company.city,
  reg_add4: undefined,
  ho_add1: `${company.name.split(' ')[0]} House`,
  ho_add2: '14 Market Street',
  ho_add3: 'Fort',
  ho_city: company.city,
  ho_pin: `4000${String(Number(company.code) % 100).padStart(2, '0')}`,
  ho_tel1: `022-2${company.code}${company.code.slice(1)}`,
});

const listings = ({ onBothExchanges }: Company): Row[] => [
  { stk_name: 'Mumbai' },
  ...(onBothExchanges ? [{ stk_name: 'NSE' }] : []),
];

/**
 * Matched to a company's directors by position, so the order counts.
 */
const roles = ['Chairman', 'Managing Director', 'Director', 'Independent Director', 'Company Secretary'];

/**
 * Looks the company up once, so that a write function can rely on having one.
 */
const rowsFor =
  (write: (company: Company, broker: Broker, parts: string[]) => Row[]) =>
  (parts: string[], { broker }: { broker: Broker }) => {
    const company = companyOf(broker, parts[0]);
    return company ? write(company, broker, parts) : [];
  };

const ofCompany =
  (name: string, item: string, write: (company: Company, broker: Broker, parts: string[]) => Row[]) =>
  (...visited: Parameters<ReturnType<typeof rowsFor>>) =>
    list(name, item, rowsFor(write)(...visited));

export const pages = vendorPages({
  compbackground: ofCompany('compbackgroundlist', 'compbackground', (company, _broker, [, kind]) =>
    kind === '4' ? listings(company) : [background(company)],
  ),
  'Board-Of-Directors': ofCompany('boardOfdirectorslist', 'boardOfdirectors', ({ directors }) =>
    directors.map((DirectorName, index) => ({ DirectorName, DirectorDesignation: roles[index] })),
  ),
  'Change-of-Name-Companywise': ofCompany('namechangelist', 'namechange', () => []),
  'company-listing-information': ofCompany(
    'ListingInformationlist2',
    'ListingInformation2',
    ({ sector, code }) => [{ co_code: code, sect_name: sector }],
  ),
  'Quarterly-Results': results('quarterlrsltlist', 'quarterlrslt', 3),
  'Half-Yearly-Results': results('HalfYearlylist', 'HalfYearly', 6),
  'Yearly-Results': results('Yearlylist', 'YearlyResult', 12),
  BalanceSheet: yearly('BalanceSheetlist', 'balancesheet', balanceLines),
  proftandloss: yearly('proftandlosslist', 'proftandloss', incomeLines),
  FinancialRatio: ofCompany('FinancialRatiolist', 'FinancialRatio', (company, broker, [, type]) =>
    ratios(broker, company, type),
  ),
  'shareholdingpattern-brief': ofCompany('shareholdinglist', 'shareholding', (company, broker) =>
    holdings(broker, company),
  ),
  'company-wise-mf-holdings': ofCompany(
    'CompanyWiseHoldingList',
    'CompanyWiseHolding',
    ({ sales, code }, _broker, [, count]) =>
      schemes.slice(0, Number(count)).map((SchemeName, index) => ({
        co_code: code,
        SchemeName,
        NoOfShares: Math.round(sales * (300 - index * 70)),
        Percentage: crores(3.4 - index * 0.9),
      })),
  ),
});
