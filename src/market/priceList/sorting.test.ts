/*
 * Sorts the same five rows by each column in both directions and compares the order of their
 * symbols.
 */
import { expect, it } from 'vitest';
import { fn_Scrip } from '@/core/fn_Scrip';
import { ascending, descending } from '@/core/lists/sortedBy';
import { fn_MWData } from './fn_MWData';
import { sortRows } from './sorting';

const rows = [
  ['b', '20.00', '1.50'],
  ['B', '100.00', ''],
  ['AB', '9.50', '-2.00'],
  ['A', '20.00', '1.50'],
  ['C', '', ''],
].map(([Symbol = '', LTP = '', PercNetChangeRaw = '']) =>
  Object.assign(new fn_MWData(Object.assign(new fn_Scrip(), { Symbol })), { LTP, PercNetChangeRaw }),
);

// Descending is not ascending reversed: by last price "b" stands before "A" both ways, as both
// cost 20.00, and "C", whose empty text parses to NaN, stays last. Column 4 has no entry in
// `sortValues`.
it.each([
  ['symbol', 1, 'A AB B C b', 'b C B AB A'],
  ['last price', 2, 'AB b A B C', 'B b A AB C'],
  ['change', 3, 'AB b A B C', 'b A AB B C'],
  ['no column', 4, 'b B AB A C', 'b B AB A C'],
])('sorts by %s: what has no value is last, and equal rows keep their order', (_, column, up, down) => {
  const sorted = (order: 1 | -1) => sortRows(rows, column, order).map((row) => row.ScripDetail.Symbol);
  expect([sorted(ascending).join(' '), sorted(descending).join(' ')]).toEqual([up, down]);
});
