import { C_S_ON } from '@/core/constants';
import { Global } from '@/core/Global';
import { instruct, isLocked } from '@/core/instruct';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import { request } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import { amountOf } from '../amounts';
import { isSure } from '../isSure';
import { asReceived, withoutDelimiters } from '../requestHead';
import {
  accountPlaceholder,
  type AccountRow,
  askPayments,
  bankPlaceholder,
  type BankRow,
  isAccount,
  isBank,
  isProduct,
  loadAccounts,
  loadBanks,
  type ProductRow,
  readTables,
} from './banksAndAccounts';
import { fn_FundWithdrawalCancellationModel } from './fn_FundWithdrawalCancellationModel';
import type { FormError } from './payInErrors';
import { rupeesText } from './payment';

const title = 'To Client Account';

export type PayOutField = 'product' | 'bank' | 'account' | 'amount';

/** The form by which the client asks for money to be paid to his bank. */
export class fn_ToClientAccountViewModel extends ScreenModel {
  ProductList: ProductRow[] = [];
  /** A row of the list, in spite of its name. */
  PGProductId: ProductRow | undefined;
  PGBankList: BankRow[] = [bankPlaceholder];
  PGBankSelected: BankRow | undefined;
  BankAccList: AccountRow[] = [accountPlaceholder];
  BankAccSelected: AccountRow | undefined;
  /** The client chooses where the money goes; else it goes where it always does. */
  readonly isBankVisible = Global.dConfigMaster.PG_TOCLIENTACCOUNT_BANK_SELECTION === C_S_ON;
  Amount = '';
  Narration = '';
  error: FormError<PayOutField> | undefined;
  Disclaimer = '';
  DisclaimerNotification = '';
  hasFailed = false;
  private defaultAccount = '';
  private questions = new Questions();

  constructor(private withdrawals = new fn_FundWithdrawalCancellationModel()) {
    super();
  }

  async Initialize(): Promise<void> {
    this.ClearFields();
    void this.loadDisclaimers();
    const signal = this.questions.newest('products');
    const answer = await askPayments('GetPGProducts', [], signal, (reply) =>
      reply.ResponseStatus ? (readTables<{ Table?: ProductRow[] }>(reply).Table ?? []) : undefined,
    );
    if (!answer) return;
    this.hasFailed = !answer.reply;
    if (!answer.reply) return;
    this.ProductList = answer.reply;
    this.PGProductId = this.ProductList[0];
  }

  async ProductSelectionChanged(): Promise<void> {
    this.ClearBankDetails();
    if (!isProduct(this.PGProductId)) return;
    const answer = await loadBanks(this.PGProductId.sProductId, this.questions.newest('banks'));
    if (!answer) return;
    this.hasFailed = !answer.reply;
    const { banks = [], defaults } = answer.reply ?? {};
    this.PGBankList = banks.length > 0 ? banks : [bankPlaceholder];
    this.defaultAccount = defaults?.account ?? '';
    const usual = this.PGBankList.find(({ sMasterBankId }) => sMasterBankId === defaults?.bankId);
    this.PGBankSelected = usual ?? this.PGBankList[0];
    await this.GetBankAccountNumber();
  }

  async GetBankAccountNumber(): Promise<void> {
    this.questions.drop('accounts');
    this.BankAccList = [accountPlaceholder];
    this.BankAccSelected = this.BankAccList[0];
    if (!isBank(this.PGBankSelected)) return;
    const { sMasterBankId } = this.PGBankSelected;
    const signal = this.questions.newest('accounts');
    const errorTitle = 'To Client Account Error!';
    const accounts = await loadAccounts(this.PGProductId!.sProductId, sMasterBankId, signal, { errorTitle });
    if (!accounts) return;
    this.BankAccList = accounts.length > 0 ? accounts : [accountPlaceholder];
    const usual = this.BankAccList.find(({ sAccountNo }) => sAccountNo === this.defaultAccount);
    this.BankAccSelected = usual ?? this.BankAccList[0];
  }

  async SubmitRequest(): Promise<void> {
    if (isLocked('withdrawal')) return;
    this.error = this.firstError();
    if (this.error) return;
    const [text, about] = [this.requestText(), this.summary()];
    const form = this.questions.newest('outcome');
    const outcome = await instruct({
      lock: 'withdrawal',
      name: `withdrawal of ${rupeesText(amountOf(this.Amount))}`,
      title,
      place: this.withdrawals.place(', and ask your broker'),
      isSure: () => isSure(title, 'Are you sure you want to submit request?', about),
      send: () => request('payments', 'SubmitToClientAccountRequest', text),
      readPlace: () => this.withdrawals.isReadAgain(),
      form,
    });
    // Whoever has left may have begun another one since.
    if (outcome?.state === 'taken' && !form.aborted) this.ClearFields();
  }

  async Clear(): Promise<void> {
    if (await Global.Popup.ask(title, 'Are you sure you want to clear all the items?')) this.ClearFields();
  }

  ClearFields(): void {
    Object.assign(this, { Amount: '', Narration: '', error: undefined });
    this.PGProductId = this.ProductList[0];
    this.ClearBankDetails();
  }

  release(): void {
    this.questions.drop();
  }

  private ClearBankDetails(): void {
    this.questions.drop('banks', 'accounts');
    this.PGBankList = [bankPlaceholder];
    this.PGBankSelected = this.PGBankList[0];
    this.BankAccList = [accountPlaceholder];
    this.BankAccSelected = this.BankAccList[0];
  }

  private firstError(): FormError<PayOutField> | undefined {
    const checks: [fails: boolean, field: PayOutField, text: string][] = [
      [!isProduct(this.PGProductId), 'product', 'Please select product'],
      [this.isBankVisible && !isBank(this.PGBankSelected), 'bank', 'Please select the Bank Name'],
      [
        this.isBankVisible && !isAccount(this.BankAccSelected),
        'account',
        'Please select the Bank Account No',
      ],
      [this.Amount === '', 'amount', 'Please enter amount'],
      [!(Number(this.Amount) > 0), 'amount', 'Please enter amount greater than zero'],
    ];
    const [, field, text] = checks.find(([fails]) => fails) ?? [];
    return field && { field, text: text! };
  }

  /** "₹250.50 to Meru Bank, 50100244821", as far as it is known where the money goes. */
  private summary(): string {
    const { PGBankSelected: bank, BankAccSelected: account } = this;
    const goal = isBank(bank) ? ` to ${bank.sBankName}` : '';
    return `${rupeesText(amountOf(this.Amount))}${goal}${isAccount(account) ? `, ${account.sAccountNo}` : ''}`;
  }

  /** What the client is asked about is what is sent, whatever the form shows by then. */
  private requestText(): string {
    const { UserId, GroupId, ManagerVersion } = Global.User;
    return asReceived([
      ...[UserId, GroupId, ManagerVersion],
      this.PGProductId?.sProductId,
      this.Amount,
      withoutDelimiters(this.Narration),
      this.PGBankSelected?.sMasterBankId,
      this.BankAccSelected?.sAccountNo,
    ]);
  }

  private async loadDisclaimers(): Promise<void> {
    const signal = this.questions.newest('disclaimers');
    const [details, notification] = await Promise.all([
      request('payments', 'GetDisclaimerDetails', 'PG-CA', {
        signal,
        read: (reply) =>
          reply.ResponseStatus &&
          readTables<{ Table?: { sDisclaimerContent: string }[] }>(reply).Table?.[0]?.sDisclaimerContent,
      }),
      request('payments', 'GetDisclaimerNotification', '', { signal }),
    ]);
    this.Disclaimer = details?.reply || this.Disclaimer;
    const { ResponseStatus, ResponseObject } = notification?.reply ?? {};
    if (ResponseStatus) this.DisclaimerNotification = String(ResponseObject ?? '');
  }
}

logFailures(fn_ToClientAccountViewModel, 'pg_ToClientAccount');
