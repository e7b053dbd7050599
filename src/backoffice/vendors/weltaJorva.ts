/*
 * Describes five reports: a financial statement, the initial margin, net positions and short and
 * long term gains among them, all built on one common frame. The frame makes the year, period and
 * firm controls from the configuration's flags and supplies the matching request fields. Each
 * report picks the controls it needs, adds its own and reads rows whose fields come in a fixed
 * order. A flag only shows or hides a control: the choice behind it keeps its starting value and
 * is sent either way.
 */
import {
  C_S_BACKOFFICE_HISTORICMARKETDATE,
  C_S_BACKOFFICE_PICKUPLTP,
  C_S_WJBO_FINANCIALYEAR,
  C_S_WJBO_FIRMFILTER,
  C_S_WJBO_FROMDATE,
  C_S_WJBO_LIQUIDDATE,
  C_S_WJBO_MARGIN,
  C_S_WJBO_MARKETDATE,
  C_S_WJBO_TODATE,
  C_S_WJBO_TRANSACTIONDATE,
} from '@/core/constants';
import { type Day, today, writeDay } from '@/core/days';
import type { Field } from '@/core/records';
import type { fn_BackOffice } from '../configuration/fn_BackOffice';
import { choice, day, namedIn, namesOf, tick, valueOf } from '../report/choices';
import type { Chosen, Control, Describe } from '../report/description';
import { FinancialYears, type Span, yearOrLastDays } from '../report/financialYears';
import { amountOf, dayPart, rowsOf, sumOf } from '../report/reading';
import { clientCode } from '../report/Report';

/**
 * The service gets days in this form: 8 June 2026 goes out as 08-06-2026.
 */
const sentDay = (date: Day): string => writeDay(date, 'dd-mm-yyyy');

/** Until it is over, a year ends today. */
const lastDay = (span: Span): Day => yearOrLastDays(span).ToDate;

/**
 * Each flag shows one control; a missing flag hides it.
 */
interface Flags {
  bFinancialYear?: boolean;
  bFromDate?: boolean;
  bToDate?: boolean;
  bFirmDetails?: boolean;
}

/** What all reports of this vendor are asked with: a year, a period in it, and one of the broker's firms. */
function frame(configuration: fn_BackOffice, flags: Flags) {
  const years = new FinancialYears(configuration, true);
  // The name that was configured last counts.
  const firms = namedIn(configuration.WJFirmFilters, 'WJFirmFilterName', 'WJFirmFilterValue');
  // With A=1 and a later A=2 configured, the reversed list meets A=2 first. The list is copied
  // because reverse works in place and would otherwise change the order of the choices and the
  // starting firm.
  const newestFirst = [...firms].reverse();
  // lastDay bounds the dates on offer with the same end that yearOrLastDays gives the starting
  // period.
  const { start, follows, limits } = years.period(yearOrLastDays, lastDay);
  return {
    limits,
    year: years.control(!!flags.bFinancialYear),
    from: day('From Date', 'FromDate', limits, () => !!flags.bFromDate),
    to: day('To Date', 'ToDate', limits, () => !!flags.bToDate),
    firm: choice(
      'Firm Details',
      'SelectedFirm',
      () => namesOf(firms),
      () => !!flags.bFirmDetails,
    ),
    start: { ...start, SelectedFirm: firms[0]?.name ?? '' },
    follows,
    // Looks the name up in the reversed list, while the control shows the names in configured
    // order.
    firmField: ({ SelectedFirm }: Chosen): Field => [C_S_WJBO_FIRMFILTER, valueOf(newestFirst, SelectedFirm)],
    // Returned apart from firmField because the initial margin sends a year and a firm but no
    // period.
    periodFields: (chosen: Chosen): Field[] => [
      [C_S_WJBO_FINANCIALYEAR, chosen.SelectedYear],
      clientCode(),
      [C_S_WJBO_FROMDATE, sentDay(chosen.FromDate)],
      [C_S_WJBO_TODATE, sentDay(chosen.ToDate)],
    ],
  };
}

/**
 * The names follow the order of the fields in a reply row: the debit is the second field and the
 * credit the third.
 */
const readEntries = rowsOf('fsListDate', 'debit', 'credit', 'fsListNarration', 'fsListBal');
export type WJEntry = ReturnType<typeof readEntries>[number];

export const financialStatement: Describe<WJEntry> = (configuration) => {
  // The entry may be absent; the empty flags then hide the year, both dates and the firm, and the
  // margin tick is hidden as well.
  const flags = configuration.WJFSColumns[0];
  const { year, from, to, firm, start, follows, firmField, periodFields } = frame(configuration, flags ?? {});
  return {
    method: 'GetWJBackOfficeFinancialStatement',
    controls: [year, firm, from, to, tick('Include Margin', 'SelectedMargin', !!flags?.bIncludeMargine)],
    start,
    follows,
    fields: (chosen) => [
      ...periodFields(chosen),
      firmField(chosen),
      [C_S_WJBO_MARGIN, chosen.SelectedMargin ? '1' : '0'],
    ],
    // A debit that is not above zero, or is no number, is left blank: "-40" becomes an empty text.
    // The comparison uses the parsed amount but the row keeps the original text, so "1,250.00"
    // stays as written.
    read: (text) =>
      readEntries(text).map((row) => ({
        ...row,
        fsListDate: dayPart(row.fsListDate),
        debit: amountOf(row.debit) > 0 ? row.debit : '',
      })),
  };
};

const readMargins = rowsOf(
  'Exchange',
  'SpanMargin',
  'MarginAmount',
  'FinAmt',
  'TotalCollateral',
  'SpanReq',
  'NetFinBal',
);
export type WJMargin = ReturnType<typeof readMargins>[number];

export const initialMargin: Describe<WJMargin> = (configuration) => {
  // Without a configured entry, the year, the firm and the date are all shown.
  const flags = configuration.WJIMColumns[0] ?? {
    bFinancialYear: true,
    bFirmDetails: true,
    bTransactionDate: true,
  };
  const { year, firm, limits, start, follows, firmField } = frame(configuration, flags);
  // The single date is stored as ToDate, so it shares the starting value and the limits of a
  // period's end and changes with the year like one.
  const asOn = day('As on Date', 'ToDate', limits, () => flags.bTransactionDate);
  return {
    method: 'GetWJBackOfficeInitialMargin',
    controls: [year, firm, asOn],
    start,
    follows,
    // Only the transaction date follows the client's choice. The market and liquid dates are
    // today's, worked out when the request is made, so a page left open overnight sends the new
    // day.
    fields: (chosen) => [
      [C_S_WJBO_FINANCIALYEAR, chosen.SelectedYear],
      firmField(chosen),
      clientCode(),
      [C_S_WJBO_MARKETDATE, sentDay(today())],
      [C_S_WJBO_TRANSACTIONDATE, sentDay(chosen.ToDate)],
      [C_S_WJBO_LIQUIDDATE, sentDay(today())],
    ],
    read: readMargins,
    opensFirst: true,
  };
};

const readPositions = rowsOf(
  'npListScrip',
  'npBuyQty',
  'npBuyVal',
  'npBuyAvg',
  'npSellQty',
  'npSellVal',
  'npSellAvg',
  'npNetQty',
  'npNetVal',
  'npNetAvg',
  'npMKTPrice',
  'npMKTVal',
  'npProfitLoss',
);
export type WJPosition = ReturnType<typeof readPositions>[number];

export const netPosition: Describe<WJPosition> = (configuration) => {
  // Unlike the other reports, this one has no fallback: the configuration must have an entry.
  const flags = configuration.WJNPColumns[0]!;
  const { year, from, to, firm, limits, start, follows, firmField, periodFields } = frame(
    configuration,
    flags,
  );
  // Shown only while the last price is not picked up, since the two choices exclude each other.
  const historic: Control = day(
    'Historic Market Date',
    'HistoricMarketDate',
    limits,
    ({ SelectedPickUpLTP }) => !SelectedPickUpLTP,
  );
  // Starts with the tick set, so the historic date is hidden until the client clears it.
  return {
    method: 'GetWJBackOfficeNetPosition',
    controls: [year, firm, from, to, tick('Pickup LTP', 'SelectedPickUpLTP', flags.bMarketHistory), historic],
    start: { ...start, SelectedPickUpLTP: true },
    follows,
    // The tick goes out as '0' when set and '1' when cleared, the reverse of the margin tick in
    // the financial statement. The historic date is sent in both cases.
    fields: (chosen) => [
      ...periodFields(chosen),
      firmField(chosen),
      [C_S_BACKOFFICE_PICKUPLTP, chosen.SelectedPickUpLTP ? '0' : '1'],
      [C_S_BACKOFFICE_HISTORICMARKETDATE, sentDay(chosen.HistoricMarketDate)],
    ],
    read: readPositions,
    // Adds up npProfitLoss over the rows it is given: gains of 120 and -20 make a total of 100.
    totals: (rows) => [['Total P&L.', sumOf(rows, ({ npProfitLoss }) => npProfitLoss), 'gain']],
  };
};

const readTerms = rowsOf(
  'ScripName',
  'BuyDate',
  'BuyQty',
  'BuyRate',
  'BuyAmt',
  'SellDate',
  'SellQty',
  'SellRate',
  'SellAmt',
  'ShortPrLo',
  'LongPrLo',
  'SpPrLo',
);
export type WJTerm = ReturnType<typeof readTerms>[number];

export const shortLongTerm: Describe<WJTerm> = (configuration) => {
  // Without a configured entry, all four controls are shown.
  const flags = configuration.WJSTLTColumns[0] ?? {
    bFinancialYear: true,
    bFromDate: true,
    bToDate: true,
    bFirmDetails: true,
  };
  const { year, from, to, firm, start, follows, firmField, periodFields } = frame(configuration, flags);
  return {
    method: 'GetWJBackOfficeShortLongTermRpt',
    controls: [year, firm, from, to],
    start,
    follows,
    // The market date is today's and not the end of the chosen period.
    fields: (chosen) => [...periodFields(chosen), firmField(chosen), [C_S_WJBO_MARKETDATE, sentDay(today())]],
    // Both dates are cut down to the day; the other fields stay as the reply has them.
    read: (text) =>
      readTerms(text).map((row) => ({
        ...row,
        BuyDate: dayPart(row.BuyDate),
        SellDate: dayPart(row.SellDate),
      })),
  };
};
