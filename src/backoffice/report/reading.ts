import { C_S_FIELD_DELIMITER, C_S_NAMEVALUE_DELIMITER, C_S_RECORD_DELIMITER } from '@/core/constants';
import { fixedDecimals } from '@/core/numbers';
import { none } from '@/core/texts';

const separators = /[\s,]/;
const grouped = /^\s*([-+]?\d[\d,]*(?:\.\d*)?|[-+]?\.\d+)\s*$/;

/** A number without the separators that some vendors write into it, fraction and sign kept; other texts as they are. */
export function withoutSeparators(text: string): string {
  return separators.test(text) && grouped.test(text) ? text.replace(/[\s,]/g, '') : text;
}

/** Records whose fields stand in this order; what a record lacks at its end reads empty. */
const reader =
  (valueOf: (field: string) => string) =>
  <Name extends string>(...names: Name[]) =>
  (text: string): Record<Name, string>[] =>
    text
      .split(C_S_RECORD_DELIMITER)
      .filter((record) => record !== '')
      .map((record) => {
        const fields = record.split(C_S_FIELD_DELIMITER);
        const row = {} as Record<Name, string>;
        names.forEach((name, index) => (row[name] = valueOf(fields[index] ?? '')));
        return row;
      });

export const rowsOf = reader((field) => field);

/** For fields that are written "name=value": the names are the vendor's, the order counts. */
export const namedRowsOf = reader((field) => field.split(C_S_NAMEVALUE_DELIMITER)[1] ?? '');

/** Reads a list that comes as JSON; none where the vendor has nothing. */
export function readJSONRows<Row extends object>(text: string): Row[] {
  const rows = JSON.parse(text) as unknown;
  if (rows === null) return [];
  if (!Array.isArray(rows)) throw new Error('The reply is no list');
  return rows as Row[];
}

/** What an amount counts: nothing where there is none. A text that is no amount gives `NaN`. */
export function amountOf(text: string | number | undefined): number {
  const written = withoutSeparators(String(text ?? ''));
  return written === '' || written === '-' ? 0 : Number(written);
}

/** An amount with two decimals; what is no amount stays as it is. */
export function money(text: string | number | undefined): string {
  const amount = amountOf(text);
  return Number.isNaN(amount) ? String(text) : fixedDecimals(amount, 2);
}

/** The same for an amount that the vendor may leave out: it stays out. */
export const moneyIfAny = (text: string | number | null = ''): string =>
  String(text ?? '').trim() === '' ? '' : money(text!);

/** A sum that a client can trust: one with an amount that can't be read is not known. */
export function sumOf<Row>(rows: readonly Row[], amount: (row: Row) => string): string {
  const sum = rows.reduce((total, row) => total + amountOf(amount(row)), 0);
  return Number.isNaN(sum) ? none : fixedDecimals(sum, 2);
}

/** The day of a date with a time behind it; none where the vendor names none, as for a share that isn't sold. */
export const dayPart = (text: string | null | undefined): string =>
  (text ?? '').trim().replace(/ .*|(\d)T\d.*/, '$1');
