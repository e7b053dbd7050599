import { C_S_OFF, C_S_ON } from '@/core/constants';
import { type Day, inDaysFrom, today } from '@/core/days';
import { Global } from '@/core/Global';
import { logFailures } from '@/core/logFailures';
import { Questions } from '@/core/Questions';
import { ScreenModel } from '@/core/ScreenModel';
import {
  type AccountRow,
  type BankRow,
  type Defaults,
  isAccount,
  isBank,
  isProduct,
  loadAccounts,
  loadBanks,
  noAccount,
  type ProductRow,
} from './banksAndAccounts';
import { fn_PGFundsReportViewModel } from './fn_PGFundsReportViewModel';
import { lastPayment } from './lastPayment';
import { daysText, deeds, type Mode, type Payment, sumOf, type UnknownPayment } from './payment';
import type { FormError, PayInField } from './payInErrors';
import {
  askActiveBanks,
  askBank,
  askGateways,
  askMappedBanks,
  askProducts,
  type CarrierRow,
  isUPIBank,
  type PaymentSetting,
  paymentSettings,
} from './payInRequests';
import { type BankKey, type BankRule, readBankKey, ruleOf } from './payInRules';

export const errorTitle = 'To Broker Account Error!';

export type BankingOption = 'NB' | 'DC' | 'UP';

const noBalances = { blocked: '', available: '', ledger: '', releasable: '' };

/** The form by which the client pays money in: by net banking, card or UPI, or by a hold at his bank. */
export class fn_ToBrokerAccountViewModel extends ScreenModel {
  BankingOption: BankingOption = 'NB';
  ModeOption: Mode = 'HOLD';
  ActiveBankList: string[] = [];
  PGDisclaimer = '';
  PGProductList: ProductRow[] = [];
  PGProductSel: ProductRow | undefined;
  PGBankList: BankRow[] = [];
  PGBankSelected: BankRow | undefined;
  GatewayList: CarrierRow[] = [];
  GatewaySelected: CarrierRow | undefined;
  PGMappedBankList: CarrierRow[] = [];
  PGMappedBankSelected: CarrierRow | undefined;
  UPIDetails: CarrierRow[] = [];
  SelectedUPIGateway: CarrierRow | undefined;
  BankAccList: AccountRow[] = [];
  BankAccSelected: AccountRow | undefined;
  UPIID = '';
  AmountEntered = '';
  balances = noBalances;
  BankBrokerCode = '';
  ExpiryDate: Day = today();
  /** The products or the banks could not be read. */
  hasFailed = false;
  error: FormError<PayInField> | undefined;
  private PGConstantList: { Value: string }[] = [];
  private defaults: Defaults = { bankId: '', account: '' };
  readonly questions = new Questions();

  constructor(readonly report = new fn_PGFundsReportViewModel()) {
    super();
  }

  /** The payment before, while nobody knows what became of it. */
  get unknown(): UnknownPayment | undefined {
    return lastPayment.unknown;
  }

  async Initialize(): Promise<void> {
    lastPayment.form = this;
    this.hasFailed = false;
    void this.loadActiveBanks();
    const answer = await askProducts(this.questions.newest('products'));
    if (!answer) return;
    this.hasFailed = !answer.reply;
    if (!answer.reply) return;
    const { Table = [], Table1 = [], UPIDetails = [] } = answer.reply;
    if (Table1.length > 0) this.PGConstantList = Table1;
    if (UPIDetails.length > 0) this.UPIDetails = UPIDetails;
    this.PGProductList = Table;
    this.BankingOption = 'NB';
    this.keepingAmount(() => this.BankingOptionClicked());
  }

  /** What the filters of the form leave to choose begins anew with each way to pay. */
  BankingOptionClicked(): void {
    this.GatewayList = [];
    this.GatewaySelected = undefined;
    this.PGProductSel = this.PGProductList[1] ?? this.PGProductList[0];
    this.ProductSelectionChanged();
  }

  ProductSelectionChanged(): void {
    this.questions.drop('banks', 'gateways');
    this.PGBankList = [];
    this.PGBankSelected = undefined;
    this.UPIID = '';
    this.SelectedUPIGateway = this.PGUPIGateway[0];
    this.forgetBank();
    if (!isProduct(this.PGProductSel)) return;
    if (this.BankingOption === 'DC') void this.loadGateways(this.PGProductSel);
    else void this.loadBanks(this.PGProductSel);
  }

  BankSelectionChanged(): void {
    this.forgetBank();
    if (!isBank(this.PGBankSelected) || !this.PGProductSel) return;
    if (this.BankingOption === 'UP') void this.FillBankAccountDropdown(this.PGBankSelected.sMasterBankId);
    else void this.loadMappedBanks(this.PGProductSel, this.PGBankSelected);
  }

  /** Asks for what this bank needs: accounts, the broker's code. */
  MappedBankSelectionChanged(): void {
    this.questions.drop('accounts', 'balances', 'code');
    Object.assign(this, { BankAccList: [], BankAccSelected: undefined, balances: noBalances });
    Object.assign(this, { BankBrokerCode: '', ExpiryDate: today(), ModeOption: 'HOLD' });
    if (this.key.blockThirdParty === '1') void this.FillBankAccountDropdown(this.key.masterId);
    if (this.rule.brokerCode) void this.GetBrokerCode();
  }

  async GetBalanceDetails(): Promise<void> {
    if (!isAccount(this.BankAccSelected)) {
      return Global.Popup.showAlert(errorTitle, 'Please select bank account');
    }
    if (this.setting('tellsBalances') !== C_S_ON) return;
    const fields = [
      this.PGProductSel?.sProductId,
      this.PGBankSelected?.sMasterBankId,
      this.BankAccSelected.sAccountNo,
    ];
    const signal = this.questions.newest('balances');
    const answer = await askBank('GetBalanceForSelectedProduct', fields, signal);
    if (!answer) return;
    if (answer.text === undefined) return Global.Popup.showAlert(errorTitle, answer.refusal);
    const [blocked = '', available = '', ledger = '', releasable = ''] = answer.text.split('|');
    this.balances = { blocked, available, ledger, releasable };
  }

  /** What is open of a payment can still be looked for. */
  ClearClick(): void {
    lastPayment.unknown = undefined;
    this.GatewayList = [];
    this.GatewaySelected = undefined;
    this.PGProductSel = this.PGProductList[0];
    this.ProductSelectionChanged();
  }

  async Clear(): Promise<void> {
    const text = 'Are you sure you want to clear all the items?';
    if (await Global.Popup.ask('To Broker Account', text)) this.ClearClick();
  }

  release(): void {
    if (lastPayment.form === this) lastPayment.form = undefined;
    this.questions.drop();
  }

  /** Who carries the payment. */
  get key(): BankKey {
    const carriers = {
      NB: this.PGMappedBankSelected,
      DC: this.GatewaySelected,
      UP: this.SelectedUPIGateway,
    };
    const key = readBankKey(carriers[this.BankingOption]?.sBankId);
    return this.BankingOption === 'UP' ? { ...key, blockThirdParty: '1' } : key;
  }

  get rule(): BankRule {
    return ruleOf(this.key.bankId);
  }

  get PGUPIGateway(): CarrierRow[] {
    const product = String(this.PGProductSel?.sProductId);
    return this.UPIDetails.filter(({ sProductId }) => String(sProductId) === product);
  }

  /** Money is held at the bank, not moved: only net banking can do so. */
  get holds(): BankRule['holds'] {
    return this.BankingOption === 'NB' ? this.rule.holds : undefined;
  }

  get mode(): Mode {
    return this.rule.holds === 'only' ? 'HOLD' : this.ModeOption;
  }

  get hasAmount(): boolean {
    const { withoutAmount } = this.rule;
    return !(withoutAmount === 'always' || (withoutAmount === 'to hold' && this.mode === 'HOLD'));
  }

  /** A bank that is told no amount holds what there is. */
  get deed(): Payment['deed'] {
    return deeds[this.holds || !this.hasAmount ? this.mode : 'PAY'];
  }

  get needsAccount(): boolean {
    return this.BankingOption !== 'DC' && isBank(this.PGBankSelected) && this.key.blockThirdParty === '1';
  }

  /** The last day on which a hold may end. */
  get ExpiryEndDate(): Day {
    return inDaysFrom(today(), Number.parseInt(this.setting('daysOfHold'), 10) || 0);
  }

  get ExpiryDateText(): string {
    return daysText(today(), this.ExpiryEndDate);
  }

  get showsReleasable(): boolean {
    return this.rule.balances === 'at once' && this.setting('showsReleasable') !== C_S_OFF;
  }

  /** What is paid for the gateway, beside the amount. */
  get charge(): string {
    return this.rule.charges && this.setting('addsCharge') === C_S_ON ? this.setting('charge') : '';
  }

  /** What the gateway takes, as the client is told. It may do so by itself, and isn't part of the sum then. */
  get shownCharge(): string {
    return this.rule.charges && this.setting('showsCharge') === C_S_ON ? this.setting('charge') : '';
  }

  get amountToPay(): number {
    return this.hasAmount ? sumOf(this.AmountEntered, this.charge) : 0;
  }

  setting(name: PaymentSetting): string {
    return this.PGConstantList[paymentSettings[name]]?.Value ?? '';
  }

  private async loadActiveBanks(): Promise<void> {
    const known = await askActiveBanks(this.questions.newest('active banks'));
    if (!known) return;
    this.ActiveBankList = known.banks;
    this.PGDisclaimer = known.disclaimer;
  }

  private async loadBanks(product: ProductRow): Promise<void> {
    const signal = this.questions.newest('banks');
    const answer = await loadBanks(product.sProductId, signal, this.BankingOption);
    if (!answer) return;
    this.hasFailed = !answer.reply;
    if (!answer.reply) return;
    const { banks, defaults } = answer.reply;
    this.PGBankList = banks.filter(({ sMasterBankId }) => !isUPIBank(sMasterBankId));
    this.defaults = defaults;
    const usual = this.PGBankList.find(({ sMasterBankId }) => sMasterBankId === defaults.bankId);
    this.PGBankSelected = usual ?? this.PGBankList[0];
    if (usual) this.keepingAmount(() => this.BankSelectionChanged());
  }

  private async loadGateways(product: ProductRow): Promise<void> {
    const answer = await askGateways(product, this.BankingOption, this.questions.newest('gateways'));
    if (!answer) return;
    this.hasFailed = !answer.reply;
    this.GatewayList = answer.reply ?? [];
    this.GatewaySelected = this.GatewayList[1] ?? this.GatewayList[0];
  }

  private async loadMappedBanks(product: ProductRow, bank: BankRow): Promise<void> {
    const answer = await askMappedBanks(product, bank, this.questions.newest('mapped banks'));
    if (!answer) return;
    this.hasFailed = !answer.reply;
    this.PGMappedBankList = answer.reply ?? [];
    this.PGMappedBankSelected = this.PGMappedBankList[0];
    if (this.PGMappedBankSelected) this.MappedBankSelectionChanged();
  }

  private async FillBankAccountDropdown(bankId: string): Promise<void> {
    const productId = this.PGProductSel!.sProductId;
    const signal = this.questions.newest('accounts');
    const accounts = await loadAccounts(productId, bankId, signal, { errorTitle });
    if (!accounts) return;
    this.BankAccList = accounts;
    const { bankId: usualBank, account } = this.defaults;
    const usual = usualBank === bankId ? accounts.findIndex(({ sAccountNo }) => sAccountNo === account) : -1;
    const isOnlyOne = accounts.length === 2 && accounts[0]!.sAccountNo === noAccount;
    this.BankAccSelected = this.BankAccList[isOnlyOne ? 1 : Math.max(0, usual)];
    const tellsAtOnce = this.BankingOption === 'NB' && this.rule.balances === 'at once';
    if (tellsAtOnce && isAccount(this.BankAccSelected)) await this.GetBalanceDetails();
  }

  private async GetBrokerCode(): Promise<void> {
    const fields = [this.PGBankSelected?.sMasterBankId];
    const answer = await askBank('GetBrokerCode', fields, this.questions.newest('code'));
    if (answer?.text !== undefined) this.BankBrokerCode = answer.text;
    else if (answer) Global.Popup.showAlert(errorTitle, answer.refusal);
  }

  /** What the client typed while the banks were on their way stays. */
  private keepingAmount(choose: () => void): void {
    const { AmountEntered } = this;
    choose();
    this.AmountEntered = AmountEntered;
  }

  /** Nothing that belongs to the bank chosen before stays, the amount neither. */
  private forgetBank(): void {
    this.questions.drop('mapped banks', 'accounts', 'balances', 'code');
    this.PGMappedBankList = [];
    this.PGMappedBankSelected = undefined;
    Object.assign(this, { BankAccList: [], BankAccSelected: undefined, balances: noBalances });
    Object.assign(this, { BankBrokerCode: '', AmountEntered: '', ModeOption: 'HOLD', error: undefined });
  }
}

logFailures(fn_ToBrokerAccountViewModel, 'pg_ToBrokerAccount');
