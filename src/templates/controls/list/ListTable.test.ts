// @vitest-environment happy-dom
import { mount } from '@vue/test-utils';
import { expect, it, vi } from 'vitest';
import type { Column } from './columns';
import ListTable from './ListTable.vue';

interface Share {
  name: string;
  quantity: string;
  gain: string;
}

/**
 * One gain and one loss, both without commas or a plus, so that the signs and commas in the
 * expected texts must come from the table.
 */
const shares: Share[] = [
  { name: 'ASTERA', quantity: '120', gain: '24288.00' },
  { name: 'BRIGHTWAY', quantity: '300', gain: '-5835.00' },
];

/**
 * Quantity has no place in a phone's two lines, which makes it the one that only an open row
 * tells.
 */
const columns: Column<Share>[] = [
  { caption: 'Scrip', value: ({ name }) => name, place: 'headline', sortable: true },
  { caption: 'Quantity', value: ({ quantity }) => quantity },
  { caption: 'Gain', value: ({ gain }) => gain, place: 'value', gain: true },
];

async function show(width: number, openRow?: Share, more: Column<Share>[] = []) {
  // The test's DOM does no layout and would give every element a width of 0, so the width that
  // decides between lines and table is set here.
  vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockReturnValue(width);
  const shown = mount(ListTable<Share>, {
    props: {
      label: 'Shares',
      columns: [...columns, ...more],
      rows: shares,
      keyOf: ({ name }: Share) => name,
      openRow,
    },
  });
  await shown.vm.$nextTick();
  return shown;
}

it('on a phone a row tells its headline and value, and the rest when it is open', async () => {
  const shown = await show(366, shares[1]);
  const [closed, open] = shown.findAll('li').map((row) => row.text());
  expect(closed).toMatch(/^ASTERA\s*\+24,288.00$/);
  expect(open).toMatch(/^BRIGHTWAY\s*−5,835.00\s*Quantity\s*300$/);
  // The table does not open the row itself. It hands the row to its owner, who answers with
  // `openRow`.
  await shown.findAll('li button')[0]!.trigger('click');
  expect(shown.emitted('toggle')).toEqual([[shares[0]]]);
});

it('on a tablet every column has its heading, and nothing is left to open', async () => {
  // A row is given as open on purpose: with room for all columns that must change nothing.
  const shown = await show(940, shares[1]);
  expect(shown.get('.heads').text()).toMatch(/^Scrip\s*Quantity\s*Gain$/);
  expect(shown.findAll('li').map((row) => row.text())).toEqual([
    expect.stringMatching(/ASTERA.*120.*\+24,288.00/),
    expect.stringMatching(/BRIGHTWAY.*300.*−5,835.00/),
  ]);
  expect(shown.find('li button').exists()).toBe(false);
  await shown.get('.heads button').trigger('click');
  expect(shown.emitted('sort')).toEqual([[columns[0]]]);
});

it('draws rows that read the same as often as they came, however often they are read again', async () => {
  // The name is the key, so two rows share the key "same". Reversing the order and turning it back
  // makes them move, and each reading brings new objects, so identity cannot tell them apart
  // either.
  const shown = await show(366);
  const names = ['first', 'same', 'same', 'last'];
  const read = (order: string[]) => order.map((name) => ({ ...shares[0]!, name }));
  for (const order of [names, names.toReversed(), names]) await shown.setProps({ rows: read(order) });
  expect(shown.findAll('li').map((row) => row.text().split('+')[0])).toEqual(names);
});

it('columns that have no room on a tablet are told as on a phone', async () => {
  // Each value needs 99 pixels: ten digits of 8.45 and four marks of 3.6 make 98.9. Twelve such
  // columns take 1188, more than the 940 there are.
  const wide = Array.from({ length: 12 }, (_, index) => ({
    caption: `Value ${index}`,
    value: () => '1,12,34,567.00',
  }));
  const shown = await show(940, undefined, wide);
  expect(shown.findAll('li')[0]!.text()).toMatch(/^ASTERA\s*\+24,288.00$/);
});

it('a gain that has outgrown the table does not bring it back with each reading', async () => {
  const isTable = () => !shown.find('li button, li .lines').exists();
  const shown = await show(
    680,
    undefined,
    Array.from({ length: 5 }, (_, index) => ({ caption: `Value ${index}`, value: () => '1,234.00' })),
  );
  expect(isTable()).toBe(true);
  // The long gain drives the rows into lines. The second gain is one that fitted before, yet the
  // lines stay, or the layout would jump to and fro as prices change.
  for (const gain of ['123456789012345678.00', '24288.00']) {
    await shown.setProps({ rows: [{ ...shares[0]!, gain }] });
    expect(isTable()).toBe(false);
  }
});
