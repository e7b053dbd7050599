/*
 * Builds the screens of the vendor's reports by binding a menu id, a title and a description to
 * ReportCtrl, which makes a new report at each visit and loads it. The balance screen goes further
 * and swaps its report whenever the tab changes.
 */
import { ReportCtrl } from '../report/ReportCtrl';
import { type KivrenDescription, KivrenReport } from './KivrenReport';
import * as reports from './reports';

const screenOf = (id: string, title: string, description: KivrenDescription<object>) =>
  class extends ReportCtrl {
    protected readonly menuId = id;
    protected readonly ownTitle = title;

    protected newReport() {
      return new KivrenReport(description);
    }
  };

export const KivrenLedgerCtrl = screenOf('1720', 'Ledger', reports.ledger);
export const KivrenOpenPositionCtrl = screenOf('1721', 'Open Position', reports.openPosition);
export const KivrenDematCtrl = screenOf('1722', 'Demat Holding', reports.demat);

type BalanceTab = 'Financial Balance' | 'Margin Balance';

/** Each tab is a report of its own, so that a late answer to one never stands under the other. */
export class KivrenBalanceCtrl extends screenOf('1718', 'Balance Report', reports.financialBalance) {
  tab: BalanceTab = 'Financial Balance';

  override entering(): void {
    // The base class makes the financial report again on entering, so the tab has to go back with
    // it.
    this.tab = 'Financial Balance';
    super.entering();
  }

  onSlideMove(tab: BalanceTab): void {
    // Lets go of the old report while it is still at hand; show() then puts the new one in its
    // place and asks at once.
    this.report.release();
    this.tab = tab;
    const description = tab === 'Margin Balance' ? reports.marginBalance : reports.financialBalance;
    this.show(new KivrenReport<object>(description));
  }
}
