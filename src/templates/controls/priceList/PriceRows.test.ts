// @vitest-environment happy-dom
import { enableAutoUnmount, mount } from '@vue/test-utils';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { nextTick } from 'vue';
import { fn_Scrip } from '@/core/fn_Scrip';
import { PriceList } from '@/market/priceList/PriceList';
import PriceRows from './PriceRows.vue';

enableAutoUnmount(afterEach);
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * Each token is the scrip's index, so all 200 differ and a row can be followed when the order
 * changes.
 */
const scrips = Array.from({ length: 200 }, (_, Token) =>
  Object.assign(new fn_Scrip(), { ScripDet: { MktSegId: 1, MapMktSegId: 1, Token } }),
);

/** A list that the market puts in order. */
class Movers extends PriceList {
  override readonly movesItself = true;
  reload() {}
  list(order: readonly fn_Scrip[]) {
    this.showLoaded(order);
    return nextTick();
  }
}

/**
 * A finger's tap is a pointerdown and then a click whose detail is 1; a click made by the keyboard
 * has 0.
 */
const tap = (button: Element) => {
  button.dispatchEvent(new MouseEvent('pointerdown', { bubbles: true }));
  button.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }));
};

it('takes each tap while only rows below it move, and none on what has just slid there', async () => {
  const movers = new Movers('MTLREQ');
  await movers.list(scrips);
  const shown = mount(PriceRows, { props: { list: movers, label: 'Toppers' }, attachTo: document.body });
  // Looked up anew for each tap, since another row's button may stand third by then.
  const third = () => shown.findAll('li')[2]!.find('button').element;
  const isOpen = () => movers.MWScripList[2]!.Visible;

  // Only the fourth row goes, so the third is still token 2 and the tap counts.
  await movers.list(scrips.filter((_, place) => place !== 3));
  tap(third());
  expect(isOpen()).toBe(true);

  // Without the first row everything moves up, and token 3 is now third. The tap was meant for
  // token 2, so it must open nothing until some time has passed.
  await movers.list(scrips.slice(1));
  tap(third());
  expect(isOpen()).toBe(false);
  vi.advanceTimersByTime(500);
  tap(third());
  expect(isOpen()).toBe(true);
});
