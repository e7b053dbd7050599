export type Order = 1 | -1;

export const ascending = 1;
export const descending = -1;

/**
 * Rows in the order of a value of theirs. Those without a number come last either way, and those that compare
 * equal keep their order.
 */
export function sortedBy<Row>(
  rows: readonly Row[],
  valueOf: (row: Row) => string | number,
  order: Order,
): Row[] {
  return rows
    .map((row) => ({ row, value: valueOf(row) }))
    .sort((one, other) => {
      const blanks = Number(Number.isNaN(one.value)) - Number(Number.isNaN(other.value));
      if (blanks !== 0 || Object.is(one.value, other.value)) return blanks;
      return one.value > other.value ? order : -order;
    })
    .map(({ row }) => row);
}
