import type { WebServiceResponse } from '@/core/request';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { positional } from '@/core/records';
import { pageSize } from './common/bookRequest';
import { PagedBook } from './common/PagedBook';
import { OpenRow } from '@/core/lists/OpenRow';
import { readRows } from '@/core/lists/readRows';
import { sideOfCode } from './common/rowFacts';

const fileTag = 'tr_rpt_GTDSummary';

const fields = [
  'ID',
  'Date',
  'OrderEntryTime',
  'GTDOrderId',
  'ExchOrdNo',
  'ClientOrdNo',
  'Exch',
  'Symbol',
  'Series',
  'Buy_Sell',
  'TotalQty',
  'Price',
  'GTDOrdStatus',
  'Status',
  'QtyOpen',
  'QtyExe',
  'PrevTradedQty',
] as const;

/** An order that was placed at the exchange, on one day, for an order that stands until its date. */
export type GTDSummaryRow = Record<(typeof fields)[number], string> & { OrdDetailsVisible: boolean };

/** The history of one good-till-date order. */
export class fn_GTDOrderSummaryViewModel extends PagedBook<GTDSummaryRow> {
  gtdOrdId: number | string = 0;
  readonly details = new OpenRow<GTDSummaryRow>('OrdDetailsVisible');

  /** The session token is the last field of the text itself: the server reads it there. */
  GetGTDOrdSummay(): Promise<void> {
    const { UserId, SITemplateId, QCToken } = Global.User;
    const values = [UserId, this.gtdOrdId, this.pageNo, pageSize(), SITemplateId, QCToken];
    const request = `${positional(values)}|`;
    return this.ask('GetGTDOrderSummary', request, (reply) => this.CallBackGetOrderBook(reply));
  }

  CallBackGetOrderBook(reply: WebServiceResponse): void {
    this.fn_createTable(reply);
  }

  fn_createTable({ ResponseString, TotalRecords }: WebServiceResponse): void {
    const layout = { fewest: fields.length, fileTag, delimiter: '|&|' };
    this.addPage(readRows(ResponseString, layout, summaryRow), TotalRecords);
  }

  protected override requestPage(): Promise<void> {
    return this.GetGTDOrdSummay();
  }

  override identityOf(row: GTDSummaryRow): string {
    return row.ID;
  }
}

function summaryRow(values: string[]): GTDSummaryRow {
  const row = Object.fromEntries(fields.map((name, position) => [name, values[position]]));
  return { ...row, Buy_Sell: sideOfCode(row.Buy_Sell), OrdDetailsVisible: false } as GTDSummaryRow;
}

logFailures(fn_GTDOrderSummaryViewModel, fileTag, { fn_createTable: { name: 'createTable' } });
