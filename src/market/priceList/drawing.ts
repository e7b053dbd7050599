import type { fn_MWData } from './fn_MWData';

let changed = new Set<fn_MWData>();

/** Shows a row's new prices with the next frame, however many come until then. Rows off screen cost nothing. */
export function drawNextFrame(row: fn_MWData): void {
  if (!row.draw) return;
  if (changed.size === 0) requestAnimationFrame(drawChanged);
  changed.add(row);
}

function drawChanged(): void {
  const rows = changed;
  changed = new Set();
  for (const row of rows) row.draw?.();
}
