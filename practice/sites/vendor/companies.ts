/*
 * Makes up a company for the shares on the market, for the vendor's pages to write about. It walks
 * the quotes, keeps one company per vendor code, and fills in what the market does not know from
 * random numbers seeded with that code. The list is built anew on each call and still comes out
 * the same, as long as the quotes and their order do.
 */
import type { Broker } from '../../broker';
import { companyCode } from '../../market/vendorCodes';
import { seededRandom } from '../../random';
import { dayText, workingDay } from './replies';

/**
 * Handed out by a company's place in the list, not by chance, so moving an entry here or a quote
 * in the market gives companies other sectors. After the last entry it starts again.
 */
const sectors = [
  'Pharmaceuticals',
  'Logistics',
  'Steel',
  'Ports and shipping',
  'Paper',
  'Tea',
  'Power',
  'Banks and finance',
  'Textiles',
  'Information technology',
  'Food products',
  'Pharmaceuticals',
  'Banks and finance',
  'Cement',
  'Automobiles',
  'Telecommunications',
  'Glass',
  'Hotels',
  'Ports and shipping',
  'Chemicals',
  'Infrastructure',
  'Mining',
];

const cities = ['Mumbai', 'Pune', 'Ahmedabad', 'Chennai', 'Kolkata', 'Hyderabad'];
const surnames = ['Deshpande', 'Iyer', 'Kulkarni', 'Mehta', 'Nair', 'Rao', 'Sen', 'Varma'];
const firstNames = ['Anand', 'Bhavna', 'Chetan', 'Farah', 'Gauri', 'Hemant', 'Jaya', 'Kiran'];

export interface Company {
  code: string;
  symbol: string;
  name: string;
  isin: string;
  sector: string;
  city: string;
  directors: string[];
  /** Sales of the last whole year, in crores of rupees. */
  sales: number;
  /** Share of them that is left as profit. */
  margin: number;
  faceValue: number;
  onBothExchanges: boolean;
  /**
   * Gives a new sequence for a purpose, the same one each time; 0 is used up by the fields above.
   */
  random: (purpose: number) => () => number;
}

/** The companies whose shares are traded, each the same on every day. */
export function companiesOf({ market }: Broker): Company[] {
  const byCode = new Map<string, Company>();
  for (const { instrument } of market.quotes) {
    const { isin, symbol, name, underlying, series } = instrument;
    const code = companyCode(instrument);
    const known = byCode.get(code);
    // Further instruments with a code already met add no company; they can only turn this mark on,
    // when their series is "EQ".
    if (known) known.onBothExchanges ||= series === 'EQ';
    // Instruments without an ISIN, and those that have an underlying, do not make a company.
    if (known || !isin || underlying) continue;
    // The factor keeps purposes below 101 of one code apart from those of the next: code 12 with
    // purpose 3 seeds 1215.
    const random = (purpose: number) => seededRandom(Number(code) * 101 + purpose);
    // One sequence serves the fields below in the order they are written. A draw added or moved in
    // between changes what comes after it for the companies.
    const chance = random(0);
    const pick = (list: string[]) => list[Math.floor(chance() * list.length)]!;
    byCode.set(code, {
      code,
      symbol,
      name,
      isin,
      sector: sectors[byCode.size % sectors.length]!,
      city: pick(cities),
      directors: Array.from({ length: 5 }, () => `${pick(firstNames)} ${pick(surnames)}`),
      sales: Math.round(800 + chance() * 9000),
      margin: 0.05 + chance() * 0.12,
      faceValue: pick(['1', '2', '10']) === '10' ? 10 : 2,
      onBothExchanges: series === 'EQ',
      random,
    });
  }
  return [...byCode.values()];
}

export const companyOf = (broker: Broker, code: string | undefined): Company | undefined =>
  companiesOf(broker).find((company) => company.code === code);

/** A working day near today, as the vendor writes it. */
export const dayAway = (broker: Broker, away: number): string =>
  dayText(workingDay(broker.market.now(), away));
