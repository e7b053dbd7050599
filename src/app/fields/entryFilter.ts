import type { ObjectDirective } from 'vue';
import { acceptEntry, type EntryRule } from './enteredText';

type Field = HTMLInputElement | HTMLTextAreaElement;

/** Attributes that a field gets where its template leaves them out; they choose its soft keyboard. */
interface FieldHelp {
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
  let composing = false;

  const accepted = () => {
    const { value: text, selectionStart } = field;
    return acceptEntry(before, { text, caret: selectionStart ?? text.length }, rule());
  };

  function clean(): boolean {
    const { text, caret } = accepted();
    const changed = text !== field.value;
    before = text;
    if (!changed) return false;
    const hasCaret = field.selectionStart !== null;
    field.value = text;
    if (hasCaret) field.setSelectionRange(caret, caret);
    return true;
  }

  const announce = () => field.dispatchEvent(new Event('input', { bubbles: true }));

  // Ahead of the listeners that hand the text to a model.
  const first = { capture: true };
  field.addEventListener('beforeinput', () => {
    if (!composing) before = field.value;
  });
  field.addEventListener('compositionstart', () => {
    before = field.value;
    composing = true;
  });
  field.addEventListener(
    'input',
    (event) => {
      if (!composing) clean();
      // A keyboard repeats its whole word when the text is changed under it: that waits until it is done.
      else if (accepted().text !== field.value) event.stopImmediatePropagation();
    },
    first,
  );
  field.addEventListener(
    'compositionend',
    () => {
      composing = false;
      if (clean()) announce();
    },
    first,
  );
  if (rule().change && clean()) announce();
}
