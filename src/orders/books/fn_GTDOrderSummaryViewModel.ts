import { OpenRow } from '@/core/lists/OpenRow';
import { readRows } from '@/core/lists/readRows';
import { request } from '@/core/request';
import { Global } from '@/core/Global';
import { positional } from '@/core/records';
import { pageSize } from './common/bookRequest';
import { Book } from './common/Book';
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
export class fn_GTDOrderSummaryViewModel extends Book<GTDSummaryRow> {
  gtdOrdId: number | string = 0;
  override readonly details = new OpenRow<GTDSummaryRow>('OrdDetailsVisible');

  GetGTDOrdSummay(): Promise<void> {
    return this.doRefresh();
  }

  /** The session token is the last field of the text itself: the server reads it there. */
  protected override load(page: number, signal: AbortSignal) {
    const { UserId, SITemplateId, QCToken } = Global.User;
    const values = [UserId, this.gtdOrdId, page, pageSize(), SITemplateId, QCToken];
    const layout = { fewest: fields.length, fileTag, delimiter: '|&|' };
    return request('trading', 'GetGTDOrderSummary', `${positional(values)}|`, {
      signal,
      withoutToken: true,
      read: ({ ResponseString, TotalRecords }) => ({
        rows: readRows(ResponseString, layout, summaryRow),
        pages: TotalRecords,
      }),
    });
  }

  override identityOf(row: GTDSummaryRow): string {
    return row.ID;
  }
}

function summaryRow(values: string[]): GTDSummaryRow {
  const row = Object.fromEntries(fields.map((name, position) => [name, values[position]]));
  return { ...row, Buy_Sell: sideOfCode(row.Buy_Sell), OrdDetailsVisible: false } as GTDSummaryRow;
}
