/*
 * Describes Oska's five reports. Ledger and profit and loss are alike in their choices, a period,
 * a firm and one of its divisions, so both spread the result of byFirm and add their method and
 * reader. The outstanding positions ask for a firm and one day, while holdings and profile ask
 * only for the client. Firms and divisions are chosen by name but sent by value, so each request
 * looks the values up again in the configured lists.
 */
import {
  C_S_BACKOFFICE_FROMDATE,
  C_S_BO_DPID,
  C_S_BO_PRODUCT,
  C_S_BO_SEGMENT,
  C_S_BO_TODATE,
} from '@/core/constants';
import { inDaysFrom, inMonthsFrom, today } from '@/core/days';
import type { Field } from '@/core/records';
import type { fn_BackOffice } from '../configuration/fn_BackOffice';
import { choice, day, namedIn, type Named, namesOf, valueOf } from '../report/choices';
import type { Chosen, Describe } from '../report/description';
import { FinancialYears, type Span } from '../report/financialYears';
import { dayPart, money, rowsOf } from '../report/reading';
import { clientCode } from '../report/Report';

const firmsIn = ({ OSKAFirmFilters }: fn_BackOffice): Named[] =>
  namedIn(OSKAFirmFilters, 'OSKAFirmFilterName', 'OSKAFirmFilterValue');

/**
 * What differs between the two reports that use byFirm. The divisions must carry the value of
 * their firm, as they are matched by it.
 */
interface Divided {
  divisions: readonly Named[];
  /** Under this tag the division is sent. */
  tag: string;
  /** Whether the client may choose among a firm's divisions. */
  isOpen(firm: string, first: string | undefined): boolean;
  /**
   * Whether each of the two days can be changed; both callers hand over their first configured
   * column record.
   */
  enabled: { bFromDate: boolean; bToDate: boolean };
}

/** What is asked for a period, a firm and one of its divisions: the last firm and its first division to begin with. */
function byFirm(
  configuration: fn_BackOffice,
  { limits, start }: Pick<ReturnType<FinancialYears['period']>, 'limits' | 'start'>,
  { divisions, tag, isOpen, enabled }: Divided,
) {
  const firms = firmsIn(configuration);
  // A division names its firm by value, a choice by name, so the name is translated first. With
  // "CO=Combined" and "0=All=CO", the choice Combined becomes CO and finds All.
  const divisionsOf = (firm: string) =>
    divisions.filter((division) => division.firm === valueOf(firms, firm));
  // Empty where a firm has no divisions, so choosing such a firm doesn't throw.
  const first = (firm: string) => divisionsOf(firm)[0]?.name ?? '';
  // Needs at least one configured firm; with none this throws while the description is being made.
  const last = firms.at(-1)!.name;
  return {
    controls: [
      day('From Date', 'FromDate', limits, () => enabled.bFromDate),
      day('To Date', 'ToDate', limits, () => enabled.bToDate),
      choice('Product', 'SelectedFirm', () => namesOf(firms)),
      choice(
        'Segment',
        'SelectedSegment',
        ({ SelectedFirm }) => namesOf(divisionsOf(SelectedFirm)),
        ({ SelectedFirm }) => isOpen(SelectedFirm, first(SelectedFirm)),
      ),
    ],
    start: { ...start, SelectedFirm: last, SelectedSegment: first(last) },
    follows: { SelectedFirm: ({ SelectedFirm }: Chosen) => ({ SelectedSegment: first(SelectedFirm) }) },
    // The division is looked up among those of the chosen firm only, so two firms may use the same
    // division name for different values. Another firm therefore has to bring its own first
    // division with it, which "follows" sees to.
    fields: (chosen: Chosen): Field[] => [
      [C_S_BO_PRODUCT, valueOf(firms, chosen.SelectedFirm)],
      [tag, valueOf(divisionsOf(chosen.SelectedFirm), chosen.SelectedSegment)],
      [C_S_BACKOFFICE_FROMDATE, chosen.FromDate],
      [C_S_BO_TODATE, chosen.ToDate],
      clientCode(),
    ],
  };
}

const readHoldings = rowsOf(
  'ScripName',
  'ScripCd',
  'NetTotalQty',
  'HoldingValue',
  'ISIN',
  'DPQty',
  'BrokerPoolQty',
  'CollateralQty',
  'CIPrice',
);
export type OskaHolding = ReturnType<typeof readHoldings>[number];

/**
 * No controls and no first choices, as the request depends on nothing but the client.
 */
export const holdings: Describe<OskaHolding> = () => ({
  method: 'GetOSKABOHoldingReport',
  fields: () => [clientCode()],
  read: readHoldings,
});

const readEntries = rowsOf('Date', 'Particulars', 'Title', 'DebitAmt', 'CreditAmt', 'RunningBal');
export type OskaEntry = Record<'Date' | 'Narration' | 'DebitAmt' | 'CreditAmt' | 'RunningBal', string>;

/** The first month of a year begins with the year. */
const ledgerPeriod = ({ first }: Span) => {
  // Month and day are compared without the year. On 10 April 2024 both are 04-01, so the period
  // starts on 2024-04-01, not in March. On 15 June 06-01 differs from 04-01, and it starts thirty
  // days back, on 2024-05-16. It ends six days ahead: 2024-04-16 and 2024-06-21.
  const month = inMonthsFrom(today(), 0);
  const isFirst = month.slice(5) === first.slice(5);
  return { FromDate: isFirst ? month : inDaysFrom(today(), -30), ToDate: inDaysFrom(today(), 6) };
};

export const ledger: Describe<OskaEntry> = (configuration) => {
  const years = new FinancialYears(configuration);
  // The ledger's period runs past today, so the year's last day is handed over here where the
  // other two reports hand over today.
  const period = years.period(ledgerPeriod, ({ last }) => last);
  return {
    method: 'GetOSKABOLedgerReport',
    ...byFirm(configuration, period, {
      divisions: namedIn(
        configuration.OSKADPIDFilters,
        'OSKADPIDFilterName',
        'OSKADPIDFilterValue',
        'OSKADPIDFilterFirm',
      ),
      tag: C_S_BO_DPID,
      // Closed only for the firm named "Combined", and only if its first division is "All". Both
      // are names from the configuration and must match to the letter.
      isOpen: (firm, first) => firm !== 'Combined' || first !== 'All',
      enabled: configuration.OSKALedgerColumns[0]!,
    }),
    // Particulars and Title are taken out of the row and joined: "Receipt" and "NSE" become
    // "Receipt (NSE)". The running balance is the vendor's own and is only formatted, so the order
    // of the entries doesn't affect it.
    read: (text) =>
      readEntries(text).map(({ Particulars, Title, ...entry }) => ({
        Date: dayPart(entry.Date),
        Narration: `${Particulars} (${Title})`,
        DebitAmt: money(entry.DebitAmt),
        CreditAmt: money(entry.CreditAmt),
        RunningBal: money(entry.RunningBal),
      })),
  };
};

const readGains = rowsOf(
  'ScripName',
  'PandL',
  'BuyQty',
  'BuyRate',
  'SellQty',
  'SellRate',
  'NetQty',
  'NetRate',
  'PreviousClosePrice',
);
export type OskaGain = ReturnType<typeof readGains>[number];

/** All of a year that began in an earlier calendar year, else this month. */
const gainsPeriod = ({ year, first }: Span) => ({
  FromDate: year < new Date().getFullYear() ? first : inMonthsFrom(today(), 0),
  ToDate: today(),
});

/**
 * On 10 February 2024 the year is 2023, so the period is 2023-04-01 to 2024-02-10. On 15 June 2024
 * the year isn't an earlier one, and the period starts with June.
 */
export const profitLoss: Describe<OskaGain> = (configuration) => {
  const years = new FinancialYears(configuration);
  const period = years.period(gainsPeriod, today);
  return {
    method: 'GetOSKABOPNLReport',
    ...byFirm(configuration, period, {
      divisions: namedIn(
        configuration.OSKASegmentFilters,
        'OSKASegmentFilterName',
        'OSKASegmentFilterValue',
        'OSKASegmentFilterFirm',
      ),
      tag: C_S_BO_SEGMENT,
      // Here the firm's name plays no part: any firm whose first division is "All" has the choice
      // closed.
      isOpen: (_firm, first) => first !== 'All',
      enabled: configuration.OSKAPNLColumns[0]!,
    }),
    // The vendor writes "0" where there is nothing.
    read: (text) => (text === '0' ? [] : readGains(text).map((row) => ({ ...row, PandL: money(row.PandL) }))),
  };
};

const readPositions = rowsOf(
  'npListScrip',
  'npBuyQty',
  'npSellQty',
  'npNetQty',
  'npAvgRate',
  'npCloseVal',
  'npCloseRate',
  'npDate',
  'npM2M',
);
export type OskaPosition = ReturnType<typeof readPositions>[number];

/**
 * Doesn't use byFirm, because there is one day instead of a period and no division.
 */
export const outstanding: Describe<OskaPosition> = (configuration) => {
  const firms = firmsIn(configuration);
  const { bFirmDetails, bTransactionDate } = configuration.OSKAHSColumns[0]!;
  // Only limits and start are taken: with no choice of year there is nothing that has to follow
  // it.
  const { limits, start } = new FinancialYears(configuration).period(() => ({ ToDate: today() }), today);
  return {
    method: 'GetOSKABOOutstandingReport',
    controls: [
      day('Date', 'ToDate', limits, () => bTransactionDate),
      choice(
        'Product',
        'SelectedFirm',
        () => namesOf(firms),
        () => bFirmDetails,
      ),
    ],
    start: { ...start, SelectedFirm: firms.at(-1)!.name },
    // When the choice of a firm is closed, the last firm of the list is still sent, as it is the
    // first choice.
    fields: (chosen) => [
      [C_S_BO_PRODUCT, valueOf(firms, chosen.SelectedFirm)],
      [C_S_BO_TODATE, chosen.ToDate],
      clientCode(),
    ],
    read: readPositions,
  };
};

/**
 * The order is the vendor's, and a name that is left out or moved shifts every value after it into
 * the wrong field.
 */
const readProfiles = rowsOf(
  'CompanyName',
  'cm_cd',
  'cm_Name',
  'cm_add1',
  'cm_add2',
  'cm_add3',
  'cm_add4',
  'cm_pincode',
  'cm_state',
  'cm_country',
  'cm_tele1',
  'cm_tele2',
  'cm_mobile',
  'cm_email',
  'cm_panno',
  'cm_dpid',
  'cm_dpactno',
  'cm_bankmicr',
  'cm_bankifsc',
  'cm_bankacttype',
  'cm_bankactno',
  'cm_dpname',
  'cm_bankname',
);
export type OskaProfile = ReturnType<typeof readProfiles>[number];

export const profile: Describe<OskaProfile> = () => ({
  method: 'GetOSKABOUserProfileReport',
  fields: () => [clientCode()],
  read: (text) =>
    readProfiles(text).map((profile) => {
      // Blanks around the vendor's values are cut off, so a field of blanks alone reads as empty.
      // The names stay as they are, which is what makes the cast back to the row type hold.
      const trimmed = Object.entries(profile).map(([name, value]) => [name, value.trim()]);
      return Object.fromEntries(trimmed) as OskaProfile;
    }),
});
