import type { ObjectDirective } from 'vue';
import { acceptEntry, type EntryRule } from './enteredText';

type Field = HTMLInputElement | HTMLTextAreaElement;

/** Attributes that a field gets where its template leaves them out; they choose its soft keyboard. */
export interface FieldHelp {
  inputmode?: 'numeric' | 'decimal';
  autocapitalize?: 'characters';
  min?: '0';
}

/** The field that a directive stands on, or the one inside the control that it stands on. */
export function fieldOf(element: HTMLElement): Field | null {
  return element.matches('input, textarea') ? (element as Field) : element.querySelector('input, textarea');
}

/**
 * Makes a directive that keeps a field to a rule, which follows the directive's value. Models bound to the
 * field only ever see accepted text.
 */
export function entryFilter<Value = undefined>(
  ruleFor: (value: Value) => EntryRule,
  helpFor: (value: Value) => FieldHelp = () => ({}),
): ObjectDirective<HTMLElement, Value> {
  const rules = new WeakMap<HTMLElement, EntryRule>();
  return {
    mounted(element, { value }) {
      const field = fieldOf(element);
      if (!field) return;
      rules.set(element, ruleFor(value));
      for (const [name, help] of Object.entries(helpFor(value))) {
        if (!field.hasAttribute(name)) field.setAttribute(name, help);
      }
      listen(field, () => rules.get(element)!);
    },
    updated(element, { value, oldValue }) {
      if (rules.has(element) && value !== oldValue) rules.set(element, ruleFor(value));
    },
  };
}

function listen(field: Field, rule: () => EntryRule): void {
  let before = field.value;

  function accept(): boolean {
    const { value, selectionStart } = field;
    const caret = selectionStart ?? value.length;
    const accepted = acceptEntry(before, { text: value, caret }, rule());
    before = accepted.text;
    if (accepted.text === value) return false;
    field.value = accepted.text;
    if (selectionStart !== null) field.setSelectionRange(accepted.caret, accepted.caret);
    return true;
  }

  field.addEventListener('beforeinput', () => (before = field.value));
  // Ahead of the listeners that hand the text to a model.
  field.addEventListener(
    'input',
    (event) => {
      // A keyboard that is still composing a word loses its place when only the letters' case is changed.
      const composing = (event as InputEvent).isComposing && rule().change !== undefined;
      if (!composing) accept();
    },
    { capture: true },
  );
  field.addEventListener('compositionend', () => {
    if (accept()) field.dispatchEvent(new Event('input', { bubbles: true }));
  });
  if (rule().change && accept()) field.dispatchEvent(new Event('input', { bubbles: true }));
}
