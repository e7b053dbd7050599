import { toRaw } from 'vue';
import { C_S_OB_PAGENO, C_V_TAG_ORDERTYPE } from '@/core/constants';
import { OpenRow } from '@/core/lists/OpenRow';
import { readRows } from '@/core/lists/readRows';
import { none } from '@/core/texts';
import { Book } from './common/Book';
import { fieldOf, requestPage } from './common/bookRequest';
import { fieldsOfTrade, orderKey, type TradeRow, tradeRow, TradesByOrder } from './trades/TradeRow';

const fileTag = 'tr_Tradebook';

/** The client's trades, gathered by order. It follows no updates: new trades show after a refresh. */
export class fn_TradeBookViewModel extends Book<TradeRow> {
  override readonly details = new OpenRow<TradeRow>('TrdDetailsVisible');
  protected override readonly rereadOn = 'OrderUpdatesOn';
  private orders = new TradesByOrder();

  /** Every trade so far; `FrontData` holds a row for each order. */
  get TrdList(): TradeRow[] {
    return this.rows;
  }

  /** Several trades make one row. */
  override get isFiltered(): boolean {
    return false;
  }

  GetTradeBook(): Promise<void> {
    return this.doRefresh();
  }

  protected override load(page: number, signal: AbortSignal) {
    const request = [
      fieldOf.segment(),
      fieldOf.userCode(),
      fieldOf.token(),
      fieldOf.gatewayNumber(),
      fieldOf.symbol(),
      fieldOf.device(),
      fieldOf.manager(),
      [C_V_TAG_ORDERTYPE, '1'],
      [C_S_OB_PAGENO, page],
      fieldOf.pageSize(),
      fieldOf.template(),
    ] as const;
    return requestPage('GetTradeBookEmberonApp', request, signal, ({ ResponseString }) =>
      readRows(ResponseString, { fewest: fieldsOfTrade, fileTag }, tradeRow),
    );
  }

  protected override arrange(trades: TradeRow[]): TradeRow[] {
    return this.orders.gather(toRaw(trades));
  }

  override identityOf(row: TradeRow): string {
    return orderKey(row);
  }

  /** Each trade counts once, also when it comes on two pages. */
  protected override recordNumberOf(trade: TradeRow): string | undefined {
    return trade.Trade_No === none ? undefined : `${orderKey(trade)}:${trade.Trade_No}`;
  }
}
