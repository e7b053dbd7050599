import { C_S_FIELD_DELIMITER, C_S_RECORD_DELIMITER } from '@/core/constants';
import { type Day, rangeErrors, today } from '@/core/days';
import { Global } from '@/core/Global';
import { LoadedList, type Page } from '@/core/lists/LoadedList';
import { logFailures } from '@/core/logFailures';
import { positional } from '@/core/records';
import { type Answer, request } from '@/core/request';
import { reportDay } from '../reportDay';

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
export class fn_TransactionReportViewModel extends LoadedList<Transaction> {
  SelectedStatusType: (typeof statusTypes)[number]['id'] = 'A';
  SelectedTxnType: (typeof transactionTypes)[number]['id'] = 0;
  /** 0 asks for every day, 1 for those from the first to the last. */
  RadCondition: 0 | 1 = 1;
  FromDate: Day = today();
  ToDate: Day = today();

  override identityOf({ id, name, time }: Transaction): string {
    return `${id}:${name}:${time}`;
  }

  /** The tab is shown: the days stay as they were chosen last. */
  Initialize(): Promise<void> {
    this.SelectedStatusType = 'A';
    this.SelectedTxnType = 0;
    this.RadCondition = 1;
    return this.getTxnReport();
  }

  /** Nothing of other filters stays in sight. */
  getTxnReport(): Promise<void> {
    if (this.RadCondition === 1 && rangeErrors(this.FromDate, this.ToDate)) return Promise.resolve();
    this.clear();
    return this.doRefresh();
  }

  protected override load(
    _page: number,
    signal: AbortSignal,
  ): Promise<Answer<Page<Transaction>> | undefined> {
    const { UserId, GroupId, HarnUser, LoginThruHarn, SITemplateId, ManagerVersion } = Global.User;
    const { SelectedStatusType, SelectedTxnType, RadCondition, FromDate, ToDate } = this;
    const text = positional([
      ...[UserId, GroupId, HarnUser, LoginThruHarn, SITemplateId, ManagerVersion],
      ...[SelectedStatusType, SelectedTxnType, RadCondition, reportDay(FromDate), reportDay(ToDate)],
    ]);
    return request('payments', 'getDPTransactionReportTable', text, {
      signal,
      read: ({ ResponseStatus, ResponseString, ResponseObject }) => {
        if (ResponseStatus) return { rows: readTransactions(ResponseObject) };
        Global.Popup.showAlert('Transaction Report Error!', ResponseString);
        throw new Error('The report was refused');
      },
    });
  }
}

function readTransactions(text = ''): Transaction[] {
  const records = text.split(C_S_RECORD_DELIMITER).filter((record) => record !== '');
  return records.map((record) => {
    const cells = record.split(C_S_FIELD_DELIMITER);
    return Object.fromEntries(columns.map((name, index) => [name, cells[index] ?? ''])) as Transaction;
  });
}

logFailures(fn_TransactionReportViewModel, fileTag);
