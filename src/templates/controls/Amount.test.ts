// @vitest-environment happy-dom
import { mount } from '@vue/test-utils';
import { expect, it } from 'vitest';
import Amount from './Amount.vue';

it.each([
  ['2220.00', '+₹2,220.00', 'up'],
  [-35, '−₹35', 'down'],
  ['-0.00', '₹0.00', undefined],
  ['(3118.75)', '(3,118.75)', 'down'],
  ['NA', 'NA', undefined],
])('writes %s as %s', (value, text, style) => {
  const shown = mount(Amount, { props: { value, currency: '₹' } });
  expect(shown.text()).toBe(text);
  expect(shown.classes()).toEqual(style ? ['number', style] : ['number']);
});
