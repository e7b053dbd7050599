import * as tags from '@/core/constants';
import * as codes from '@/core/constants/messageCodes';
import { Check_N_AppendZero } from '@/core/dates';
import type { WebServiceResponse } from '@/core/request';
import { AjaxCall } from '@/core/gateway';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { type OpenPopup } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { OrderDetails } from '@/trading/exchanges/ExchangeRules';
import { bookRequest, everyOrder, fieldOf } from './common/bookRequest';
import { cancellationOf, sendOrder } from './common/cancellation';
import { confirmOrder } from './common/confirmations';
import { FilteredBook } from './common/FilteredBook';
import { fieldsOfRow, type GTDBookRow, gtdBookRow, gtdOrder } from './gtd/GTDBookRow';
import { draftOf } from './common/draftOf';
import { openOrder } from '@/trading/openOrder';
import { readOrderRecord } from './common/orderRecord';
import { sideOfCode } from './common/rowFacts';
import { OpenRow } from '@/core/lists/OpenRow';
import { readRows } from '@/core/lists/readRows';
import { none } from '@/core/texts';

const fileTag = 'tr_rpt_GTDOrderBook';

const orderUpdates = [
  codes.C_V_MSGCODES_GTDORDER_ORDER_RESPONSE,
  codes.C_V_MSGCODES_GTDORDER_ORDER_ACKNOWLEDGEMENT,
  codes.C_V_MSGCODES_ORDERENTRYMODIFYCANCEL_REQUEST,
];

/** A step in the life of an order. */
export interface OrderActivity {
  Ord_Status: string;
  Ord_Oty: string;
  Ord_Price: string;
}

/** The client's good-till-date orders, with what can be done to them. */
export class fn_GTDOrderBookViewModel extends FilteredBook<GTDBookRow> {
  Activity: OrderActivity[] = [];
  dcOrderDetails: OrderDetails | undefined;
  myPopup: OpenPopup | undefined;
  readonly details = new OpenRow<GTDBookRow>('OrdDetailsVisible');

  /** `showOrderActivity` shows `Activity` once it has come. */
  constructor(private showOrderActivity: () => void = () => undefined) {
    super();
    this.refreshOn(orderUpdates);
  }

  GetGTDOrderBook(): Promise<void> {
    const request = bookRequest([
      ...everyOrder(),
      [tags.C_V_TAG_VALIDITY, tags.C_V_ORDER_EQUITY_GTD],
      [tags.C_S_OB_PAGENO, this.pageNo],
      fieldOf.pageSize(),
      fieldOf.template(),
    ]);
    return this.ask('GetGTDBookEmberonApp', request, (reply) => this.CallBackGetGTDOrderBook(reply));
  }

  CallBackGetGTDOrderBook(reply: WebServiceResponse): void {
    this.fn_createTable(reply);
  }

  fn_createTable({ ResponseString, TotalRecords }: WebServiceResponse): void {
    const rows = readRows(ResponseString, { fewest: fieldsOfRow, fileTag }, gtdBookRow);
    rows.forEach((row, position) => (row.iRowSeq = this.index + position));
    this.addPage(rows, TotalRecords);
  }

  get GTDOrdList(): GTDBookRow[] {
    return this.OrdList;
  }

  WithdrawOrders(): void {
    this.WithdrawOrderpopup();
  }

  WithdrawOrderpopup(): void {
    const row = this.Selectedrow;
    if (!row) return;
    const text = 'Do you want to Withdraw the order(s)?';
    const withdraw = () => this.WithdrawSelectedOrders(row);
    this.myPopup = confirmOrder('Withdraw Order', text, row, withdraw, ['Cancel', 'OK']);
  }

  WithdrawSelectedOrders(row = this.Selectedrow): void {
    this.myPopup?.close();
    if (row) this.SendWithdrawOrderRequest(row);
  }

  SendWithdrawOrderRequest(row: GTDBookRow): void {
    const details = cancellationOf(gtdOrder(row), row.ScriptName.ScripDet.MktSegId, {
      PageSource: tags.C_V_GTDORDERBOOK_PAGENO,
      IsGTD: true,
    });
    this.dcOrderDetails = details;
    sendOrder(details);
  }

  OrderBookActions(action: string, sequence: number): void {
    const row = this.rowAt(sequence);
    if (action !== 'Modify' || !row) return;
    if (this.GetCellValue(action, row)) this.PopulateOEFromOB(sequence);
    else Global.Popup.showAlert('Order Book', 'Order modification is not allowed.');
  }

  PopulateOEFromOB(sequence: number): void {
    const row = this.rowAt(sequence);
    if (!row) return;
    const segmentId = Number(row.ScriptName.ScripDet.MktSegId);
    void openOrder(draftOf(gtdOrder(row), segmentId, tags.C_V_GTDORDERBOOK_PAGENO));
  }

  /** Asks for the steps that an order has gone through. */
  GetOrderActivity({ ScriptData }: GTDBookRow): void {
    const order = readOrderRecord(ScriptData);
    const { User, ExchManager } = Global;
    ViewGlobal.Progress.showLoader();
    const request = bookRequest([
      [tags.C_V_TAG_USERID, User.UserId],
      fieldOf.userCode(),
      fieldOf.manager(),
      fieldOf.template(),
      [tags.C_V_TAG_MKTSEGID, ExchManager?.GetMarketSegmentId(order.exchange, order.instrument)],
      [tags.C_V_TAG_ORDEXCHORDERNO, order.exchangeNumber],
      [tags.C_V_TAG_SYMBOL, order.symbol],
      [
        tags.C_V_TAG_BUYORSELL,
        sideOfCode(order.side) === tags.C_S_ORDER_BUY_TEXT ? tags.C_V_ORDER_BUY : tags.C_V_ORDER_SELL,
      ],
    ]);
    AjaxCall(
      Global.URL_TRADINGWCF,
      'GetOrderActivityForApps',
      request,
      (reply) => this.GetOrderActivityCompleted(reply),
      () => ViewGlobal.Progress.hideLoader(),
    );
  }

  GetOrderActivityCompleted({ ResponseStatus, ResponseString }: WebServiceResponse): void {
    ViewGlobal.Progress.hideLoader();
    this.Activity = [];
    if (!ResponseStatus) return;
    this.Activity = readRows(
      ResponseString,
      { fewest: 3, fileTag },
      ([Ord_Status = '', Ord_Oty = '', Ord_Price = '']) => ({ Ord_Status, Ord_Oty, Ord_Price }),
    );
    if (this.Activity.length > 0) this.showOrderActivity();
    else Global.Popup.showAlert('Order Book', 'Order Activity not found!');
  }

  Check_N_AppendZero = Check_N_AppendZero;

  protected override requestPage(): Promise<void> {
    return this.GetGTDOrderBook();
  }

  override identityOf({ GTD_Ord_Id, iRowSeq }: GTDBookRow): string {
    return GTD_Ord_Id === none ? `row ${iRowSeq}` : GTD_Ord_Id;
  }
}

logFailures(fn_GTDOrderBookViewModel, fileTag, {
  fn_createTable: { name: 'createTable' },
  WithdrawOrders: { name: 'CancelOrders' },
  GetOrderActivity: { name: 'OrderActivity' },
});
