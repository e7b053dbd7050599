import { whileAwaited } from '@/channel/whileAwaited';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { positional } from '@/core/records';
import { request, type WebServiceResponse } from '@/core/request';
import { isSure } from '../isSure';
import { asReceived } from '../requestHead';
import { whileBusy } from '../whileBusy';
import { wordsOf } from '../wordsOf';
import { PaymentReport, readReport, type ReportRow } from './PaymentReport';

const title = 'Fund Withdrawal Cancellation';

export const objStatusType = [
  { id: 'P', title: 'PENDING' },
  { id: 'C', title: 'CANCELLED' },
  { id: 'A', title: 'ACCEPTED' },
] as const;

const cells = { product: 0, reference: 1, amount: 2, productCode: 8 } as const;

/** The withdrawals that the client has asked for; those that wait can be cancelled. */
export class fn_FundWithdrawalCancellationModel extends PaymentReport {
  protected readonly method = 'getFundWithdrawalCancellationTable';
  SelectedStatusType: (typeof objStatusType)[number]['id'] = 'P';
  /** Till when a withdrawal can be cancelled, in the broker's words. */
  withdrawalWindow = '';
  /** One cancellation at a time. */
  isCancelling = false;

  Initialize(): Promise<void> {
    this.RadCondition = 2;
    return this.submit();
  }

  /** The rows on show wait, and can be cancelled. */
  get isPending(): boolean {
    return this.shownFilters === objStatusType[0].title;
  }

  /** Whether it is still possible is for the broker to say. */
  async CancelFundWithdrawClicked({ dtCells }: ReportRow): Promise<void> {
    if (this.isCancelling) return;
    this.isCancelling = true;
    try {
      const text = 'Are you sure you want to cancel the withdrawal request?';
      if (await isSure(title, text)) await this.CancelFundWithdrawConfirmed(dtCells);
    } finally {
      this.isCancelling = false;
    }
  }

  protected filtersText(): string {
    return objStatusType.find(({ id }) => id === this.SelectedStatusType)!.title;
  }

  protected requestText(): string {
    return positional([...who(), this.SelectedStatusType, ...this.days('dd-mm-yyyy')]);
  }

  protected override rowsOf({ ResponseObject = '' }: WebServiceResponse): ReportRow[] {
    const [rows, until = ''] = ResponseObject.split('^');
    this.withdrawalWindow = (Global.dMsgMaster.PG02 ?? '').replace('{0}', () => until);
    return readReport(rows).map((row) => ({ ...row, unseen: cells.productCode }));
  }

  private async CancelFundWithdrawConfirmed(dtCells: string[]): Promise<void> {
    const { GroupCode, UserCode } = Global.User;
    const named = [cells.amount, cells.reference, cells.product, cells.productCode].map(
      (cell) => dtCells[cell],
    );
    if (named.includes(undefined)) throw new Error('The withdrawal has too few cells');
    const text = asReceived([...who(), GroupCode, UserCode, ...named]);
    const sent = request('payments', 'SubmitFundWithdrawalCancellationRequest', text);
    const answer = await whileBusy(whileAwaited('cancellation', 'list of withdrawals', sent));
    if (!answer) return;
    if (!answer.reply?.ResponseStatus) {
      const refusal = answer.reply
        ? wordsOf(answer.reply)
        : 'There was no answer. It is not known if the withdrawal is cancelled: see the list.';
      Global.Popup.showAlert('Fund Withdrawal Cancellation Error', refusal);
      if (answer.reply) return;
    }
    await this.readAgain();
  }
}

function who(): unknown[] {
  const { UserId, GroupId, HarnUser, LoginThruHarn, SITemplateId, ManagerVersion } = Global.User;
  return [UserId, GroupId, HarnUser, LoginThruHarn, SITemplateId, ManagerVersion];
}

logFailures(fn_FundWithdrawalCancellationModel, 'pg_FundWithdrawalCancellation');
