import { GatheredPrices } from '@/channel/GatheredPrices';
import { ScripMap } from '@/channel/ScripMap';
import { C_S_OFF } from '@/core/constants';
import { Global } from '@/core/Global';
import { LoadedList, type Page } from '@/core/lists/LoadedList';
import type { LockKind } from '@/core/instruct';
import { logFailures } from '@/core/logFailures';
import { amountOf, fixedDecimals } from '@/core/numbers';
import { positional } from '@/core/records';
import { type Answer, request } from '@/core/request';
import {
  accountFields,
  type ClientBeneficiaryRecord,
  type DepositoryAccount,
  type DPBankRecord,
  isSameAccount,
  offerAccounts,
  offerBanks,
  productWord,
} from '@/trading/depositoryAccount';
import { sessionFields } from '@/trading/sessionFields';
import { holdKinds } from '@/trading/shareHolds';
import { lastPriceOf } from '../lastPriceOf';
import { canHoldHere, hasLivePrices, wayOf } from './banks';
import { visitDepositoryPage } from './depositoryPage';
import { forgetEntries, keepEntries, shareId } from './holdEntries';
import { type DPHoldingRow, readDepositoryHoldings } from './holdingRow';

export const fileTag = 'dp_HoldingView';
export const errorTitle = 'Holding View Error!';

interface Banks {
  Table?: DPBankRecord[];
  Table1?: ClientBeneficiaryRecord[];
  Table2?: { NewZentraLink: string }[];
}

interface Details extends Page<DPHoldingRow> {
  /** For a bank with a page of its own, what leads there. */
  text: string;
}

/** The shares in the client's account at a depository bank. */
export class fn_HoldingViewViewModel extends LoadedList<DPHoldingRow> {
  DPBankList: DPBankRecord[] = [];
  ClientBenifList: ClientBeneficiaryRecord[] = [];
  /** What the filter names; its shares are on show once they have been asked for. */
  DPBankSel: DPBankRecord | undefined;
  ClientBenifSel: ClientBeneficiaryRecord | undefined;
  /** Whose shares are on show: orders, holds and releases are for this account. */
  account: DepositoryAccount | undefined;
  /** Where the broker's pages about depositories are. */
  NewZentraLink = '';
  /** The bank shows the shares on a page of its own, and none have been read since. */
  isOnBankPage = false;
  allAccounts: ClientBeneficiaryRecord[] = [];
  private prices = new GatheredPrices((newest) => {
    const rows = new ScripMap<DPHoldingRow>();
    // Of two rows with the same scrip the first one has live prices.
    for (const row of this.rows) if (!rows.has(row)) rows.set(row, row);
    for (const [scrip, price] of newest) {
      const row = rows.get(scrip);
      if (!row) continue;
      const last = lastPriceOf(price);
      if (last !== row.LTP) row.LTPTrend = last > row.LTP ? 'up' : 'down';
      row.LTP = last;
      row.StockValue = fixedDecimals(row.nFreeDPBalanceQty * last, 2);
    }
  }, 'MTLREQ');

  get hasLivePrices(): boolean {
    return hasLivePrices(this.account?.bank.sDPBankId);
  }

  /** The app knows no way in which this bank shows shares: that there are none would be untrue. */
  get isUnknownBank(): boolean {
    return this.account !== undefined && wayOf(this.account.bank.sDPBankId) === undefined;
  }

  get TotalStockValue(): string {
    const paise = this.rowsOnShow.reduce(
      (sum, row) => sum + Math.round((amountOf(row.StockValue) || 0) * 100),
      0,
    );
    return fixedDecimals(paise / 100, 2);
  }

  get HoldButtonVisible(): boolean {
    return canHoldHere(this.account?.bank.sDPBankId);
  }

  get ReleaseButtonVisible(): boolean {
    return this.HoldButtonVisible && Global.dConfigMaster.DP_RELEASE_VISIBLE !== C_S_OFF;
  }

  /** Where the broker lets nobody release, nothing speaks of it. */
  get labels(): { select: string; quantity: string } {
    return Global.dConfigMaster.DP_RELEASE_VISIBLE === C_S_OFF
      ? { select: 'Select to Hold', quantity: 'Hold Qty' }
      : { select: 'Select to Hold/Release', quantity: 'Hold/Release Qty' };
  }

  get chkBoxAllHold(): boolean {
    return this.rowsOnShow.length > 0 && this.rowsOnShow.every(({ chkBoxHold }) => chkBoxHold);
  }

  set chkBoxAllHold(ticked: boolean) {
    for (const row of this.rowsOnShow) row.chkBoxHold = ticked;
  }

  override identityOf(row: DPHoldingRow): string {
    return shareId(row);
  }

  /** Reads the client's banks and accounts, then the shares in the chosen one or the first. */
  async Initialize(): Promise<void> {
    const text = positional(sessionFields());
    this.clear();
    this.isWCFReqInProgress = true;
    const answer = await request('payments', 'getDPBankAndClientBeneficiaryId', text, {
      signal: this.questions.newest('banks'),
      read: ({ ResponseString = '' }) => JSON.parse(ResponseString) as Banks,
    });
    if (!answer) return;
    this.isWCFReqInProgress = false;
    this.hasFailed = !answer.reply;
    if (!answer.reply) return;
    const { Table, Table1, Table2 = [] } = answer.reply;
    this.NewZentraLink = `${Table2[0]?.NewZentraLink ?? ''}DPGateway/`;
    offerBanks(this, Table, Table1);
    if (this.DPBankSel && this.ClientBenifSel) await this.GetDPDetails();
  }

  /** Another bank has been chosen: its accounts are offered. */
  DPBankSelectionChanged(): void {
    offerAccounts(this);
  }

  /** Shows the shares of the account that the filter names. */
  async GetDPDetails(): Promise<void> {
    const { DPBankSel: bank, ClientBenifSel: beneficiary } = this;
    if (!bank) return Global.Popup.showAlert(errorTitle, 'DP bank id not mapped');
    if (!beneficiary) return Global.Popup.showAlert(errorTitle, 'Client beneficiary id not mapped');
    // He has not waited for the banks, if they are being read again.
    this.questions.drop('banks');
    const account = { bank, beneficiary };
    if (!isSameAccount(account, this.account)) {
      this.clear();
      this.details.close();
      this.account = account;
    }
    await this.doRefresh();
  }

  /** Without an account, not even the banks could be read, or there was none beside the first of them. */
  override async doRefresh(): Promise<void> {
    if (!this.account) return this.Initialize();
    this.refusal = '';
    await super.doRefresh();
    this.tell(this.refusal);
  }

  /** Says to who has asked for them why there are no shares, where the depository gave a reason. */
  private tell(refusal: string): void {
    if (refusal) Global.Popup.showAlert(errorTitle, refusal);
  }

  override retry(): Promise<void> {
    return this.account ? super.retry() : this.Initialize();
  }

  /** To read all anew would open the page of a bank that has one. */
  private get canReadAlone(): boolean {
    return this.account !== undefined && wayOf(this.account.bank.sDPBankId) === 'answer';
  }

  /** From an earlier visit or from an order. */
  protected override get changedBy(): readonly LockKind[] {
    return this.canReadAlone ? holdKinds : [];
  }

  protected override readByItself(): void {
    if (this.canReadAlone) super.readByItself();
  }

  protected override async load(
    _page: number,
    signal: AbortSignal,
  ): Promise<Answer<Page<DPHoldingRow>> | undefined> {
    const { account } = this;
    if (!account) return { reply: { rows: [] } };
    const way = wayOf(account.bank.sDPBankId);
    this.isOnBankPage = false;
    const answer = await this.askFor('GetDPDetails', account, signal, way === 'answer');
    const text = answer?.reply?.text;
    if (!way || way === 'answer' || !text) return answer;
    this.isOnBankPage = true;
    void visitDepositoryPage(this, account, text);
    return { reply: { rows: [] } };
  }

  /** After a visit of a bank's page, the broker knows what was shown there. */
  async readFromBankPage(account: DepositoryAccount): Promise<void> {
    if (!isSameAccount(account, this.account)) return;
    const signal = this.questions.newest('rows');
    const answer = await this.askFor('GetUsersDPDetailsFromDB', account, signal, true);
    if (!answer?.reply) return;
    const { refusal, rows } = answer.reply;
    if (refusal === undefined) this.show(rows);
    else this.tell(refusal);
  }

  /** What is on show from now on: the answer to a hold or a release, or what was read of a bank's page. */
  show(rows: readonly DPHoldingRow[]): void {
    this.clear();
    this.rows = [...rows];
    this.isOnBankPage = false;
    this.rearrange();
  }

  /** For whoever tells something on this screen: aborted once it is left. */
  untilLeft(): AbortSignal {
    return this.questions.newest('outcome');
  }

  override release(): void {
    super.release();
    this.prices.release();
    this.account = undefined;
  }

  private askFor(method: string, account: DepositoryAccount, signal: AbortSignal, hasRows: boolean) {
    return request('payments', method, positional([...accountFields(account), productWord]), {
      signal,
      read: ({ ResponseStatus, ResponseString = '' }): Details => ({
        refusal: ResponseStatus ? undefined : ResponseString || 'The depository gave no answer.',
        text: ResponseStatus ? ResponseString : '',
        rows: ResponseStatus && hasRows ? this.readAnew(ResponseString) : [],
      }),
    });
  }

  /** The shares of the account on show, with what the client has entered since. */
  readAnew(text: string | undefined): DPHoldingRow[] {
    return keepEntries(readDepositoryHoldings(text, fileTag), this.rowsOnShow);
  }

  /** The depository has these, or may have them: what was ticked and entered for them is done with. */
  forget(sent: readonly DPHoldingRow[]): void {
    forgetEntries(this.rowsOnShow, sent);
  }

  protected override rearrange(): void {
    super.rearrange();
    const priced = this.hasLivePrices ? this.rows.filter(({ Token }) => Token !== '') : [];
    this.prices.follow(priced.map(({ MktSegId, Token }) => ({ MktSegId, Token })));
  }
}

logFailures(fn_HoldingViewViewModel, fileTag, { readAnew: { throws: true } });
