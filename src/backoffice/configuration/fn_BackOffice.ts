/**
 * Declares the object that a vendor's configuration is read into. Its lists start empty and those
 * that the vendor's sections don't fill stay so, which means that code taking a first entry must
 * be ready for undefined. Lists of texts hold one record per entry, lists of flags a single
 * record. The Torvane getters join firms and segments whenever they are read and store nothing.
 */
type Text = string | undefined;
/**
 * A value can be undefined, because an entry may have fewer parts than the list has names.
 */
type Texts<Name extends string> = Record<Name, Text>[];
/**
 * Flags are settled when read: one that the text leaves out is false, not undefined.
 */
type Flags<Name extends string> = Record<Name, boolean>[];

/**
 * What the broker's back office offers in its reports: filters with what is sent for them, and which of them a client
 * may change. Each vendor fills lists of its own; of flags and of `VendorConfig` the first entry counts.
 */
export class fn_BackOffice {
  /** `FinancialMonth` is the last month of a financial year, from 1. */
  VendorConfig: { FinancialMonth: Text; YearsAllowed: Text; CurrentFinancialYear: number }[] = [];

  /**
   * The names only give the keys. In which order the values arrive is laid down in the vendor
   * table of `readConfiguration`, so a new flag has to be added there too.
   */
  NorvexPLColumns: Flags<'ToDate' | 'Exchange' | 'FinancialYear'> = [];
  NorvexLedgerColumns: Flags<'ToDate' | 'FromDate' | 'Exchange' | 'ShowMargin' | 'FinancialYear'> = [];
  NorvexPLExchanges: Texts<'NorvexExchange' | 'KovaExchange'> = [];
  NorvexHSColumns: Flags<'ToDate' | 'FinancialYear'> = [];
  NorvexFIColumns: Flags<'FinancialYearDisplay'> = [];

  TamberTDExchanges: Texts<'TradeDetailsExchange' | 'KovaExchange' | 'Segment'> = [];
  /**
   * This list and the next have the same keys, so an entry does not show which of them it came
   * from.
   */
  TamberGStatus: Texts<'GStatus' | 'Value'> = [];
  TamberCompanyType: Texts<'GStatus' | 'Value'> = [];

  WJFirmFilters: Texts<'WJFirmFilterName' | 'WJFirmFilterValue'> = [];
  WJFSColumns: Flags<'bFinancialYear' | 'bFromDate' | 'bToDate' | 'bFirmDetails' | 'bIncludeMargine'> = [];
  WJNPColumns: Flags<
    'bFinancialYear' | 'bFromDate' | 'bToDate' | 'bFirmDetails' | 'bMarketHistory' | 'bMarketDate'
  > = [];
  WJSTLTColumns: Flags<'bFinancialYear' | 'bFromDate' | 'bToDate' | 'bFirmDetails'> = [];
  WJIMColumns: Flags<'bFinancialYear' | 'bFirmDetails' | 'bTransactionDate'> = [];

  OSKAFirmFilters: Texts<'OSKAFirmFilterName' | 'OSKAFirmFilterValue'> = [];
  /**
   * The third part ties a segment to its firm. No getter joins these lists, so whoever reads them
   * has to match the firms.
   */
  OSKASegmentFilters: Texts<'OSKASegmentFilterName' | 'OSKASegmentFilterValue' | 'OSKASegmentFilterFirm'> =
    [];
  OSKADPIDFilters: Texts<'OSKADPIDFilterName' | 'OSKADPIDFilterValue' | 'OSKADPIDFilterFirm'> = [];
  OSKAPNLColumns: Flags<'bFromDate' | 'bToDate' | 'bFirmDetails' | 'bSegmenDetails'> = [];
  OSKALedgerColumns: Flags<'bFromDate' | 'bToDate' | 'bFirmDetails' | 'bDPIDDetails'> = [];
  OSKAHSColumns: Flags<'bFirmDetails' | 'bTransactionDate'> = [];

  TorvaneLSFirm: Texts<'LSFirm' | 'LSFirmIndex'> = [];
  TorvaneLSSegment: Texts<'LSSegment' | 'LSSegmentIndex'> = [];
  TorvanePLFirm: Texts<'PLFirm' | 'PLFirmIndex'> = [];
  TorvanePLSegment: Texts<'PLSegment' | 'PLSegmentIndex'> = [];
  TorvaneNPFirm: Texts<'NPFirm' | 'NPFirmIndex'> = [];
  TorvaneNPSegment: Texts<'NPSegment' | 'NPSegmentIndex'> = [];

  TreskoExchange: Texts<'Exchange' | 'ExchangeCode'> = [];
  /**
   * The text gives the `ToDate` flag before `FromDate`, unlike the order written here.
   */
  TreskoLedgerColumns: Flags<'FromDate' | 'ToDate' | 'FinancialYear'> = [];
  /**
   * Holds pairs of texts like the exchanges, not flags, although it is called columns.
   */
  TreskoSegmentColumns: Texts<'Segment' | 'SegmentCode'> = [];

  /** The address of the vendor's own service, and what each of its requests begins with. */
  KivrenBOParams: Texts<
    | 'KivrenURL'
    | 'KivrenFinBal'
    | 'KivrenMarginBal'
    | 'KivrenFinLedger'
    | 'KivrenOpenPos'
    | 'KivrenDemat'
    | 'KivrenRequestID'
  > = [];

  /**
   * Builds new arrays at each read, so changes to the result don't reach the two lists behind it.
   */
  get TorvaneLSDropDown(): TorvaneFirm[] {
    return firmsWithSegments(
      this.TorvaneLSFirm.map((firm) => [firm.LSFirm, firm.LSFirmIndex]),
      this.TorvaneLSSegment.map((segment) => [segment.LSSegment, segment.LSSegmentIndex]),
    );
  }

  get TorvanePLDropDown(): TorvaneFirm[] {
    return firmsWithSegments(
      this.TorvanePLFirm.map((firm) => [firm.PLFirm, firm.PLFirmIndex]),
      this.TorvanePLSegment.map((segment) => [segment.PLSegment, segment.PLSegmentIndex]),
    );
  }

  get TorvaneNPDropDown(): TorvaneFirm[] {
    return firmsWithSegments(
      this.TorvaneNPFirm.map((firm) => [firm.NPFirm, firm.NPFirmIndex]),
      this.TorvaneNPSegment.map((segment) => [segment.NPSegment, segment.NPSegmentIndex]),
    );
  }
}

/**
 * A firm with the names of its segments; the index that joined them is left out.
 */
export interface TorvaneFirm {
  Firm: string;
  /** Its segments. */
  items: string[];
}

/**
 * Pairs by position let the three getters share one join although their keys differ.
 */
type Indexed = [name: Text, index: Text][];

/**
 * Indexes are compared as text. With Equity=1, Currency=3, NSE=1 and Lost=9, Equity gets NSE,
 * Currency keeps an empty list, and Lost appears nowhere because no firm has index 9.
 */
const firmsWithSegments = (firms: Indexed, segments: Indexed): TorvaneFirm[] =>
  firms.map(([name = '', index]) => ({
    Firm: name,
    items: segments.filter(([, firm]) => firm === index).map(([segment = '']) => segment),
  }));
