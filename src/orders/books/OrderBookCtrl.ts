import {
  C_S_ORDERBOOK_REORDER_FLAG,
  C_S_STATE_NAME_OB,
  C_V_ORDERBOOK_PAGENO,
  C_V_REORDER_PAGENO,
} from '@/core/constants';
import { isLoginAllowed } from '@/core/permissions';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { refuseOffline } from '@/core/refuseOffline';
import type { ModalDialog } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { fn_OrderBookViewModel } from './fn_OrderBookViewModel';
import type { OrderBookRow } from './orderBook/OrderBookRow';
import type { TabCode } from './orderBook/OrderBookList';
import { BookCtrl, handedPlace } from './common/BookCtrl';

/** The client's orders of today, with what can be done to them. */
export class OrderBookCtrl extends BookCtrl<OrderBookRow> {
  OBMenuTitle = '';
  OrderBookData!: fn_OrderBookViewModel;
  private legsPage: ModalDialog | undefined;

  protected get book(): fn_OrderBookViewModel {
    return this.OrderBookData;
  }

  override entering(): void {
    super.entering();
    this.OBMenuTitle = Global.objMenuDisplayNames['1011'] || 'Order Book';
    this.OrderBookData = new fn_OrderBookViewModel();
    this.OrderBookData.selectedTabCode = handedPlace<TabCode>(['1', '2', '0']) ?? '1';
    void this.OrderBookData.GetOrderBook();
  }

  override leaving(): void {
    super.leaving();
    this.legsPage?.remove();
    this.legsPage = undefined;
    ViewGlobal.LastVisitedMenu.push(C_S_STATE_NAME_OB);
  }

  /** Shows the tab at a place from 0. */
  onSlideMove({ index }: { index: number }): void {
    const tabs = this.OrderBookData.OrderBookTabs;
    void this.OrderBookData.chooseTab((tabs[index] ?? tabs[0]!).code);
  }

  CancelOrder(row: OrderBookRow): void {
    if (this.choose(row)) this.OrderBookData.CancelOrders();
  }

  Exit(row: OrderBookRow): void {
    if (this.choose(row)) this.OrderBookData.ExitOption();
  }

  PositionConversion(row: OrderBookRow): void {
    if (this.choose(row)) this.OrderBookData.PositionConversion();
  }

  ModifyOrder(row: OrderBookRow): void {
    this.OrderBookData.RequestPageNo = C_V_ORDERBOOK_PAGENO;
    if (this.choose(row)) this.OrderBookData.OrderBookActions('Modify', row.iRowSeq);
  }

  Reorder(row: OrderBookRow): void {
    this.OrderBookData.RequestPageNo = C_V_REORDER_PAGENO;
    if (this.choose(row)) this.OrderBookData.OrderBookActions(C_S_ORDERBOOK_REORDER_FLAG, row.iRowSeq);
  }

  /** Makes a row the one that the next action is about, if the client may order in its segment. */
  private choose(row: OrderBookRow): boolean {
    this.OrderBookData.Selectedrow = row;
    this.OrderBookData.RowNo = row.iRowSeq;
    return !refuseOffline() && isLoginAllowed(row.ScriptName.ScripDet.MktSegId);
  }

  /** The legs of the bracket order that is open, as they are by now. */
  get OrdrowData(): OrderBookRow[] {
    return this.OrderBookData.details.row?.BracketOrderData ?? [];
  }

  /** Shows them on a page of their own. */
  ShowBODetails(): void {
    this.legsPage ??= ViewGlobal.ModalDialog.fromTemplateUrl('templates/BracketOrderDetails', {
      scope: this,
    });
    this.legsPage.show();
  }

  closeBOModal(): void {
    this.legsPage?.hide();
  }
}

logFailures(OrderBookCtrl, 'ctrl_OrderBook');
