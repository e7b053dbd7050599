/*
 * Turns the chosen status, type and days into a request for past holds and releases, and the
 * delimited reply into rows. Initialize resets the filters and calls the inherited submit;
 * requestText and filtersText both read the same selected fields, one for the broker and one as
 * words. On the way back, rowsOf hands the reply's ResponseObject to readTransactions, which names
 * the cells by their position.
 */
import { C_S_FIELD_DELIMITER, C_S_RECORD_DELIMITER } from '@/core/constants';
import type { LockKind } from '@/core/instruct';
import { logFailures } from '@/core/logFailures';
import type { WebServiceResponse } from '@/core/request';
import { holdKinds, holdsRequest } from '@/trading/shareHolds';
import { FilteredReport } from '../FilteredReport';

const fileTag = 'dp_TransactionReport';

export const statusTypes = [
  { id: 'A', title: 'All' },
  { id: 'S', title: 'Success' },
  { id: 'F', title: 'Failure' },
] as const;

export const transactionTypes = [
  { id: 0, title: 'All' },
  { id: 1, title: 'Hold' },
  { id: 2, title: 'Release' },
] as const;

/**
 * The order is that of the cells in a record: moving a name here puts another cell's value under
 * it.
 */
const columns = [
  'bank',
  'quantity',
  'name',
  'time',
  'id',
  'depositoryId',
  'isin',
  'type',
  'status',
  'by',
] as const;

/** A hold or a release of the past, as the depository tells of it. */
export type Transaction = Record<(typeof columns)[number], string>;

/** The client's holds and releases at depositories. */
export class fn_TransactionReportViewModel extends FilteredReport<Transaction> {
  protected readonly method = 'getDPTransactionReportTable';
  SelectedStatusType: (typeof statusTypes)[number]['id'] = 'A';
  SelectedTxnType: (typeof transactionTypes)[number]['id'] = 0;
  /** 0 asks for every day, 1 for those from the first to the last. */
  RadCondition: 0 | 1 = 1;

  protected override get isOfAllDays(): boolean {
    return this.RadCondition === 0;
  }

  protected override get changedBy(): readonly LockKind[] {
    return holdKinds;
  }

  /**
   * Records that share an id but differ in name or time count as different rows.
   */
  override identityOf({ id, name, time }: Transaction): string {
    return `${id}:${name}:${time}`;
  }

  /** The tab is shown: the days stay as they were chosen last. */
  Initialize(): Promise<void> {
    // These come before submit because requestText builds the request from them.
    this.SelectedStatusType = 'A';
    this.SelectedTxnType = 0;
    this.RadCondition = 1;
    return this.submit();
  }

  protected filtersText(): string {
    // The find can't miss, as the field's type admits only ids from this list.
    const status = statusTypes.find(({ id }) => id === this.SelectedStatusType)!.title;
    const type = transactionTypes.find(({ id }) => id === this.SelectedTxnType)!.title;
    return `Status ${status} · Type ${type}`;
  }

  protected requestText(): string {
    return holdsRequest({
      status: this.SelectedStatusType,
      type: this.SelectedTxnType,
      condition: this.RadCondition,
      days: [this.FromDate, this.ToDate],
    });
  }

  protected override rowsOf({ ResponseObject }: WebServiceResponse): Transaction[] {
    return readTransactions(ResponseObject);
  }
}

/**
 * An undefined text becomes '', which splits into one empty record that the filter drops, so the
 * result is an empty list.
 */
function readTransactions(text = ''): Transaction[] {
  const records = text.split(C_S_RECORD_DELIMITER).filter((record) => record !== '');
  return records.map((record) => {
    const cells = record.split(C_S_FIELD_DELIMITER);
    // A record with 8 cells still gives all ten fields, with status and by as ''; cells beyond the
    // tenth are ignored.
    return Object.fromEntries(columns.map((name, index) => [name, cells[index] ?? ''])) as Transaction;
  });
}

logFailures(fn_TransactionReportViewModel, fileTag);
