import { C_S_FIELD_DELIMITER, C_S_RECORD_DELIMITER } from '@/core/constants';
import { type Day, rangeErrors, today, writeDay } from '@/core/days';
import { LoadedList, type Page } from '@/core/lists/LoadedList';
import { type Answer, request, type WebServiceResponse } from '@/core/request';
import { groupDigits } from '@/trading/methods/numbers';

/** A row of a report: its cells in the order of the server, which gives them no names. */
export interface ReportRow {
  dtCells: string[];
  /** The position of a cell that only the server wants to see again. */
  unseen?: number;
}

export function readReport(text = ''): ReportRow[] {
  const records = text.split(C_S_RECORD_DELIMITER).filter((record) => record !== '');
  return records.map((record) => ({ dtCells: record.split(C_S_FIELD_DELIMITER) }));
}

const amount = /^-?[\d,]+\.\d{1,2}$/;

/** What of a row stands where: who or what, the amount, then the rest in its order. */
export function layOut({ dtCells, unseen }: ReportRow) {
  const seen = dtCells.filter((cell, position) => cell !== '' && position !== unseen);
  const sum = seen.find((cell) => amount.test(cell.trim())) ?? '';
  const [headline = '', ...others] = seen.filter((cell) => cell !== sum);
  const [note = '', secondNote = '', state = '', ...more] = others;
  return {
    headline,
    sum: sum.includes(',') ? sum : groupDigits(sum),
    note: [note, secondNote].filter((part) => part !== '').join(' · '),
    state,
    more,
  };
}

/** A list of the client's transfers for the days and other filters that he sends. */
export abstract class PaymentReport extends LoadedList<ReportRow> {
  /** 1 asks for all days, 2 for those from the first to the last. */
  RadCondition: 1 | 2 = 2;
  FromDate: Day = today();
  ToDate: Day = today();
  /** The days and the other filters that the rows on show were asked for with. */
  shownDays = '';
  shownFilters = '';

  protected abstract readonly method: string;
  protected abstract requestText(): string;
  /** The filters beside the days, as the client reads them. */
  protected abstract filtersText(): string;

  override identityOf({ dtCells }: ReportRow): string {
    return dtCells.join('|');
  }

  /** Sends the filters. What other ones have found goes out of sight. */
  async submit(): Promise<void> {
    if (this.RadCondition === 2 && rangeErrors(this.FromDate, this.ToDate)) return;
    this.shownDays = this.daysText();
    this.shownFilters = this.filtersText();
    this.clear();
    await this.doRefresh();
  }

  protected override load(_page: number, signal: AbortSignal): Promise<Answer<Page<ReportRow>> | undefined> {
    return request('payments', this.method, this.requestText(), {
      signal,
      read: (reply) => ({ rows: this.rowsOf(reply) }),
    });
  }

  /** A refused report is not an empty one. */
  protected rowsOf({ ResponseStatus, ResponseString, ResponseObject }: WebServiceResponse): ReportRow[] {
    if (ResponseStatus === false) throw new Error(ResponseString || 'The report was refused');
    return readReport(ResponseObject);
  }

  /** A day as this report wants it; "0" stands for all days. */
  protected days(mask: string): string[] {
    return [this.FromDate, this.ToDate].map((day) => (this.RadCondition === 1 ? '0' : writeDay(day, mask)));
  }

  private daysText(): string {
    if (this.RadCondition === 1) return 'All dates';
    const [from, to] = [writeDay(this.FromDate), writeDay(this.ToDate)];
    return from === to ? from : `${from} – ${to}`;
  }
}
