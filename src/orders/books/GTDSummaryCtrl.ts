import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { BookCtrl } from './BookCtrl';
import { fn_GTDOrderSummaryViewModel } from './fn_GTDOrderSummaryViewModel';

/** The history of one order that stands until a date. */
export class GTDSummaryCtrl extends BookCtrl {
  PageTitle = '';
  GTDOrderSummary!: fn_GTDOrderSummaryViewModel;

  override entering(): void {
    super.entering();
    this.PageTitle = Global.objMenuDisplayNames['1601'] ?? '';
    this.GTDOrderSummary = new fn_GTDOrderSummaryViewModel();
    this.GTDOrderSummary.gtdOrdId = String(ViewGlobal.SharedObject ?? '');
    void this.GTDOrderSummary.GetGTDOrdSummay();
  }

  override leaving(): void {
    super.leaving();
    this.GTDOrderSummary.DestroyView();
  }

  doRefresh(): Promise<void> {
    return this.GTDOrderSummary.doRefresh();
  }
}
