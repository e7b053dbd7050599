/*
 * Counts calls of compute to show that keptOfRow works out a row again only after a change.
 */
import { reactive, toRaw } from 'vue';
import { expect, it, vi } from 'vitest';
import { keptOfRow } from './keptOfRow';

it('computes anew what has changed, and nothing else', () => {
  const rows = reactive([{ price: 1 }, { price: 2 }, { price: 3 }]);
  const compute = vi.fn(({ price }: { price: number }) => price * 2);
  const doubled = keptOfRow(compute);
  expect(rows.map(doubled)).toEqual([2, 4, 6]);
  rows[1]!.price = 7;
  expect(toRaw(rows).map(doubled)).toEqual([2, 14, 6]);
  // Three for the first look, one for the changed price; raw rows find the values kept for their
  // reactive forms.
  expect(compute).toHaveBeenCalledTimes(4);
});
