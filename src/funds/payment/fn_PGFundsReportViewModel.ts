import { dayText } from '@/core/dates';
import { today } from '@/core/days';
import { Global } from '@/core/Global';
import type { LockKind } from '@/core/instruct';
import { chosenAgain } from '@/core/lists/chosenAgain';
import { logFailures } from '@/core/logFailures';
import { positional } from '@/core/records';
import { type KeyValue, request } from '@/core/request';
import { lastPayment } from './lastPayment';
import { PaymentReport } from './PaymentReport';

/** What the client has paid in, by day, result and bank. */
export class fn_PGFundsReportViewModel extends PaymentReport {
  protected readonly method = 'GetFundsReport';
  /** 0 successful transfers, 1 failed ones, 2 all. */
  RadStatus: 0 | 1 | 2 = 2;
  BankList: KeyValue[] = [];
  SelectedBank: KeyValue | undefined;

  /**
   * The tab is shown: the report of the first bank, by date, unless the client chooses another before the banks have
   * come. Who looks for a payment gets those of all banks since then.
   */
  async Initialize(): Promise<void> {
    this.RadCondition = 2;
    this.SelectedBank = undefined;
    const { openSince } = lastPayment;
    if (openSince) {
      this.FromDate = dayText(openSince);
      this.ToDate = today();
      this.RadStatus = 2;
    }
    const signal = this.questions.newest('banks');
    const answer = await request('payments', 'GetAllBankMappedToProduct', '', { signal });
    if (!answer) return;
    if (answer.reply?.ResponseStatus) this.BankList = answer.reply.ResponseDictionary ?? [];
    if (openSince) {
      const single = this.BankList.filter(({ Value }) => Value !== '');
      this.BankList = [{ Key: 'All banks', Value: '' }, ...single];
    }
    this.SelectedBank = chosenAgain(this.BankList, this.SelectedBank, ({ Value }) => Value).row;
    await this.submit();
  }

  protected override get changedBy(): readonly LockKind[] {
    return ['payment'];
  }

  protected filtersText(): string {
    return [this.SelectedBank?.Key, ['Successful', 'Failed', 'All'][this.RadStatus]]
      .filter(Boolean)
      .join(' · ');
  }

  protected requestText(): string {
    const { UserId, GroupId, ManagerVersion } = Global.User;
    const bank = this.SelectedBank?.Value ?? '';
    return positional([UserId, ...this.days('mm:dd:yyyy'), this.RadStatus, GroupId, bank, ManagerVersion]);
  }
}

logFailures(fn_PGFundsReportViewModel, 'pg_FundsReport');
