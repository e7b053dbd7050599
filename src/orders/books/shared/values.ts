/** What the books write for a value that an order does not have. */
export const none = '--';

export const orNone = (text: string | undefined): string => text || none;

/** A number of a book; one that is missing counts as 0. */
export function numberOf(text: number | string | undefined): number {
  return Number.parseFloat(String(text)) || 0;
}

/** The entries of a filter: "ALL", then each value once, in the order in which they first appear. */
export const all = 'ALL';

export function filterEntries<Row>(rows: readonly Row[], valueOf: (row: Row) => string): string[] {
  return [all, ...new Set(rows.map(valueOf))];
}

export const passes = (chosen: string, value: string): boolean =>
  chosen === all || chosen === '' || chosen === value;
