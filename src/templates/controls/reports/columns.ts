import { amountOf, money, withoutSeparators } from '@/backoffice/report/reading';
import { writeDay } from '@/core/days';
import { groupDigits } from '@/trading/methods/numbers';
import type { Column } from '../list/columns';

type Options<Row> = Omit<Column<Row>, 'caption' | 'value'>;

/** A day of a vendor, who writes the year first, perhaps with a time behind it; other texts stay as they are. */
function shownDay(text: string, mask: string): string {
  const [, year, month, date] = /^(\d{4})-?(\d\d)-?(\d\d)(?=$|T)/.exec(text) ?? [];
  return writeDay(`${year}-${month}-${date}`, mask) || text;
}

const amountIn = (value: unknown): string => (value === '' ? '' : figureOf(money(String(value))));

/** A number as all screens write it, with a minus as long as a plus. Other texts stay as they are. */
export function figureOf(value: unknown): string {
  const text = withoutSeparators(String(value ?? ''));
  return /^[-+]?[\d.]/.test(text) ? groupDigits(text).replace('-', '−') : text;
}

/** Columns of the rows of a report, each by the field that it shows. */
export function columnsOf<Row extends object>() {
  const showing =
    (write: (text: string) => string, usual: Options<Row> = {}) =>
    (caption: string, field: keyof Row, options: Options<Row> = {}): Column<Row> => ({
      caption,
      value: (row) => write(String(row[field] ?? '')),
      ...usual,
      ...options,
    });
  return {
    text: showing((text) => text, { align: 'start' }),
    figure: showing(figureOf, { align: 'end' }),
    /** With two decimals, whatever the vendor writes. */
    amount: showing(amountIn, { align: 'end' }),
    gain: showing((text) => (text === '' ? '' : money(text)), { gain: true }),
    day: (caption: string, field: keyof Row, options?: Options<Row>, mask = 'dd/mm/yyyy') =>
      showing((text) => shownDay(text, mask), { align: 'start' })(caption, field, options),
    /** Says below the value of a row on a phone what it is. */
    below: (caption: string): Column<Row> => ({
      caption,
      value: () => caption,
      place: 'state',
      only: 'phone',
    }),
    /** Columns that share the second line of a row on a phone. */
    together: (...columns: Column<Row>[]): Column<Row>[] => [
      {
        caption: columns.map(({ caption }) => caption).join(', '),
        // Where the line wraps, each stays whole.
        value: (row) =>
          columns
            .map(({ prefix = '', value }) => `${prefix} ${value(row)}`.trim().replaceAll(' ', '\u00a0'))
            .join(' · '),
        place: 'note',
        only: 'phone',
      },
      ...columns.map((column) => ({ ...column, only: 'tablet' as const })),
    ],
    /** Of the widest tables: two columns on a phone, and two lines of one on a tablet. */
    pair: (one: Column<Row>, other: Column<Row>): [Column<Row>, Column<Row>, Column<Row>] => [
      { ...one, only: 'phone' },
      { ...other, only: 'phone' },
      {
        caption: `${one.caption}\n${other.caption}`,
        value: (row) => `${one.value(row)}\n${other.value(row)}`,
        only: 'tablet',
      },
    ],
    /** The amount of an entry: what was taken or given. Of both together, some vendors mean one only. */
    entered(debit: keyof Row, credit: keyof Row, meant?: 'Dr' | 'Cr'): Column<Row> {
      const sides = [
        { field: debit, side: 'Dr', style: 'down' },
        { field: credit, side: 'Cr', style: 'up' },
      ];
      const filled = (row: Row) => {
        const found = sides.filter(({ field }) => amountOf(String(row[field] ?? '')) !== 0);
        return found.length > 1 && meant ? found.filter(({ side }) => side === meant) : found;
      };
      return {
        caption: 'Amount',
        place: 'value',
        value: (row) =>
          filled(row)
            .map(({ field, side }) => `${amountIn(row[field])} ${side}`)
            .join(', ') || '0.00',
        style: (row) => (filled(row).length === 1 ? filled(row)[0]!.style : undefined),
      };
    },
  };
}
