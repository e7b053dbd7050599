import { C_S_OFF, C_S_ON } from '@/core/constants';
import { Global } from '@/core/Global';
import { instruct, isLocked, type Outcome } from '@/core/instruct';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import { refuseOffline } from '@/core/refuseOffline';
import { request } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import { amountOf } from '../amounts';
import { asReceived } from '../requestHead';
import { whileBusy, withLoader } from '@/core/whileBusy';
import {
  accountPlaceholder,
  type AccountRow,
  bankPlaceholder,
  type BankRow,
  type Defaults,
  isAccount,
  isBank,
  loadAccounts,
  loadBanks,
  readTables,
} from './banksAndAccounts';
import {
  type AllocationField,
  entries,
  isChosen,
  type Lists,
  type ddlFrom,
  nothing,
  type Way,
  ways,
} from './allocationWays';
import { fn_FundWithdrawalCancellationModel } from './fn_FundWithdrawalCancellationModel';
import { rupeesText } from './payment';
import { readReport, type ReportRow } from './PaymentReport';
import type { FormError } from './payInErrors';

/** The form by which the client moves money between his products, or takes it out of one. */
export class fn_FundAllocationWithdrawalViewModel extends ScreenModel {
  way: Way = 'product';
  /** The balances, as the broker lays them out. */
  dtRows: ReportRow[] = [];
  FromList: ddlFrom[] = [nothing];
  FromSel: ddlFrom = nothing;
  ToList: ddlFrom[] = [nothing];
  ToSel: ddlFrom = nothing;
  Amount = '';
  PGBankList: BankRow[] = [bankPlaceholder];
  PGBankSelected: BankRow | undefined;
  BankAccList: AccountRow[] = [accountPlaceholder];
  BankAccSelected: AccountRow | undefined;
  /** A withdrawal names the bank and the account that it goes to. */
  PGBankSelectionInFW = false;
  error: FormError<AllocationField> | undefined;
  /** What became of the last request, in the broker's words. */
  ResponseMessage = '';
  isRefused = false;
  hasFailed = false;
  private lists: Lists = {};
  private defaults: Defaults = { bankId: '', account: '' };
  private questions = new Questions();

  constructor(private withdrawals = new fn_FundWithdrawalCancellationModel()) {
    super();
  }

  get hasPeriodicities(): boolean {
    return Global.dConfigMaster.PERIODICITY !== C_S_OFF;
  }

  get isWithdrawal(): boolean {
    return this.way === 'withdrawal';
  }

  /** The tab is shown. Who moved money between periods last is likely to do so again. */
  async Initialize(): Promise<void> {
    this.chooseWay(this.isWithdrawal ? 'product' : this.way);
    await this.RefreshClick();
  }

  chooseWay(way: Way): void {
    // What became of a move by the other way is told by a message.
    this.questions.drop('outcome');
    this.way = way;
    this.ResponseMessage = '';
    this.offerAnew();
  }

  /**
   * Reads the balances, then what money can be taken from. True once all of it is there. What the client has chosen
   * stays if `isKept`, or if he has gone another way meanwhile.
   */
  async RefreshClick(isKept = false): Promise<boolean> {
    const { way } = this;
    const signal = this.questions.newest('balances');
    const waiting = isKept ? withLoader : whileBusy;
    const areBalancesRead = await waiting(this.readBalances(signal));
    if (signal.aborted) return false;
    this.hasFailed = !areBalancesRead;
    if (this.hasFailed) return false;
    const answer = await waiting(
      request('payments', 'GetFundAllocationWithdrawalComboItems', asReceived(sessionFields()), {
        signal,
        read: readTables<Lists>,
      }),
    );
    if (!answer) return false;
    this.hasFailed = !answer.reply;
    if (!answer.reply) return false;
    this.lists = answer.reply;
    if (isKept || way !== this.way) void this.keepChosen();
    else this.offerAnew();
    return true;
  }

  private async readBalances(signal: AbortSignal): Promise<boolean> {
    const { UserId, GroupId, ManagerVersion, SITemplateId, HarnUser, LoginThruHarn } = Global.User;
    const mode = this.isWithdrawal ? '2' : '1';
    const asked = [UserId, GroupId, ManagerVersion, SITemplateId, HarnUser, LoginThruHarn, mode];
    const balances = await request('payments', 'GetProductBalanceTable', asReceived(asked), { signal });
    if (!balances?.reply) return false;
    const { ResponseObject = '' } = balances.reply;
    const [table, bankSelection] = ResponseObject.split('^');
    this.dtRows = readReport(table);
    if (ResponseObject) this.PGBankSelectionInFW = bankSelection === C_S_ON;
    return true;
  }

  /** Where the money can go depends on where it comes from. */
  async FromSelected(): Promise<void> {
    this.questions.drop('to', 'banks', 'accounts');
    this.offerTo([nothing]);
    this.forgetBanks();
    if (this.isWithdrawal) {
      if (this.PGBankSelectionInFW && isChosen(this.FromSel)) await this.loadBanks();
      return;
    }
    const list = await this.askTo();
    if (list) this.offerTo(list);
  }

  private async askTo(waiting = whileBusy): Promise<ddlFrom[] | undefined> {
    if (this.isWithdrawal || !isChosen(this.FromSel)) return undefined;
    const { toList, name, toId } = ways[this.way];
    const text = asReceived([...sessionFields(), this.way === 'product', this.FromSel.Value]);
    const answer = await waiting(
      request('payments', 'GetFundAllocationWithdrawalToComboItems', text, {
        signal: this.questions.newest('to'),
        read: (reply) => entries(readTables<Lists>(reply)[toList!], name, toId!),
      }),
    );
    if (answer) this.hasFailed = !answer.reply;
    return answer?.reply;
  }

  /** Another bank has been chosen: its accounts are asked for. */
  async PGBankSelFromFE(): Promise<void> {
    this.questions.drop('accounts');
    this.BankAccList = [accountPlaceholder];
    this.BankAccSelected = this.BankAccList[0];
    if (!isBank(this.PGBankSelected)) return;
    const signal = this.questions.newest('accounts');
    const names = { errorTitle: 'Fund Allocation/Withdrawal Error!', usualWord: 'Zentra' };
    const accounts = await loadAccounts(this.FromSel.Value, this.PGBankSelected.sMasterBankId, signal, names);
    if (!accounts) return;
    this.BankAccList = accounts;
    const usual = this.BankAccList.find(({ sAccountNo }) => sAccountNo === this.defaults.account);
    // Behind the placeholder stands the first account.
    this.BankAccSelected = usual ?? this.BankAccList[1] ?? this.BankAccList[0];
  }

  /** What is not sent again before the last one was answered. */
  get lock(): string {
    return this.isWithdrawal ? 'withdrawal' : 'allocation';
  }

  /** The money has been moved, and nothing was entered since: another tap means no other move. */
  get isDone(): boolean {
    return this.ResponseMessage !== '' && !this.isRefused && this.Amount === '';
  }

  async SubmitClick(): Promise<void> {
    if (isLocked(this.lock) || this.isDone) return;
    this.ResponseMessage = '';
    this.error = this.firstError();
    if (this.error || refuseOffline('Fund Allocation/Withdrawal')) return;
    const { lock, isWithdrawal, withdrawals } = this;
    const { method } = ways[this.way];
    const text = this.requestText();
    const form = this.questions.newest('outcome');
    const outcome = await instruct({
      lock,
      name: `${lock} of ${rupeesText(amountOf(this.Amount))}`,
      title: 'Fund Allocation/Withdrawal',
      place: isWithdrawal ? withdrawals.place() : 'at the balances',
      send: () => request('payments', method, text),
      readPlace: () => (isWithdrawal ? withdrawals.isReadAgain() : this.RefreshClick(true)),
      form,
      show: (outcome) => this.show(outcome),
    });
    if (outcome?.state === 'taken') await this.RefreshClick(form.aborted);
    // What an unanswered withdrawal has taken shows in the balances, too.
    else if (outcome?.state === 'unknown' && isWithdrawal) await this.RefreshClick(true);
  }

  ClearClick(): void {
    this.ResponseMessage = '';
    this.offerAnew();
  }

  release(): void {
    this.questions.drop();
  }

  private show({ state, text }: Outcome): void {
    this.isRefused = state !== 'taken';
    this.ResponseMessage = text;
    if (state === 'taken') this.Amount = '';
  }

  /** Nothing is chosen, as at first. */
  private offerAnew(): void {
    this.questions.drop('to', 'banks', 'accounts');
    this.FromList = this.fromEntries();
    this.FromSel = this.FromList[0]!;
    this.Amount = '';
    this.error = undefined;
    this.offerTo([nothing]);
    this.forgetBanks();
  }

  /** The balances of now stand beside what was chosen before. */
  private async keepChosen(): Promise<void> {
    this.FromList = this.fromEntries();
    this.FromSel = sameIn(this.FromList, this.FromSel);
    const list = await this.askTo(withLoader);
    if (!list?.length) return;
    this.ToList = list;
    this.ToSel = sameIn(list, this.ToSel);
  }

  private fromEntries(): ddlFrom[] {
    const { fromList, name, fromId } = ways[this.way];
    const from = entries(this.lists[fromList], name, fromId);
    return from.some((entry) => !isChosen(entry)) ? from : [nothing, ...from];
  }

  private offerTo(list: ddlFrom[]): void {
    this.ToList = list.length > 0 ? list : [nothing];
    this.ToSel = this.ToList[0]!;
  }

  private forgetBanks(): void {
    this.PGBankList = [bankPlaceholder];
    this.PGBankSelected = this.PGBankList[0];
    this.BankAccList = [accountPlaceholder];
    this.BankAccSelected = this.BankAccList[0];
  }

  private async loadBanks(): Promise<void> {
    const answer = await loadBanks(this.FromSel.Value, this.questions.newest('banks'));
    if (!answer) return;
    this.hasFailed = !answer.reply;
    if (!answer.reply) return;
    const { banks, defaults } = answer.reply;
    this.defaults = defaults;
    this.PGBankList = banks.length > 0 ? banks : [bankPlaceholder];
    const usual = this.PGBankList.find(({ sMasterBankId }) => sMasterBankId === defaults.bankId);
    this.PGBankSelected = usual ?? this.PGBankList[0];
    await this.PGBankSelFromFE();
  }

  private firstError(): FormError<AllocationField> | undefined {
    const { noFrom, noTo, tooMuch } = ways[this.way];
    const amount = Number(this.Amount);
    const names = this.isWithdrawal && this.PGBankSelectionInFW;
    const checks: [fails: boolean, field: AllocationField, text: string][] = [
      [!isChosen(this.FromSel), 'from', noFrom],
      [!this.isWithdrawal && !isChosen(this.ToSel), 'to', noTo ?? ''],
      [!(amount > 0), 'amount', 'Please enter amount greater than 0'],
      [
        amount > amountOf(this.FromSel.Balance),
        'amount',
        Global.dMsgMaster[tooMuch] || 'This is more than the balance.',
      ],
      [names && !isBank(this.PGBankSelected), 'bank', 'Please select bank'],
      [names && !isAccount(this.BankAccSelected), 'account', 'Please select bank account number'],
    ];
    const [, field, text] = checks.find(([fails]) => fails) ?? [];
    return field && { field, text: text! };
  }

  private requestText(): string {
    const { GroupCode, UserCode } = Global.User;
    const { FromSel, ToSel, Amount } = this;
    const names = this.PGBankSelectionInFW;
    const goal = this.isWithdrawal
      ? [
          FromSel.Balance,
          Amount,
          names ? this.PGBankSelected?.sMasterBankId : '',
          names ? this.BankAccSelected?.sAccountNo : '',
        ]
      : [ToSel.Value, ToSel.Name, Amount];
    return asReceived([...sessionFields(), GroupCode, UserCode, FromSel.Value, FromSel.Name, ...goal]);
  }
}

const sameIn = (list: ddlFrom[], { Value }: ddlFrom): ddlFrom =>
  list.find((entry) => String(entry.Value) === String(Value)) ?? list[0]!;

function sessionFields(): unknown[] {
  const { UserId, GroupId, HarnUser, LoginThruHarn, SITemplateId, ManagerVersion } = Global.User;
  return [UserId, GroupId, HarnUser, LoginThruHarn, SITemplateId, ManagerVersion];
}

logFailures(fn_FundAllocationWithdrawalViewModel, 'pg_FundAllocationWithdrawal');
