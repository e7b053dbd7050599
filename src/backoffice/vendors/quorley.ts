/*
 * Describes Quorley's three reports: recent trades, holdings and ledger. Their requests all carry
 * the configured key and the client's code, and days are sent as dd-mm-yyyy. The rows are read by
 * position, and empty fields are turned into dashes. The ledger's reply differs from the others:
 * its first record holds balances, so the reader skips it and the totals read it from the raw
 * text.
 */
import {
  C_S_BACKOFFICE_FROMDATE,
  C_S_BACKOFFICE_QUORLEY_ALL,
  C_S_BACKOFFICE_QUORLEY_DATA,
  C_S_BACKOFFICE_QUORLEY_HOLDING,
  C_S_BACKOFFICE_QUORLEY_LEDGER,
  C_S_BACKOFFICE_QUORLEY_SEGMENTS,
  C_S_BACKOFFICE_VENDOR_QUORLEY_APIKEY,
  C_S_BACKOFFICE_VENDOR_QUORLEY_DAYS,
  C_S_BACKOFFICE_VENDOR_QUORLEY_LFD,
  C_S_BO_TODATE,
  C_S_FIELD_DELIMITER,
  C_S_RECORD_DELIMITER,
} from '@/core/constants';
import { type Day, inDaysFrom, today, writeDay } from '@/core/days';
import { Global } from '@/core/Global';
import type { Field } from '@/core/records';
import { day } from '../report/choices';
import type { Describe, Total } from '../report/description';
import { amountOf, dayPart, rowsOf } from '../report/reading';
import { clientCode } from '../report/Report';

/**
 * A function, so the key is looked up for each request; a constant would keep whatever was there
 * when the module was loaded.
 */
const key = (): Field => [
  C_S_BACKOFFICE_VENDOR_QUORLEY_APIKEY,
  Global.dConfigMaster.BACKOFFICE_VENDOR_QUORLEY_APIKEY,
];
const sentDay = (date: Day): string => writeDay(date, 'dd-mm-yyyy');

/** "-" stands for what the vendor leaves out. */
const orDash = <Row extends Record<string, string>>(row: Row): Row =>
  Object.fromEntries(Object.entries(row).map(([name, value]) => [name, value || '-'])) as Row;

const readTrades = rowsOf('Mkt_Price', 'brkg', 'Trade_Value', 'Qty', 'Net_Rate', 'ScripName', 'Trade_Date');
export type QuorleyTrade = ReturnType<typeof readTrades>[number] & { NewDate: string };

export const lastFiveDays: Describe<QuorleyTrade> = () => ({
  method: 'GetQuorleyLastFiveDaysTrade',
  fields: () => [
    key(),
    clientCode(),
    [C_S_BACKOFFICE_VENDOR_QUORLEY_DAYS, C_S_BACKOFFICE_VENDOR_QUORLEY_LFD],
  ],
  // NewDate is added to the vendor's fields. It is cut from the date before the dashes go in, so
  // "2024-06-15 10:30" gives "2024-06-15" and a missing date stays empty.
  read: (text) => readTrades(text).map((row) => ({ ...orDash(row), NewDate: dayPart(row.Trade_Date) })),
});

const readHoldings = rowsOf('scriptName', 'holding', 'currValue');
export type QuorleyHolding = ReturnType<typeof readHoldings>[number];

export const holdings: Describe<QuorleyHolding> = () => ({
  method: 'GetBackOfficeQuorleyHolding',
  controls: [day('To Date', 'ToDate', () => ({ latest: today() }))],
  fields: ({ ToDate }) => [
    key(),
    clientCode(),
    [C_S_BACKOFFICE_QUORLEY_DATA, C_S_BACKOFFICE_QUORLEY_HOLDING],
    [C_S_BO_TODATE, sentDay(ToDate)],
  ],
  // Only an empty text becomes a dash; a holding of "0" is a text with content and stays "0".
  read: (text) => readHoldings(text).map(orDash),
});

/**
 * How the ledger shows its days; what is sent goes through sentDay and has the month in digits.
 */
export const ledgerDay = 'dd-mmm-yyyy';
const readEntries = rowsOf('narr', 'runbal', 'amtcr', 'amtdr', 'vrdt');
export type QuorleyEntry = ReturnType<typeof readEntries>[number];

export const ledger: Describe<QuorleyEntry> = () => {
  // Worked out once, so the first end day and the latest allowed day are the same: on 15 June 2024
  // both are 19 June.
  const last = inDaysFrom(today(), 4);
  const limits = () => ({ latest: last });
  return {
    method: 'GetBackOfficeQuorleyLedger',
    controls: [day('From Date', 'FromDate', limits), day('To Date', 'ToDate', limits)],
    start: { FromDate: inDaysFrom(today(), -30), ToDate: last },
    dayMask: ledgerDay,
    fields: ({ FromDate, ToDate }) => [
      [C_S_BACKOFFICE_FROMDATE, sentDay(FromDate)],
      [C_S_BO_TODATE, sentDay(ToDate)],
      key(),
      clientCode(),
      [C_S_BACKOFFICE_QUORLEY_DATA, C_S_BACKOFFICE_QUORLEY_LEDGER],
      [C_S_BACKOFFICE_QUORLEY_SEGMENTS, C_S_BACKOFFICE_QUORLEY_ALL],
    ],
    // The balances must go before the rows are read, or they would turn up as the first entry. The
    // day is written after the dashes, so it replaces the field that orDash has filled.
    read: (text) =>
      readEntries(withoutBalances(text)).map((row) => ({ ...orDash(row), vrdt: dayPart(row.vrdt) })),
    // Needs the raw text, because the first record is no longer among the rows.
    totals: (rows, text) => balances(text, rows.at(-1)?.runbal),
  };
};

/** The first record, which may be empty, holds the balances. */
const withoutBalances = (text: string) =>
  text.split(C_S_RECORD_DELIMITER).slice(1).join(C_S_RECORD_DELIMITER);

/**
 * The closing balance is the running balance of the last entry, so it is missing where there are
 * no entries; the other two come from the first record.
 */
function balances(text: string, closing: string | undefined): Total[] {
  if (text === '') return [];
  // The first record must be kept even when empty, since its place tells what it is. For a running
  // balance of -250.00 the total reads "-250.00 DR"; the sign stays, and zero counts as CR.
  const [opening, running] = text.split(C_S_RECORD_DELIMITER)[0]!.split(C_S_FIELD_DELIMITER);
  const side = amountOf(running) < 0 ? 'DR' : 'CR';
  const totals: Total[] = [
    ['Opening Balance', opening || '-'],
    ['Running Balance', `${running || '-'} ${side}`],
  ];
  return closing === undefined ? totals : [...totals, ['Closing Balance', closing]];
}
