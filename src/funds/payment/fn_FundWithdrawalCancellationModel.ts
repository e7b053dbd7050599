/*
 * Reads the client's withdrawals of one status for a span of days, and sends the request to cancel
 * one of them. A reply carries both the rows and the limit for cancelling, which `rowsOf` takes
 * apart. A cancellation is built from the cells of a row, passes through `instruct` under its own
 * lock, and has the list read again once it is taken.
 */
import { Global } from '@/core/Global';
import { instruct, isLocked, type LockKind } from '@/core/instruct';
import { logFailures } from '@/core/logFailures';
import { positional } from '@/core/records';
import { request, type WebServiceResponse } from '@/core/request';
import { placeUnder } from '@/core/tabTitle';
import { sessionFields } from '@/trading/sessionFields';
import { isSure } from '../isSure';
import { asReceived } from '../requestHead';
import { PaymentReport, readReport, type ReportRow } from './PaymentReport';

const title = 'Fund Withdrawal Cancellation';
const errorTitle = 'Fund Withdrawal Cancellation Error';

export const objStatusType = [
  { id: 'P', title: 'PENDING' },
  { id: 'C', title: 'CANCELLED' },
  { id: 'A', title: 'ACCEPTED' },
] as const;

type Status = (typeof objStatusType)[number]['id'];
const titleOf = (status: Status): string => objStatusType.find(({ id }) => id === status)!.title;

/**
 * Positions in `dtCells`, counted from 0. They must follow the columns of the broker's table,
 * since the request to cancel and the marks set in `rowsOf` both rest on them.
 */
const cells = { product: 0, reference: 1, amount: 2, productCode: 8 } as const;

/** The withdrawals that the client has asked for; those that wait can be cancelled. */
export class fn_FundWithdrawalCancellationModel extends PaymentReport {
  protected readonly method = 'getFundWithdrawalCancellationTable';
  protected override readonly sendsRowsAnyway = true;
  SelectedStatusType: Status = 'P';
  /** Till when a withdrawal can be cancelled, in the broker's words. */
  withdrawalWindow = '';

  Initialize(): Promise<void> {
    this.RadCondition = 2;
    return this.submit();
  }

  /** The rows on show wait, and can be cancelled. */
  get isPending(): boolean {
    // This compares with the bare title that `filtersText` gives; a longer text there, such as the
    // other reports have, would never match.
    return this.shownFilters === titleOf('P');
  }

  /** Where a withdrawal shows that may have been asked for: the broker may have accepted it at once. */
  place(more = ''): string | undefined {
    return placeUnder('FWC', ` at “${titleOf('P')}” and “${titleOf('A')}”${more}`);
  }

  /** Whether it is still possible is for the broker to say. */
  async CancelFundWithdrawClicked({ dtCells }: ReportRow): Promise<void> {
    if (isLocked('cancellation')) return;
    const { GroupCode, UserCode } = Global.User;
    // The request takes the cells in another order than the table has them: 2, 1, 0, then 8.
    const named = [cells.amount, cells.reference, cells.product, cells.productCode].map(
      (cell) => dtCells[cell],
    );
    // A row of fewer than nine cells has no product code, and stops here before anything is asked
    // or sent.
    if (named.includes(undefined)) throw new Error('The withdrawal has too few cells');
    // Built before the client is asked, so that what goes out is the row he tapped.
    const text = asReceived([...sessionFields(), GroupCode, UserCode, ...named]);
    const sum = `₹${dtCells[cells.amount]}`;
    const about = `${sum}, ${dtCells[cells.reference]}`;
    const outcome = await instruct({
      lock: 'cancellation',
      name: `cancellation of the withdrawal of ${sum}`,
      title,
      place: placeUnder('FWC', ` at “${titleOf('C')}”`),
      isSure: () => isSure(title, 'Are you sure you want to cancel the withdrawal request?', about),
      send: () => this.CancelFundWithdrawConfirmed(text),
      readPlace: () => this.isReadAgain(),
      form: this.questions.newest('outcome'),
      // The list shows it.
      show: ({ state, text }) => state === 'taken' || Global.Popup.showAlert(errorTitle, text),
    });
    if (outcome?.state === 'taken') await this.readAgain();
  }

  private CancelFundWithdrawConfirmed(text: string) {
    return request('payments', 'SubmitFundWithdrawalCancellationRequest', text);
  }

  protected override get changedBy(): readonly LockKind[] {
    return ['withdrawal', 'cancellation'];
  }

  protected filtersText(): string {
    return titleOf(this.SelectedStatusType);
  }

  protected requestText(): string {
    // The status goes as its letter, not its title. The days have dashes and begin with the day,
    // unlike the 'mm:dd:yyyy' of the ledger.
    return positional([...sessionFields(), this.SelectedStatusType, ...this.days('dd-mm-yyyy')]);
  }

  protected override rowsOf({ ResponseObject = '' }: WebServiceResponse): ReportRow[] {
    const [rows, until = ''] = ResponseObject.split('^');
    // The replacement is a function so that a `$` in the broker's text stays as it is and isn't
    // read as a pattern. Without the message PG02 the text is empty.
    this.withdrawalWindow = (Global.dMsgMaster.PG02 ?? '').replace('{0}', () => until);
    return readReport(rows).map((row) => ({
      ...row,
      unseen: cells.productCode,
      amount: cells.amount,
    }));
  }
}

logFailures(fn_FundWithdrawalCancellationModel, 'pg_FundWithdrawalCancellation');
