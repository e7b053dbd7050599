/** A choice that the service offers. */
export interface PickItem {
  Name: string;
  /** Its code. */
  Value: string;
}

export type Table = string[][];

/**
 * Reads a reply of the systematic-plan service: tables between "*#*", their rows between "*$*". The first row of each
 * is a heading that nobody reads; an empty table has not even that.
 */
export function readTables(text = ''): Table[] {
  return text.split('*#*').map((table) =>
    table
      .split('*$*')
      .slice(1)
      .filter((row) => row !== '')
      .map((row) => row.split('|')),
  );
}

export const pickItems = (table: Table = [], name = 1, value = 0): PickItem[] =>
  table.map((row) => ({ Name: row[name] ?? '', Value: row[value] ?? '' }));

/** The name of a code in a list; nothing when the list lacks it. */
export const nameIn = (items: readonly PickItem[], code: string): string =>
  items.find(({ Value }) => Value === code)?.Name ?? '';

export const choicesOf = (items: readonly PickItem[]) =>
  items.map(({ Name, Value }) => ({ id: Value, title: Name }));
