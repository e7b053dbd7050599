/*
 * Loads the client's good-till-date orders page by page and lets one be withdrawn, changed or
 * looked into. Each reply becomes rows in `fn_createTable`, and the actions start from such a row,
 * found by its number or as the selected one. A withdrawal passes from the question through
 * `WithdrawSelectedOrders` to the inherited `cancel`, while a change turns the row into a draft
 * for the order form. The steps of an order are asked for separately and kept in `Activity` before
 * they are shown.
 */
import * as constants from '@/core/constants';
import { Check_N_AppendZero } from '@/core/dates';
import { OpenRow } from '@/core/lists/OpenRow';
import { readRows } from '@/core/lists/readRows';
import { request, type WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { type OpenPopup } from '@/core/services/dialogs';
import { none } from '@/core/texts';
import { whileBusy } from '@/core/whileBusy';
import type { OrderDetails } from '@/trading/exchanges/ExchangeRules';
import { openOrder } from '@/trading/openOrder';
import { tellFailedTap } from '../failedTap';
import { everyOrder, fieldOf, requestPage } from './common/bookRequest';
import { cancellationOf, sendOrder } from './common/cancellation';
import { confirmOrder } from './common/confirmations';
import { FilteredBook } from './common/FilteredBook';
import { fieldsOfRow, type GTDBookRow, gtdBookRow, gtdOrder } from './gtd/GTDBookRow';
import { draftOf } from './common/draftOf';
import { readOrderRecord } from './common/orderRecord';
import { sideOfCode } from './common/rowFacts';

const fileTag = 'tr_rpt_GTDOrderBook';

/** A step in the life of an order. */
export interface OrderActivity {
  Ord_Status: string;
  Ord_Oty: string;
  Ord_Price: string;
}

/** The client's good-till-date orders, with what can be done to them. */
export class fn_GTDOrderBookViewModel extends FilteredBook<GTDBookRow> {
  Activity: OrderActivity[] = [];
  /**
   * What the latest withdrawal was built from; it is set before the request is handed to `cancel`.
   */
  dcOrderDetails: OrderDetails | undefined;
  myPopup: OpenPopup | undefined;
  override readonly details = new OpenRow<GTDBookRow>('OrdDetailsVisible');

  /** `showOrderActivity` shows `Activity` once it has come. */
  constructor(private showOrderActivity: () => void = () => undefined) {
    super();
  }

  GetGTDOrderBook(): Promise<void> {
    return this.doRefresh();
  }

  protected override load(page: number, signal: AbortSignal) {
    const fields = [
      ...everyOrder(),
      [constants.C_V_TAG_VALIDITY, constants.C_V_ORDER_EQUITY_GTD],
      [constants.C_S_OB_PAGENO, page],
      fieldOf.pageSize(),
      fieldOf.template(),
    ] as const;
    return requestPage('GetGTDBookEmberonApp', fields, signal, (reply) => this.fn_createTable(reply));
  }

  fn_createTable({ ResponseString }: WebServiceResponse): GTDBookRow[] {
    const rows = readRows(ResponseString, { fewest: fieldsOfRow, fileTag }, gtdBookRow);
    // Numbers go on across pages: with 20 rows loaded before, the first new row gets 20.
    // `OrderBookActions` and `identityOf` depend on them, so `rowsBefore` must hold just the
    // earlier pages here.
    rows.forEach((row, position) => (row.iRowSeq = this.rowsBefore.length + position));
    return rows;
  }

  get GTDOrdList(): GTDBookRow[] {
    return this.rows;
  }

  WithdrawOrders(): void {
    this.WithdrawOrderpopup();
  }

  WithdrawOrderpopup(): void {
    const row = this.Selectedrow;
    if (!row) return;
    const text = 'Do you want to Withdraw the order(s)?';
    // Keeps the row that the question names. If the selection changes while the popup is open, the
    // yes still withdraws the order that the client read about.
    const withdraw = () => this.WithdrawSelectedOrders(row);
    this.myPopup = confirmOrder('Withdraw Order', text, row, withdraw, ['Cancel', 'OK']);
  }

  /**
   * Called without a row it takes the selected one, and with none selected it just closes the
   * popup.
   */
  WithdrawSelectedOrders(row = this.Selectedrow): void {
    this.myPopup?.close();
    if (row) this.SendWithdrawOrderRequest(row);
  }

  SendWithdrawOrderRequest(row: GTDBookRow): void {
    const details = cancellationOf(gtdOrder(row), row.ScriptName, {
      PageSource: constants.C_V_GTDORDERBOOK_PAGENO,
      IsGTD: true,
    });
    this.dcOrderDetails = details;
    // The sending is passed as a function, so nothing has gone out yet when `cancel` starts, and
    // `cancel` decides about it.
    this.cancel(row, () => sendOrder(details));
  }

  protected override isCancellable({ isActive }: GTDBookRow): boolean {
    return isActive;
  }

  /**
   * Actions other than Modify and numbers without a row are passed over in silence; the alert is
   * for a row that exists but may not be changed.
   */
  OrderBookActions(action: string, sequence: number): void {
    const row = this.rowAt(sequence);
    if (action !== 'Modify' || !row) return;
    if (this.GetCellValue(action, row)) this.PopulateOEFromOB(sequence);
    else Global.Popup.showAlert('Order Book', 'Order modification is not allowed.');
  }

  PopulateOEFromOB(sequence: number): void {
    const row = this.rowAt(sequence);
    if (!row) return;
    // `draftOf` puts the price of an order at market to 0, so that the form does not take its
    // booked bound for a limit.
    void openOrder(draftOf(gtdOrder(row), row.ScriptName, constants.C_V_GTDORDERBOOK_PAGENO));
  }

  /** Asks for the steps that an order has gone through. */
  async GetOrderActivity({ ScriptData, ScriptName }: GTDBookRow): Promise<void> {
    // Throws when the record has fewer than its 38 fields, which is before anything is asked of
    // the server.
    const order = readOrderRecord(ScriptData);
    const fields = [
      [constants.C_V_TAG_USERID, Global.User.UserId],
      fieldOf.userCode(),
      fieldOf.manager(),
      fieldOf.template(),
      [constants.C_V_TAG_MKTSEGID, ScriptName.ScripDet.MktSegId],
      [constants.C_V_TAG_ORDEXCHORDERNO, order.exchangeNumber],
      [constants.C_V_TAG_SYMBOL, order.symbol],
      [
        constants.C_V_TAG_BUYORSELL,
        sideOfCode(order.side) === constants.C_S_ORDER_BUY_TEXT
          ? constants.C_V_ORDER_BUY
          : constants.C_V_ORDER_SELL,
      ],
    ] as const;
    const signal = this.questions.newest('activity');
    const answer = await whileBusy(
      request('trading', 'GetOrderActivityForApps', fields, { signal, read: readSteps }),
    );
    // Without an answer the former steps stay as they are and nothing is shown.
    if (!answer) return;
    // An answer without a reply is a failed request, and an empty list is an order without steps.
    // Both empty `Activity`, and the text of the alert tells them apart.
    this.Activity = answer.reply ?? [];
    if (this.Activity.length > 0) return this.showOrderActivity();
    const text = answer.reply ? 'Order Activity not found!' : 'The steps of this order could not be loaded.';
    Global.Popup.showAlert('Order Book', text);
  }

  Check_N_AppendZero = Check_N_AppendZero;

  /**
   * Orders without an id all carry the same mark for none and would be taken for one another, so
   * their row number stands in, as in "row 20". Such an identity holds only as long as the order
   * keeps its place.
   */
  override identityOf({ GTD_Ord_Id, iRowSeq }: GTDBookRow): string {
    return GTD_Ord_Id === none ? `row ${iRowSeq}` : GTD_Ord_Id;
  }
}

function readSteps({ ResponseStatus, ResponseString }: WebServiceResponse): OrderActivity[] {
  // Counts as an order without steps, so the client reads that no activity was found and not that
  // loading failed.
  if (!ResponseStatus) return [];
  return readRows(
    ResponseString,
    { fewest: 3, fileTag },
    ([Ord_Status = '', Ord_Oty = '', Ord_Price = '']) => ({ Ord_Status, Ord_Oty, Ord_Price }),
  );
}

/**
 * The keys are names of methods of the class above: whoever renames a method has to rename its key
 * as well.
 */
const rules = {
  fn_createTable: { throws: true },
  WithdrawOrders: { name: 'CancelOrders' },
  GetOrderActivity: { name: 'OrderActivity' },
};
logFailures(fn_GTDOrderBookViewModel, fileTag, rules, tellFailedTap);
