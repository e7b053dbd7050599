import { type Order, sortedBy } from '@/core/lists/sortedBy';
import type { fn_MWData } from './fn_MWData';

export interface SortOrder {
  /** The `property` of one in `priceColumns`; 0 for the list's own order. */
  column: number;
  order: 'ASC' | 'DESC';
}

/** As the list has its scrips. */
export const listOrder: SortOrder = { column: 0, order: 'ASC' };

const numberAtStart = (text: string) => Number.parseFloat(text);

const sortValues: Record<number, ((row: fn_MWData) => string | number) | undefined> = {
  0: (row) => row.place,
  1: (row) => row.ScripDetail.Symbol,
  2: (row) => numberAtStart(row.LTP),
  3: (row) => numberAtStart(row.PercNetChangeRaw),
};

/** Sorts by a column; one that there is not keeps the order. */
export function sortRows<Row extends fn_MWData>(rows: readonly Row[], column: number, order: Order): Row[] {
  const valueOf = sortValues[column];
  return valueOf ? sortedBy(rows, valueOf, order) : [...rows];
}
