/*
 * Turns the records of a company into tables of plain text: its ratios by year, and the funds that
 * hold it. Both give the same shape, in which the first head stands above the names and the others
 * above the values, so each row needs one value less than there are heads.
 */
import type { Dictionary } from '@/core/Global';
import { ChangeDateFormat } from '@/market/quote/periods';
import { groupDigits } from '@/trading/methods/numbers';

export interface Table {
  heads: string[];
  rows: { name: string; values: string[] }[];
}

/** "DebtEquityRatio" as "Debt equity ratio"; abbreviations stay. */
function inWords(field: string): string {
  const words = field
    .replace(/([a-z])([A-Z])/g, '$1 $2')
    .replaceAll('_', ' ')
    .split(' ');
  // A word wholly in capitals is taken for an abbreviation: "PE_Ratio" becomes "PE ratio".
  return words
    .map((word, index) => (index === 0 || word === word.toUpperCase() ? word : word.toLowerCase()))
    .join(' ');
}

const years = 3;

/** A line for each ratio, with the newest years beside each other. */
export function ratioTable(all: readonly Dictionary[]): Table {
  // Takes the first three as they come, without sorting: the caller must put the newest year in
  // front. That year also decides which ratios get a line.
  const newest = all.slice(0, years);
  const fields = Object.keys(newest[0] ?? {}).filter((field) => !['yrc', 'co_code'].includes(field));
  return {
    heads: ['', ...newest.map(({ yrc = '' }) => ChangeDateFormat(yrc))],
    rows: fields.map((field) => ({
      name: inWords(field),
      values: newest.map((year) => groupDigits(year[field] ?? '') || '–'),
    })),
  };
}

export const fundTable = (funds: readonly Dictionary[]): Table => ({
  heads: ['Fund', 'Shares', '% of fund'],
  rows: funds.map(({ SchemeName = '', NoOfShares = '', Percentage = '' }) => ({
    name: SchemeName,
    values: [groupDigits(NoOfShares) || '–', Percentage || '–'],
  })),
});
