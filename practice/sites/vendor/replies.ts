import { monthNames } from '@/core/dates';
import { json, plain, type Reply } from '../../web/replies';
import type { Pages, Visit } from '..';

/** What the practice vendor asks of those who come; the app has it from the broker's configuration. */
export const vendorKey = 'practice-vendor';

export type Row = Record<string, string | number | undefined>;

/** Nothing where the vendor fails. */
type Answer = (...visited: [parts: string[], visit: Visit]) => object | undefined;

/** Pages that answer with data to whoever brings the key. */
export const vendorPages = (answers: Record<string, Answer>): Pages =>
  Object.fromEntries(
    Object.entries(answers).map(([name, answer]) => [
      name,
      (visit): Reply => {
        if (visit.parameters.get('apikey') !== vendorKey) return { ...plain('Unknown key'), status: 401 };
        const data = answer(visit.parts, visit);
        return data
          ? json({ response: { type: 'success', data } })
          : { ...plain('Try again later'), status: 503 };
      },
    ]),
  );

/** A named list as the vendor writes it: all values are texts, and one record stands alone. */
export function list(name: string, item: string, rows: Row[]): object {
  const texts = rows.map((row) =>
    Object.fromEntries(Object.entries(row).map(([key, value]) => [key, String(value ?? '')])),
  );
  return { [name]: { recordcount: String(rows.length), [item]: texts.length === 1 ? texts[0] : texts } };
}

/** The rows of a page, which is counted from 1. */
export const page = <Entry>(rows: Entry[], number: string | undefined, size: string | undefined): Entry[] => {
  const count = Number(size) || 10;
  const first = (Math.max(1, Number(number) || 1) - 1) * count;
  return rows.slice(first, first + count);
};

/** A date as the vendor writes it, such as "07-Jan-2027". */
export function dayText(date: Date): string {
  const month = monthNames[date.getMonth()]!;
  const name = month.charAt(0) + month.slice(1).toLowerCase();
  return `${String(date.getDate()).padStart(2, '0')}-${name}-${date.getFullYear()}`;
}

/** Such a date read again; nothing for "-". */
export function dayOf(text: string | undefined): Date | undefined {
  const [, day, month = '', year] = /^(\d+)-(\w{3})-(\d{4})$/.exec(text ?? '') ?? [];
  const index = monthNames.indexOf(month.toUpperCase() as (typeof monthNames)[number]);
  return index < 0 ? undefined : new Date(Number(year), index, Number(day));
}

/** The working day that lies so many of them from a date; 0 is the date itself, or the Friday before it. */
export function workingDay(from: Date, away: number): Date {
  const date = new Date(from.getFullYear(), from.getMonth(), from.getDate());
  const isFree = () => date.getDay() % 6 === 0;
  while (isFree()) date.setDate(date.getDate() - 1);
  for (let left = Math.abs(away); left > 0;) {
    date.setDate(date.getDate() + Math.sign(away));
    if (!isFree()) left--;
  }
  return date;
}

const two = (value: number): string => String(value).padStart(2, '0');

/** A moment as the vendor writes it, such as "2027-01-21 143007". */
export const momentText = (date: Date): string =>
  `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())} ` +
  two(date.getHours()) +
  two(date.getMinutes()) +
  two(date.getSeconds());
