/*
 * Keeps one chosen contract and the family of contracts of its kind, from which expiries and
 * strikes are derived. Opening an option starts two questions side by side: one for the spot
 * price, one for the strikes that the search did not find. Answers about strikes only add to the
 * family and never change the choice. A new expiry or option type picks a contract from those
 * already known and then asks for more. Closing the popup ends both questions.
 */
import { markRaw } from 'vue';
import {
  C_V_TAG_EXPIRYDATE,
  C_V_TAG_INSTRUMENTID,
  C_V_TAG_MKTSEGID,
  C_V_TAG_OPTIONTYPE,
  C_V_TAG_SI_TEMPLATEID,
  C_V_TAG_SYMBOL,
} from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { ascending, sortedBy } from '@/core/lists/sortedBy';
import { logFailures } from '@/core/logFailures';
import { numberOf } from '@/core/numbers';
import { Questions } from '@/core/Questions';
import type { Field } from '@/core/records';
import { request } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import { ScreenPopup } from '@/core/services/ScreenPopup';
import { expiriesOf, type FoundScrip } from '@/trading/contracts/FoundScrip';
import { askSpotPrice } from './askSpotPrice';

/**
 * One contract that was found, with what can be done with it. Of an option the other strikes and expiries stand beside
 * it; whatever is done concerns the contract that is named.
 */
export class ContractDetails extends ScreenModel {
  /** The price of what an option is about; empty until it has come. */
  SpotPrice = '';
  /**
   * Replaced as a whole and not added to in place, since Vue does not track changes inside an
   * array marked raw.
   */
  private family: readonly FoundScrip[];
  private questions = new Questions();
  private stopWaiting?: () => void;
  private popup = new ScreenPopup('SymbolLookUpFODetails', () => this.close());

  constructor(
    private chosen: FoundScrip,
    found: readonly FoundScrip[],
  ) {
    super();
    this.chosen = markRaw(chosen);
    // Only contracts of the same kind belong together, so the expiries and strikes of an option
    // never mix with those of a future.
    this.family = markRaw(found.filter(({ kind }) => kind === chosen.kind));
  }

  open(): void {
    this.popup.open(this);
    if (!this.isOption) return;
    // The contract that the client has chosen stays.
    this.stopWaiting = askSpotPrice(this.SelScripObject, (price) => (this.SpotPrice = price));
    void this.loadStrikes();
  }

  closeModal(): void {
    this.popup.close();
  }

  /**
   * Handed to the popup as its callback, so the clean-up belongs here and not in closeModal. No
   * price is awaited for contracts that are not options, hence the optional call.
   */
  private close(): void {
    this.questions.drop();
    this.stopWaiting?.();
  }

  get SelScripObject(): fn_Scrip {
    return this.chosen.scrip;
  }

  get isOption(): boolean {
    return this.chosen.kind === 'option';
  }

  get expiry(): string {
    return this.chosen.expiry;
  }

  get optionType(): string {
    return this.chosen.optionType;
  }

  get strike(): number {
    return this.chosen.strike;
  }

  get expiries(): { id: string; title: string }[] {
    return expiriesOf(this.family);
  }

  /** From the lowest up. */
  get strikes(): readonly FoundScrip[] {
    const beside = this.family.filter(
      ({ expiry, optionType }) => expiry === this.expiry && optionType === this.optionType,
    );
    return sortedBy(beside, ({ strike }) => strike, ascending);
  }

  chooseContract(contract: FoundScrip): void {
    this.chosen = markRaw(contract);
  }

  SelectionChangeExpiryOptionType(expiry: string, optionType: string): void {
    const isOfBoth = (found: FoundScrip) => found.expiry === expiry && found.optionType === optionType;
    const offered = this.family.filter(isOfBoth);
    // The same strike is kept where it exists for the new expiry and type. If nothing is offered
    // for both, the result is undefined and the present contract stays.
    const contract = offered.find(({ strike }) => strike === this.strike) ?? this.nearSpotPrice(offered);
    if (contract) this.chooseContract(contract);
    void this.loadStrikes(expiry, optionType);
  }

  /** The highest strike below the spot price, or the first. */
  private nearSpotPrice(offered: readonly FoundScrip[]): FoundScrip | undefined {
    const strikes = sortedBy(offered, ({ strike }) => strike, ascending);
    const spot = numberOf(this.SpotPrice);
    // With a spot price of 24950.50, strikes of 24700 and 25100 give 24700. If none lies below the
    // price, the lowest is taken.
    return strikes.findLast(({ strike }) => strike < spot) ?? strikes[0];
  }

  /** The search finds a part of an underlying's options; the broker lists them all. */
  private async loadStrikes(expiry = this.expiry, optionType = this.optionType): Promise<void> {
    const { ScripDet, InstrumentName, Symbol } = this.SelScripObject;
    const fields: Field[] = [
      [C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
      [C_V_TAG_MKTSEGID, ScripDet.MktSegId],
      [C_V_TAG_INSTRUMENTID, InstrumentName],
      [C_V_TAG_SYMBOL, Symbol],
      [C_V_TAG_EXPIRYDATE, expiry],
      [C_V_TAG_OPTIONTYPE, optionType],
    ];
    // Each question takes the place of the one before, so quick changes of expiry do not compete.
    const terms = { signal: this.questions.newest(), withoutToken: true };
    const answer = await request('trading', 'LoadScripExpDateNStrikePriceForAppSymbollookup', fields, terms);
    const { ResponseStatus, ResponseString = '' } = answer?.reply ?? {};
    // A missing answer and a refusal both leave the family as it was.
    if (!ResponseStatus) return;
    const known = new Set(this.family.map(({ token }) => token));
    // The arrow function calls with on the chosen contract; passed on its own, the method would
    // lose its this.
    const listed = readContracts(ResponseString, (...contract) => this.chosen.with(...contract), optionType);
    // Contracts already known by token keep their objects, so a choice made while waiting remains
    // part of the family.
    this.family = markRaw([...this.family, ...listed.filter(({ token }) => !known.has(token))]);
  }
}

logFailures(ContractDetails, 'tr_SymbolLookup');

/** The second part names by expiry each contract's token and strike: "28JAN2027|41-24800.00|43-24900.00#...". */
function readContracts(text: string, make: FoundScrip['with'], optionType: string): FoundScrip[] {
  // The parts around the second are ignored. If it is missing, the empty text yields one group
  // without contracts, and so an empty list.
  const [, groups = ''] = text.split('$');
  return groups.split('#').flatMap((group) => {
    const [expiry = '', ...contracts] = group.split('|');
    return contracts.flatMap((contract) => {
      // Only the first hyphen separates: "9-25000.00" gives token 9 and strike 25000.00, and
      // further hyphens stay in the strike.
      const [token, ...strike] = contract.split('-');
      return token ? make(token, strike.join('-'), expiry, optionType) : [];
    });
  });
}
