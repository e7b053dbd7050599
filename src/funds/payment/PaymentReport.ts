import { C_S_FIELD_DELIMITER, C_S_RECORD_DELIMITER } from '@/core/constants';
import { writeDay } from '@/core/days';
import { amountOf } from '@/core/numbers';
import type { WebServiceResponse } from '@/core/request';
import { groupDigits } from '@/trading/methods/numbers';
import { FilteredReport } from '../FilteredReport';

/** A row of a report: its cells in the order of the server, which gives them no names. */
export interface ReportRow {
  dtCells: string[];
  /** The position of a cell that only the server wants to see again. */
  unseen?: number;
  /** The position of the amount, where it is known; else it is told by its decimals. */
  amount?: number;
}

export function readReport(text = ''): ReportRow[] {
  const records = text.split(C_S_RECORD_DELIMITER).filter((record) => record !== '');
  return records.map((record) => ({ dtCells: record.split(C_S_FIELD_DELIMITER) }));
}

const hasDecimals = (cell: string) => /^-?[\d,]+\.\d{1,2}$/.test(cell.trim());

/** A ledger has one column for what has gone and one for what has come: the other is zero. */
function findAmount(cells: readonly string[]): number {
  const position = cells.findIndex((cell) => hasDecimals(cell) && amountOf(cell) !== 0);
  return position < 0 ? cells.findIndex(hasDecimals) : position;
}

/** What of a row stands where: who or what, the amount, then the rest in its order. */
export function layOut({ dtCells, unseen, amount = findAmount(dtCells) }: ReportRow) {
  const sum = dtCells[amount] ?? '';
  const [headline = '', ...others] = dtCells.filter(
    (cell, position) => cell !== '' && position !== unseen && position !== amount,
  );
  const [note = '', secondNote = '', state = '', ...more] = others;
  return {
    headline,
    sum: sum.includes(',') ? sum : groupDigits(sum),
    note: [note, secondNote].filter((part) => part !== '').join(' · '),
    state,
    more,
  };
}

/** A list of the client's transfers. */
export abstract class PaymentReport extends FilteredReport<ReportRow> {
  /** 1 asks for all days, 2 for those from the first to the last. */
  RadCondition: 1 | 2 = 2;

  protected override get isOfAllDays(): boolean {
    return this.RadCondition === 1;
  }

  override identityOf({ dtCells }: ReportRow): string {
    return dtCells.join('|');
  }

  protected override rowsOf({ ResponseObject }: WebServiceResponse): ReportRow[] {
    return readReport(ResponseObject);
  }

  /** The first and the last day as this report wants them; "0" stands for all. */
  protected days(mask: string): string[] {
    return [this.FromDate, this.ToDate].map((day) => (this.isOfAllDays ? '0' : writeDay(day, mask)));
  }
}
