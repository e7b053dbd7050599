/** A choice that narrows a list down. */
export interface Filter {
  label: string;
  entries: string[];
  chosen: string;
  choose: (entry: string) => void;
}

export const all = 'ALL';

/** The entries of a filter: "ALL", then each value once, in the order in which they first appear. */
export function filterEntries<Row>(rows: readonly Row[], valueOf: (row: Row) => string): string[] {
  return [all, ...new Set(rows.map(valueOf))];
}

export const passes = (chosen: string, value: string): boolean =>
  chosen === all || chosen === '' || chosen === value;
