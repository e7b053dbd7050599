/*
 * Runs `placeOfNewWidget` through a table of cases: device, menu id, standing widgets and turn,
 * then the expected place and next turn. No grid is needed, because the function works on plain
 * values.
 */
import { expect, it } from 'vitest';
import type { GridPlace } from './page';
import { placeOfNewWidget } from './gridPlacement';

const at = (col: number, row: number, size_x = 1, size_y = 3): GridPlace => ({ col, row, size_x, size_y });
/**
 * The second widget ends below row 11 and right of column 3, so the case that refers to it expects
 * column 4, row 12.
 */
const two = (first: GridPlace) => [first, at(3, 9)];

// An undefined place is the phone's answer, which also hands the turn back unchanged.
it.each<[string, 'D' | 'T' | 'M', string, GridPlace[], boolean, GridPlace | undefined, boolean]>([
  ['an empty desktop', 'D', '55', [], true, at(1, 1), false],
  ['a desktop, second turn', 'D', '55', [at(1, 1)], false, at(2, 1), true],
  ['a market watch on a desktop', 'D', '201', [at(1, 1)], false, at(1, 1, 2, 4), false],
  ['right of column 1', 'D', '55', two(at(1, 1)), true, at(3, 4), false],
  ['right of column 2', 'D', '55', two(at(2, 1)), true, at(1, 4), false],
  ['right of column 3', 'D', '2041', two(at(3, 1)), true, at(4, 4, 2, 4), false],
  ['the second in turn', 'D', '55', two(at(1, 1)), false, at(4, 12), true],
  ['net worth', 'D', '383', two(at(1, 1)), false, at(1, 1, 3, 1), true],
  ['an empty tablet', 'T', '55', [], true, at(1, 1, 3, 2), false],
  ['a tablet with one', 'T', '55', [at(1, 1, 3, 2)], false, at(1, 3, 3, 2), true],
  ['a tablet with more', 'T', '55', two(at(1, 1)), false, at(3, 12, 1, 6), true],
  ['a phone', 'M', '55', [], true, undefined, true],
])('%s', (_name, device, menuId, places, isFirst, place, next) => {
  expect(placeOfNewWidget(device, menuId, places, isFirst)).toEqual([place, next]);
});
