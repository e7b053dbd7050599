import type { Dictionary } from '@/core/Global';
import { monthNames } from '@/core/dates';

/** "202612" as "DEC 2026". */
export function ChangeDateFormat(period: string): string {
  const month = period.slice(-2);
  return `${monthNames[Number(month) - 1] ?? month} ${period.slice(0, -2)}`;
}

export interface PeriodColumn {
  Name: string;
  /** The field of a row that holds the value of this period. */
  Value: string;
}

/** The periods of a statement stand in the names of its rows' fields, after a prefix. */
export function periodColumns(row: Dictionary | undefined, prefix: string): PeriodColumn[] {
  return Object.keys(row ?? {})
    .filter((field) => field.startsWith(prefix) && /^\d{6}$/.test(field.slice(prefix.length)))
    .map((field) => ({ Name: ChangeDateFormat(field.slice(prefix.length)), Value: field }));
}
