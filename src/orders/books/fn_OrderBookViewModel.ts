/*
 * Carries out what a client can do with an order in the book: cancel it, exit a bracket order,
 * change it, place it again, or convert what it has traded. Actions that ask first hold on to
 * their row, so a later selection does not redirect them. Cancelling and exiting meet in
 * SendCancelOrderRequest, where the presence of prices tells them apart. Changing and repeating
 * meet in PopulateOEFromOB, which opens a draft and sends nothing itself. Conversion goes its own
 * way, with a request built from the row.
 */
import {
  C_S_ORDERBOOK_REORDER_FLAG,
  C_V_BRACKET_MAIN_LEG_INDICATOR,
  C_V_ORDER_BUY,
  C_V_ORDER_SELL,
  C_V_ORDERBOOK_PAGENO,
} from '@/core/constants';
import * as products from '@/core/constants/products';
import { C_V_BSE_CASH, C_V_MSX_CASH, C_V_NSE_CASH } from '@/core/constants/segments';
import { PosConvRequest } from '@/channel/records/PosConvRequest';
import { isLoginAllowed } from '@/core/permissions';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { ungrouped } from '@/core/numbers';
import type { OpenPopup } from '@/core/services/dialogs';
import type { OrderDetails } from '@/trading/exchanges/ExchangeRules';
import { openOrder } from '@/trading/openOrder';
import { type ExitPrices, cancellationOf, sendOrder } from './common/cancellation';
import { confirmOrder, lineOf, refuseCancellation } from './common/confirmations';
import { fileTag, OrderBookList } from './orderBook/OrderBookList';
import type { OrderBookRow } from './orderBook/OrderBookRow';
import { tellFailedTap } from '../failedTap';
import { exitPrices } from './orderBook/exitPrices';
import { draftOf } from './common/draftOf';
import { readOrderRecord } from './common/orderRecord';
import { priceOnce } from './common/priceOnce';
import { tradedQuantity } from './common/rowFacts';
import { sendRequest } from './common/sendRequest';

/** An exit does not wait longer for the market's prices. */
const exitWaits = 300;

/**
 * Decides only the wording of the conversion question, "Delivery" or "CarryForward"; the request
 * is the same for both.
 */
const shareMarkets: number[] = [C_V_NSE_CASH, C_V_BSE_CASH, C_V_MSX_CASH];

/** The order book with its row actions. An action works on the row that was confirmed, whatever is chosen then. */
export class fn_OrderBookViewModel extends OrderBookList {
  RowNo = 0;
  /** What the order form is told about where the order comes from: 3 a change, 19 the same order again. */
  RequestPageNo = C_V_ORDERBOOK_PAGENO;
  dcOrderDetails: OrderDetails | undefined;
  /**
   * Undefined until the first cancellation is asked about, hence the optional call when it is
   * closed.
   */
  myPopup: OpenPopup | undefined;

  CancelOrders(): void {
    this.CancelOrderpopup();
  }

  CancelOrderpopup(): void {
    const row = this.Selectedrow;
    if (!row) return;
    const text = `Do you want to Cancel the order(s)?${wayToEndForGood(row)}`;
    // The row is captured here and passed on, so the default of CancelSelectedOrders, the current
    // selection, does not come into play.
    this.myPopup = confirmOrder('Cancel Order', text, row, () => this.CancelSelectedOrders(row));
  }

  CancelSelectedOrders(row = this.Selectedrow): void {
    this.myPopup?.close();
    if (row) this.SendCancelOrderRequest(row);
  }

  /** `prices` belong to the exit of a bracket order, which no other cancellation holds up. */
  SendCancelOrderRequest(row: OrderBookRow, prices?: ExitPrices): void {
    // Comes before anything is stored, so a refused cancellation leaves dcOrderDetails as it was.
    if (refuseCancellation(Number(row.ScriptName.ScripDet.MktSegId))) return;
    // Spreading undefined gives an empty object, so a plain cancellation carries no prices.
    const details = cancellationOf(readOrderRecord(row.ScriptData), row.ScriptName, { ...prices });
    this.dcOrderDetails = details;
    // An exit goes out at once. Any other cancellation hands its sending to the inherited cancel
    // as a callback.
    if (prices) sendOrder(details);
    else this.cancel(row, () => sendOrder(details));
  }

  async ExitOption(): Promise<void> {
    const row = this.Selectedrow;
    // Covers a missing selection too: without a row the flag is undefined and the client gets the
    // same message.
    if (!row?.exitOptFlag) {
      const product = Global.dConfigMaster.BRACKET_ORDER_TEXT ?? '';
      const text = `Exit Option is allowed only for partially or fully executed ${product}`;
      return Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
    }
    const question = 'Do you want to exit the order?';
    if (!(await Global.Popup.ask(Global.AppMsgBoxTitle, question, { about: lineOf(row) }))) return;
    // Prices are fetched only after the client has agreed, so the time spent on the question does
    // not make them older.
    const line = await priceOnce(row.ScriptName.ScripDet, exitWaits);
    this.SendCancelOrderRequest(row, exitPrices(line));
  }

  /** "Modify" needs the broker's permission, "REORDER" does not. */
  OrderBookActions(action: string, sequence: number): void {
    const row = this.rowAt(sequence);
    if (!row) return;
    if (action === C_S_ORDERBOOK_REORDER_FLAG) this.PopulateOEFromOB(sequence, action);
    // A repeat has been dealt with above and leaves here, as does any unknown action.
    if (action !== 'Modify') return;
    if (this.GetCellValue(action, row)) this.PopulateOEFromOB(sequence, action);
    else Global.Popup.showAlert('Order Book', 'Order modification is not allowed.');
  }

  PopulateOEFromOB(sequence: number, action: string): void {
    const row = this.rowAt(sequence);
    if (!row) return;
    // Ends without a message of its own when the segment is not allowed.
    if (!isLoginAllowed(Number(row.ScriptName.ScripDet.MktSegId))) return;
    // RequestPageNo is read at this moment, so it has to be set before the action is called.
    const order = draftOf(readOrderRecord(row.ScriptData), row.ScriptName, this.RequestPageNo);
    // A repeat takes the row's full quantity, whatever has been traded: with 1,000 ordered and 400
    // done, the new draft is for 1,000 again. A change keeps the quantity that draftOf gives.
    if (action === C_S_ORDERBOOK_REORDER_FLAG) order.quantity = ungrouped(row.Qty);
    void openOrder(order);
  }

  /** Turns what a bracket order has traded into a position to keep. */
  async PositionConversion(): Promise<void> {
    const row = this.Selectedrow;
    if (!row) return;
    const traded = tradedQuantity(row.Qty, row.Pending_Qty);
    // Written as a negation so that NaN is refused along with zero and negative numbers; "traded
    // <= 0" would let NaN through.
    if (!(traded > 0)) {
      return Global.Popup.showAlert(this.MsgBoxTitle, 'No position available for conversion');
    }
    const isShare = shareMarkets.includes(Number(row.ScriptName.ScripDet.MktSegId));
    const question =
      'Convert Position option shall cancel the pending orders and convert the open position of ' +
      `${traded} Qty to ${isShare ? 'Delivery' : 'CarryForward'} , Please confirm to Continue`;
    if (!(await Global.Popup.ask(this.MsgBoxTitle, question, { about: lineOf(row) }))) return;
    // The client is told of success only if sendRequest reports that the request went out.
    if (!sendRequest('POSCONVREQ', this.CreatePosConvRequest(row))) return;
    Global.Popup.showAlert(this.MsgBoxTitle, 'Position conversion request sent');
  }

  /**
   * Needs a row: with none passed and none selected, the destructuring below throws.
   */
  CreatePosConvRequest(row = this.Selectedrow!): PosConvRequest {
    const { ScripDet, Symbol, Series } = row.ScriptName;
    // BuySell keeps the side of the order: "SELL" gives the sell code, any other text the buy
    // code. The products are fixed, from bracket to delivery, even where the question spoke of
    // CarryForward.
    return Object.assign(new PosConvRequest(), {
      MktSegID: ScripDet.MktSegId,
      Token: ScripDet.Token,
      Symbol,
      Series,
      Quantity: tradedQuantity(row.Qty, row.Pending_Qty),
      BuySell: String(row.Buy_Sell === 'SELL' ? C_V_ORDER_SELL : C_V_ORDER_BUY),
      ProductType: products.C_S_PRODUCTTYPE_DELIVERY_VALUE,
      SourceProductType: products.C_S_PRODUCTTYPE_BRACKET_VALUE,
      LegIndicator: String(C_V_BRACKET_MAIN_LEG_INDICATOR),
      BOGatewayOrderNo: row.orderGatewayID,
    });
  }
}

/** Of shares that are ordered until a date, this book has today's order only. */
function wayToEndForGood({ ScriptData, ScriptName }: OrderBookRow): string {
  const isTillDate = readOrderRecord(ScriptData).validity.trim() === Global.Constants.C_S_VALUE_EQUITY_GTD;
  // Narrower than shareMarkets: C_V_MSX_CASH is left out, so its orders get no such hint.
  const isInCash = [C_V_NSE_CASH, C_V_BSE_CASH].some((id) => id === Number(ScriptName.ScripDet.MktSegId));
  if (!isTillDate || !isInCash) return '';
  // An empty menu name falls back to the fixed text as well, not just a missing one.
  const book = Global.objMenuDisplayNames['1600'] || 'Good-till-date orders';
  // Starts with a blank line because it is appended directly to the cancel question; the empty
  // string above leaves that question unchanged.
  return `\n\nWhat is left of it may go out again tomorrow. To end it for good, withdraw it in “${book}”.`;
}

const rules = { CreatePosConvRequest: { throws: true } };
logFailures(fn_OrderBookViewModel, fileTag, rules, tellFailedTap);
