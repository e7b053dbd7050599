import type { fn_Scrip } from '@/core/fn_Scrip';
import { Questions } from '@/core/Questions';
import { request, type WebServiceResponse } from '@/core/request';
import { ScreenModel } from '@/core/ScreenModel';
import { contractFields } from '../exchManager/scripLookups';
import {
  type ContractRange,
  type ContractTerms,
  dependents,
  detailMethod,
  exchangesOf,
  instrumentsOf,
  type ListedTerm,
  listSources,
  noTerms,
  type Offers,
  questionOf,
  readOffers,
  type Term,
  termsOf,
} from './contractTerms';
import { readScripRecord } from './readScripRecord';

/** A contract with all that the broker says of it. */
export interface Contract {
  readonly terms: ContractTerms;
  readonly scrip: fn_Scrip;
  /** The fields of its record, by the `ScripStore` positions. */
  readonly record: readonly string[];
}

interface Options extends ContractRange {
  /** Hears of each contract when its details are there, and at once when it no longer counts. */
  onChange?: (contract: Contract | undefined) => void;
  /** Hears which instrument of which exchange is to be traded, before there is a contract. */
  onInstrument?: (terms: Readonly<ContractTerms>) => void;
}

const sameText = (one: string, other: string) =>
  one === other || (one !== '' && other !== '' && Number(one) === Number(other));

/**
 * A contract that is picked term by term; each choice brings the next list. A new choice takes what depended on
 * the former with it at once, and an answer to an earlier choice changes nothing.
 */
export class ContractChoice extends ScreenModel {
  terms: Readonly<ContractTerms> = noTerms;
  /** What can be chosen now; a list that isn't known yet is missing. */
  offers: Readonly<Offers> = {};
  /** "unknown": the broker has no such contract. "failed": it did not answer; `load` asks again. */
  state: 'incomplete' | 'loading' | 'failed' | 'unknown' | 'known' = 'incomplete';
  contract: Contract | undefined;
  /** Chosen again where a list still has it. */
  private wanted: Partial<ContractTerms> = {};
  private questions = new Questions();

  constructor(private options: Options = {}) {
    super();
    this.choose('exchange', this.exchanges[0] ?? '');
  }

  get exchanges(): string[] {
    return exchangesOf(this.options);
  }

  get instruments(): string[] {
    return instrumentsOf(this.terms.exchange, this.options);
  }

  /** The terms that remain to be chosen once the symbol is known. */
  get listedTerms(): ListedTerm[] {
    return termsOf(this.terms);
  }

  choose(term: Term, value: string): void {
    const strikePrice = this.terms.strikePrice || this.wanted.strikePrice;
    this.wanted = term in listSources ? { strikePrice } : {};
    this.replace(term, value);
    if (term === 'exchange') this.replace('instrument', this.instruments[0] ?? '');
    void this.load();
    if (term === 'exchange' || term === 'instrument') this.options.onInstrument?.(this.terms);
  }

  /** A symbol that is still being typed: nothing is asked yet, and nothing of the former one stays. */
  typeSymbol(symbol: string): void {
    if (symbol === this.terms.symbol) return;
    this.wanted = {};
    this.replace('symbol', symbol);
    this.begin('incomplete');
  }

  /** Starts from a contract that is known elsewhere. Terms that the broker no longer offers are chosen anew. */
  open(terms: Partial<ContractTerms>): void {
    const { exchange = '', instrument = '', symbol = '' } = terms;
    this.terms = { ...noTerms, exchange, instrument, symbol };
    this.offers = {};
    this.wanted = terms;
    void this.load();
  }

  /** Asks for what is missing, up to the details of the contract. */
  async load(): Promise<void> {
    const symbol = this.terms.symbol.trim();
    const signal = this.begin(symbol ? 'loading' : 'incomplete');
    if (!symbol) return;
    const state = (await this.loadLists(signal)) ?? (await this.loadDetails(signal));
    if (signal.aborted) return;
    this.state = state;
    if (this.contract) this.options.onChange?.(this.contract);
  }

  /** For the screen's end: no answer counts any more. */
  release(): void {
    this.questions.drop();
  }

  private begin(state: ContractChoice['state']): AbortSignal {
    const signal = this.questions.newest();
    this.state = state;
    const hadContract = !!this.contract;
    this.contract = undefined;
    if (hadContract) this.options.onChange?.(undefined);
    return signal;
  }

  private replace(term: Term, value: string): void {
    const gone = dependents[term];
    const emptied = Object.fromEntries(gone.map((dependent) => [dependent, '']));
    this.terms = { ...this.terms, [term]: value, ...emptied };
    const kept = Object.entries(this.offers).filter(([offered]) => !gone.includes(offered as Term));
    this.offers = Object.fromEntries(kept);
  }

  /** Fills the lists that are missing, one after the other; says why if it comes to an end before the last. */
  private async loadLists(signal: AbortSignal): Promise<'failed' | 'unknown' | undefined> {
    const listed = this.listedTerms;
    for (const term of listed) {
      if (this.offers[term]) continue;
      const source = listSources[term];
      const reply = await this.ask(source.method, source.by, signal);
      if (signal.aborted || !reply) return 'failed';
      const offers = readOffers(source, reply, listed);
      if (!offers[term]?.length) return 'unknown';
      this.offers = { ...this.offers, ...offers };
      this.terms = { ...this.terms, ...this.firstOf(offers) };
    }
    return undefined;
  }

  /** What the exchange offers first is picked as the client would pick it, unless something else is wanted. */
  private firstOf(offers: Offers): Partial<ContractTerms> {
    const chosen = (Object.keys(offers) as (keyof Offers)[]).map((term) => {
      const list = offers[term] ?? [];
      const wanted = list.find((entry) => sameText(entry, this.wanted[term] ?? ''));
      return [term, wanted ?? list[0] ?? ''];
    });
    return Object.fromEntries(chosen);
  }

  private async loadDetails(signal: AbortSignal): Promise<'failed' | 'unknown' | 'known'> {
    const listed = this.listedTerms;
    const reply = await this.ask(detailMethod(listed), listed, signal);
    if (signal.aborted || !reply) return 'failed';
    if (!reply.ResponseStatus || !reply.ResponseString) return 'unknown';
    const scrip = readScripRecord(reply.ResponseString);
    if (!scrip) return 'failed';
    this.contract = { terms: this.terms, scrip, record: reply.ResponseString.split('|') };
    return 'known';
  }

  private async ask(
    method: string,
    by: readonly ListedTerm[],
    signal: AbortSignal,
  ): Promise<WebServiceResponse | undefined> {
    const question = contractFields(questionOf(this.terms, by));
    return (await request('trading', method, question, { signal }))?.reply;
  }
}
