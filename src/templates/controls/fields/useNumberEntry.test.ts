// @vitest-environment happy-dom
import { mount } from '@vue/test-utils';
import { afterEach, expect, it } from 'vitest';
import { type Component, defineComponent, h, reactive } from 'vue';
import AmountField from '../AmountField.vue';
import NumberField from '../NumberField.vue';
import StepField from '../StepField.vue';

const fields = { AmountField, NumberField, StepField };

/**
 * Binds a field to a form as a screen would: what the field emits is written to the form, and what
 * a test writes to the form is drawn in the field.
 */
function show(field: keyof typeof fields, value: string, props = {}) {
  const form = reactive({ value, error: undefined as string | undefined });
  const update = (number: string) => (form.value = number);
  const control = defineComponent(() => () => {
    const bound = {
      label: 'Price',
      modelValue: form.value,
      error: form.error,
      'onUpdate:modelValue': update,
    };
    return h(fields[field] as Component, { ...bound, ...props });
  });
  const shown = mount(control, { attachTo: document.body });
  const input = shown.get('input');
  // The message is sought in the whole document, so the body has to be emptied after each test, or
  // a message left by an earlier one would be found.
  const note = () => document.querySelector('[role=alert]')?.textContent;
  // The text must be in the element before the event is sent, as the listener reads it from there.
  const type = (text: string) => {
    input.element.value = text;
    return input.trigger('input');
  };
  return { form, input, type, text: () => input.element.value, note };
}

afterEach(() => (document.body.innerHTML = ''));

it.each(Object.keys(fields) as (keyof typeof fields)[])(
  '%s: a text stays as it is typed, and the form holds its number',
  async (field) => {
    const { form, input, type, text } = show(field, '1');
    // A comma before three digits groups them, so "1,500" is 1500; before two it is a decimal
    // sign, so "1,50" is 1.50.
    for (const [typed, number] of [
      ['418,', '418'],
      ['418,5', '418.5'],
      ['1,50', '1.50'],
      ['1,500', '1500'],
    ] as const) {
      await type(typed);
      expect([text(), form.value]).toEqual([typed, number]);
    }
    await input.trigger('blur');
    expect(text()).toBe('1500');
  },
);

it('says what is wrong with a text once the client has left it, and keeps it', async () => {
  const { form, input, type, text, note } = show('NumberField', '', { decimals: 0 });
  await type('10.5');
  expect(note()).toBeUndefined();
  // Leaving drops the typed text, yet "10.5" still shows, because the form holds the unread text
  // itself and not an empty value.
  await input.trigger('blur');
  expect([text(), Number(form.value)]).toEqual(['10.5', NaN]);
  expect(note()).toBe('Enter a whole number, such as 1500');
  // A number that can be read also takes back the mark that the field was left, so the next
  // half-typed text is no fault at first.
  await type('105');
  expect([note(), form.value]).toEqual([undefined, '105']);
});

it('says it at once when the form is refused, rather than what the form says', async () => {
  const { form, input, type, note } = show('StepField', '');
  await type('1,500,50');
  form.error = 'Enter a price';
  await input.trigger('focus');
  expect(note()).toBe('Enter a number without commas, such as 1500.50');
});

it('shows the number that the form puts in place of a typed one', async () => {
  const { form, input, type, text } = show('StepField', '');
  await type('1,500');
  // "1,500" is held as "1500". That no longer equals the form's "1501", so the typed text gives
  // way.
  form.value = '1501';
  await input.trigger('focus');
  expect(text()).toBe('1501');
});

it.each(['1', ''])(
  'a price that comes between the tap and the first key is replaced too, after "%s"',
  async (value) => {
    const { form, input, text } = show('StepField', value);
    input.element.focus();
    form.value = '1833.10';
    // The selection is renewed a tick after the new text is drawn, which a timer outlasts.
    // "1833.10" has seven characters, hence 0 to 7.
    await new Promise((done) => setTimeout(done));
    const { selectionStart, selectionEnd } = input.element;
    expect([text(), selectionStart, selectionEnd]).toEqual(['1833.10', 0, 7]);
  },
);
