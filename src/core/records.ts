import { type Dictionary, dictionary } from './Global';

export type Field = readonly [tag: string | number, value: unknown];

const endsOfField = /[|/]/g;
/** Some services take a "/" as a part of the value. */
export const endOfFieldOnly = /\|/g;

/**
 * Writes fields as "tag=value|tag=value". What would end the field or the whole request ("|" and "/") is
 * dropped from the values, so that a value from outside never adds a field.
 */
export function tagValues(fields: readonly Field[], unsafe = endsOfField): string {
  return fields.map(([tag, value]) => `${tag}=${safeValue(value, unsafe)}`).join('|');
}

/** Writes values as "value|value", for the services that go by position. */
export function positional(values: readonly unknown[], unsafe = endsOfField): string {
  return values.map((value) => safeValue(value, unsafe)).join('|');
}

function safeValue(value: unknown, unsafe: RegExp): string {
  return value === undefined || value === null ? '' : String(value).replace(unsafe, '');
}

/** Makes an encrypted text safe inside a record, in the way that the server undoes. */
export function replaceDelimiters(encrypted: string): string {
  return encrypted.replaceAll('/', '::').replaceAll('=', '**');
}

/** Reads "tag=value" fields; the value is all that follows the first "=". A later field replaces an earlier. */
export function readTagValues(text: string, delimiter = '|'): Dictionary {
  const fields = dictionary();
  for (const field of text.split(delimiter)) {
    const end = field.indexOf('=');
    if (end > 0) fields[field.slice(0, end)] = field.slice(end + 1);
    else if (end < 0 && field !== '') fields[field] = '';
  }
  return fields;
}
