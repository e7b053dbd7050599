/** A column of a table. On a phone the table's rows have two lines, and tell the rest when they are open. */
export interface Column<Row> {
  caption: string;
  value: (row: Row) => number | string;
  /** Where it stands in the two lines: name and amount above, a note and what goes with the amount below. */
  place?: 'headline' | 'value' | 'note' | 'state';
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

/** At the size of a table's text; points and commas are half as wide. */
const letterWidth = 8;
const widestText = 240;

function widthOfLine(line: string): number {
  const narrow = line.match(/[.,:;'|il ]/g)?.length ?? 0;
  return (line.length - narrow / 2) * letterWidth;
}

function widthOf(text: number | string): number {
  const lines = String(text);
  return lines.includes('\n') ? Math.max(...lines.split('\n').map(widthOfLine)) : widthOfLine(lines);
}

/** Captions are a little smaller. */
const longestWord = (caption: string) => Math.max(...caption.split(/\s/).map(widthOf)) * 0.93;

/** So many rows tell of thousands how long their texts are. */
const mostLookedAt = 300;

/** How much room each column needs, in pixels. */
export function neededWidths<Row>(columns: readonly Column<Row>[], all: readonly Row[]): number[] {
  const step = Math.ceil(all.length / mostLookedAt);
  const rows = step > 1 ? all.filter((_, index) => index % step === 0) : all;
  return columns.map((column) => {
    let widest = longestWord(column.caption);
    for (const row of rows) widest = Math.max(widest, widthOf(column.value(row)));
    return Math.ceil(beginsAtStart(column) ? Math.min(widest, widestText) : widest);
  });
}
