/*
 * Asks for the ledger of a span of days, narrowed by debit or credit, by a limit on the amount and
 * by product. The choices are kept as the ids that the request sends, and the titles serve only
 * for display.
 */
import { C_S_PGPRODUCTCODE_IPO, C_S_PGPRODUCTCODE_MF } from '@/core/constants/payments';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { numberOf } from '@/core/numbers';
import { isUnread } from '@/core/readNumber';
import { positional } from '@/core/records';
import { PaymentReport } from './PaymentReport';

export const objTransactionType = [
  { id: 'B', title: 'Both' },
  { id: 'D', title: 'Debit' },
  { id: 'C', title: 'Credit' },
] as const;

export const objAmountOpt = [
  { id: 0, title: '<' },
  { id: 1, title: '>' },
] as const;

export const objProductType = [
  { id: '0', title: 'All' },
  { id: C_S_PGPRODUCTCODE_IPO, title: 'IPO' },
  { id: C_S_PGPRODUCTCODE_MF, title: 'MF' },
] as const;

/** What has come and gone on the client's account, by kind, amount and product. */
export class fn_LedgerReportViewModel extends PaymentReport {
  protected readonly method = 'GetLedgerReport';
  protected override readonly sendsRowsAnyway = true;
  SelectedTransactionType: (typeof objTransactionType)[number]['id'] = 'B';
  SelectedAmountOpt: (typeof objAmountOpt)[number]['id'] = 0;
  /** Any amount while it is empty. */
  SelAmount = '';
  SelectedProductType: (typeof objProductType)[number]['id'] = '0';

  Initialize(): Promise<void> {
    return this.submit();
  }

  override get hasWrongFilters(): boolean {
    // An amount that `isUnread` objects to counts as a wrong filter, on top of what the base class
    // checks.
    return super.hasWrongFilters || isUnread(this.SelAmount);
  }

  protected filtersText(): string {
    // With the first choices this reads “Both · All”; the limit on the amount is not part of it.
    const kind = objTransactionType.find(({ id }) => id === this.SelectedTransactionType)!.title;
    const product = objProductType.find(({ id }) => id === this.SelectedProductType)!.title;
    return `${kind} · ${product}`;
  }

  protected requestText(): string {
    const { UserId, GroupId } = Global.User;
    // The amount is sent as whole hundredths: “12.5” becomes 1250. Rounding is needed because
    // 19.99 * 100 gives 1998.9999999999998 in floating point.
    const paise = Math.round(numberOf(this.SelAmount) * 100);
    const filters = [this.SelectedTransactionType, this.SelectedAmountOpt, paise];
    return positional([UserId, GroupId, ...filters, ...this.days('mm:dd:yyyy'), this.SelectedProductType]);
  }
}

logFailures(fn_LedgerReportViewModel, 'pg_LedgerReport');
