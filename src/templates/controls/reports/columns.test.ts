/*
 * Pins how report figures are grouped and signed, and which side of an entry the amount column
 * writes and in which style.
 */
import { expect, it } from 'vitest';
import { columnsOf, figureOf } from './columns';

it.each([
  ['-1224000.50', '−12,24,000.50'],
  ['1,224,000', '12,24,000'],
  ['-', '-'],
  ['N.A.', 'N.A.'],
  ['-1500.50 DR', '−1,500.50 DR'],
])('writes %s as %s', (given, written) => expect(figureOf(given)).toBe(written));

// A side of zero counts as empty, so two zeros leave the plain 0.00. With both sides filled and
// none meant, both are written and there is no style.
it.each([
  ['1250', '0.00', 'Cr', '1,250.00 Dr', 'down'],
  ['40', '100', undefined, '40.00 Dr, 100.00 Cr', undefined],
  ['40', '100', 'Dr', '40.00 Dr', 'down'],
  ['40', '100', 'Cr', '100.00 Cr', 'up'],
  ['0', '0', 'Cr', '0.00', undefined],
] as const)('of debit %s and credit %s, where %s is meant, shows %s', (debit, credit, meant, text, style) => {
  const column = columnsOf<{ debit: string; credit: string }>().entered('debit', 'credit', meant);
  const row = { debit, credit };
  expect([column.value(row), column.style!(row)]).toEqual([text, style]);
});
