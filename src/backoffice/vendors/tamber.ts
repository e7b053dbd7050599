/*
 * Describes two reports, a ledger and a list of trades, as functions from the vendor's
 * configuration to a service method, controls, starting choices, request fields and a reader. The
 * choices hold the names that the client sees, and the fields translate company and group names to
 * the configured values when a request is made. The readers turn reply text into rows, and the
 * trades gain amounts and net figures that the reply does not carry.
 */
import {
  C_S_BACKOFFICE_GSTATUS,
  C_S_BACKOFFICE_MARGIN,
  C_S_BACKOFFICE_UNAME,
  C_S_BO_EXCHANGE,
} from '@/core/constants';
import { Global } from '@/core/Global';
import { fixedDecimals } from '@/core/numbers';
import { choice, namedIn, namesOf, tick, valueOf } from '../report/choices';
import type { Chosen, Describe } from '../report/description';
import { amountOf, money, namedRowsOf } from '../report/reading';
import { clientCode } from '../report/Report';
import type { NorvexEntry } from './norvex';

const readEntries = namedRowsOf('Date', 'Narration', 'DebitAmt', 'CreditAmt', 'CloseBAL');

/** Shows on the same page as the ledger of Norvex. */
export const ledger: Describe<NorvexEntry> = ({ TamberCompanyType }) => {
  // The first company is the starting choice, so the configuration must hold at least one.
  const companies = namedIn(TamberCompanyType, 'GStatus', 'Value');
  return {
    method: 'GetBackOfficeLedgerStatement',
    controls: [
      choice('Segment', 'SelectedFirm', () => namesOf(companies)),
      tick('Include Margin', 'SelectedMargin'),
    ],
    start: { SelectedFirm: companies[0]!.name, SelectedMargin: true },
    fields: (chosen) => [
      [C_S_BACKOFFICE_GSTATUS, valueOf(companies, chosen.SelectedFirm)],
      [C_S_BACKOFFICE_MARGIN, chosen.SelectedMargin ? '1' : '0'],
      clientCode(),
    ],
    // CloseBAL is taken out of the entry and comes back as TotalAmt, the name that the shared
    // ledger page reads; the rest of the entry passes through.
    read: (text) =>
      readEntries(text).map(({ CloseBAL, ...entry }) => ({
        ...entry,
        DebitAmt: money(entry.DebitAmt),
        CreditAmt: money(entry.CreditAmt),
        TotalAmt: money(CloseBAL),
      })),
  };
};

const readTrades = namedRowsOf(
  'LTRADE_BUY',
  'LTRADE_BUYAVG',
  'LTRADE_DATE',
  'LTRADE_EXCHANGE',
  'LTRADE_OT',
  'LTRADE_SCRIPTNAME',
  'LTRADE_SELL',
  'LTRADE_SELLAVG',
  'LTRADE_SP',
);

/** A figure of two others; there is none where one of them is missing. */
function figure(one: string, other: string, of: (one: number, other: number) => number): string {
  // A quantity of 10 at 25.5 gives 255, written with two decimals. A "-" on either side, or text
  // that yields no number, gives "-" instead, so a missing figure never passes for zero.
  const result = of(amountOf(one), amountOf(other));
  return one === '-' || other === '-' || Number.isNaN(result) ? '-' : fixedDecimals(result, 2);
}

const product = (one: number, other: number) => one * other;
const difference = (one: number, other: number) => one - other;

/**
 * The added figures are text because each of them can be "-".
 */
export type TamberTrade = ReturnType<typeof readTrades>[number] &
  Record<'BUY_AMT' | 'SELL_AMT' | 'NET_QTY' | 'NET_VALUE', string>;

export const trades: Describe<TamberTrade> = ({ TamberGStatus, TamberTDExchanges }) => {
  const groups = namedIn(TamberGStatus, 'GStatus', 'Value');
  // Each exchange belongs to a group through its firm, and that is what narrows the second list to
  // the chosen group.
  const offered = namedIn(TamberTDExchanges, 'KovaExchange', 'TradeDetailsExchange', 'Segment');
  const exchangesOf = ({ SelectedFirm }: Pick<Chosen, 'SelectedFirm'>) =>
    namesOf(offered.filter(({ firm }) => firm === SelectedFirm));
  // Serves both the start and each change of group, so the exchange of a former group does not
  // stay selected. A group without exchanges gives an empty text.
  const firstExchange = (chosen: Pick<Chosen, 'SelectedFirm'>) => ({
    SelectedSegment: exchangesOf(chosen)[0] ?? '',
  });
  const first = { SelectedFirm: groups[0]!.name };
  return {
    method: 'GetTradeDetailsReports',
    controls: [
      choice('Segment', 'SelectedFirm', () => namesOf(groups)),
      choice('Exchange', 'SelectedSegment', exchangesOf),
    ],
    start: { ...first, ...firstExchange(first) },
    follows: { SelectedFirm: firstExchange },
    fields: (chosen) => [
      [C_S_BACKOFFICE_UNAME, Global.User.UserId],
      [C_S_BACKOFFICE_GSTATUS, valueOf(groups, chosen.SelectedFirm)],
      [C_S_BO_EXCHANGE, chosen.SelectedSegment],
    ],
    read: (text) =>
      readTrades(text).map((trade) => {
        // Both amounts come first because NET_VALUE is worked out from them. Buying 10 at 100 and
        // selling 4 at 110 gives 1000 and 440, so NET_QTY is 6 and NET_VALUE is -560. A missing
        // average makes its amount "-", and that carries on into NET_VALUE.
        const BUY_AMT = figure(trade.LTRADE_BUY, trade.LTRADE_BUYAVG, product);
        const SELL_AMT = figure(trade.LTRADE_SELL, trade.LTRADE_SELLAVG, product);
        return {
          ...trade,
          BUY_AMT,
          SELL_AMT,
          NET_QTY: figure(trade.LTRADE_BUY, trade.LTRADE_SELL, difference),
          NET_VALUE: figure(SELL_AMT, BUY_AMT, difference),
        };
      }),
  };
};
