import type { fn_MWData } from './fn_MWData';

export interface SortOrder {
  /** 1 symbol, 2 last price, 3 percentage change; 0 for the list's own order. */
  column: number;
  order: 'ASC' | 'DESC';
}

/** The columns that a client can sort by. */
export const sortedColumns = [
  { property: 1, title: 'Symbol' },
  { property: 2, title: 'LTP' },
  { property: 3, title: 'Change' },
];

/** As the list has its scrips. */
export const listOrder: SortOrder = { column: 0, order: 'ASC' };

type Order = 1 | -1;

export const ascending = 1;
export const descending = -1;

const numberAtStart = (text: string) => Number.parseFloat(text);

const columns: Record<number, ((row: fn_MWData) => string | number) | undefined> = {
  0: (row) => row.place,
  1: (row) => row.ScripDetail.Symbol,
  2: (row) => numberAtStart(row.LTP),
  3: (row) => numberAtStart(row.PercNetChangeRaw),
};

/**
 * Sorts by a column; one that there is not keeps the order. Rows without a number come last either way, and rows
 * that compare equal keep their order.
 */
export function sortRows(rows: readonly fn_MWData[], column: number, order: Order): fn_MWData[] {
  const valueOf = columns[column];
  if (!valueOf) return [...rows];
  return rows
    .map((row) => ({ row, value: valueOf(row) }))
    .sort((one, other) => {
      const blanks = Number(Number.isNaN(one.value)) - Number(Number.isNaN(other.value));
      if (blanks !== 0 || Object.is(one.value, other.value)) return blanks;
      return one.value > other.value ? order : -order;
    })
    .map(({ row }) => row);
}
