// @vitest-environment happy-dom
import { mount } from '@vue/test-utils';
import { expect, it } from 'vitest';
import { defineComponent } from 'vue';
import TextField from '@/templates/controls/TextField.vue';
import { installDirectives } from './directives';

/**
 * Mounts a template with the directives installed and gives a test the means to type into its
 * first input and read the model, which must be called "text". It is attached to the document
 * because an element outside it cannot take the focus.
 */
function show(template: string, data: object) {
  const component = defineComponent({ components: { TextField }, data: () => ({ ...data }), template });
  const shown = mount(component, {
    attachTo: document.body,
    global: { plugins: [{ install: installDirectives }] },
  });
  const field = shown.get('input').element;
  /** A soft keyboard changes the text and reports no key. */
  const enter = async (text: string) => {
    // The filter notes here what stood in the field before the entry.
    field.dispatchEvent(new Event('beforeinput'));
    field.value = text;
    // The filter takes what lies before the caret as just entered, so the caret goes to the end,
    // as after typing.
    field.setSelectionRange(text.length, text.length);
    field.dispatchEvent(new Event('input', { bubbles: true }));
    // Lets Vue render, which also brings a changed directive value to the filter.
    await shown.vm.$nextTick();
  };
  return { shown, field, enter, model: () => (shown.vm as unknown as { text: string }).text };
}

it.each(['<input v-model="text" v-valid-num />', '<TextField v-model="text" label="Code" v-valid-num />'])(
  'the model never sees what is refused: %s',
  async (template) => {
    const seen: string[] = [];
    const { shown, field, enter, model } = show(template, { text: '' });
    // A synchronous watcher records each value the model takes, even one that is corrected within
    // the same tick.
    shown.vm.$watch('text', (text: string) => seen.push(text), { flush: 'sync' });
    await enter('4x');
    await enter('4y2');
    expect([field.value, model(), seen]).toEqual(['42', '42', ['4', '42']]);
    expect(field.inputMode).toBe('numeric');
  },
);

it('a word that a keyboard composes is left alone until it is done', async () => {
  const { field, enter, model } = show('<TextField v-model="text" label="Code" v-valid-num />', { text: '' });
  field.dispatchEvent(new Event('compositionstart'));
  await enter('4');
  await enter('4x');
  // "4x" would be cut to "4", so its input event is stopped: the field keeps the text and the
  // model its last value.
  expect([field.value, model()]).toEqual(['4x', '4']);
  await enter('4x2');
  field.dispatchEvent(new Event('compositionend'));
  expect([field.value, model()]).toEqual(['42', '42']);
});

it('a limit of decimals follows the template', async () => {
  const template = '<input v-model="text" v-valid-number="{ noofdecimal: places }" />';
  const { shown, enter, model } = show(template, { text: '', places: 2 });
  await enter('1.2345');
  expect(model()).toBe('1.23');
  // The new render hands the directive a new object, and with it a new rule.
  await shown.setData({ places: 4 });
  await enter('1.2345');
  expect(model()).toBe('1.2345');
});

it('capitals: also what stands in the field at first', async () => {
  const { shown, model } = show('<input v-model="text" v-uppercased />', { text: 'ab' });
  // The filter rewrites the initial text on mounting and announces it with an input event, without
  // any entry.
  await shown.vm.$nextTick();
  expect(model()).toBe('AB');
});

it('a full box hands the focus to the next', async () => {
  // Each field needs a container of its own, as the directive looks for the next field in its
  // parent's next sibling.
  const box = '<p><input v-model="text" maxlength="1" v-move-next-text-field /></p>';
  const { shown, enter } = show(`<div>${box}${box}</div>`, { text: '' });
  await enter('7');
  expect(document.activeElement).toBe(shown.findAll('input')[1]!.element);
});
