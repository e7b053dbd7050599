/*
 * Shows the client's orders of several contracts, one kind at a time, and lets them be filtered,
 * cancelled or, for spreads, changed. `LegIndicator` decides which kind each page request asks
 * for. The loaded rows are narrowed first by exchange in `tempArr` and then by status in
 * `arrange`. A cancellation runs from the question to `SendCancelMLOrderRequest`, which chooses
 * between an ordinary order request and one for several legs. A change leaves its request in
 * `ViewGlobal.SharedObject` and then moves to the form.
 */
import * as constants from '@/core/constants';
import { all, type Filter, filterEntries, passes } from '@/core/lists/filters';
import type { Page } from '@/core/lists/LoadedList';
import { OpenRow } from '@/core/lists/OpenRow';
import { IsAllowedClientFacility, isLoginAllowed } from '@/core/permissions';
import { request, type WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import type { OpenPopup } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { OrderDetails } from '@/trading/exchanges/ExchangeRules';
import { tellFailedTap } from '../failedTap';
import { CancellableBook } from './common/CancellableBook';
import { sendOrder } from './common/cancellation';
import { refuseCancellation } from './common/confirmations';
import { withChosen } from './common/FilteredBook';
import {
  type LegIndicator,
  multiLegBookMethod,
  multiLegBookRequest,
  readMultiLegBook,
} from './multiLeg/bookPages';
import type { MultiLegBookRow } from './multiLeg/MultiLegBookRow';
import {
  isOneContract,
  isSpreadOrder,
  multiLegCancellation,
  singleOrderCancellation,
  spreadModification,
} from './multiLeg/orderHashes';
import { shownLegs } from './multiLeg/shownOrder';
import { sendRequest } from './common/sendRequest';

/** The client's orders that consist of several contracts, a kind at a time. */
export class fn_MultiLegOrderBookViewModel extends CancellableBook<MultiLegBookRow> {
  /**
   * 4 stands for spreads, 5 for two legs and 6 for three. Change it through `chooseKind`: set on
   * its own, it would leave rows of the former kind in the list.
   */
  LegIndicator: LegIndicator = 4;
  MLExchange = all;
  MLStatus = all;
  Selectedrow: MultiLegBookRow | undefined;
  RowNo = 0;
  dcOrderDetails: OrderDetails | undefined;
  myPopup: OpenPopup | undefined;
  override readonly details = new OpenRow<MultiLegBookRow>('MLOrdDetailsVisible');

  get MLOrdList(): MultiLegBookRow[] {
    return this.rows;
  }

  get IsSpread(): boolean {
    return this.LegIndicator === 4;
  }

  get IsTwoLeg(): boolean {
    return this.LegIndicator === 5;
  }

  get IsThreeLeg(): boolean {
    return this.LegIndicator === 6;
  }

  /** Shows another kind of order, from its first page. */
  chooseKind(legIndicator: LegIndicator): Promise<void> {
    // Rows and open details go before the kind changes, so that those of the old kind do not stand
    // under the new one while its first page loads.
    this.clear();
    this.details.close();
    this.LegIndicator = legIndicator;
    return this.doRefresh();
  }

  GetMultiLegOrderBook(): Promise<void> {
    return this.doRefresh();
  }

  protected override load(page: number, signal: AbortSignal) {
    // The kind is read anew for each page, so later pages follow the kind that is chosen at that
    // moment.
    const fields = multiLegBookRequest(this.LegIndicator, page);
    const read = (reply: WebServiceResponse) => this.CallBackGetMultiLegOrderBook(reply);
    return request('trading', multiLegBookMethod, fields, { signal, read });
  }

  protected override liftFilters(): void {
    // Sets the fields directly, since the handlers of the filters would also rearrange the list.
    this.MLExchange = this.MLStatus = all;
  }

  CallBackGetMultiLegOrderBook(reply: string | WebServiceResponse): Page<MultiLegBookRow> {
    // The count of earlier rows goes along because rows are numbered across pages:
    // `PopulateMLOEFromMLOB` uses such a number as an index into `rows`.
    return readMultiLegBook(reply, this.rowsBefore.length);
  }

  get DropdownMLExchange(): string[] {
    return filterEntries(this.rows, (row) => row.Exchange);
  }

  /**
   * Offers statuses of the chosen exchange only, while the exchanges come from all the loaded
   * rows.
   */
  get DropDownMLStatus(): string[] {
    return filterEntries(this.tempArr, (row) => row.MLOrderStatus);
  }

  get filters(): Filter[] {
    return [
      {
        label: 'EXCHANGE',
        entries: withChosen(this.DropdownMLExchange, this.MLExchange),
        chosen: this.MLExchange,
        choose: (entry) => this.OnMLSearchtypeExchangeChange(entry),
      },
      {
        label: 'STATUS',
        entries: withChosen(this.DropDownMLStatus, this.MLStatus),
        chosen: this.MLStatus,
        choose: (entry) => this.OnMLSearchtypeStatusChange(entry),
      },
    ];
  }

  OnMLSearchtypeExchangeChange(exchange: string): void {
    this.MLExchange = exchange;
    // A status chosen for one exchange may not occur at another and would leave the list empty, so
    // it goes back to all. This call also rearranges the list, which therefore happens once.
    this.OnMLSearchtypeStatusChange(all);
  }

  OnMLSearchtypeStatusChange(status: string): void {
    this.MLStatus = status;
    this.rearrange();
  }

  protected override arrange(): MultiLegBookRow[] {
    // Second step of the filter: with 10 rows, of which 6 are of the chosen exchange, only those 6
    // are tested for their status.
    return this.tempArr.filter((row) => passes(this.MLStatus, row.MLOrderStatus));
  }

  /** The rows of the chosen exchange. */
  get tempArr(): MultiLegBookRow[] {
    return this.rows.filter((row) => passes(this.MLExchange, row.Exchange));
  }

  CancelMLOrders(): void {
    this.CancelMLOrderpopup();
  }

  CancelMLOrderpopup(): void {
    // The row is held from here on, so the yes cancels the order whose legs the popup names, even
    // if another is selected meanwhile.
    const row = this.Selectedrow;
    if (!row) return;
    this.myPopup = ViewGlobal.Popup.show({
      title: 'Cancel Order',
      subTitle: shownLegs(row)
        .map(({ side, name }) => `${side} ${name}`)
        .join(', '),
      text: 'Do you want to Cancel the order(s)?',
      buttons: [{ text: 'No' }, { text: 'Yes', kind: 'main', onTap: () => this.CancelSelectedMLOrders(row) }],
    });
  }

  CancelSelectedMLOrders(row = this.Selectedrow): void {
    this.myPopup?.close();
    if (row) this.SendCancelMLOrderRequest(row);
  }

  SendCancelMLOrderRequest(row: MultiLegBookRow): void {
    // Comes first, so that in a segment closed to the client nothing is built or sent. The refusal
    // has already told him why.
    if (refuseCancellation(row.MarketSegmentID)) return;
    // An order of one contract is cancelled like any ordinary order, through `sendOrder` and not
    // over the topic for several legs.
    if (isOneContract(row)) {
      const details = singleOrderCancellation(row);
      this.dcOrderDetails = details;
      return this.cancel(row, () => sendOrder(details));
    }
    const details = multiLegCancellation(row);
    this.dcOrderDetails = details;
    // Runs only when `cancel` calls it. Without an exchange manager the request is undefined, and
    // `sendRequest` then tells the client that nothing was sent.
    this.cancel(row, () => sendRequest('MLOEREQ', Global.ExchManager?.FillMultiLegOrderRequest(details)));
  }

  protected override isCancellable({ isOMXXmitted }: MultiLegBookRow): boolean {
    return isOMXXmitted;
  }

  MLOrderBookActions(action: string, sequence: number): void {
    // `GetCellValue` gives the `true` back for Modify and an empty text for anything else, so
    // other actions end here without a word.
    if (!this.GetCellValue(action, true)) return;
    if (IsAllowedClientFacility(String(constants.SPREAD_BIT))) return this.PopulateMLOEFromMLOB(sequence);
    const text = 'Not allow to modify Spread/MultiLeg orders.please contact Admin';
    Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
  }

  /**
   * The caller's value passes through unchanged for Modify alone. It does not look at a row, so
   * whether an order can be changed is decided later.
   */
  GetCellValue<Value>(cell: string, value: Value): Value | '' {
    return cell === 'Modify' ? value : '';
  }

  /** The order form changes spreads only. */
  PopulateMLOEFromMLOB(sequence: number): void {
    // The selected row is preferred when its number fits. Otherwise the number serves as an index,
    // which holds while `rows` stay in the order in which they were numbered from 0.
    const row = this.Selectedrow?.RowSeq === sequence ? this.Selectedrow : this.rows[sequence];
    // Ends silently for a missing row, an order that is not a spread, or a segment that the login
    // does not allow.
    if (!row || !isSpreadOrder(row) || !isLoginAllowed(row.MarketSegmentID)) return;
    const request = Global.ExchManager?.FillMultiLegOrderRequest(spreadModification(row));
    if (!request) return;
    // Has to be set before the change of screen, so that the request is in place when the form
    // opens.
    ViewGlobal.SharedObject = request;
    ViewGlobal.State.go(constants.C_S_STATE_NAME_MOE);
  }

  override identityOf(row: MultiLegBookRow): string {
    return row.MLGatewayOrderNo;
  }
}

/**
 * The key must stay equal to the name of the method that reads the replies.
 */
const rules = { CallBackGetMultiLegOrderBook: { throws: true } };
logFailures(fn_MultiLegOrderBookViewModel, 'tr_rpt_MultiLegOB', rules, tellFailedTap);
