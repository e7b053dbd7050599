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
  type ProductRow,
} from './banksAndAccounts';
import { fn_PGFundsReportViewModel } from './fn_PGFundsReportViewModel';
import { lastPayment } from './lastPayment';
import { daysText, deeds, type Mode, type Payment, sumOf, type UnknownPayment } from './payment';
import { errorTitle, type FormError, type PayInField } from './payInErrors';
import { readBanksOrGateways, readCarriers, readForCarrier, readProducts } from './payInLists';
import {
  askActiveBanks,
  askBank,
  type CarrierRow,
  type PaymentSetting,
  paymentSettings,
} from './payInRequests';
import { type BankKey, type BankRule, readBankKey, ruleOf } from './payInRules';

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
  PGConstantList: { Value: string }[] = [];
  defaults: Defaults = { bankId: '', account: '' };
  readonly questions = new Questions();

  constructor(readonly report = new fn_PGFundsReportViewModel()) {
    super();
  }

  /** The payment before, while nobody knows what became of it. */
  get unknown(): UnknownPayment | undefined {
    return lastPayment.unknown;
  }

  /** A new visit begins anew, with what there was to choose until that has been read again. */
  async Initialize(): Promise<void> {
    lastPayment.form = this;
    this.hasFailed = false;
    this.BankingOption = 'NB';
    await Promise.all([this.BankingOptionClicked(), this.retry()]);
  }

  /** Reads again what there is to choose. What the client has chosen and typed on this visit stays. */
  async retry(): Promise<void> {
    await Promise.all([this.loadActiveBanks(), readProducts(this)]);
  }

  /** What the filters of the form leave to choose begins anew with each way to pay. */
  BankingOptionClicked(): Promise<void> {
    this.PGProductSel = this.PGProductList[1] ?? this.PGProductList[0];
    return this.ProductSelectionChanged();
  }

  ProductSelectionChanged(): Promise<void> {
    this.questions.drop('banks', 'gateways');
    this.PGBankList = [];
    this.PGBankSelected = undefined;
    this.GatewayList = [];
    this.GatewaySelected = undefined;
    this.UPIID = '';
    this.SelectedUPIGateway = this.PGUPIGateway[0];
    this.forgetBank();
    return readBanksOrGateways(this);
  }

  BankSelectionChanged(): Promise<void> {
    this.forgetBank();
    return readCarriers(this);
  }

  MappedBankSelectionChanged(): Promise<void> {
    this.forgetCarrier();
    return readForCarrier(this);
  }

  /** The balances are those of one account; some banks tell them as soon as it is known. */
  async AccountSelectionChanged(): Promise<void> {
    this.questions.drop('balances');
    this.balances = noBalances;
    const tellsAtOnce = this.holds && this.rule.balances === 'at once';
    if (tellsAtOnce && isAccount(this.BankAccSelected)) await this.GetBalanceDetails();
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
  async ClearClick(): Promise<void> {
    lastPayment.unknown = undefined;
    this.PGProductSel = this.PGProductList[0];
    await this.ProductSelectionChanged();
  }

  async Clear(): Promise<void> {
    const text = 'Are you sure you want to clear all the items?';
    if (await Global.Popup.ask('To Broker Account', text)) await this.ClearClick();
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

  async GetBrokerCode(): Promise<void> {
    const fields = [this.PGBankSelected?.sMasterBankId];
    const answer = await askBank('GetBrokerCode', fields, this.questions.newest('code'));
    if (answer?.text !== undefined) this.BankBrokerCode = answer.text;
    else if (answer) Global.Popup.showAlert(errorTitle, answer.refusal);
  }

  /** Nothing that belongs to the bank chosen before stays, the amount neither. */
  private forgetBank(): void {
    this.questions.drop('mapped banks');
    this.PGMappedBankList = [];
    this.PGMappedBankSelected = undefined;
    this.forgetCarrier();
    this.AmountEntered = '';
    this.error = undefined;
  }

  private forgetCarrier(): void {
    this.questions.drop('accounts', 'balances', 'code');
    this.BankAccList = [];
    this.BankAccSelected = undefined;
    this.balances = noBalances;
    this.BankBrokerCode = '';
    this.ExpiryDate = today();
    this.ModeOption = 'HOLD';
  }
}

logFailures(fn_ToBrokerAccountViewModel, 'pg_ToBrokerAccount');
