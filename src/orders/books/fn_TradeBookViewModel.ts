import { toRaw } from 'vue';
import { C_S_OB_PAGENO, C_V_TAG_ORDERTYPE } from '@/core/constants';
import type { WebServiceResponse } from '@/core/request';
import { logFailures } from '@/core/logFailures';
import { bookRequest, fieldOf } from './common/bookRequest';
import { PagedBook } from './common/PagedBook';
import { OpenRow } from '@/core/lists/OpenRow';
import { readRows } from '@/core/lists/readRows';
import { fieldsOfTrade, orderKey, type TradeRow, tradeRow, TradesByOrder } from './trades/TradeRow';

const fileTag = 'tr_Tradebook';

/** The client's trades, gathered by order. It follows no updates: new trades show after a refresh. */
export class fn_TradeBookViewModel extends PagedBook<TradeRow> {
  readonly details = new OpenRow<TradeRow>('TrdDetailsVisible');

  private orders = new TradesByOrder();

  /** Every trade so far; `FrontData` holds a row for each order. */
  get TrdList(): TradeRow[] {
    return this.OrdList;
  }

  /** Several trades make one row. */
  override get isFiltered(): boolean {
    return false;
  }

  GetTradeBook(): Promise<void> {
    const request = bookRequest([
      fieldOf.segment(),
      fieldOf.userCode(),
      fieldOf.token(),
      fieldOf.gatewayNumber(),
      fieldOf.symbol(),
      fieldOf.device(),
      fieldOf.manager(),
      [C_V_TAG_ORDERTYPE, '1'],
      [C_S_OB_PAGENO, this.pageNo],
      fieldOf.pageSize(),
      fieldOf.template(),
    ]);
    return this.ask('GetTradeBookEmberonApp', request, (reply) => this.CallBackGetTradeBook(reply));
  }

  CallBackGetTradeBook({ ResponseString, TotalRecords }: WebServiceResponse): void {
    this.addPage(readRows(ResponseString, { fewest: fieldsOfTrade, fileTag }, tradeRow), TotalRecords);
  }

  FrontDataTabel(): void {
    this.FrontData = this.orders.gather(toRaw(this.TrdList));
  }

  protected override arrange(): void {
    this.FrontDataTabel();
  }

  protected override clear(): void {
    super.clear();
    this.orders = new TradesByOrder();
  }

  protected override requestPage(): Promise<void> {
    return this.GetTradeBook();
  }

  override identityOf(row: TradeRow): string {
    return orderKey(row);
  }
}

logFailures(fn_TradeBookViewModel, fileTag, { CallBackGetTradeBook: { name: 'GetTradeBook' } });
