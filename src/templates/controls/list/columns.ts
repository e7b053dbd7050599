import { signed } from '@/trading/methods/numbers';

/** A column of a table. On a phone the table's rows have two lines, and tell the rest when they are open. */
export interface Column<Row> {
  caption: string;
  value: (row: Row) => number | string;
  /** Where it stands in the two lines: name and amount above, a note and what goes with the amount below. */
  place?: 'headline' | 'value' | 'note' | 'state';
  /** An amount that only its heading explains, also over rows of two lines. */
  headed?: boolean;
  /** Stands before the value in the second line, where that would not be understood alone. */
  prefix?: string;
  /** Names and notes begin where their column begins, all others end where it ends. */
  align?: 'start' | 'end';
  /** The value has a sign and a colour. */
  gain?: boolean;
  /** Its colour, where no sign tells it: "up", "down" or another style. */
  style?: (row: Row) => string | undefined;
  /** The slot that draws it in place of its text. */
  slot?: string;
  /** Its heading sorts the rows. */
  sortable?: boolean;
  /** Two values in one, for a second line, or one of those that it is made of. */
  only?: 'phone' | 'tablet';
}

export const beginsAtStart = <Row>({ align, place }: Column<Row>): boolean =>
  (align ?? (place === 'headline' || place === 'note' ? 'start' : 'end')) === 'start';

/** How wide letters are in a table's bold texts, in pixels. Digits are as wide as the other letters. */
const usualWidth = 8.45;
const widthOfLetter = new Map(
  Object.entries({ "ijlI.,:;' ": 3.6, 'frt()[]/|·': 5.3, 'ACDGHKNOQUVXY▲▼': 9.7, 'MWmw%': 12.7 }).flatMap(
    ([letters, width]) => [...letters].map((letter) => [letter, width] as const),
  ),
);
const widestText = 240;

function widthOfLine(line: string): number {
  let width = 0;
  for (const letter of line) width += widthOfLetter.get(letter) ?? usualWidth;
  return width;
}

function widthOf(text: number | string): number {
  const lines = String(text);
  return lines.includes('\n') ? Math.max(...lines.split('\n').map(widthOfLine)) : widthOfLine(lines);
}

/** Captions are a little smaller, and not bold. */
const longestWord = (caption: string) => Math.max(...caption.split(/\s/).map(widthOf)) * 0.9;

/** How much room a value needs in its column, in pixels. */
export function neededWidth<Row>(column: Column<Row>, value: number | string): number {
  const width = Math.ceil(widthOf(column.gain ? signed(value) : value));
  return beginsAtStart(column) ? Math.min(width, widestText) : width;
}

/** So many rows tell of thousands how long their texts are. */
const mostLookedAt = 300;

/** How much room each column needs for its caption and its rows. */
export function neededWidths<Row>(columns: readonly Column<Row>[], all: readonly Row[]): number[] {
  const step = Math.ceil(all.length / mostLookedAt);
  const rows = step > 1 ? all.filter((_, index) => index % step === 0) : all;
  return columns.map((column) =>
    rows.reduce(
      (widest, row) => Math.max(widest, neededWidth(column, column.value(row))),
      Math.ceil(longestWord(column.caption)),
    ),
  );
}
