import { dayText } from '@/core/dates';
import { today } from '@/core/days';
import { Global } from '@/core/Global';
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

  /** The tab is shown: the report of the first bank, by date. Who looks for a payment gets those of all banks. */
  async Initialize(): Promise<void> {
    this.RadCondition = 2;
    const signal = this.questions.newest('banks');
    const answer = await request('payments', 'GetAllBankMappedToProduct', '', { signal });
    if (!answer) return;
    if (answer.reply?.ResponseStatus) {
      this.BankList = answer.reply.ResponseDictionary ?? [];
      this.SelectedBank = this.BankList[0];
    }
    if (lastPayment.openSince) this.showAllSince(lastPayment.openSince);
    await this.submit();
  }

  private showAllSince(at: Date): void {
    const single = this.BankList.filter(({ Value }) => Value !== '');
    this.BankList = [{ Key: 'All banks', Value: '' }, ...single];
    this.SelectedBank = this.BankList[0];
    Object.assign(this, { FromDate: dayText(at), ToDate: today(), RadStatus: 2 });
  }

  protected override get changedBy(): readonly string[] {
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
