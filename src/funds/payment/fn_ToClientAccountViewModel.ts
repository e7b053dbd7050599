/*
 * Takes a withdrawal from the choice of a product to the instruction that is sent to the broker.
 * Initialize empties the form and reads the products; the chosen product leads to its banks, and
 * the chosen bank to its accounts, by way of the base class. SubmitRequest checks the fields in
 * order, fixes the text to be sent and hands it to instruct, which asks the client, sends and
 * reports back. The form is emptied after success only if it still says what was sent. The reads
 * share `questions`, which ties each answer to the newest question of its kind.
 */
import { C_S_ON } from '@/core/constants';
import { Global } from '@/core/Global';
import { instruct, isLocked } from '@/core/instruct';
import { logFailures } from '@/core/logFailures';
import { chosenAgain } from '@/core/lists/chosenAgain';
import { amountOf } from '@/core/numbers';
import { request } from '@/core/request';
import { isSure } from '../isSure';
import { asReceived, withoutDelimiters } from '../requestHead';
import { askPayments, isAccount, isBank, isProduct, type ProductRow, readTables } from './banksAndAccounts';
import { fn_FundWithdrawalCancellationModel } from './fn_FundWithdrawalCancellationModel';
import type { FormError } from './payInErrors';
import { rupeesText } from './payment';
import { PayOutForm } from './PayOutForm';

const title = 'To Client Account';

export type PayOutField = 'product' | 'bank' | 'account' | 'amount';

/** The form by which the client asks for money to be paid to his bank. */
export class fn_ToClientAccountViewModel extends PayOutForm {
  ProductList: ProductRow[] = [];
  /** A row of the list, in spite of its name. */
  PGProductId: ProductRow | undefined;
  /** The client chooses where the money goes; else it goes where it always does. */
  readonly isBankVisible = Global.dConfigMaster.PG_TOCLIENTACCOUNT_BANK_SELECTION === C_S_ON;
  Narration = '';
  error: FormError<PayOutField> | undefined;
  Disclaimer = '';
  DisclaimerNotification = '';
  protected readonly firstAccount = 0;
  protected readonly accountTerms = { errorTitle: 'To Client Account Error!' };

  constructor(private withdrawals = new fn_FundWithdrawalCancellationModel()) {
    super();
  }

  /**
   * The assertion holds only while a product is chosen, so both calls of readBanks here come after
   * isProduct has passed.
   */
  protected get productId(): string | number {
    return this.PGProductId!.sProductId;
  }

  /** A new visit begins anew, with the products that there were until they have been read again. */
  async Initialize(): Promise<void> {
    this.hasFailed = false;
    // This goes before the read, because it picks the first product of the list still held, and
    // retry then looks for that row in the new list.
    this.ClearFields();
    await this.retry();
  }

  /** Reads again what there is to choose. What the client has chosen and typed on this visit stays. */
  async retry(): Promise<void> {
    void this.loadDisclaimers();
    const signal = this.questions.newest('products');
    // A reply without a Table becomes an empty list, which is truthy and so no failure. A refused
    // one becomes undefined.
    const answer = await askPayments('GetPGProducts', [], signal, (reply) =>
      reply.ResponseStatus ? (readTables<{ Table?: ProductRow[] }>(reply).Table ?? []) : undefined,
    );
    if (!answer) return;
    this.hasFailed = !answer.reply;
    if (!answer.reply) return;
    this.ProductList = answer.reply;
    // Rows are matched by product id, and the choice moves to the row of the new list. An amount
    // meant for a product that is gone is emptied with its bank.
    const { row, isGone } = chosenAgain(this.ProductList, this.PGProductId, ({ sProductId }) => sProductId);
    this.PGProductId = row;
    if (isGone) {
      this.Amount = '';
      this.ClearBankDetails();
    }
    if (isProduct(row)) await this.readBanks();
  }

  async ProductSelectionChanged(): Promise<void> {
    // The old bank and account go before the new ones are asked for, so they can't be sent with
    // another product meanwhile. The amount stays.
    this.ClearBankDetails();
    if (isProduct(this.PGProductId)) await this.readBanks();
  }

  GetBankAccountNumber(): Promise<void> {
    return this.chooseBank();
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
    // Whoever has left, or typed since, may have begun another one.
    const isAsSent = !form.aborted && this.requestText() === text;
    // If 500 was sent and the client has typed 600 since, the texts differ and the 600 stays.
    if (outcome?.state === 'taken' && isAsSent) this.ClearFields();
  }

  async Clear(): Promise<void> {
    if (await Global.Popup.ask(title, 'Are you sure you want to clear all the items?')) this.ClearFields();
  }

  ClearFields(): void {
    this.Amount = '';
    this.Narration = '';
    this.error = undefined;
    this.PGProductId = this.ProductList[0];
    this.ClearBankDetails();
  }

  /**
   * The order of the checks decides which message comes first. The last one is written as "not
   * greater than zero" so that it also catches text that is no number: "abc" gives NaN, and NaN >
   * 0 is false.
   */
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
    // When no check fails, the empty array leaves `field` undefined, and that is what is returned.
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
    // SubmitRequest compares two results of this method, so the text may depend on nothing but the
    // user and the fields. A time or a counter in it would keep the form from being emptied.
    const { UserId, GroupId, ManagerVersion } = Global.User;
    return asReceived([
      UserId,
      GroupId,
      ManagerVersion,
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
    // An empty or failed answer leaves the earlier disclaimer in place. The notification below
    // differs: a successful answer without content empties it.
    this.Disclaimer = details?.reply || this.Disclaimer;
    const { ResponseStatus, ResponseObject } = notification?.reply ?? {};
    if (ResponseStatus) this.DisclaimerNotification = String(ResponseObject ?? '');
  }
}

logFailures(fn_ToClientAccountViewModel, 'pg_ToClientAccount');
