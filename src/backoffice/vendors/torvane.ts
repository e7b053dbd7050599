/*
 * Describes four reports: holdings, ledger, net positions and gains. Holdings need only a date,
 * while the other three share one builder that supplies the firm, segment and period controls with
 * the request fields that go with them. The firm that the client picks is turned into a code by
 * its position in the configured list, and for net positions and gains that same code later
 * decides how the reply is parsed. Holdings, the ledger and the gains of shares arrive as JSON;
 * the remaining replies are rows of fields in a fixed order.
 */
import {
  C_S_BACKOFFICE_FROMDATE,
  C_S_BACKOFFICE_TORVANE_COMMODITY,
  C_S_BACKOFFICE_TORVANE_CURRENCY,
  C_S_BACKOFFICE_TORVANE_DERIVATIVE,
  C_S_BACKOFFICE_TORVANE_EQUITY,
  C_S_BACKOFFICE_TORVANE_FIRM,
  C_S_BACKOFFICE_TORVANE_SEGMENT,
  C_S_BO_TODATE,
} from '@/core/constants';
import { type Day, inDaysFrom, today } from '@/core/days';
import { Global } from '@/core/Global';
import type { Field } from '@/core/records';
import type { fn_BackOffice, TorvaneFirm } from '../configuration/fn_BackOffice';
import { choice, day } from '../report/choices';
import type { Chosen, Describe } from '../report/description';
import { FinancialYears, yearOrLastDays } from '../report/financialYears';
import { amountOf, dayPart, money, readJSONRows, rowsOf } from '../report/reading';
import { clientCode } from '../report/Report';

/**
 * Figures may arrive as JSON numbers or as text, so they go through amountOf before they are added
 * or multiplied.
 */
type Holding = Record<'ScripName' | 'ISINCode' | 'Stock' | 'DPBalance' | 'ClosRate', string | number>;
export type TorvaneHolding = Holding & Record<'Total_Holding' | 'Value', string>;

export const holdings: Describe<TorvaneHolding> = (configuration) => {
  const years = new FinancialYears(configuration);
  // The span of the year is ignored here: the date starts at today, and today is also the last day
  // on offer.
  const { start, limits } = years.period(() => ({ ToDate: today() }), today);
  return {
    method: 'GetTorvaneBOHoldingStatement',
    controls: [day('As on Date', 'ToDate', limits)],
    start,
    fields: ({ ToDate }) => [[C_S_BO_TODATE, ToDate], clientCode()],
    read: (text) =>
      readJSONRows<Holding>(text).map((row) => {
        // The value is worked out from the unformatted total. A Stock of 10 and a DPBalance of 5
        // at a ClosRate of 20 give a total of 15 and a value of 300.
        const total = amountOf(row.Stock) + amountOf(row.DPBalance);
        return { ...row, Total_Holding: money(total), Value: money(total * amountOf(row.ClosRate)) };
      }),
  };
};

/** Firms are sent by their place in the configuration; what they are called is for the client only. */
const firmsOfLedger = [
  C_S_BACKOFFICE_TORVANE_EQUITY,
  C_S_BACKOFFICE_TORVANE_COMMODITY,
  C_S_BACKOFFICE_TORVANE_CURRENCY,
];
/**
 * The order must match the configured firms. Derivatives come second here and are absent from the
 * ledger's list, so the third firm means commodity in these reports but currency in the ledger.
 */
const firmsOfReports = [
  C_S_BACKOFFICE_TORVANE_EQUITY,
  C_S_BACKOFFICE_TORVANE_DERIVATIVE,
  C_S_BACKOFFICE_TORVANE_COMMODITY,
  C_S_BACKOFFICE_TORVANE_CURRENCY,
];

/**
 * What differs between the three reports that share the builder below.
 */
interface Offer {
  firms: readonly TorvaneFirm[];
  /**
   * Runs parallel to firms: the code at an index belongs to the firm at the same index.
   */
  sentAs: readonly string[];
  /** Firms that are asked for as a whole. */
  undivided?: readonly string[];
  /** The last day that can be asked for. */
  latest?: Day;
}

/** What ledger, net positions and gains are asked with: a firm, one of its segments and a period. */
function byFirm(configuration: fn_BackOffice, { firms, sentAs, undivided = [], latest = today() }: Offer) {
  const years = new FinancialYears(configuration);
  // A name that is not found gives index -1, and a firm beyond the end of the codes gives
  // undefined; both fall back to the equity code.
  const sent = (chosen: Pick<Chosen, 'SelectedFirm'>) =>
    sentAs[firms.findIndex(({ Firm }) => Firm === chosen.SelectedFirm)] ?? C_S_BACKOFFICE_TORVANE_EQUITY;
  // An undivided firm has no segments even if some are configured. The empty list hides the
  // segment control and makes the segment that is sent an empty text.
  const segmentsOf = (chosen: Pick<Chosen, 'SelectedFirm'>) =>
    undivided.includes(sent(chosen))
      ? []
      : (firms.find(({ Firm }) => Firm === chosen.SelectedFirm)?.items ?? []);
  // Used for the start and after each change of firm, so that the segment belongs to the firm that
  // is sent with it.
  const firstSegment = (chosen: Pick<Chosen, 'SelectedFirm'>) => ({
    SelectedSegment: segmentsOf(chosen)[0] ?? '',
  });
  const first = { SelectedFirm: firms[0]?.Firm ?? '' };
  // The start of the period comes from yearOrLastDays, but its end is replaced by the latest day
  // of the offer.
  const { start, limits } = years.period(
    (span) => ({ ...yearOrLastDays(span), ToDate: latest }),
    () => latest,
  );
  // The two dates have different limits: the first can be no later than today, while the second
  // may reach the offer's latest day, which for the ledger can lie in the future. The code lookup
  // is returned too, for the reports that parse by firm.
  return {
    sent,
    controls: [
      choice('Firm', 'SelectedFirm', () => firms.map(({ Firm }) => Firm)),
      choice('Segment', 'SelectedSegment', segmentsOf, (chosen) => segmentsOf(chosen).length > 0),
      day('From Date', 'FromDate', (chosen) => ({ ...limits(chosen), latest: today() })),
      day('To Date', 'ToDate', limits),
    ],
    start: { ...start, ...first, ...firstSegment(first) },
    follows: { SelectedFirm: firstSegment },
    fields: (chosen: Chosen): Field[] => [
      [C_S_BACKOFFICE_TORVANE_FIRM, sent(chosen)],
      [C_S_BACKOFFICE_TORVANE_SEGMENT, chosen.SelectedSegment],
      [C_S_BACKOFFICE_FROMDATE, chosen.FromDate],
      [C_S_BO_TODATE, chosen.ToDate],
      clientCode(),
    ],
  };
}

type Posting = Record<'Credit' | 'Debit' | 'Narration' | 'RunningBalance', string | number>;
export type TorvaneEntry = Posting & { PostDate: string };

/** Postings are dated ahead; the broker says how many days of them show. */
const daysAhead = (): number => {
  // An absent or unreadable setting means 10 days, whereas a configured 0 is kept. Text such as "7
  // days" counts as 7, since parseInt stops at the first character that is no digit.
  const configured = Number.parseInt(Global.dConfigMaster.Ledger_stmt_TODATE ?? '', 10);
  return Number.isNaN(configured) ? 10 : configured;
};

export const ledger: Describe<TorvaneEntry> = (configuration) => {
  // The lookup is dropped because ledger replies have one form for all firms and it is no part of
  // a description. With 10 days ahead, a ledger opened on 8 June can be asked for up to 18 June.
  const { sent: _, ...report } = byFirm(configuration, {
    firms: configuration.TorvaneLSDropDown,
    sentAs: firmsOfLedger,
    latest: inDaysFrom(today(), daysAhead()),
  });
  return {
    method: 'GetTorvaneBackOfficeLedgerStatement',
    ...report,
    read: (text) =>
      readJSONRows<TorvaneEntry>(text).map((row) => ({ ...row, PostDate: dayPart(row.PostDate) })),
  };
};

/**
 * These names follow the order of the fields in a reply row, so moving one shifts values into the
 * wrong columns.
 */
const positionFields = [
  'ScripName',
  'PurQty',
  'PurValue',
  'SaleQty',
  'SaleValue',
  'NetQty',
  'NetValue',
  'AverageRate',
  'CloseRate',
] as const;
const readPositions = rowsOf(...positionFields, 'MTM');
/**
 * Exchange and Multiplier stand before MTM in these rows. Read with the shorter list, the exchange
 * would land in MTM.
 */
const readLots = rowsOf(...positionFields, 'Exchange', 'Multiplier', 'MTM');
export type TorvanePosition = ReturnType<typeof readPositions>[number];

export const netPosition: Describe<TorvanePosition> = (configuration) => {
  const { sent, ...report } = byFirm(configuration, {
    firms: configuration.TorvaneNPDropDown,
    sentAs: firmsOfReports,
  });
  // The firms whose positions come with the two additional fields.
  const inLots = [C_S_BACKOFFICE_TORVANE_COMMODITY, C_S_BACKOFFICE_TORVANE_CURRENCY];
  return {
    method: 'GetTorvaneBONetPositionStatement',
    ...report,
    // The firm is turned into its code again here, so the form of the reply is judged by the same
    // code that was sent.
    read: (text, chosen) => (inLots.includes(sent(chosen)) ? readLots : readPositions)(text),
  };
};

/**
 * The names are those of the JSON reply; a share that is not sold yet has a null SaleDate.
 */
type ShareGain = Record<
  | 'ScripName'
  | 'BuyQty'
  | 'BuyValue'
  | 'SaleQty'
  | 'SaleValue'
  | 'Jobbing'
  | 'LongPL'
  | 'ShortPL'
  | 'CloseRate',
  string | number
> & { BuyDate: string | null; SaleDate: string | null };

/** The gains of shares tell more than those of contracts. */
export type TorvaneGain = Record<
  'ScripName' | 'BuyValue' | 'SellValue' | 'JobbingPL' | 'CloseRate',
  string | number
> &
  Partial<Record<'BuyDate' | 'SellDate' | 'BuyQty' | 'SellQty' | 'LongPL' | 'ShortPL', string | number>>;

const readContractGains = rowsOf('ScripName', 'BuyValue', 'SellValue', 'JobbingPL', 'CloseRate');

/**
 * Renames the reply's fields to those that the contracts use, such as SaleValue to SellValue and
 * Jobbing to JobbingPL, so one list can show both. Null dates become empty texts.
 */
const readShareGains = (text: string): TorvaneGain[] =>
  readJSONRows<ShareGain>(text).map((row) => ({
    ScripName: row.ScripName,
    BuyDate: dayPart(row.BuyDate),
    SellDate: dayPart(row.SaleDate),
    BuyQty: row.BuyQty,
    SellQty: row.SaleQty,
    BuyValue: row.BuyValue,
    SellValue: row.SaleValue,
    ShortPL: row.ShortPL,
    LongPL: row.LongPL,
    JobbingPL: row.Jobbing,
    CloseRate: row.CloseRate,
  }));

export const profitLoss: Describe<TorvaneGain> = (configuration) => {
  // Equity and derivatives are asked for as a whole here, so only the other two firms offer
  // segments.
  const { sent, ...report } = byFirm(configuration, {
    firms: configuration.TorvanePLDropDown,
    sentAs: firmsOfReports,
    undivided: [C_S_BACKOFFICE_TORVANE_EQUITY, C_S_BACKOFFICE_TORVANE_DERIVATIVE],
  });
  return {
    method: 'GetTorvaneBOProfitLossStatement',
    ...report,
    // Only equity gains are JSON. A firm that falls back to the equity code is read as JSON too.
    read: (text, chosen) =>
      sent(chosen) === C_S_BACKOFFICE_TORVANE_EQUITY ? readShareGains(text) : readContractGains(text),
  };
};
