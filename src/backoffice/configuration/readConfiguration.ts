/*
 * Turns the text of a vendor's configuration into a `fn_BackOffice`. The table gives each vendor
 * an ordered list of section readers, built by `listOf`, `flags` and `texts`; `readConfiguration`
 * cuts the text into sections and hands each to the reader at the same position. A reader replaces
 * one list of the configuration and leaves the others alone, so the order in the table has to
 * match the order in the text.
 */
import { C_S_FIELD_DELIMITER, C_S_NAMEVALUE_DELIMITER, C_S_RECORD_DELIMITER } from '@/core/constants';
import * as constants from '@/core/constants/backOffice';
import { fn_BackOffice } from './fn_BackOffice';

/**
 * The properties that hold arrays of objects; a misspelt list in the vendor table thus fails to
 * compile.
 */
type ListName = {
  [Name in keyof fn_BackOffice]: fn_BackOffice[Name] extends object[] ? Name : never;
}[keyof fn_BackOffice];
/**
 * The keys of a list's entries, so that a reader can't name a field that its list lacks.
 */
type NameIn<List extends ListName> = keyof fn_BackOffice[List][number];

/** Reads one section of a vendor's configuration into its list. */
type Section = (configuration: fn_BackOffice, text: string) => void;

const split = (text: string) => text.split(C_S_FIELD_DELIMITER);

/**
 * Pairs names and values by position. A name without a value gets undefined, and values beyond the
 * last name are dropped.
 */
const recordOf = (names: readonly PropertyKey[], values: readonly unknown[]) =>
  Object.fromEntries(names.map((name, index) => [name, values[index]]));

/**
 * Makes a reader for a list with any number of entries. The order of the names is that of the
 * parts: "EQ=Equity" read with value before name gives the value EQ.
 */
const listOf =
  <List extends ListName>(list: List, ...names: NameIn<List>[]): Section =>
  (configuration, text) => {
    // Splitting an empty section still gives one empty string, and a closing delimiter leaves
    // another; without the filter, each would become a record.
    const entries = split(text).filter((entry) => entry !== '');
    const records = entries.map((entry) => recordOf(names, entry.split(C_S_NAMEVALUE_DELIMITER)));
    Object.assign(configuration, { [list]: records });
  };

/**
 * Makes a reader for one record of booleans. "True|False|true" gives true, false, false, and a
 * flag missing at the end is false.
 */
const flags =
  <List extends ListName>(list: List, ...names: NameIn<List>[]): Section =>
  (configuration, text) => {
    const values = split(text);
    const on = names.map((_, index) => values[index] === 'True');
    Object.assign(configuration, { [list]: [recordOf(names, on)] });
  };

/**
 * Makes a reader for one record of texts. Empty fields are kept, unlike in `listOf`, because
 * dropping one would move all later values to the wrong name.
 */
const texts =
  <List extends ListName>(list: List, ...names: NameIn<List>[]): Section =>
  (configuration, text) =>
    void Object.assign(configuration, { [list]: [recordOf(names, split(text))] });

/** The configuration outlives the financial year, so that each report asks which one it is. */
const financialYear: Section = (configuration, text) => {
  const [FinancialMonth, YearsAllowed] = split(text);
  configuration.VendorConfig = [
    {
      FinancialMonth,
      YearsAllowed,
      // A getter, so that the year is worked out at each read. Copying the entry with a spread
      // would freeze it at that moment's value.
      get CurrentFinancialYear() {
        // Without a readable month this passes NaN; the comparison is then false and the calendar
        // year is returned.
        return yearThatGoesOn(Number.parseInt(FinancialMonth ?? '', 10));
      },
    },
  ];
};

/** Until its last month is over, it is the one of last year's number. */
function yearThatGoesOn(lastMonth: number): number {
  const today = new Date();
  // `getMonth` counts from 0, hence the 1. With 3 as last month, 31 March 2024 gives 2023 and 1
  // April gives 2024.
  return today.getFullYear() - (today.getMonth() + 1 <= lastMonth ? 1 : 0);
}

/**
 * Position matters twice: readers follow the sections of the text, and names follow the values in
 * a section. Vendors differ in both; OSKA sends the value before the name and `bToDate` before
 * `bFromDate`. A reader put in the middle shifts all that come after it.
 */
const vendors: Record<string, Section[] | undefined> = {
  [constants.C_S_BACKOFFICE_VENDOR_NORVEX]: [
    financialYear,
    listOf('NorvexPLExchanges', 'NorvexExchange', 'KovaExchange'),
    flags('NorvexPLColumns', 'ToDate', 'Exchange', 'FinancialYear'),
    flags('NorvexLedgerColumns', 'ToDate', 'FromDate', 'Exchange', 'ShowMargin', 'FinancialYear'),
    flags('NorvexHSColumns', 'ToDate', 'FinancialYear'),
    flags('NorvexFIColumns', 'FinancialYearDisplay'),
  ],
  [constants.C_S_BACKOFFICE_VENDOR_TAMBER]: [
    listOf('TamberTDExchanges', 'TradeDetailsExchange', 'KovaExchange', 'Segment'),
    listOf('TamberGStatus', 'GStatus', 'Value'),
    listOf('TamberCompanyType', 'GStatus', 'Value'),
  ],
  [constants.C_S_BACKOFFICE_VENDOR_WJ]: [
    financialYear,
    listOf('WJFirmFilters', 'WJFirmFilterName', 'WJFirmFilterValue'),
    flags('WJFSColumns', 'bFinancialYear', 'bFromDate', 'bToDate', 'bFirmDetails', 'bIncludeMargine'),
    flags(
      'WJNPColumns',
      'bFinancialYear',
      'bFromDate',
      'bToDate',
      'bFirmDetails',
      'bMarketHistory',
      'bMarketDate',
    ),
    flags('WJSTLTColumns', 'bFinancialYear', 'bFromDate', 'bToDate', 'bFirmDetails'),
    flags('WJIMColumns', 'bFinancialYear', 'bFirmDetails', 'bTransactionDate'),
  ],
  [constants.C_S_BACKOFFICE_VENDOR_OSKA]: [
    financialYear,
    listOf('OSKAFirmFilters', 'OSKAFirmFilterValue', 'OSKAFirmFilterName'),
    listOf('OSKASegmentFilters', 'OSKASegmentFilterValue', 'OSKASegmentFilterName', 'OSKASegmentFilterFirm'),
    listOf('OSKADPIDFilters', 'OSKADPIDFilterValue', 'OSKADPIDFilterName', 'OSKADPIDFilterFirm'),
    flags('OSKAPNLColumns', 'bToDate', 'bFromDate', 'bFirmDetails', 'bSegmenDetails'),
    flags('OSKALedgerColumns', 'bToDate', 'bFromDate', 'bFirmDetails', 'bDPIDDetails'),
    flags('OSKAHSColumns', 'bFirmDetails', 'bTransactionDate'),
  ],
  [constants.C_S_BACKOFFICE_VENDOR_TORVANE]: [
    financialYear,
    listOf('TorvaneLSFirm', 'LSFirm', 'LSFirmIndex'),
    listOf('TorvaneLSSegment', 'LSSegment', 'LSSegmentIndex'),
    listOf('TorvanePLFirm', 'PLFirm', 'PLFirmIndex'),
    listOf('TorvanePLSegment', 'PLSegment', 'PLSegmentIndex'),
    listOf('TorvaneNPFirm', 'NPFirm', 'NPFirmIndex'),
    listOf('TorvaneNPSegment', 'NPSegment', 'NPSegmentIndex'),
  ],
  [constants.C_S_BACKOFFICE_VENDOR_TRESKO]: [
    financialYear,
    listOf('TreskoExchange', 'Exchange', 'ExchangeCode'),
    flags('TreskoLedgerColumns', 'ToDate', 'FromDate', 'FinancialYear'),
    listOf('TreskoSegmentColumns', 'Segment', 'SegmentCode'),
  ],
  [constants.C_S_BACKOFFICE_VENDOR_QUORLEY]: [financialYear],
  [constants.C_S_BACKOFFICE_VENDOR_KIVREN]: [
    texts(
      'KivrenBOParams',
      'KivrenURL',
      'KivrenFinBal',
      'KivrenMarginBal',
      'KivrenFinLedger',
      'KivrenOpenPos',
      'KivrenDemat',
      'KivrenRequestID',
    ),
  ],
};

/** Reads as many sections as there are: a report whose filters are not among them says that it can't be had. */
export function readConfiguration(vendor: string, text: string): fn_BackOffice {
  const configuration = new fn_BackOffice();
  // This vendor's text is one section and is not split, so a record delimiter within a field can't
  // cut it apart.
  const sections =
    vendor === constants.C_S_BACKOFFICE_VENDOR_KIVREN ? [text] : text.split(C_S_RECORD_DELIMITER);
  // A vendor that is not in the table gets a configuration with all lists empty, without an error.
  vendors[vendor]?.forEach((read, index) => {
    const section = sections[index];
    // Sections missing at the end leave their lists empty, whereas an empty section is still read;
    // surplus sections are ignored.
    if (section !== undefined) read(configuration, section);
  });
  return configuration;
}
