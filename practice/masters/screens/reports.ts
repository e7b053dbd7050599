/*
 * Builds the Reports group of the side menu from a table that lists the reports of each back
 * office under its constant. The export flattens that table into one list and marks each report
 * with the key it came from, so that the reports of one back office can be told from those of
 * another. The screen of the back office itself comes last and has no such mark.
 */
import * as constants from '@/core/constants/backOffice';
import type { Group } from '.';
import { type Entry, entry, report } from '../entry';

/** The reports of each back office; a broker has one of them. */
const vendors: Record<string, Entry[]> = {
  [constants.C_S_BACKOFFICE_VENDOR_NORVEX]: [
    report('1702', 'Ledger', 'LedgerStatment'),
    report('1701', 'Profit and loss', 'ProfitLossReport', 'ProfitLossCtrl'),
    report('1703', 'Holding statement', 'HoldingStatment'),
    report('1704', 'Financial information', 'FinancialInformation'),
  ],
  [constants.C_S_BACKOFFICE_VENDOR_TAMBER]: [
    report('1702', 'Ledger', 'LedgerStatment'),
    report('1705', 'Trade details', 'TradeDetails'),
  ],
  [constants.C_S_BACKOFFICE_VENDOR_WJ]: [
    report('1706', 'Financial statement', 'WJFinantialStatement'),
    report('1707', 'Net position', 'WJNetPosition'),
    report('1708', 'Term report', 'WJShortLongTermReport'),
    report('1709', 'Initial margin', 'WJInitialMargin'),
  ],
  [constants.C_S_BACKOFFICE_VENDOR_OSKA]: [
    report('1702', 'Ledger', 'OSKALedgerReport', 'LedgerStatmentCtrl'),
    report('1701', 'Profit and loss', 'OSKAProfitLossReport', 'ProfitLossCtrl'),
    report('1703', 'Holding statement', 'OSKAHoldingReport', 'HoldingStatmentCtrl'),
    report('1707', 'Outstanding positions', 'OSKAOutstandingReport', 'WJNetPositionCtrl'),
    report('1710', 'My profile', 'OSKAUserProfile'),
  ],
  [constants.C_S_BACKOFFICE_VENDOR_TORVANE]: [
    report('1711', 'Ledger', 'TorvaneLedgerStatment'),
    report('1713', 'Profit and loss', 'TorvaneProfitLoss'),
    report('1712', 'Holding statement', 'TorvaneHoldingStatement'),
    report('1714', 'Net position', 'TorvaneNetPosition'),
  ],
  [constants.C_S_BACKOFFICE_VENDOR_TRESKO]: [
    report('1702', 'Ledger', 'TreskoLedgerStatement', 'LedgerStatmentCtrl'),
    report('1725', 'Profit and loss', 'TreskoBOProfitLoss', 'TreskoBOProfitAndLossCtrl'),
    report('1724', 'Holding statement', 'TreskoBOHolding'),
    report('1723', 'Net position', 'TreskoBONetPosition'),
  ],
  [constants.C_S_BACKOFFICE_VENDOR_QUORLEY]: [
    report('1716', 'Ledger', 'QUORLEYLedger'),
    report('1717', 'Holding statement', 'QUORLEYHolding'),
    report('1715', 'Last five days', 'QUORLEYLastFiveDays'),
  ],
  [constants.C_S_BACKOFFICE_VENDOR_KIVREN]: [
    report('1720', 'Ledger', 'KivrenLedger'),
    report('1718', 'Balance', 'KivrenBalanceReport', 'KivrenBalanceCtrl'),
    report('1722', 'Demat holding', 'KivrenDemat'),
    report('1721', 'Open position', 'KivrenOpenPosition'),
  ],
};

/**
 * An id may occur several times in this list: 1702 is the ledger of four back offices, under three
 * different templates. Only `id` and `backOffice` together name one report. Each report is copied
 * before it gets its mark, so the table stays as written. The constants have to differ from each
 * other, because a repeated key in the table would replace the earlier reports.
 */
export const groups: Group[] = [
  {
    place: 80,
    id: '1700',
    title: 'Reports',
    icon: 'reports',
    entries: [
      ...Object.entries(vendors).flatMap(([backOffice, reports]) =>
        reports.map((each) => ({ ...each, backOffice })),
      ),
      entry('1017', 'Back office', 'SSOLinks', 'LinkSSO', 'SSOCtrl', { forClients: true }),
    ],
  },
];
