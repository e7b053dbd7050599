/*
 * Loads and shows the history of the one order whose id the order book hands over under the screen
 * name that both share.
 */
import { Global } from '@/core/Global';
import { handedOverTo } from '@/core/openScreen';
import { fn_GTDOrderSummaryViewModel, type GTDSummaryRow } from './fn_GTDOrderSummaryViewModel';
import { BookCtrl } from './common/BookCtrl';

export const historyScreen = 'Main.GTDSummary';

/** The history of one order that stands until a date. */
export class GTDSummaryCtrl extends BookCtrl<GTDSummaryRow> {
  PageTitle = '';
  GTDOrderSummary!: fn_GTDOrderSummaryViewModel;

  protected get book(): fn_GTDOrderSummaryViewModel {
    return this.GTDOrderSummary;
  }

  override entering(): void {
    super.entering();
    this.PageTitle = Global.objMenuDisplayNames['1601'] ?? '';
    this.GTDOrderSummary = new fn_GTDOrderSummaryViewModel();
    // The id must be in place before the request below starts; it is empty when nothing was handed
    // over.
    this.GTDOrderSummary.gtdOrdId = handedOverTo<string>(historyScreen) ?? '';
    void this.GTDOrderSummary.GetGTDOrdSummay();
  }
}
