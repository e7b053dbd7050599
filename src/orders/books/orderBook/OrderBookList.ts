import * as codes from '@/core/constants/messageCodes';
import { C_S_OB_PAGENO, C_S_OB_TABCODE, C_S_RECORD_DELIMITER } from '@/core/constants';
import type { fn_OnlineResponse } from '@/channel/records/fn_OnlineResponse';
import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { bookRequest, everyOrder, fieldOf } from '../common/bookRequest';
import { FilteredBook } from '../common/FilteredBook';
import { OpenRow } from '@/core/lists/OpenRow';
import { readRows } from '@/core/lists/readRows';
import { BracketLegs, legName } from './bracketLegs';
import { fieldsOfRow, type OrderBookRow, orderBookRow } from './OrderBookRow';

export const fileTag = 'tr_rpt_OrderBook';

/** "1" open, "2" completed, "0" all. */
type TabCode = '1' | '2' | '0';

interface OrderBookTab {
  name: string;
  code: TabCode;
  orderCount: number | string;
}

const orderUpdates = [
  codes.C_V_MSGCODES_ORDER_RESPONSE,
  codes.C_V_MSGCODES_ORDER_ACKNOWLEDGEMENT,
  codes.C_V_MSGCODES_BRACKETORDER_ORDER_RESPONSE,
  codes.C_V_MSGCODES_BRACKETORDER_ORDER_ACKNOWLEDGEMENT,
];

export const orderBookRequest = (tab: TabCode, page: number): string =>
  bookRequest([
    ...everyOrder(),
    [C_S_OB_PAGENO, page],
    fieldOf.pageSize(),
    fieldOf.template(),
    [C_S_OB_TABCODE, tab],
  ]);

export const readOrders = (reply: WebServiceResponse): OrderBookRow[] =>
  readRows(reply.ResponseString, { fewest: fieldsOfRow, fileTag }, orderBookRow);

/** The client's orders, a tab at a time, kept up to date. */
export class OrderBookList extends FilteredBook<OrderBookRow> {
  readonly MsgBoxTitle = 'Position Conversion';
  OrderBookTabs: OrderBookTab[] = [
    { name: 'Open', code: '1', orderCount: 0 },
    { name: 'Completed', code: '2', orderCount: 0 },
    { name: 'All', code: '0', orderCount: 0 },
  ];
  selectedTabCode: TabCode = '1';
  readonly details = new OpenRow<OrderBookRow>('OrdDetailsVisible');
  private legs = new BracketLegs();
  private conversionToken = '';

  constructor() {
    super();
    this.Init();
  }

  Init(): void {
    this.refreshOn(orderUpdates);
    this.conversionToken = Global.pubsub.subscribe<fn_OnlineResponse>('OLRES', (_topic, message) => {
      if (message.MsgCode !== codes.C_V_MSGCODES_POSITION_CONVERSION_RESPONSE) return;
      Global.Popup.showAlert(this.MsgBoxTitle, message.MsgData);
    });
  }

  /** Shows another tab, from its first page and without filters. */
  chooseTab(code: TabCode): Promise<void> {
    this.clear();
    this.details.close();
    this.DropDownStatus = [];
    this.Dropdown_BUY_SELL = [];
    this.SelStatus = '';
    this.Search_BUY_SELL = '';
    this.selectedTabCode = code;
    return this.doRefresh();
  }

  GetOrderBook(): Promise<void> {
    const request = orderBookRequest(this.selectedTabCode, this.pageNo);
    return this.ask('GetOrderBookEmberonApp', request, (reply) => this.CallBackGetOrderBook(reply));
  }

  CallBackGetOrderBook(reply: WebServiceResponse): void {
    this.fn_createTable(reply);
  }

  /** An answer for a tab that is no longer chosen gives its counts only. */
  fn_createTable(reply: WebServiceResponse): void {
    const { OBTabStatus, TotalRecords } = reply;
    if (OBTabStatus === undefined) throw new Error('The reply names no tab');
    const [tab, counts] = OBTabStatus.split(C_S_RECORD_DELIMITER);
    counts?.split('|').forEach((count, index) => {
      const counted = this.OrderBookTabs[index];
      if (counted) counted.orderCount = count;
    });
    if (tab !== this.selectedTabCode) return;
    this.addPage(this.legs.place(readOrders(reply), this.index), TotalRecords);
    if (this.index === 0) this.selectedTab.orderCount = 0;
  }

  get selectedTab(): OrderBookTab {
    return this.OrderBookTabs.find(({ code }) => code === this.selectedTabCode)!;
  }

  get NoOpenOrders(): boolean {
    return this.NoDataFound && this.selectedTabCode === '1';
  }

  get NoCompletedOrders(): boolean {
    return this.NoDataFound && this.selectedTabCode === '2';
  }

  getLegIndicatortext(indicator: string): string {
    return legName(indicator);
  }

  override doRefresh(pages?: number): Promise<void> {
    this.SelSymbol = '';
    return super.doRefresh(pages);
  }

  override DestroyView(): void {
    super.DestroyView();
    Global.pubsub.unsubscribe(this.conversionToken);
  }

  protected override requestPage(): Promise<void> {
    return this.GetOrderBook();
  }

  /** The broker numbers no order that it refused at its door. */
  override identityOf({ orderGatewayID, iRowSeq }: OrderBookRow): string {
    return orderGatewayID || `row ${iRowSeq}`;
  }

  protected override clear(): void {
    super.clear();
    this.legs = new BracketLegs();
  }
}

logFailures(OrderBookList, fileTag);
