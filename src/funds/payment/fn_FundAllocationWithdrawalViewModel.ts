import { C_S_OFF, C_S_ON } from '@/core/constants';
import { Global } from '@/core/Global';
import { instruct, isLocked, type LockName, type Outcome } from '@/core/instruct';
import { logFailures } from '@/core/logFailures';
import { chosenAgain } from '@/core/lists/chosenAgain';
import { amountOf } from '@/core/numbers';
import { refuseOffline } from '@/core/refuseOffline';
import { request } from '@/core/request';
import { sessionFields } from '@/trading/sessionFields';
import { asReceived } from '../requestHead';
import { whileBusy, withLoader } from '@/core/whileBusy';
import { isAccount, isBank, readTables } from './banksAndAccounts';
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
import { PayOutForm } from './PayOutForm';

/** The form by which the client moves money between his products, or takes it out of one. */
export class fn_FundAllocationWithdrawalViewModel extends PayOutForm {
  way: Way = 'product';
  /** The balances, as the broker lays them out. */
  dtRows: ReportRow[] = [];
  /** The broker doesn't tell them: they are as they were last known, if at all. */
  areBalancesRefused = false;
  FromList: ddlFrom[] = [nothing];
  FromSel: ddlFrom = nothing;
  ToList: ddlFrom[] = [nothing];
  ToSel: ddlFrom = nothing;
  /** A withdrawal names the bank and the account that it goes to. */
  PGBankSelectionInFW = false;
  error: FormError<AllocationField> | undefined;
  /** What became of the last request, in the broker's words. */
  ResponseMessage = '';
  isRefused = false;
  protected readonly firstAccount = 1;
  protected readonly accountTerms = {
    errorTitle: 'Fund Allocation/Withdrawal Error!',
    usualWord: 'Zentra',
  };
  private lists: Lists = {};

  constructor(private withdrawals = new fn_FundWithdrawalCancellationModel()) {
    super();
  }

  protected get productId(): string | number {
    return this.FromSel.Value;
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
   * and typed stays, and he can go on with it if this is done `inBackground`.
   */
  async RefreshClick(inBackground = false): Promise<boolean> {
    const signal = this.questions.newest('balances');
    const waiting = inBackground ? withLoader : whileBusy;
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
    void this.offerAgain(waiting);
    return !this.areBalancesRefused;
  }

  private async readBalances(signal: AbortSignal): Promise<boolean> {
    const { UserId, GroupId, ManagerVersion, SITemplateId, HarnUser, LoginThruHarn } = Global.User;
    const mode = this.isWithdrawal ? '2' : '1';
    const asked = [UserId, GroupId, ManagerVersion, SITemplateId, HarnUser, LoginThruHarn, mode];
    const balances = await request('payments', 'GetProductBalanceTable', asReceived(asked), { signal });
    if (!balances?.reply) return false;
    const { ResponseStatus, ResponseObject = '' } = balances.reply;
    this.areBalancesRefused = ResponseStatus === false && !ResponseObject;
    if (this.areBalancesRefused) return true;
    const [table, bankSelection] = ResponseObject.split('^');
    this.dtRows = readReport(table);
    if (ResponseObject) this.PGBankSelectionInFW = bankSelection === C_S_ON;
    return true;
  }

  /** Where the money can go depends on where it comes from. */
  FromSelected(): Promise<void> {
    this.forgetGoal();
    return this.readGoal();
  }

  private async readGoal(waiting = whileBusy): Promise<void> {
    if (!isChosen(this.FromSel)) return;
    if (this.isWithdrawal) {
      if (this.PGBankSelectionInFW && !isAccount(this.BankAccSelected)) await this.readBanks();
      return;
    }
    const { toList, name, toId } = ways[this.way];
    const text = asReceived([...sessionFields(), this.way === 'product', this.FromSel.Value]);
    const answer = await waiting(
      request('payments', 'GetFundAllocationWithdrawalToComboItems', text, {
        signal: this.questions.newest('to'),
        read: (reply) => entries(readTables<Lists>(reply)[toList!], name, toId!),
      }),
    );
    if (!answer) return;
    this.hasFailed = !answer.reply;
    if (!answer.reply) return;
    this.ToList = answer.reply.length > 0 ? answer.reply : [nothing];
    const { row, isGone } = chosenAgain(this.ToList, chosenIn(this.ToSel), valueOf);
    this.ToSel = row!;
    if (isGone) this.Amount = '';
  }

  /** Another bank has been chosen: its accounts are asked for. */
  PGBankSelFromFE(): Promise<void> {
    return this.chooseBank();
  }

  /** What is not sent again before the last one was answered. */
  get lock(): LockName {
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
      show: (outcome) => this.show(outcome, text),
    });
    if (outcome?.state === 'taken') await this.RefreshClick(form.aborted);
    // What an unanswered withdrawal has taken shows in the balances, too.
    else if (outcome?.state === 'unknown' && isWithdrawal) await this.RefreshClick(true);
  }

  ClearClick(): void {
    this.ResponseMessage = '';
    this.offerAnew();
  }

  /** What the client has entered since, he means to send next. */
  private show({ state, text }: Outcome, sent: string): void {
    this.isRefused = state !== 'taken';
    this.ResponseMessage = text;
    if (state === 'taken' && this.requestText() === sent) this.offerAnew();
  }

  /** Nothing is chosen, as at first. */
  private offerAnew(): void {
    this.FromList = this.fromEntries();
    this.FromSel = this.FromList[0]!;
    this.Amount = '';
    this.error = undefined;
    this.forgetGoal();
  }

  /** The balances of now stand beside what the client has chosen. */
  private async offerAgain(waiting: typeof whileBusy): Promise<void> {
    this.FromList = this.fromEntries();
    const { row, isGone } = chosenAgain(this.FromList, chosenIn(this.FromSel), valueOf);
    this.FromSel = row!;
    if (isGone) {
      this.Amount = '';
      this.forgetGoal();
    }
    await this.readGoal(waiting);
  }

  private fromEntries(): ddlFrom[] {
    const { fromList, name, fromId } = ways[this.way];
    const from = entries(this.lists[fromList], name, fromId);
    return from.some((entry) => !isChosen(entry)) ? from : [nothing, ...from];
  }

  private forgetGoal(): void {
    this.questions.drop('to');
    this.ToList = [nothing];
    this.ToSel = nothing;
    this.ClearBankDetails();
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

const valueOf = ({ Value }: ddlFrom) => Value;
const chosenIn = (entry: ddlFrom) => (isChosen(entry) ? entry : undefined);

logFailures(fn_FundAllocationWithdrawalViewModel, 'pg_FundAllocationWithdrawal');
