import * as tags from '@/core/constants';
import * as codes from '@/core/constants/messageCodes';
import { IsAllowedClientFacility, isLoginAllowed } from '@/core/permissions';
import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import type { OpenPopup } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import type { OrderDetails } from '@/trading/exchanges/ExchangeRules';
import { bookRequest, fieldOf } from './common/bookRequest';
import { sendOrder } from './common/cancellation';
import { refuseCancellation } from './common/confirmations';
import { type MultiLegBookRow, multiLegBookRow, type MultiLegRecord } from './multiLeg/MultiLegBookRow';
import {
  isOneContract,
  isSpreadOrder,
  multiLegCancellation,
  singleOrderCancellation,
  spreadModification,
} from './multiLeg/orderHashes';
import { shownLegs } from './multiLeg/shownOrder';
import { all, type Filter, filterEntries, passes } from '@/core/lists/filters';
import { OpenRow } from '@/core/lists/OpenRow';
import { PagedBook } from './common/PagedBook';
import { sendRequest } from './common/sendRequest';

interface MultiLegBookReply {
  Table: MultiLegRecord[];
  Table1: { TotalPages?: number | string }[];
}

const orderUpdates = [
  codes.C_S_MSGCODES_MULTILEGORDER_RESPONSE,
  codes.C_S_MSGCODES_MULTILEGORDER_ACK,
  codes.C_V_MSGCODES_ORDER_RESPONSE,
  codes.C_V_MSGCODES_ORDER_ACKNOWLEDGEMENT,
];

/** 4 spreads, 5 orders of two legs, 6 of three. */
export type LegIndicator = 4 | 5 | 6;

/** The client's orders that consist of several contracts, a kind at a time. */
export class fn_MultiLegOrderBookViewModel extends PagedBook<MultiLegBookRow> {
  LegIndicator: LegIndicator = 4;
  MLExchange = '';
  MLStatus = '';
  DropdownMLExchange: string[] = [];
  DropDownMLStatus: string[] = [];
  Selectedrow: MultiLegBookRow | undefined;
  RowNo = 0;
  dcOrderDetails: OrderDetails | undefined;
  myPopup: OpenPopup | undefined;
  readonly details = new OpenRow<MultiLegBookRow>('MLOrdDetailsVisible');

  constructor() {
    super();
    this.Init();
  }

  Init(): void {
    this.refreshOn(orderUpdates);
  }

  get MLOrdList(): MultiLegBookRow[] {
    return this.OrdList;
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
    this.clear();
    this.details.close();
    this.MLExchange = this.MLStatus = all;
    this.DropdownMLExchange = [];
    this.DropDownMLStatus = [];
    this.LegIndicator = legIndicator;
    return this.doRefresh();
  }

  GetMultiLegOrderBook(): Promise<void> {
    const request = bookRequest([
      fieldOf.segment(),
      fieldOf.userCode(),
      [tags.C_V_TAG_LEGINDICATOR, this.LegIndicator],
      fieldOf.gatewayNumber(),
      fieldOf.symbol(),
      fieldOf.device(),
      fieldOf.manager(),
      fieldOf.afterMarket(),
      [tags.C_S_OB_PAGENO, this.pageNo],
      fieldOf.pageSize(),
      fieldOf.template(),
    ]);
    return this.ask('GetMultiOrderBookEmberonApp', request, (reply) =>
      this.CallBackGetMultiLegOrderBook(reply as string | WebServiceResponse),
    );
  }

  /** The service answers with a text that holds JSON, in place of the usual record. */
  CallBackGetMultiLegOrderBook(reply: string | WebServiceResponse): void {
    const text = typeof reply === 'string' ? reply : (reply.ResponseString ?? '');
    const { Table, Table1 } = JSON.parse(text) as MultiLegBookReply;
    const first = this.index;
    const rows = Table.map((record, position) => multiLegBookRow(record, first + position));
    this.addPage(rows, Table1[0]?.TotalPages);
    if (rows.length === 0) return;
    this.DropdownMLExchange = filterEntries(this.OrdList, (row) => row.Exchange);
    this.OnMLSearchtypeExchangeChange(all);
  }

  get filters(): Filter[] {
    return [
      {
        label: 'EXCHANGE',
        entries: this.DropdownMLExchange,
        chosen: this.MLExchange,
        choose: (entry) => this.OnMLSearchtypeExchangeChange(entry),
      },
      {
        label: 'STATUS',
        entries: this.DropDownMLStatus,
        chosen: this.MLStatus,
        choose: (entry) => this.OnMLSearchtypeStatusChange(entry),
      },
    ];
  }

  OnMLSearchtypeExchangeChange(exchange: string): void {
    this.MLExchange = exchange;
    this.DropDownMLStatus = filterEntries(this.tempArr, (row) => row.MLOrderStatus);
    this.OnMLSearchtypeStatusChange(all);
  }

  OnMLSearchtypeStatusChange(status: string): void {
    this.MLStatus = status;
    this.FrontData = this.tempArr.filter((row) => passes(status, row.MLOrderStatus));
  }

  /** The rows of the chosen exchange. */
  get tempArr(): MultiLegBookRow[] {
    return this.OrdList.filter((row) => passes(this.MLExchange, row.Exchange));
  }

  CancelMLOrders(): void {
    this.CancelMLOrderpopup();
  }

  CancelMLOrderpopup(): void {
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
    if (refuseCancellation(row.MarketSegmentID)) return;
    if (isOneContract(row)) {
      const details = singleOrderCancellation(row);
      this.dcOrderDetails = details;
      return sendOrder(details);
    }
    const details = multiLegCancellation(row);
    this.dcOrderDetails = details;
    sendRequest('MLOEREQ', Global.ExchManager?.FillMultiLegOrderRequest(details));
  }

  MLOrderBookActions(action: string, sequence: number): void {
    if (!this.GetCellValue(action, true)) return;
    if (IsAllowedClientFacility(String(tags.SPREAD_BIT))) return this.PopulateMLOEFromMLOB(sequence);
    const text = 'Not allow to modify Spread/MultiLeg orders.please contact Admin';
    Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
  }

  GetCellValue<Value>(cell: string, value: Value): Value | '' {
    return cell === 'Modify' ? value : '';
  }

  /** The order form changes spreads only. */
  PopulateMLOEFromMLOB(sequence: number): void {
    const row = this.Selectedrow?.RowSeq === sequence ? this.Selectedrow : this.OrdList[sequence];
    if (!row || !isSpreadOrder(row) || !isLoginAllowed(row.MarketSegmentID)) return;
    const request = Global.ExchManager?.FillMultiLegOrderRequest(spreadModification(row));
    if (!request) return;
    ViewGlobal.SharedObject = request;
    ViewGlobal.State.go(tags.C_S_STATE_NAME_MOE);
  }

  protected override requestPage(): Promise<void> {
    return this.GetMultiLegOrderBook();
  }

  override identityOf(row: MultiLegBookRow): string {
    return row.MLGatewayOrderNo;
  }
}

logFailures(fn_MultiLegOrderBookViewModel, 'tr_rpt_MultiLegOB');
