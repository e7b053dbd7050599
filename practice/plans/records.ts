/*
 * Converts between the market's data and the texts of the systematic-plan service: tables, days
 * and share keys. Keys are written and looked up through the same list of exchanges, so the two
 * directions have to stay in step.
 */
import { C_V_BSE_CASH, C_V_MSX_CASH, C_V_NSE_CASH } from '@/core/constants/segments';
import type { Market, Quote } from '../market/Market';
import type { Instrument } from '../market/instruments';

type Row = readonly (string | number | boolean)[];

/**
 * Characters used in the separators become blanks, so "A|B" is written as "A B" and does not add a
 * column.
 */
const cell = (value: string | number | boolean) =>
  typeof value === 'boolean' ? (value ? 'True' : 'False') : String(value).replace(/[|*#]/g, ' ');

/** Writes tables as the systematic-plan service does, each with a heading first. */
export const tables = (all: readonly (readonly Row[])[]): string =>
  all.map((rows) => [['heading'], ...rows].map((row) => row.map(cell).join('|')).join('*$*')).join('*#*');

/** The same by their positions; those in between stay empty. */
export const sections = (given: Record<number, readonly Row[]>, count: number): string =>
  Array.from({ length: count }, (_, index) => (given[index] ? tables([given[index]]) : '')).join('*#*');

/** "31-01-2027". */
export function readDay(text: string): Date | undefined {
  const [day, month, year] = text.split('-').map(Number);
  // A text with fewer than three parts, or with a year that is no number, gives undefined. Date
  // counts months from 0.
  return year ? new Date(year, month! - 1, day) : undefined;
}

const exchanges = [
  { segment: C_V_NSE_CASH, mapped: 1, code: 'NSEEQ', blank: '' },
  { segment: C_V_BSE_CASH, mapped: 8, code: 'BSEEQ', blank: ' ' },
  { segment: C_V_MSX_CASH, mapped: 512, code: 'MCXSXEQ', blank: ' ' },
];

/** The service reads a key as it wrote it: for some exchanges with blanks around a colon. */
export function keyOf({ segment, token, symbol, series, name, lot }: Instrument): string {
  // Just the three cash segments listed have a key; an instrument of another segment makes this
  // throw.
  const { code, blank } = exchanges.find((exchange) => exchange.segment === segment)!;
  // With a blank, symbol ABC gives "ABC : BSEEQ" in the middle of the key; without one,
  // "ABC:NSEEQ".
  return `${token}:${symbol}${blank}:${blank}${code}:${series}:${name}:${lot}`;
}

export const shareOfKey = {
  mappedId: ({ segment, kind }: Instrument): number | undefined =>
    kind === 'EQUITIES' ? exchanges.find((exchange) => exchange.segment === segment)?.mapped : undefined,

  find: (market: Market, code: string | undefined, token: string | undefined): Quote | undefined => {
    // The code is expected as it stands between the colons, with its leading blank: " BSEEQ" is
    // found, "BSEEQ" is not.
    const exchange = exchanges.find((known) => known.blank + known.code === code);
    // For an unknown code the segment is undefined, which equals no instrument's segment, so
    // nothing is found.
    return market.quotes.find(
      ({ instrument }) => instrument.segment === exchange?.segment && instrument.token === token,
    );
  },
};
