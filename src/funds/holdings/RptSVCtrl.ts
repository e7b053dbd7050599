/*
 * Ties the holdings screen's life to its models and popups. Entering replaces the holdings model
 * and starts its refresh; leaving releases that model and the orders and closes both popups. The
 * orders object, unlike the model, is kept from visit to visit.
 */
import { ScreenPopup } from '@/core/services/ScreenPopup';
import type { ScreenController } from '@/core/ScreenModel';
import { TitledScreen } from '@/core/TitledScreen';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_StockViewViewModel } from './fn_StockViewViewModel';
import { type Holding } from './holding';
import { HoldingOrders } from './HoldingOrders';

/** The client's shares. Each visit reads them anew, and nothing lies behind it but the market. */
export class RptSVCtrl extends TitledScreen implements ScreenController {
  protected readonly menuId = '1015';
  protected readonly ownTitle = 'Stock View';
  RptSVModel = new fn_StockViewViewModel();
  orders = new HoldingOrders();
  /** Whose receivable and today's shares are in sight. */
  SARTodaysSelectedScrip: Holding | undefined;
  private receivable = new ScreenPopup('templates/Reports/StockViewSARTODAYS');
  private sorting = new ScreenPopup('templates/StockViewSort');

  override entering(): void {
    super.entering();
    // The new model must be in place before doRefresh, so that the rows read belong to this visit.
    this.RptSVModel = new fn_StockViewViewModel();
    void this.RptSVModel.doRefresh();
    ViewGlobal.viewHistory.clearHistory();
    ViewGlobal.LastVisitedMenu = [];
  }

  leaving(): void {
    this.RptSVModel.release();
    // This drops the questions about a scrip and closes the choice of exchange.
    this.orders.release();
    this.closeSARTODAYSView();
    this.sorting.close();
  }

  ShowSARTODAYSView(holding: Holding): void {
    // Set before opening, since the popup is given this controller and finds the holding on it.
    this.SARTodaysSelectedScrip = holding;
    this.receivable.open(this, { sheet: true });
  }

  closeSARTODAYSView(): void {
    this.receivable.close();
  }

  openSorting(): void {
    // The popup gets the model of the current visit, as entering puts in another each time.
    this.sorting.open(this.RptSVModel);
  }
}
