import type { Group } from '.';
import { entry, report } from '../entry';

export const groups: Group[] = [
  {
    place: 80,
    id: '1700',
    title: 'Reports',
    icon: 'reports',
    entries: [
      report('1701', 'Profit and loss', 'ProfitLossReport', 'ProfitLossCtrl'),
      report('1702', 'Ledger', 'LedgerStatment'),
      report('1703', 'Holding statement', 'HoldingStatment'),
      report('1704', 'Financial information', 'FinancialInformation'),
      report('1705', 'Trade details', 'TradeDetails'),
      report('1706', 'Financial statement', 'WJFinantialStatement'),
      report('1707', 'Net position', 'WJNetPosition'),
      report('1708', 'Term report', 'WJShortLongTermReport'),
      report('1709', 'Initial margin', 'WJInitialMargin'),
      report('1710', 'My profile', 'OSKAUserProfile'),
      report('1711', 'Ledger statement', 'TorvaneLedgerStatment'),
      report('1712', 'Holdings on a date', 'TorvaneHoldingStatement'),
      report('1713', 'Profit and loss statement', 'TorvaneProfitLoss'),
      report('1714', 'Net position statement', 'TorvaneNetPosition'),
      report('1715', 'Last five days', 'QUORLEYLastFiveDays'),
      report('1716', 'Ledger entries', 'QUORLEYLedger'),
      report('1717', 'Holdings', 'QUORLEYHolding'),
      report('1718', 'Balance', 'KivrenBalanceReport', 'KivrenBalanceCtrl'),
      report('1720', 'Ledger', 'KivrenLedger'),
      report('1721', 'Open position', 'KivrenOpenPosition'),
      report('1722', 'Demat holding', 'KivrenDemat'),
      report('1723', 'Net position', 'TreskoBONetPosition'),
      report('1725', 'Profit and loss', 'TreskoBOProfitLoss', 'TreskoBOProfitAndLossCtrl'),
      entry('1017', 'Back office', 'SSOLinks', 'LinkSSO', 'SSOCtrl', { forClients: true }),
    ],
  },
];
