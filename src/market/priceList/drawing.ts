import type { fn_MWData } from './fn_MWData';

/** Faster changes can't be read. Longer pauses between drawings spare the battery and let a list scroll freely. */
const pause = 80;

/** A price that has not changed for this long, or up to twice as long, loses the mark of its last change. */
const rests = 400;

let changed = new Set<fn_MWData>();
let lastDrawn = 0;
/** Rows with a mark: those that changed since the last look, and those that changed before it. */
let marked = new Set<fn_MWData>();
let resting = new Set<fn_MWData>();

/** Shows a row's new prices with the next frame, however many come until then. Rows off screen cost nothing. */
export function drawNextFrame(row: fn_MWData): void {
  if (row.viewers.size === 0) return;
  if (changed.size === 0) waitForFrame();
  changed.add(row);
}

function waitForFrame(): void {
  const rest = lastDrawn + pause - performance.now();
  if (rest > 0) setTimeout(() => requestAnimationFrame(drawChanged), rest);
  else requestAnimationFrame(drawChanged);
}

function drawChanged(): void {
  lastDrawn = performance.now();
  const rows = changed;
  changed = new Set();
  for (const row of rows) {
    if (row.PriceChangeCss !== 'price-normal') mark(row);
    row.viewers.forEach((show) => show());
  }
}

function mark(row: fn_MWData): void {
  if (marked.size === 0 && resting.size === 0) setTimeout(removeMarks, rests);
  marked.add(row);
}

function removeMarks(): void {
  for (const row of resting) {
    if (marked.has(row)) continue;
    row.PriceChangeCss = 'price-normal';
    drawNextFrame(row);
  }
  resting = marked;
  marked = new Set();
  if (resting.size > 0) setTimeout(removeMarks, rests);
}
