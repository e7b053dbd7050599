import { C_S_HALF_YEARLY, C_S_QUARTERLTY, C_S_YEARLY } from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import type { Dictionary } from '@/core/Global';
import type { Answer } from '@/core/request';
import type { vendor } from '../vendor/vendor';

/** What a client has chosen of a company's figures. */
interface FundamentalTerms {
  company: string;
  scrip: fn_Scrip;
  consolidated: boolean;
  /** Of the results: "Quarterly", "Half-Yearly" or "Yearly". */
  kind: string;
}

type Client = ReturnType<typeof vendor>;
type Rows = Promise<Answer<Dictionary[]> | undefined>;

interface Fundamental {
  /** Each question fills a list of its own. */
  ask: Record<string, (client: Client, terms: FundamentalTerms) => Rows>;
  /** Contracts are known by their terms, all else by the company. */
  withoutCompany?: true;
  /** The figures of the company alone, or of its subsidiaries too. */
  hasTypes?: true;
  /** What the names of the period fields begin with. */
  periodPrefix?: string;
}

const typeOf = ({ consolidated }: FundamentalTerms) => (consolidated ? 'C' : 'S');
const counts: Record<string, number> = { [C_S_QUARTERLTY]: 12, [C_S_HALF_YEARLY]: 6, [C_S_YEARLY]: 3 };
export const resultKinds = Object.keys(counts);

/** What the market-data vendor knows of a company, a tab each. */
export const fundamentals = {
  overview: {
    ask: {
      background: (client, { company }) => client.getCompanyAddress(company),
      board: (client, { company }) => client.getKeyPersonalInfo(company),
      listings: (client, { company }) => client.getCompanyBackground(company, '4'),
      sector: (client, { company }) => client.getCompanySectorInfo(company),
    },
  },
  holders: { ask: { rows: (client, { company }) => client.getShareHoldingPattern(company) } },
  results: {
    ask: {
      rows: (client, terms) =>
        client.getCompanyResults(terms.kind, terms.company, counts[terms.kind] ?? 12, typeOf(terms)),
    },
    hasTypes: true,
    periodPrefix: 'Year',
  },
  balance: {
    ask: { rows: (client, terms) => client.getCompanyBalanceSheet(terms.company, typeOf(terms)) },
    hasTypes: true,
    periodPrefix: 'y',
  },
  profit: {
    ask: { rows: (client, terms) => client.getCompanyProfitLoss(terms.company, typeOf(terms)) },
    hasTypes: true,
    periodPrefix: 'y',
  },
  putCall: {
    ask: { rows: (client, { scrip }) => client.getPutCallRatio(scrip.Symbol, scrip.ExpiryDate) },
    withoutCompany: true,
  },
  ratios: {
    ask: { rows: (client, terms) => client.getCompanyFinancialRatio(terms.company, typeOf(terms)) },
    hasTypes: true,
  },
  funds: { ask: { rows: (client, { company }) => client.getCompanyMFHolding(company, '20') } },
} satisfies Record<string, Fundamental>;

export type FundamentalTab = keyof typeof fundamentals;
export const fundamentalOf = (tab: FundamentalTab): Fundamental => fundamentals[tab];
