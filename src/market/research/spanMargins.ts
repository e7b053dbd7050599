import { typedNumber } from './typedNumbers';

/** What the broker says of a contract, by the captions of its own table. */
export type MarginRow = Record<string, number | string | null | undefined>;

interface Sides {
  long: number;
  short: number;
}

export interface Margins {
  initial: Sides;
  exposure: Sides;
  total: Sides;
  /** How much of what its price is for a quantity of one stands for. */
  factor: number;
}

/** Exchanges name the margin that comes on top of the initial one in ways of their own; the first that is there counts. */
const exposures = [
  ['Special Long Margin', 'Special Short Margin'],
  ['Exposure Margin', 'Exposure Margin'],
  ['Exposure/ Special Margin Long', 'Exposure/ Special Margin Short'],
] as const;

export function readMargins(row: MarginRow): Margins {
  const has = (caption: string) => (row[caption] ?? '') !== '';
  const sides = (long: string, short: string): Sides => ({
    long: typedNumber(String(row[long])),
    short: typedNumber(String(row[short])),
  });
  const [long, short] = exposures.find(([caption]) => has(caption)) ?? exposures[0];
  return {
    initial: sides('Initial Margin Long', 'Initial Margin Short'),
    exposure: sides(long, short),
    total: sides('Total Margin Long', 'Total Margin Short'),
    factor: typedNumber(String(row.CVF)),
  };
}
