/*
 * Reads the client's orders one tab and one page at a time. `load` builds the request and passes
 * the reply to `fn_createTable`, which takes the tab counts, turns down a reply for another tab
 * and reads the rows. The legs of bracket orders then go under their main leg. The object that
 * places them lasts for one reading of the book, because a main leg can come a page after its
 * other legs.
 */
import { C_S_OB_PAGENO, C_S_OB_TABCODE, C_S_RECORD_DELIMITER } from '@/core/constants';
import { OpenRow } from '@/core/lists/OpenRow';
import { readRows } from '@/core/lists/readRows';
import { logFailures } from '@/core/logFailures';
import type { Field } from '@/core/records';
import type { WebServiceResponse } from '@/core/request';
import { everyOrder, fieldOf, requestPage } from '../common/bookRequest';
import { FilteredBook } from '../common/FilteredBook';
import { BracketLegs, legName } from './bracketLegs';
import { fieldsOfRow, type OrderBookRow, orderBookRow } from './OrderBookRow';
import { actionsOf } from './shownOrder';

export const fileTag = 'tr_rpt_OrderBook';
export const orderBookMethod = 'GetOrderBookEmberonApp';

/** "1" open, "2" completed, "0" all. */
export type TabCode = '1' | '2' | '0';

interface OrderBookTab {
  name: string;
  code: TabCode;
  orderCount: number | string;
}

/**
 * The fields go out in the order of this list, with the tab last.
 */
export const orderBookRequest = (tab: TabCode, page: number): Field[] => [
  ...everyOrder(),
  [C_S_OB_PAGENO, page],
  fieldOf.pageSize(),
  fieldOf.template(),
  [C_S_OB_TABCODE, tab],
];

/**
 * Rows with fewer than `fieldsOfRow` fields are left out and logged under `fileTag`, while the
 * others are kept.
 */
export const readOrders = (reply: WebServiceResponse): OrderBookRow[] =>
  readRows(reply.ResponseString, { fewest: fieldsOfRow, fileTag }, orderBookRow);

/** The client's orders, a tab at a time, kept up to date. */
export class OrderBookList extends FilteredBook<OrderBookRow> {
  readonly MsgBoxTitle = 'Position Conversion';
  /**
   * The order matters: counts in a reply are matched by position, so "1$3|4|7" gives Open 3,
   * Completed 4 and All 7.
   */
  OrderBookTabs: OrderBookTab[] = [
    { name: 'Open', code: '1', orderCount: 0 },
    { name: 'Completed', code: '2', orderCount: 0 },
    { name: 'All', code: '0', orderCount: 0 },
  ];
  selectedTabCode: TabCode = '1';
  override readonly details = new OpenRow<OrderBookRow>('OrdDetailsVisible');
  private legs = new BracketLegs();

  /** Shows another tab, from its first page and without filters. */
  chooseTab(code: TabCode): Promise<void> {
    // A refresh leaves the old rows on show until the answer comes. Without clearing first, orders
    // of the previous tab would stand under the new one.
    this.clear();
    this.details.close();
    this.selectedTabCode = code;
    return this.doRefresh();
  }

  GetOrderBook(): Promise<void> {
    return this.doRefresh();
  }

  protected override load(page: number, signal: AbortSignal) {
    // Page 1 begins a new reading; legs kept from the last one would otherwise be placed again
    // among the new rows.
    if (page === 1) this.legs = new BracketLegs();
    const request = orderBookRequest(this.selectedTabCode, page);
    return requestPage(orderBookMethod, request, signal, (reply) => this.fn_createTable(reply));
  }

  /** Throws for another tab's reply; that gives its counts all the same. */
  fn_createTable(reply: WebServiceResponse): OrderBookRow[] {
    if (reply.OBTabStatus === undefined) throw new Error('The reply names no tab');
    const [tab, counts] = reply.OBTabStatus.split(C_S_RECORD_DELIMITER);
    // Taken before the tab is checked, since the counts cover all tabs whichever one was asked
    // for. Without counts the old ones stay, and surplus ones are ignored.
    counts?.split('|').forEach((count, index) => {
      const counted = this.OrderBookTabs[index];
      if (counted) counted.orderCount = count;
    });
    // An empty list would pass for a tab without orders, so a late reply has to fail instead.
    if (tab !== this.selectedTabCode) throw new Error('The reply is for another tab');
    const orders = readOrders(reply);
    // Applies only when no earlier page gave rows; an empty later page says nothing about the
    // total.
    if (orders.length === 0 && this.rowsBefore.length === 0) this.selectedTab.orderCount = 0;
    return this.legs.place(orders, this.rowsBefore.length);
  }

  get selectedTab(): OrderBookTab {
    // Never undefined, as each `TabCode` has its entry in the list.
    return this.OrderBookTabs.find(({ code }) => code === this.selectedTabCode)!;
  }

  protected override isCancellable(row: OrderBookRow): boolean {
    return actionsOf(row).includes('cancel');
  }

  getLegIndicatortext(indicator: string): string {
    return legName(indicator);
  }

  override doRefresh(): Promise<void> {
    // A refresh by the client lifts the symbol filter too; `readAgain` is the way to read anew and
    // keep the filters.
    this.SelSymbol = '';
    return super.doRefresh();
  }

  /** The broker numbers no order that it refused at its door. */
  override identityOf({ orderGatewayID, iRowSeq }: OrderBookRow): string {
    // Without a number of its own a refused order is known by its place, such as "row 3", which
    // keeps several of them apart.
    return orderGatewayID || `row ${iRowSeq}`;
  }
}

// The errors of `fn_createTable` have to reach `load`, which is how a reply gets rejected, so
// logging must not swallow them.
logFailures(OrderBookList, fileTag, { fn_createTable: { throws: true } });
