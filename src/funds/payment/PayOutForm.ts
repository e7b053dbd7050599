import { chosenAgain } from '@/core/lists/chosenAgain';
import { Questions } from '@/core/Questions';
import { ScreenModel } from '@/core/ScreenModel';
import {
  accountPlaceholder,
  type AccountRow,
  bankPlaceholder,
  type BankRow,
  isAccount,
  isBank,
  loadAccounts,
  loadBanks,
} from './banksAndAccounts';

/** A form by which money goes to one of the client's banks, and to an account there. */
export abstract class PayOutForm extends ScreenModel {
  PGBankList: BankRow[] = [bankPlaceholder];
  PGBankSelected: BankRow | undefined;
  BankAccList: AccountRow[] = [accountPlaceholder];
  BankAccSelected: AccountRow | undefined;
  Amount = '';
  /** Something of what there is to choose could not be read. */
  hasFailed = false;
  protected readonly questions = new Questions();
  private usualAccount = '';

  /** The account that is taken where the client's usual one isn't known: 0 is the placeholder before them. */
  protected abstract readonly firstAccount: 0 | 1;
  /** How the accounts are asked for, and the title of a refusal. */
  protected abstract readonly accountTerms: { errorTitle: string; usualWord?: string };
  /** The product that the money leaves. */
  protected abstract readonly productId: string | number;

  release(): void {
    this.questions.drop();
  }

  /** The banks of the product, then the accounts there. What the client has chosen stays. */
  protected async readBanks(): Promise<void> {
    const answer = await loadBanks(this.productId, this.questions.newest('banks'));
    if (!answer) return;
    this.hasFailed = !answer.reply;
    if (!answer.reply) return;
    const { banks, defaults } = answer.reply;
    this.usualAccount = defaults.account;
    this.PGBankList = banks.length > 0 ? banks : [bankPlaceholder];
    const idOf = ({ sMasterBankId }: BankRow) => sMasterBankId;
    const usual = this.PGBankList.find((bank) => idOf(bank) === defaults.bankId);
    const chosen = isBank(this.PGBankSelected) ? this.PGBankSelected : undefined;
    const { row, isGone } = chosenAgain(this.PGBankList, chosen, idOf, usual);
    this.PGBankSelected = row;
    if (isGone) {
      this.Amount = '';
      this.forgetAccounts();
    }
    await this.readAccounts();
  }

  /** The client has chosen a bank. */
  protected chooseBank(): Promise<void> {
    this.forgetAccounts();
    return this.readAccounts();
  }

  protected ClearBankDetails(): void {
    this.questions.drop('banks');
    this.PGBankList = [bankPlaceholder];
    this.PGBankSelected = this.PGBankList[0];
    this.forgetAccounts();
  }

  private forgetAccounts(): void {
    this.questions.drop('accounts');
    this.BankAccList = [accountPlaceholder];
    this.BankAccSelected = this.BankAccList[0];
  }

  private async readAccounts(): Promise<void> {
    if (!isBank(this.PGBankSelected)) return;
    const { sMasterBankId } = this.PGBankSelected;
    const signal = this.questions.newest('accounts');
    const answer = await loadAccounts(this.productId, sMasterBankId, signal, this.accountTerms);
    if (!answer) return;
    this.hasFailed = !answer.reply;
    if (!answer.reply) return;
    this.BankAccList = answer.reply.length > 0 ? answer.reply : [accountPlaceholder];
    const idOf = ({ sAccountNo }: AccountRow) => sAccountNo;
    const usual = this.BankAccList.find((account) => idOf(account) === this.usualAccount);
    const chosen = isAccount(this.BankAccSelected) ? this.BankAccSelected : undefined;
    const { row, isGone } = chosenAgain(
      this.BankAccList,
      chosen,
      idOf,
      usual ?? this.BankAccList[this.firstAccount],
    );
    this.BankAccSelected = row;
    if (isGone) this.Amount = '';
  }
}
