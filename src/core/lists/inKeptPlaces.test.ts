/*
 * Checks inKeptPlaces with letters as rows, each being its own identity.
 */
import { expect, it } from 'vitest';
import { inKeptPlaces } from './inKeptPlaces';

// In the second case x gets place -1, a 1, b, y and z 2, c 0: sorted, x c a b y z.
it.each([
  ['what is there already', 'a b c', 'c a b', 'c a b'],
  ['new rows behind the one that they follow', 'x a b y z c', 'c a b', 'x c a b y z'],
  ['what is gone without moving others', 'b c', 'c a b', 'c b'],
  ['two that are alike beside each other', 'a b b c', 'c b a', 'c b b a'],
  ['rows in their own order where none are on show', 'b a', '', 'b a'],
])('places %s', (_what, come, onShow, placed) => {
  const rows = (names: string) => names.split(' ').filter(Boolean);
  expect(inKeptPlaces(rows(come), rows(onShow))).toEqual(rows(placed));
});
