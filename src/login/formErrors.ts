/** What is wrong with a form: the text stands at its field until the next attempt. */
export type FieldErrors<Field extends string> = Partial<Record<Field, string>>;

export type FoundError<Field extends string> = readonly [field: Field, text: string | undefined];

/** The first error of each field. */
export function byField<Field extends string>(found: readonly FoundError<Field>[]): FieldErrors<Field> {
  const errors: FieldErrors<Field> = {};
  for (const [field, text] of found) errors[field] ??= text;
  return errors;
}

/** All errors in one text, numbered from 1. */
export function numbered(found: readonly FoundError<string>[]): string {
  const lines = found.map(([, text], index) => `\n${index + 1}.${text ?? ''}.`);
  return `${found.length} error(s) as follows:- \n${lines.join('')}`;
}

/** Characters that would end a field of a request, or the request. */
const delimiters = /[|/=]/;

export const delimiterProblem = 'Leave out the characters / | and =';

/** Finds typed values that can't travel as they are. An encrypted value needs no such care. */
export function withDelimiters<Field extends string>(values: Record<Field, string>): FoundError<Field>[] {
  return having(delimiters, delimiterProblem, values);
}

/** The same for secrets, whose other delimiters are written in the way that the server undoes. */
export function withBars<Field extends string>(values: Record<Field, string>): FoundError<Field>[] {
  return having(/\|/, 'Leave out the character |', values);
}

function having<Field extends string>(
  characters: RegExp,
  problem: string,
  values: Record<Field, string>,
): FoundError<Field>[] {
  return (Object.keys(values) as Field[])
    .filter((field) => characters.test(values[field]))
    .map((field) => [field, problem]);
}
