import { ascending, sortedBy } from './sortedBy';

/**
 * Rows that have come again, in the order in which they stand on show. A new one comes after the row that it follows
 * among those that have come, and moves no other.
 */
export function inKeptPlaces<Row>(
  rows: readonly Row[],
  onShow: readonly Row[],
  identityOf: (row: Row) => unknown = (row) => row,
): Row[] {
  const places = new Map(onShow.map((row, index) => [identityOf(row), index]));
  let place = -1;
  const placed = rows.map((row) => ({ row, place: (place = places.get(identityOf(row)) ?? place) }));
  return sortedBy(placed, (each) => each.place, ascending).map(({ row }) => row);
}
