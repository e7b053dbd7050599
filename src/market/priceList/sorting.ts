import { type Order, sortedBy } from '@/core/lists/sortedBy';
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

const numberAtStart = (text: string) => Number.parseFloat(text);

const columns: Record<number, ((row: fn_MWData) => string | number) | undefined> = {
  0: (row) => row.place,
  1: (row) => row.ScripDetail.Symbol,
  2: (row) => numberAtStart(row.LTP),
  3: (row) => numberAtStart(row.PercNetChangeRaw),
};

/** Sorts by a column; one that there is not keeps the order. */
export function sortRows<Row extends fn_MWData>(rows: readonly Row[], column: number, order: Order): Row[] {
  const valueOf = columns[column];
  return valueOf ? sortedBy(rows, valueOf, order) : [...rows];
}
