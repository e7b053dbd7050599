import type { WebServiceResponse } from '@/core/request';
import { C_V_ORDERENTRY_PAGE } from '@/core/constants';
import { Global } from '@/core/Global';
import { type ContractQuestion, distinct, entriesOf } from '../exchManager/scripLookups';

/** What is chosen of a contract, in the words of the broker; "" where nothing is yet. */
export interface ContractTerms {
  exchange: string;
  instrument: string;
  symbol: string;
  series: string;
  expiry: string;
  optionType: string;
  strikePrice: string;
}

export type Term = keyof ContractTerms;

/** The terms of a symbol's contracts, for which the broker has lists. */
export type ListedTerm = 'series' | 'expiry' | 'optionType' | 'strikePrice';

export type Offers = Partial<Record<ListedTerm, readonly string[]>>;

export const noTerms: ContractTerms = {
  exchange: '',
  instrument: '',
  symbol: '',
  series: '',
  expiry: '',
  optionType: '',
  strikePrice: '',
};

const ofSymbol: ListedTerm[] = ['series', 'expiry', 'optionType', 'strikePrice'];

/** What a new choice takes with it. Calls and puts have the same strike prices. */
export const dependents: Record<Term, Term[]> = {
  exchange: ['instrument', 'symbol', ...ofSymbol],
  instrument: ['symbol', ...ofSymbol],
  symbol: ofSymbol,
  series: [],
  expiry: ['strikePrice'],
  optionType: [],
  strikePrice: [],
};

interface ListSource {
  method: string;
  /** What the question names besides the symbol. */
  by: ListedTerm[];
  read: (entries: string[]) => Offers;
}

const expiries: ListSource = {
  method: 'LoadScripExpDateNOptionType',
  by: [],
  read: (entries) => {
    const pairs = entries.map((entry) => entry.split('|'));
    return {
      expiry: distinct(pairs.map(([expiry = '']) => expiry)),
      optionType: distinct(pairs.map(([, optionType = '']) => optionType)),
    };
  },
};

/** Where the list of a term comes from. */
export const listSources: Record<ListedTerm, ListSource> = {
  series: { method: 'LoadScripSeries', by: [], read: (series) => ({ series: distinct(series) }) },
  expiry: expiries,
  optionType: expiries,
  strikePrice: {
    method: 'LoadScripStrikePrice',
    by: ['expiry'],
    read: (strikes) => ({ strikePrice: distinct(strikes) }),
  },
};

/** The lists of a reply, as far as they concern the contracts: futures too come with an option type. */
export function readOffers(
  source: ListSource,
  reply: WebServiceResponse,
  listed: readonly ListedTerm[],
): Offers {
  const offers = source.read(entriesOf(reply)?.filter((entry) => entry !== '') ?? []);
  return Object.fromEntries(Object.entries(offers).filter(([term]) => listed.includes(term as ListedTerm)));
}

/** The terms that an instrument's contracts have, in the order in which they are asked for. */
export function termsOf({ exchange, instrument }: ContractTerms): ListedTerm[] {
  const shown = Global.ExchManager?.GetCurrentExchange(exchange)?.fieldsOf(instrument) ?? {};
  const flags = {
    series: shown.hasSeries,
    expiry: shown.hasExpire,
    optionType: shown.hasOptionType,
    strikePrice: shown.hasStrikePrice,
  };
  return ofSymbol.filter((term) => flags[term]);
}

const detailMethods: [term: ListedTerm, method: string][] = [
  ['strikePrice', 'LoadScripDetailsForOptions'],
  ['expiry', 'LoadScripDetailsForFutures'],
  ['series', 'LoadScripDetailsForEQ'],
];

export const detailMethod = (listed: readonly ListedTerm[]): string =>
  detailMethods.find(([term]) => listed.includes(term))?.[1] ?? 'LoadScripDetailsForSPOT';

/** The question about a symbol, by so many of the terms that are chosen. */
export function questionOf(terms: ContractTerms, by: readonly ListedTerm[]): ContractQuestion {
  const { exchange, instrument, symbol } = terms;
  const segmentId = Global.ExchManager?.GetMarketSegmentId(exchange, instrument) ?? '';
  const named = Object.fromEntries(by.map((term) => [term, terms[term]]));
  return { segmentId, instrument, symbol: symbol.trim(), ...named };
}

export interface ContractRange {
  /** Offers what the client may order, not all that he may see. */
  forOrders?: boolean;
  /** Narrows the instruments down, for example to options. */
  accepts?: (instrument: string, exchange: string) => boolean;
}

export function instrumentsOf(exchange: string, { forOrders, accepts }: ContractRange): string[] {
  const instruments =
    Global.ExchManager?.PopulateInstrument(exchange, forOrders ? C_V_ORDERENTRY_PAGE : '') ?? [];
  return instruments.filter((instrument) => !accepts || accepts(instrument, exchange));
}

export function exchangesOf(range: ContractRange): string[] {
  const manager = Global.ExchManager;
  const exchanges = range.forOrders
    ? manager?.PopulateExchanges(C_V_ORDERENTRY_PAGE)
    : manager?.AllowedExchangeList;
  return (exchanges ?? []).filter((exchange) => instrumentsOf(exchange, range).length > 0);
}
