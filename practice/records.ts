type Value = string | number | boolean;
export type Fields = readonly (readonly [tag: string | number, value: Value])[];

/** A value as the app reads it; what would end it, or the record around it, is dropped. */
function written(value: Value, delimiters: RegExp): string {
  if (typeof value === 'string') return value.replace(delimiters, ' ');
  return typeof value === 'number' ? String(value) : value ? 'True' : 'False';
}

/** A figure with its digits in groups, as some brokers write what people read. */
export function grouped(figure: string | number): string {
  const decimals = String(figure).split('.')[1]?.length ?? 0;
  return Number(figure).toLocaleString('en-IN', {
    minimumFractionDigits: decimals,
    maximumFractionDigits: decimals,
  });
}

/** Writes a record that is read by position. One written with "," may be a value of one written with "|". */
export const row = (values: readonly Value[], between = '|'): string =>
  values.map((value) => written(value, between === ',' ? /[|$#,]/g : /[|$#]/g)).join(between);

/** Writes records that are read by position, as a list. */
export const table = (records: readonly (readonly Value[])[], between = '$', within = '|'): string =>
  records.map((values) => row(values, within)).join(between);

/** Writes "tag=value" fields. Between "|", a value may be a list or a record of its own. */
export const tagged = (fields: Fields, between: '|' | '$' = '|'): string =>
  fields.map(([tag, value]) => `${tag}=${written(value, between === '|' ? /\|/g : /[|$#]/g)}`).join(between);
