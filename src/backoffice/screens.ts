/*
 * Builds the report classes and their screen classes from two small factories. reportFor binds a
 * tag and a table of vendor descriptions into a model class, and screenOf binds a menu id, a title
 * and such a model into a controller class. A screen makes its model through newReport, and the
 * model gets the whole vendor table, keyed by the vendor constants. To let another vendor use a
 * report, its description goes into that table; the screen stays as it is. The tests look the
 * screens up by their exported names, so a renamed export has to be renamed there as well.
 */
import {
  C_S_BACKOFFICE_VENDOR_NORVEX as NORVEX,
  C_S_BACKOFFICE_VENDOR_OSKA as OSKA,
  C_S_BACKOFFICE_VENDOR_QUORLEY as QUORLEY,
  C_S_BACKOFFICE_VENDOR_TAMBER as TAMBER,
  C_S_BACKOFFICE_VENDOR_TORVANE as TORVANE,
  C_S_BACKOFFICE_VENDOR_TRESKO as TRESKO,
  C_S_BACKOFFICE_VENDOR_WJ as WELTA_JORVA,
} from '@/core/constants';
import type { Describe } from './report/description';
import { Report } from './report/Report';
import { ReportCtrl } from './report/ReportCtrl';
import type { ReportList } from './report/ReportList';
import * as norvex from './vendors/norvex';
import * as oska from './vendors/oska';
import * as quorley from './vendors/quorley';
import * as tamber from './vendors/tamber';
import * as torvane from './vendors/torvane';
import * as tresko from './vendors/tresko';
import * as weltaJorva from './vendors/weltaJorva';

/**
 * Every report: a model, which serves the vendors that have such a report, and its screen, by its id in the broker's
 * menu and the title that it has where the menu gives none.
 */

const reportFor = (fileTag: string, vendors: Record<string, Describe<object>>) =>
  class extends Report<object> {
    /**
     * Takes no arguments, because screenOf expects a model that it can build with a bare "new
     * Model()".
     */
    constructor() {
      super(fileTag, vendors);
    }
  };

/**
 * Returns a class, not an instance: each call makes a separate subclass with its own id, title and
 * model, so one screen's values can't leak into another's.
 */
const screenOf = (id: string, title: string, Model: new () => ReportList<object>) =>
  class extends ReportCtrl {
    /**
     * This and the title are instance fields, set only after the constructor of ReportCtrl has
     * returned. Code in that constructor can't read them yet.
     */
    protected readonly menuId = id;
    protected readonly ownTitle = title;

    /**
     * A new model for every call, so two screens of the same class don't share rows or choices
     * through it. As a method it can be called at any time, even while the base class is still
     * being constructed.
     */
    protected newReport() {
      return new Model();
    }
  };

/**
 * Norvex and Oska share this screen although their rows differ: the row type is just "object"
 * here, and the fields are fixed in the vendor's own description.
 */
export const fn_ProfitLossViewModel = reportFor('tr_rpt_ProfitLoss', {
  [NORVEX]: norvex.profitLoss,
  [OSKA]: oska.profitLoss,
});
export const ProfitLossCtrl = screenOf('1701', 'P&L Summary', fn_ProfitLossViewModel);

/**
 * Four vendors share one ledger under menu id 1702. Torvane and Quorley have ledgers of their own
 * further down, with other ids, so a change here doesn't reach them.
 */
export const fn_LedgerStatementViewModel = reportFor('tr_ReportBOLedgerStatement', {
  [NORVEX]: norvex.ledger,
  [TAMBER]: tamber.ledger,
  [OSKA]: oska.ledger,
  [TRESKO]: tresko.ledger,
});
export const LedgerStatmentCtrl = screenOf('1702', 'Ledger Statment', fn_LedgerStatementViewModel);

/**
 * Serves Norvex and Oska only; the holdings of Torvane, Quorley and Tresko are separate reports
 * with the ids 1712, 1717 and 1724.
 */
export const fn_HoldingStatementViewModel = reportFor('tr_ReportBOHoldingStatement', {
  [NORVEX]: norvex.holdings,
  [OSKA]: oska.holdings,
});
export const HoldingStatmentCtrl = screenOf('1703', 'Holding Statment', fn_HoldingStatementViewModel);

export const fn_FinancialInformationViewModel = reportFor('tr_FinancialInformation', {
  [NORVEX]: norvex.financialInformation,
});
export const FinancialInformationCtrl = screenOf(
  '1704',
  'Financial Information',
  fn_FinancialInformationViewModel,
);

export const fn_TradeDetailsViewModel = reportFor('fn_TradeDetailsViewModel', {
  [TAMBER]: tamber.trades,
});
export const TradeDetailsCtrl = screenOf('1705', 'Trade Details', fn_TradeDetailsViewModel);

export const fn_FinancialStatementViewModel = reportFor('tr_WJFinancialStatement', {
  [WELTA_JORVA]: weltaJorva.financialStatement,
});
export const WJFinantialStatementCtrl = screenOf(
  '1706',
  'Financial Statement',
  fn_FinancialStatementViewModel,
);

/**
 * Oska's outstanding positions are shown on this screen too, so neither the tag nor the title is a
 * sign that it belongs to one vendor. Torvane and Tresko have net position screens of their own.
 */
export const fn_NetPositionViewModel = reportFor('tr_WJNetPosition', {
  [WELTA_JORVA]: weltaJorva.netPosition,
  [OSKA]: oska.outstanding,
});
export const WJNetPositionCtrl = screenOf('1707', 'Net Position Report', fn_NetPositionViewModel);

export const fn_ShortLongTermRptViewModel = reportFor('tr_WJShortLongTermReport', {
  [WELTA_JORVA]: weltaJorva.shortLongTerm,
});
export const WJShortLongTermReportCtrl = screenOf('1708', 'Term Report', fn_ShortLongTermRptViewModel);

export const fn_InitialMargineViewModel = reportFor('tr_WJInitialMargine', {
  [WELTA_JORVA]: weltaJorva.initialMargin,
});
export const WJInitialMarginCtrl = screenOf('1709', 'Initial Margin Report', fn_InitialMargineViewModel);

/**
 * The description behind this model has no controls: it asks for nothing but the client's code.
 */
export const fn_UserProfiletViewModel = reportFor('tr_OSKABOUserProfile', {
  [OSKA]: oska.profile,
});
export const OSKAUserProfileCtrl = screenOf('1710', 'My Profile', fn_UserProfiletViewModel);

export const fn_TorvaneLedgerStatmentViewModel = reportFor('tr_TorvaneLedgerStatement', {
  [TORVANE]: torvane.ledger,
});
export const TorvaneLedgerStatmentCtrl = screenOf(
  '1711',
  'Ledger Statement',
  fn_TorvaneLedgerStatmentViewModel,
);

export const fn_TorvaneHoldingStatementViewModel = reportFor('tr_TorvaneHoldingStatement', {
  [TORVANE]: torvane.holdings,
});
export const TorvaneHoldingStatementCtrl = screenOf(
  '1712',
  'Holding Statement',
  fn_TorvaneHoldingStatementViewModel,
);

export const fn_TorvaneProfitLossViewModel = reportFor('tr_TorvaneProfitLoss', {
  [TORVANE]: torvane.profitLoss,
});
export const TorvaneProfitLossCtrl = screenOf('1713', 'P&L Statement', fn_TorvaneProfitLossViewModel);

export const fn_TorvaneNetPositionViewModel = reportFor('tr_TorvaneNetPosition', {
  [TORVANE]: torvane.netPosition,
});
export const TorvaneNetPositionCtrl = screenOf(
  '1714',
  'NetPosition Statement',
  fn_TorvaneNetPositionViewModel,
);

export const fn_QuorleyLastFiveDaysViewModel = reportFor('tr_QuorleyBOLastFiveDays', {
  [QUORLEY]: quorley.lastFiveDays,
});
export const QUORLEYLastFiveDaysCtrl = screenOf('1715', 'Last 5 Days Trade', fn_QuorleyLastFiveDaysViewModel);

export const fn_QuorleyLedgerViewModel = reportFor('tr_QuorleyBOLedger', {
  [QUORLEY]: quorley.ledger,
});
export const QUORLEYLedgerCtrl = screenOf('1716', 'Ledger', fn_QuorleyLedgerViewModel);

export const fn_QuorleyHoldingViewModel = reportFor('tr_QuorleyBOHolding', {
  [QUORLEY]: quorley.holdings,
});
export const QUORLEYHoldingCtrl = screenOf('1717', 'Holding', fn_QuorleyHoldingViewModel);

/**
 * The three Tresko screens from here on don't stand in the order of their ids: net position is
 * 1723, profit and loss 1725 and holdings 1724. Tresko's ledger is the shared one, 1702.
 */
export const fn_TreskoNetPositionModel = reportFor('tr_TreskoBONetPosition', {
  [TRESKO]: tresko.netPosition,
});
export const TreskoBONetPositionCtrl = screenOf('1723', 'Net Position', fn_TreskoNetPositionModel);

export const fn_QVProfitLossViewModel = reportFor('tr_TreskoBOProfitLoss', {
  [TRESKO]: tresko.profitLoss,
});
export const TreskoBOProfitAndLossCtrl = screenOf('1725', 'Profit & Loss', fn_QVProfitLossViewModel);

export const fn_QVHoldingViewModel = reportFor('tr_TreskoBOHolding', {
  [TRESKO]: tresko.holdings,
});
export const TreskoBOHoldingCtrl = screenOf('1724', 'Holding', fn_QVHoldingViewModel);
