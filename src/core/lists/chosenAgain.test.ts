/*
 * Runs chosenAgain on three rows, with the second as the usual one: the text '3' finds the number
 * 3, while '4' finds nothing and sets isGone.
 */
import { expect, it } from 'vitest';
import { chosenAgain } from './chosenAgain';

const rows = [{ id: 1 }, { id: 2 }, { id: 3 }];

it.each([
  ['what was chosen', { id: '3' }, 3, false],
  ['the usual row where nothing was chosen', undefined, 2, false],
  ['the usual row, and says so, where the choice is gone', { id: '4' }, 2, true],
])('takes %s', (_what, chosen, id, isGone) => {
  const idOf = (row: { id: string | number }) => row.id;
  expect(chosenAgain<{ id: string | number }>(rows, chosen, idOf, rows[1])).toEqual({ row: { id }, isGone });
});
