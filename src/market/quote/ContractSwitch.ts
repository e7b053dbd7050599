import { C_V_BSE_CASH, C_V_BSE_DERIVATIVES, C_V_NSE_CASH, C_V_NSE_DERIVATIVES } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { chosenAgain } from '@/core/lists/chosenAgain';
import { logFailures } from '@/core/logFailures';
import { numberOf } from '@/core/numbers';
import { Questions } from '@/core/Questions';
import { ScreenModel } from '@/core/ScreenModel';
import { ScreenPopup } from '@/core/services/ScreenPopup';
import { askedScrip } from './askedScrip';
import { type ContractLists, loadContractLists } from './contractLists';
import { isSegmentOffered } from './OtherExchange';

export type ContractKind = 'FUT' | 'OPT';

/** Where the contracts on a scrip trade. */
const contractSegments = new Map([
  [C_V_NSE_CASH, C_V_NSE_DERIVATIVES],
  [C_V_BSE_CASH, C_V_NSE_DERIVATIVES],
  [C_V_NSE_DERIVATIVES, C_V_NSE_DERIVATIVES],
  [C_V_BSE_DERIVATIVES, C_V_BSE_DERIVATIVES],
]);

/** What the quote knows of the scrip whose contracts are on offer. */
interface Shown {
  scrip: fn_Scrip;
  /** Of the underlying: near it a client looks for options. */
  price: string;
}

/** Leads from a scrip to a future or an option on the same underlying, which a client picks in a popup. */
export class ContractSwitch extends ScreenModel {
  /** There are contracts to choose from. */
  isOffered = false;
  kind: ContractKind = 'FUT';
  SelExpireDate = '';
  SelStkPrice = '';
  SelOptType = 'CE';
  /** "searching": the chosen contract is on its way. "missing": there is none with these terms. */
  state: 'loading' | 'ready' | 'failed' | 'searching' | 'missing' = 'loading';
  private lists: ContractLists | undefined;
  private questions = new Questions();
  private popup = new ScreenPopup('QuoteFOSearch', () => this.questions.drop('lists', 'contract'));

  constructor(
    private shown: () => Shown | undefined,
    private onContract: (contract: fn_Scrip) => void,
  ) {
    super();
  }

  get scrip(): fn_Scrip | undefined {
    return this.shown()?.scrip;
  }

  get segment(): number | undefined {
    return contractSegments.get(Number(this.scrip?.ScripDet.MktSegId));
  }

  get caption(): string {
    return this.segment === C_V_BSE_DERIVATIVES ? 'BFO' : 'FNO';
  }

  /** Many shares have futures and no options. */
  get kinds(): ContractKind[] {
    const instruments = [...(this.lists?.optionTypes.keys() ?? [])];
    return (['FUT', 'OPT'] as const).filter((kind) => instruments.some((name) => name.startsWith(kind)));
  }

  get ArrExpDate(): string[] {
    return this.lists?.expiries ?? [];
  }

  get ArrStrikePrice(): string[] {
    return this.lists?.strikes.get(this.SelExpireDate) ?? [];
  }

  /** Asks whether there are contracts on the scrip that has come on show. */
  async look(): Promise<void> {
    this.popup.close();
    this.isOffered = false;
    this.lists = undefined;
    this.kind = 'FUT';
    await this.complete();
  }

  /** Asks for the contracts unless they have come. */
  async complete(): Promise<void> {
    const { scrip, segment } = this;
    const signal = this.questions.newest('offer');
    if (this.lists || !scrip || !segment || !isSegmentOffered(segment)) return;
    // A contract on a share has others beside it.
    this.isOffered = ['FUTSTK', 'OPTSTK'].includes(scrip.InstrumentName);
    const terms = { segmentId: segment, instrument: scrip.InstrumentName, symbol: scrip.Symbol };
    const answer = await loadContractLists(terms, signal);
    if (!answer || answer.failed) return;
    this.lists ??= answer.lists;
    this.isOffered = !!this.lists;
  }

  /** The contracts may be those of yesterday. In the open popup a choice stays as long as there is such a contract. */
  async readAgain(): Promise<void> {
    if (!this.popup.isOpen) return;
    if (this.state === 'loading') return this.OnInstrumenTypeChange();
    const answer = await loadContractLists(this.terms, this.questions.newest('lists'));
    if (!answer?.lists) return;
    this.lists = answer.lists;
    const { row: expiry = '' } = chosenAgain(this.ArrExpDate, this.SelExpireDate, String);
    const isThere =
      expiry === this.SelExpireDate &&
      (this.kind === 'FUT' || this.ArrStrikePrice.includes(this.SelStkPrice));
    if (!isThere || this.state === 'failed') this.OnExpiryChange(expiry);
  }

  OpenFO(): void {
    this.popup.open(this);
    void this.OnInstrumenTypeChange(this.kind);
  }

  closeModal(): void {
    this.kind = 'FUT';
    this.popup.close();
  }

  /** Index instruments where the broker lists them for the symbol. */
  private get instrument(): string {
    const onIndex = `${this.kind}IDX`;
    return this.lists?.optionTypes.has(onIndex) ? onIndex : `${this.kind}STK`;
  }

  private get terms() {
    return { segmentId: this.segment!, instrument: this.instrument, symbol: this.scrip!.Symbol };
  }

  async OnInstrumenTypeChange(kind = this.kind): Promise<void> {
    this.kind = kind;
    this.state = 'loading';
    this.questions.drop('contract');
    const answer = await loadContractLists(this.terms, this.questions.newest('lists'));
    if (!answer) return;
    this.state = answer.lists ? 'ready' : answer.failed ? 'failed' : 'missing';
    if (!answer.lists) return;
    this.lists = answer.lists;
    this.SelExpireDate = answer.lists.expiries[0] ?? '';
    this.SelStkPrice = this.strikeNearPrice();
  }

  OnExpiryChange(expiry: string): void {
    this.SelExpireDate = expiry;
    if (!this.ArrStrikePrice.includes(this.SelStkPrice)) this.SelStkPrice = this.strikeNearPrice();
    this.chooseAgain();
  }

  /** Another choice: what was asked for before is not wanted any more. */
  chooseAgain(): void {
    this.questions.drop('contract');
    this.state = 'ready';
  }

  /** The highest below the price of the underlying, or the lowest. */
  private strikeNearPrice(): string {
    const price = numberOf(this.shown()?.price);
    const strikes = this.ArrStrikePrice.toSorted((one, other) => numberOf(one) - numberOf(other));
    return strikes.findLast((strike) => numberOf(strike) < price) ?? strikes[0] ?? '';
  }

  /** The quote goes to the chosen contract, unless the client closes the popup before it has come. */
  async GetScripInfo(): Promise<void> {
    const isOption = this.kind === 'OPT';
    this.state = 'searching';
    const answer = await askedScrip(
      isOption ? 'LoadScripDetailsForOptionsForApp' : 'LoadScripDetailsForFuturesForApp',
      {
        ...this.terms,
        expiry: this.SelExpireDate,
        ...(isOption && { strikePrice: this.SelStkPrice, optionType: this.SelOptType }),
      },
      this.questions.newest('contract'),
    );
    if (!answer) return;
    if (!answer.reply?.scrip) {
      this.state = answer.failure ? 'failed' : 'missing';
      return;
    }
    this.closeModal();
    this.onContract(answer.reply.scrip);
  }

  release(): void {
    this.popup.close();
    this.questions.drop();
  }
}

logFailures(ContractSwitch, 'tr_BestFive');
