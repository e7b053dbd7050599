/*
 * Describes a ledger, net positions, gains and holdings. The ledger is asked for by year, period
 * and exchanges; net positions and gains share a segment choice; holdings have no choices at all.
 * All four requests carry the client code and the session. The readers split a reply into named
 * fields and then format them, and for positions and gains they also fold the fields of a contract
 * into one descriptive text.
 */
import {
  C_S_BACKOFFICE_FROMDATE,
  C_S_BACKOFFICE_SEGMENTS,
  C_S_BACKOFFICE_TRESKO_CLIENTKEY,
  C_S_BACKOFFICE_TRESKO_RESDATAFORMAT,
  C_S_BO_EXCHANGE,
  C_S_BO_TODATE,
  C_S_QV_Scpopt_CE,
  C_S_QV_Scpopt_EQFUT,
  C_S_QV_Scpopt_IndexFUT,
  C_S_QV_Scpopt_PE,
  C_V_TAG_SESSIONID,
} from '@/core/constants';
import { Global } from '@/core/Global';
import type { Field } from '@/core/records';
import type { fn_BackOffice } from '../configuration/fn_BackOffice';
import { choice, day, exchanges, namedIn, namesOf, valueOf, valuesOf } from '../report/choices';
import type { Chosen, Describe } from '../report/description';
import { FinancialYears, yearOrMonth } from '../report/financialYears';
import { amountOf, money, moneyIfAny, namedRowsOf, rowsOf } from '../report/reading';
import { clientCode } from '../report/Report';

/** The vendor's own service asks for the session too. */
const session = (): Field => [C_V_TAG_SESSIONID, Global.User.QCToken];

const readEntries = namedRowsOf(
  'exch',
  'faDate',
  'code',
  'chequeNo',
  'narration',
  'drAmt',
  'crAmt',
  'runBalance',
  'valNo',
);
export type TreskoEntry = ReturnType<typeof readEntries>[number];

export const ledger: Describe<TreskoEntry> = (configuration) => {
  const years = new FinancialYears(configuration);
  const list = namedIn(configuration.TreskoExchange, 'Exchange', 'ExchangeCode');
  // The first entry tells whether each date control is shown, and it must exist. A hidden date
  // keeps its value and is still sent.
  const { FromDate, ToDate } = configuration.TreskoLedgerColumns[0]!;
  const { start, follows, limits } = years.period(yearOrMonth);
  // The ledger starts with every configured exchange selected. Names are kept in the choice and
  // become codes only when the fields are made.
  return {
    method: 'GetBackOfficeLedgerStatement',
    controls: [
      years.control(true),
      day('Start Date', 'FromDate', limits, () => FromDate),
      day('End Date', 'ToDate', limits, () => ToDate),
      exchanges(list),
    ],
    start: { ...start, SelectedExchange: namesOf(list) },
    follows,
    fields: (chosen) => [
      [C_S_BO_EXCHANGE, valuesOf(list, chosen.SelectedExchange)],
      [C_S_BACKOFFICE_FROMDATE, chosen.FromDate],
      [C_S_BO_TODATE, chosen.ToDate],
      [C_S_BACKOFFICE_TRESKO_CLIENTKEY, Global.dConfigMaster.BACKOFFICE_VENDOR_CLIENTKEY],
      clientCode(),
      session(),
      [C_S_BACKOFFICE_TRESKO_RESDATAFORMAT, Global.dConfigMaster.BACKOFFICE_TRESKO_RESDATAFORMAT],
    ],
    // An empty cheque or validation number shows as "-", while the three amounts are formatted as
    // money.
    read: (text) =>
      readEntries(text).map((entry) => ({
        ...entry,
        chequeNo: entry.chequeNo || '-',
        valNo: entry.valNo || '-',
        drAmt: money(entry.drAmt),
        crAmt: money(entry.crAmt),
        runBalance: money(entry.runBalance),
      })),
  };
};

/** What net positions and gains are asked with: a segment, or all of them. */
function bySegment({ TreskoSegmentColumns }: fn_BackOffice) {
  // The first segment is the starting choice, so the list may not be empty.
  const segments = namedIn(TreskoSegmentColumns, 'Segment', 'SegmentCode');
  return {
    controls: [choice('Segment', 'SelectedSegment', () => namesOf(segments))],
    start: { SelectedSegment: segments[0]!.name },
    // 'ALL' is sent as an empty segment and not by its configured code; other names are looked up.
    fields: ({ SelectedSegment }: Chosen): Field[] => [
      clientCode(),
      [C_S_BACKOFFICE_SEGMENTS, SelectedSegment === 'ALL' ? '' : valueOf(segments, SelectedSegment)],
      session(),
    ],
  };
}

/** The whole part of a quantity. */
const quantity = (text: string): string =>
  text.trim() === '' || Number.isNaN(amountOf(text)) ? text : String(Math.trunc(amountOf(text)));

/**
 * An option text found here marks the row as a contract; with any other text the row is taken for
 * a share.
 */
const derivatives = [C_S_QV_Scpopt_CE, C_S_QV_Scpopt_PE, C_S_QV_Scpopt_EQFUT, C_S_QV_Scpopt_IndexFUT];

/** "NIFTY - NFO - CE - 24800.00 - 28JAN2027"; shares have a name and an exchange only. */
function contractInfo(
  name: string,
  exchange: string,
  option: string,
  strike: string,
  expiry: string,
): string {
  // The option is trimmed before it is compared, so padding does not turn a contract into a share.
  // ASTERA on NSE without one of the listed options gives "ASTERA - NSE", and its strike and
  // expiry are left out even if the reply has them.
  const terms = derivatives.includes(option.trim()) ? [option, moneyIfAny(strike), expiry] : [];
  return [name, exchange, ...terms].map((term) => term.trim()).join(' - ');
}

/**
 * The order is that of the reply: here option, strike and expiry come in this sequence at the end.
 */
const readPositions = rowsOf(
  'name',
  'exchange',
  'MTM',
  'NetQuantity',
  'NetAvgPrice',
  'ClosePrice',
  'option',
  'strike',
  'expiry',
);
export type TreskoPosition = Record<
  'ContractInfo' | 'MTM' | 'NetQuantity' | 'NetAvgPrice' | 'ClosePrice',
  string
>;

export const netPosition: Describe<TreskoPosition> = (configuration) => ({
  method: 'GetTreskoNetPosition',
  ...bySegment(configuration),
  // Five of the nine fields are folded into ContractInfo. Quantities are cut towards zero, so
  // 12.75 becomes 12 and -3.9 becomes -3, while blank or unreadable text stays as it came.
  read: (text) =>
    readPositions(text).map((row) => ({
      ContractInfo: contractInfo(row.name, row.exchange, row.option, row.strike, row.expiry),
      MTM: moneyIfAny(row.MTM),
      NetQuantity: quantity(row.NetQuantity),
      NetAvgPrice: moneyIfAny(row.NetAvgPrice),
      ClosePrice: moneyIfAny(row.ClosePrice),
    })),
});

/**
 * Expiry comes before option and strike here, unlike in the positions, so the two lists of names
 * cannot be shared.
 */
const readGains = rowsOf(
  'name',
  'exchange',
  'NetQty',
  'NetAvgPrice',
  'expiry',
  'option',
  'strike',
  'Realized',
  'UnRealized',
);
export type TreskoGain = Record<
  'ContractInfo' | 'NetQty' | 'NetAvgPrice' | 'Realized' | 'UnRealized',
  string
>;

export const profitLoss: Describe<TreskoGain> = (configuration) => ({
  method: 'GetTreskoBOProfitLossRpt',
  ...bySegment(configuration),
  // The parts of the contract are passed by name, so the different field order of this reply does
  // not reach contractInfo.
  read: (text) =>
    readGains(text).map((row) => ({
      ContractInfo: contractInfo(row.name, row.exchange, row.option, row.strike, row.expiry),
      NetQty: quantity(row.NetQty),
      NetAvgPrice: moneyIfAny(row.NetAvgPrice),
      Realized: moneyIfAny(row.Realized),
      UnRealized: moneyIfAny(row.UnRealized),
    })),
});

const readHoldings = rowsOf(
  'SecurityName',
  'ISIN',
  'TotalQty',
  'CloseRate',
  'TotalValue',
  'CollQty',
  'HoldQty',
  'DPQty',
);
export type TreskoHolding = ReturnType<typeof readHoldings>[number];

/**
 * The configuration is not used, and there are no controls or starting choices: the request
 * depends on the client and the session alone.
 */
export const holdings: Describe<TreskoHolding> = () => ({
  method: 'GetTreskoBOHoldingRpt',
  fields: () => [clientCode(), session()],
  // The name and ISIN pass through as they came. The four quantities lose their fraction, and only
  // the rate and the value are formatted as money.
  read: (text) =>
    readHoldings(text).map((row) => ({
      ...row,
      TotalQty: quantity(row.TotalQty),
      CloseRate: moneyIfAny(row.CloseRate),
      TotalValue: moneyIfAny(row.TotalValue),
      CollQty: quantity(row.CollQty),
      HoldQty: quantity(row.HoldQty),
      DPQty: quantity(row.DPQty),
    })),
});
