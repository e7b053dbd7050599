import { TitledScreen } from '@/core/TitledScreen';
import { Report } from './Report';
import type { ReportList } from './ReportList';

/** The screen of a report: each visit begins with the filters as the vendor sets them, and asks at once. */
export abstract class ReportCtrl<Row extends object = object> extends TitledScreen {
  report!: ReportList<Row>;
  filtersOpen = false;

  protected abstract newReport(): ReportList<Row>;

  override entering(): void {
    super.entering();
    this.filtersOpen = false;
    this.show(this.newReport());
  }

  submit(): void {
    if (this.report instanceof Report && this.report.submit()) this.filtersOpen = false;
  }

  leaving(): void {
    this.report.release();
  }

  protected show(report: ReportList<Row>): void {
    this.report = report;
    void this.report.doRefresh();
  }
}
