import type { fn_MWData } from './fn_MWData';

/** Faster changes can't be read. Pauses between drawings spare the battery and let a list scroll freely. */
const shortestPause = 80;
const longestPause = 240;

/** A device that takes long to draw pauses longer, so that most of its time is left for taps and scrolling. */
const pausePerDrawing = 16;

/** A price that has not changed for this long, or up to twice as long, loses the mark of its last change. */
const rests = 400;

let changed = new Set<fn_MWData>();
let lastDrawn = 0;
let pause = shortestPause;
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
  // By the next task the frame has been laid out and painted.
  setTimeout(() => {
    const spent = performance.now() - lastDrawn;
    pause = Math.min(Math.max(spent * pausePerDrawing, shortestPause), longestPause);
  });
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
