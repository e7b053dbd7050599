// @vitest-environment happy-dom
import { mount } from '@vue/test-utils';
import { expect, it } from 'vitest';
import { defineComponent, ref } from 'vue';
import CustomDropdown from './CustomDropdown.vue';

const exchanges = [
  { Name: 'NSE', Value: 1 },
  { Name: 'BSE', Value: 2 },
];

function show(first?: unknown) {
  const data = ref<typeof exchanges | undefined>(exchanges);
  const chosen = ref(first);
  const heard: unknown[] = [];
  const screen = defineComponent({
    components: { CustomDropdown },
    setup: () => ({ data, chosen, onChange: () => heard.push(chosen.value) }),
    template: '<CustomDropdown v-model:selected-item="chosen" label="Exchange" :data @change="onChange" />',
  });
  const IonPopover = { props: ['isOpen'], template: '<div v-if="isOpen"><slot /></div>' };
  const shown = mount(screen, { global: { stubs: { IonPopover } } });
  return { shown, data, chosen, heard, box: shown.get('button') };
}

it('a pick sets the value, then tells the screen', async () => {
  const { shown, chosen, heard, box } = show();
  expect(box.text()).toBe('NSE');
  await box.trigger('click');
  await shown.findAll('[role=option]')[1]!.trigger('click');
  await shown.vm.$nextTick();
  expect([chosen.value, heard, box.text()]).toEqual([2, [2], 'BSE']);
  expect(shown.find('[role=option]').exists()).toBe(false);
});

it('shows what the screen sets, and keeps its text for a value that no item has', async () => {
  const { shown, data, chosen, box } = show('2');
  expect(box.text()).toBe('BSE');
  chosen.value = 7;
  await shown.vm.$nextTick();
  expect(box.text()).toBe('BSE');
  data.value = undefined;
  await box.trigger('click');
  expect(shown.find('[role=option]').exists()).toBe(false);
});
