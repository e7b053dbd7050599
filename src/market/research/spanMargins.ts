import { amountOf } from '@/core/numbers';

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

/** Exchanges name the margin that comes on top of the initial one in ways of their own; the first above 0 counts. */
const exposures = [
  ['Special Long Margin', 'Special Short Margin'],
  ['Exposure Margin', 'Exposure Margin'],
  ['Exposure/ Special Margin Long', 'Exposure/ Special Margin Short'],
] as const;

export function readMargins(row: MarginRow): Margins {
  const amount = (caption: string) => amountOf(row[caption]);
  const sides = (long: string, short: string): Sides => ({ long: amount(long), short: amount(short) });
  const known = exposures.filter(([caption]) => !Number.isNaN(amount(caption)));
  const [long, short] =
    known.find((pair) => pair.some((caption) => amount(caption) !== 0)) ?? known[0] ?? exposures[0];
  return {
    initial: sides('Initial Margin Long', 'Initial Margin Short'),
    exposure: sides(long, short),
    total: sides('Total Margin Long', 'Total Margin Short'),
    factor: amountOf(row.CVF),
  };
}
