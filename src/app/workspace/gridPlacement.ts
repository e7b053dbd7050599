/*
 * Works out cell and size for a new widget from the places already taken, by device. It neither
 * changes the grid nor remembers the turn: the caller keeps the returned flag and passes it in
 * next time.
 */
import {
  C_S_MENU_PMS_NETWORTH,
  C_S_MENU_TRADING_MKTWATCH,
  C_S_MENU_TRADING_ORDERBOOK,
  C_S_MENU_TRADING_TRADEBOOK,
} from '@/core/constants';
import type { MenuId } from './Menu';
import type { GridPlace } from './page';

const tall = [C_S_MENU_TRADING_MKTWATCH, C_S_MENU_TRADING_ORDERBOOK, C_S_MENU_TRADING_TRADEBOOK];
const columnAfter: Record<number, number | undefined> = { 1: 2, 2: 3, 3: 1 };

const place = (size_x: number, size_y: number, col: number, row: number): GridPlace => ({
  col,
  row,
  size_x,
  size_y,
});

/**
 * Where a new widget goes, given those that stand. `isFirst` alternates, so that new widgets take turns between
 * two places; the second value is its next state. A phone has no grid.
 */
export function placeOfNewWidget(
  device: 'D' | 'T' | 'M',
  menuId: MenuId,
  places: readonly GridPlace[],
  isFirst: boolean,
): [GridPlace | undefined, boolean] {
  if (device === 'M') return [undefined, isFirst];
  return device === 'T' ? onTablet(places, isFirst) : onDesktop(String(menuId), places, isFirst);
}

function onDesktop(menuId: string, places: readonly GridPlace[], isFirst: boolean): [GridPlace, boolean] {
  // Ids are compared by their beginning, so longer ids that start with one of these count as tall
  // too.
  const isTall = tall.some((id) => menuId.startsWith(id));
  const reference = places[isFirst ? 0 : 1];
  if (places.length < 2 || !reference) {
    return isTall ? [place(2, 4, 1, 1), isFirst] : [place(1, 3, isFirst ? 1 : 2, 1), !isFirst];
  }
  if (menuId.startsWith(C_S_MENU_PMS_NETWORTH)) return [place(3, 1, 1, 1), !isFirst];
  const next = Math.max(1, reference.col + reference.size_x);
  // The table skips a column or wraps round: a reference in column 1, one wide, gives 2 and so
  // column 3; from column 2 it gives 3 and so column 1. A 4 is not in the table and stays.
  const column = columnAfter[next] ?? next;
  const row = reference.row + reference.size_y;
  return [isTall ? place(2, 4, column, row) : place(1, 3, column, row), !isFirst];
}

function onTablet(places: readonly GridPlace[], isFirst: boolean): [GridPlace, boolean] {
  const last = places.at(-1);
  if (!last) return [place(3, 2, 1, 1), !isFirst];
  // The second widget copies the height of the first; later ones are 6 high.
  const height = places.length === 1 ? last.size_y : 6;
  return [place(last.size_x, height, last.col, last.row + last.size_y), true];
}
