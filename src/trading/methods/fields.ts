import {
  C_S_FIELD_DELIMITER as fieldEnd,
  C_S_NAMEVALUE_DELIMITER as nameEnd,
  C_S_RECORD_DELIMITER as partEnd,
} from '@/core/constants';
import { fn_HashTable } from '@/core/fn_HashTable';

/** An entry without value stands for a field without "=". */
type FieldTable = fn_HashTable<string | undefined>;

/**
 * The value of the first field with this tag, up to the next "|"; the empty text when there is none. Blanks
 * around the tag and after the "=" don't count.
 */
export function FindValue(text: string | undefined, tag: string): string {
  const name = tag.trim();
  if (!text || !name) return '';
  for (let at = text.indexOf(name); at >= 0; at = text.indexOf(name, at + 1)) {
    const equals = skipBlanks(text, at + name.length);
    if (text[equals] !== nameEnd || !beginsField(text, at)) continue;
    const start = skipBlanks(text, equals + 1);
    const end = text.indexOf(fieldEnd, start);
    return end < 0 ? text.slice(start) : text.slice(start, end);
  }
  return '';
}

function skipBlanks(text: string, from: number): number {
  while (text[from] === ' ') from++;
  return from;
}

function beginsField(text: string, at: number): boolean {
  let before = at - 1;
  while (text[before] === ' ') before--;
  return before < 0 || text[before] === fieldEnd || text[before] === partEnd;
}

function fieldTable(text: string | undefined, delimiter: string): FieldTable {
  const table: FieldTable = new fn_HashTable();
  if (typeof text !== 'string') return table;
  for (const field of text.split(delimiter)) {
    const equals = field.indexOf(nameEnd);
    if (equals < 0) table.setItem(field, undefined);
    else table.setItem(field.slice(0, equals), valueFrom(field, equals + 1));
  }
  return table;
}

/** A value ends at a second "=". Searching costs half of splitting, and every price message passes here. */
function valueFrom(field: string, start: number): string {
  const end = field.indexOf(nameEnd, start);
  return end < 0 ? field.slice(start) : field.slice(start, end);
}

/** The "|" fields of a message by tag; of a repeated tag the last one. */
export function LookUp(message: string | undefined): FieldTable {
  return fieldTable(message, fieldEnd);
}

/** The "$" parts of a record by tag; of a repeated tag the last one. */
export function RecordDelimitLookUp(record: string | undefined): FieldTable {
  return fieldTable(record, partEnd);
}

export function Trim(value: string | number): string {
  return value.toString().replaceAll(' ', '');
}

export function RemoveFieldDelimiter(text: string): string {
  return text.endsWith(fieldEnd) ? text.slice(0, -1) : text;
}

/** An error text that came as a field: "=" travels in it as "@^". */
export function GetErrorMessage(field: string): string {
  return afterName(field).replaceAll('@^', nameEnd);
}

/** What follows the first "=", or the whole text when there is none. */
export function afterName(field: string): string {
  return field.slice(field.indexOf(nameEnd) + 1);
}
