// @vitest-environment happy-dom
import { enableAutoUnmount, mount } from '@vue/test-utils';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AlertList } from '@/alerts/AlertList';
import { priceAlert } from '@/alerts/PriceAlert';
import AlertScrips from './AlertScrips.vue';

enableAutoUnmount(afterEach);
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const alertOf = (id: number, nTriggered = '0') =>
  priceAlert(
    { nMarketSegmentId: '1', nToken: '7', pSymbol: 'ASTERA', QueryStampId: String(id), nTriggered },
    false,
  );

function show(...alerts: ReturnType<typeof alertOf>[]) {
  const list = new AlertList('pending');
  const read = (...AlertDataList: typeof alerts) =>
    list.replaceRows([{ ScripData: { MktSegId: 1, Token: '7' }, AlertDataList, AlertColor: '' }]);
  read(...alerts);
  list.details.toggle(list.rowsOnShow[0]!);
  const props = { list, label: 'Pending', emptyText: '' };
  const shown = mount(AlertScrips, { props, attachTo: document.body });
  const remove = (place: number) => shown.findAll<HTMLElement>('.danger')[place]!.element;
  const removed = () =>
    (shown.emitted<[{ QueryStampId: number }]>('remove') ?? []).map(([alert]) => alert.QueryStampId);
  return { shown, read, remove, removed };
}

const press = (button: HTMLElement) => button.dispatchEvent(new MouseEvent('pointerdown', { bubbles: true }));
const lift = (button: HTMLElement) =>
  button.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }));

it('removes the alert that was under the finger, and none that has just come there', async () => {
  const { shown, read, remove, removed } = show(alertOf(1), alertOf(2), alertOf(3));
  press(remove(0));
  read(alertOf(2), alertOf(3));
  await shown.vm.$nextTick();
  lift(remove(0));
  expect(removed()).toEqual([]);

  press(remove(0));
  lift(remove(0));
  expect(removed()).toEqual([]);
  vi.advanceTimersByTime(500);
  press(remove(0));
  lift(remove(0));
  expect(removed()).toEqual([2]);
});

it('names a scrip whose alerts have all triggered', () => {
  expect(show(alertOf(1, '1')).shown.text()).toContain('ASTERA');
});
