/** The controllers of the back-office reports. A broker has the reports of one vendor, and a client opens few. */
const reports = [
  'FinancialInformationCtrl',
  'HoldingStatmentCtrl',
  'LedgerStatmentCtrl',
  'OSKAUserProfileCtrl',
  'ProfitLossCtrl',
  'QUORLEYHoldingCtrl',
  'QUORLEYLastFiveDaysCtrl',
  'QUORLEYLedgerCtrl',
  'TorvaneHoldingStatementCtrl',
  'TorvaneLedgerStatmentCtrl',
  'TorvaneNetPositionCtrl',
  'TorvaneProfitLossCtrl',
  'TradeDetailsCtrl',
  'TreskoBOHoldingCtrl',
  'TreskoBONetPositionCtrl',
  'TreskoBOProfitAndLossCtrl',
  'WJFinantialStatementCtrl',
  'WJInitialMarginCtrl',
  'WJNetPositionCtrl',
  'WJShortLongTermReportCtrl',
] as const;

/**
 * Kept apart from the list above because these controllers come from another module, which is
 * loaded separately.
 */
const kivrenReports = [
  'KivrenBalanceCtrl',
  'KivrenDematCtrl',
  'KivrenLedgerCtrl',
  'KivrenOpenPositionCtrl',
] as const;

/**
 * Maps each name to a function that imports its module when called, so no report code is loaded
 * before a report is opened. A name has to equal the module's export, and `as const` lets the type
 * checker verify that.
 */
export const reportControllers = Object.fromEntries([
  ...reports.map((name) => [name, () => import('@/backoffice/screens').then((module) => module[name])]),
  ...kivrenReports.map((name) => [
    name,
    () => import('@/backoffice/kivren/screens').then((module) => module[name]),
  ]),
]);
