/** What a field accepts. */
export interface EntryRule {
  /** Characters that are dropped wherever they stand. */
  refused?: RegExp;
  /** Whether a text goes too far; then what was just entered gives way, from its end. */
  tooMuch?: (text: string) => boolean;
  change?: (text: string) => string;
}

interface Entry {
  text: string;
  caret: number;
}

/**
 * Applies a rule to a field after an entry: a key, a paste, a suggestion of the keyboard. It goes by the text
 * alone, since soft keyboards report no key codes. What stood in the field before is never cut.
 */
export function acceptEntry(before: string, after: Entry, rule: EntryRule): Entry {
  const { refused = /$^/g, tooMuch, change } = rule;
  const end = after.text.slice(after.caret);
  const startLength = Math.min(sharedStart(before, after.text), after.caret, before.length - end.length);
  const start = after.text.slice(0, Math.max(startLength, 0)).replace(refused, '');
  const rest = end.replace(refused, '');
  let entered = after.text.slice(Math.max(startLength, 0), after.caret).replace(refused, '');
  while (entered !== '' && tooMuch?.(start + entered + rest)) entered = entered.slice(0, -1);
  const text = start + entered + rest;
  return { text: change ? change(text) : text, caret: start.length + entered.length };
}

function sharedStart(one: string, other: string): number {
  let length = 0;
  while (length < one.length && one[length] === other[length]) length++;
  return length;
}
