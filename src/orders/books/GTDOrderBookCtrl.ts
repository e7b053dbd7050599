/*
 * Shows the client's orders that stand until a date and starts what can be done with one of them.
 * Each visit makes a new view model and has it load the book. Withdrawing and modifying first pass
 * through choose, which can refuse; looking at an order's activity or history does not.
 */
import { refuseOffline } from '@/core/refuseOffline';
import { ScreenPopup } from '@/core/services/ScreenPopup';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { openScreen } from '@/core/openScreen';
import { fn_GTDOrderBookViewModel } from './fn_GTDOrderBookViewModel';
import type { GTDBookRow } from './gtd/GTDBookRow';
import { BookCtrl } from './common/BookCtrl';
import { historyScreen } from './GTDSummaryCtrl';

/** The client's orders that stand until a date. */
export class GTDOrderBookCtrl extends BookCtrl<GTDBookRow> {
  PageTitle = '';
  GTDOrderBookData!: fn_GTDOrderBookViewModel;
  private activity = new ScreenPopup('templates/OrderActivity');

  protected get book(): fn_GTDOrderBookViewModel {
    return this.GTDOrderBookData;
  }

  override entering(): void {
    super.entering();
    this.PageTitle = Global.objMenuDisplayNames['1600'] ?? '';
    // The model gets a callback with which it can have the popup opened, so the popup needn't open
    // before there is something to show.
    this.GTDOrderBookData = new fn_GTDOrderBookViewModel(() => this.showOrderActivity());
    void this.GTDOrderBookData.GetGTDOrderBook();
  }

  override leaving(): void {
    super.leaving();
    this.activity.close();
  }

  WithdrawOrder(row: GTDBookRow): void {
    // WithdrawOrders is given no row, so choose has to set Selectedrow first.
    if (this.choose(row)) this.GTDOrderBookData.WithdrawOrders();
  }

  ModifyOrder(row: GTDBookRow): void {
    if (this.choose(row)) this.GTDOrderBookData.OrderBookActions('Modify', row.iRowSeq);
  }

  /** Makes a row the one that the next action is about, unless its segment is closed to the client. */
  private choose(row: GTDBookRow): boolean {
    // Set ahead of both checks, so a refused row stays selected too.
    this.GTDOrderBookData.Selectedrow = row;
    if (refuseOffline()) return false;
    // Just the value OFF refuses: a segment without an entry, or a missing ExchManager, lets the
    // action go on.
    if (Global.ExchManager?.LoginAllowed.getItem(row.ScriptName.ScripDet.MktSegId) !== 'OFF') return true;
    const text = 'You are currently not allowed to place order in this segment';
    Global.Popup.showAlert('Order Error!', text);
    return false;
  }

  OrderActivity(row: GTDBookRow): void {
    this.GTDOrderBookData.GetOrderActivity(row);
  }

  showOrderActivity(): void {
    this.activity.open(this.GTDOrderBookData);
  }

  getOrdSummary(orderId: string): void {
    openScreen(historyScreen, orderId);
  }
}

logFailures(GTDOrderBookCtrl, 'ctrl_GTDOrderBook');
