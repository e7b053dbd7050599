// @vitest-environment happy-dom
import { mount } from '@vue/test-utils';
import { expect, it, vi } from 'vitest';
import { h, reactive } from 'vue';
import PinPad from './PinPad.vue';

// The test follows one PIN from its first digit to its completion, so each step relies on the
// digits the earlier ones left.
it('takes four digits from pad and keyboard, once, and none while they are checked or typed elsewhere', async () => {
  const state = reactive({ pin: '', disabled: false });
  const complete = vi.fn();
  const pad = mount(
    () => [
      h(PinPad, {
        label: 'MPIN',
        modelValue: state.pin,
        'onUpdate:modelValue': (pin: string) => (state.pin = pin),
        disabled: state.disabled,
        onComplete: complete,
      }),
      h('input'),
    ],
    { attachTo: document.body },
  );
  // Keys bubble up from the body unless another target is given. The tick lets the new PIN come
  // back to the pad as its model value before the next key.
  const press = async (key: string, target: Element = document.body) => {
    target.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
    await pad.vm.$nextTick();
  };
  await pad.findAll('button')[0]!.trigger('click');
  await press('7', pad.get('input').element);
  // The button has given "1". "x" is ignored, "2" makes "12", Backspace takes it back, and "0" and
  // "3" lead to "103".
  for (const key of ['x', '2', 'Backspace', '0', '3']) await press(key);
  expect([state.pin, pad.get('[role=status]').text()]).toEqual(['103', '3 of 4 digits']);
  state.disabled = true;
  await pad.vm.$nextTick();
  await press('4');
  state.disabled = false;
  await pad.vm.$nextTick();
  for (const key of ['5', '6']) await press(key);
  expect(complete.mock.calls).toEqual([['1035']]);
  pad.unmount();
  await press('Backspace');
  expect(state.pin).toBe('1035');
});
