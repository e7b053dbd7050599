/*
 * Describes Norvex's four reports: financial information, holdings, ledger and profit and loss.
 * Each description takes the configuration and returns the controls, the first choices, the fields
 * to send and a reader for the reply. Apart from financial information, the reports take first
 * choices, limits and the effects of another year from one call of years.period, so the three
 * agree. The readers split the reply by position, and totals are worked out from the rows that
 * they return.
 */
import {
  C_S_BACKOFFICE_FROMDATE,
  C_S_BACKOFFICE_MARGIN,
  C_S_BO_EXCHANGE,
  C_S_BO_FINANCIALYEAR,
  C_S_BO_TODATE,
} from '@/core/constants';
import { fixedDecimals } from '@/core/numbers';
import { none } from '@/core/texts';
import type { fn_BackOffice } from '../configuration/fn_BackOffice';
import { day, exchanges, namedIn, type Named, namesOf, tick, valuesOf } from '../report/choices';
import type { Chosen, Describe } from '../report/description';
import { endOfYear, FinancialYears, type Span, yearOrMonth } from '../report/financialYears';
import { amountOf, dayPart, money, rowsOf, sumOf } from '../report/reading';
import { clientCode } from '../report/Report';

const exchangesIn = ({ NorvexPLExchanges }: fn_BackOffice): Named[] =>
  namedIn(NorvexPLExchanges, 'KovaExchange', 'NorvexExchange');

/** One of the exchanges may stand for all of them, for which each report has its own word. */
function exchangeCodes(list: readonly Named[], chosen: Chosen, all: string): string {
  // The codes are one text, and "All" anywhere in it, even beside other codes, makes the request
  // ask for all exchanges. The ledger then sends "ALL" and profit and loss sends an empty value.
  const codes = valuesOf(list, chosen.SelectedExchange);
  return codes.includes('All') ? all : codes;
}

const lastDay = (span: Span) => ({ ToDate: endOfYear(span) });

/**
 * The names are given to the fields by position. Their order must stay the order in which the
 * vendor sends them; the row type follows from the same list.
 */
const readInformation = rowsOf('Title', 'Amount', 'Cocd');
export type NorvexInformation = ReturnType<typeof readInformation>[number];

/**
 * The configuration needs at least one record in NorvexFIColumns; an empty list throws here,
 * before anything is asked. The same holds for the first column record in the reports below.
 */
export const financialInformation: Describe<NorvexInformation> = (configuration) => {
  const years = new FinancialYears(configuration);
  return {
    method: 'GetBOFinancialInfoReports',
    controls: [years.control(configuration.NorvexFIColumns[0]!.FinancialYearDisplay)],
    start: { SelectedYear: years.current },
    asksAtOnce: true,
    fields: ({ SelectedYear }) => [[C_S_BO_FINANCIALYEAR, SelectedYear], clientCode()],
    read: readInformation,
  };
};

const readHoldings = rowsOf(
  'ScripName',
  'ISIN',
  'CollateralQty',
  'BrokerPoolQty',
  'DPQty',
  'NetTotalQty',
  'CIPrice',
  'HoldingValue',
);
export type NorvexHolding = ReturnType<typeof readHoldings>[number];

export const holdings: Describe<NorvexHolding> = (configuration) => {
  const years = new FinancialYears(configuration);
  // These two are settings for the controls, not values: the day and the year that are sent come
  // from "chosen".
  const { ToDate, FinancialYear } = configuration.NorvexHSColumns[0]!;
  const { start, follows, limits } = years.period(lastDay);
  return {
    method: 'GetBackOfficeHoldingStatementReports',
    controls: [years.control(FinancialYear), day('As on Date', 'ToDate', limits, () => ToDate)],
    start,
    follows,
    fields: (chosen) => [
      [C_S_BO_TODATE, chosen.ToDate],
      [C_S_BO_FINANCIALYEAR, chosen.SelectedYear],
      clientCode(),
    ],
    read: readHoldings,
    // HoldingValue is still the vendor's text here; sumOf takes out its separators, so "1,250.50"
    // and "100" give 1350.50.
    totals: (rows) => [['Total Holding Value', sumOf(rows, ({ HoldingValue }) => HoldingValue)]],
  };
};

const readEntries = rowsOf('Date', 'Narration', 'DebitAmt', 'CreditAmt');

/**
 * Written out by hand, unlike the other row types, because TotalAmt isn't in the vendor's record
 * but is added by the reader.
 */
export interface NorvexEntry {
  Date: string;
  Narration: string;
  DebitAmt: string;
  CreditAmt: string;
  /** The balance after the entry. */
  TotalAmt: string;
}

export const ledger: Describe<NorvexEntry> = (configuration) => {
  const years = new FinancialYears(configuration);
  const list = exchangesIn(configuration);
  const { FromDate, ToDate, Exchange, FinancialYear } = configuration.NorvexLedgerColumns[0]!;
  const { start, follows, limits } = years.period(yearOrMonth);
  return {
    method: 'GetBackOfficeLedgerStatement',
    controls: [
      years.control(FinancialYear),
      tick('Include Margin', 'SelectedMargin'),
      day('Start Date', 'FromDate', limits, () => FromDate),
      day('End Date', 'ToDate', limits, () => ToDate),
      exchanges(list, Exchange),
    ],
    start: { ...start, SelectedExchange: namesOf(list).slice(-1), SelectedMargin: true },
    follows,
    // The exchange that is chosen at first is the last of the list, held as a list of one;
    // SelectedMargin is a tick and goes out as Y or N.
    fields: (chosen) => [
      [C_S_BO_EXCHANGE, exchangeCodes(list, chosen, 'ALL')],
      [C_S_BACKOFFICE_FROMDATE, chosen.FromDate],
      [C_S_BO_TODATE, chosen.ToDate],
      [C_S_BO_FINANCIALYEAR, chosen.SelectedYear],
      [C_S_BACKOFFICE_MARGIN, chosen.SelectedMargin ? 'Y' : 'N'],
      clientCode(),
    ],
    read(text) {
      // Starts at zero for every reply, so reading a second reply doesn't carry on from the first.
      let balance = 0;
      return readEntries(text).map((entry) => {
        // Credits add and debits subtract, in the order of the reply: a credit of 100.00 and then
        // a debit of 30.00 give 100.00 and 70.00. An empty amount counts as 0. One that can't be
        // read makes the balance NaN, and it stays so: that entry and all after it show no known
        // balance.
        balance += amountOf(entry.CreditAmt) - amountOf(entry.DebitAmt);
        return {
          ...entry,
          Date: dayPart(entry.Date),
          DebitAmt: money(entry.DebitAmt),
          CreditAmt: money(entry.CreditAmt),
          TotalAmt: Number.isNaN(balance) ? none : fixedDecimals(balance, 2),
        };
      });
    },
    // The last balance already is the sum of all entries, so nothing is added up again. A ledger
    // without entries gives 0.00.
    totals: (rows) => [['Total', rows.at(-1)?.TotalAmt ?? '0.00']],
  };
};

const readGains = rowsOf(
  'ScripName',
  'BuyQty',
  'BuyAvg',
  'SellQty',
  'SellAvg',
  'NetQty',
  'NetAvgRate',
  'PreviousClosePrice',
  'NetAmount',
  'PandL',
  'TradingQty',
  'TradingAmt',
);
export type NorvexGain = ReturnType<typeof readGains>[number];

export const profitLoss: Describe<NorvexGain> = (configuration) => {
  const years = new FinancialYears(configuration);
  const list = exchangesIn(configuration);
  const { ToDate, Exchange, FinancialYear } = configuration.NorvexPLColumns[0]!;
  const { start, follows, limits } = years.period(lastDay);
  return {
    method: 'GetBackOfficeProfitLossReports',
    controls: [
      years.control(FinancialYear),
      day('To Date', 'ToDate', limits, () => ToDate),
      exchanges(list, Exchange),
    ],
    start: { ...start, SelectedExchange: namesOf(list).slice(-1) },
    follows,
    fields: (chosen) => [
      [C_S_BO_EXCHANGE, exchangeCodes(list, chosen, '')],
      [C_S_BO_TODATE, chosen.ToDate],
      [C_S_BO_FINANCIALYEAR, chosen.SelectedYear],
      clientCode(),
    ],
    // An amount that can't be read passes through money unchanged, so the total below still finds
    // it and shows as not known.
    read: (text) => readGains(text).map((row) => ({ ...row, PandL: money(row.PandL) })),
    // NetAmount is summed as the vendor wrote it, PandL after it was brought to two decimals: two
    // rows of 0.004 count as 0.00 each.
    totals: (rows) => [
      ['Total Value', sumOf(rows, ({ NetAmount }) => NetAmount)],
      ['Total P&L (incl. of all charges)', sumOf(rows, ({ PandL }) => PandL), 'gain'],
    ],
  };
};
