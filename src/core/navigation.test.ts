/*
 * Drives State and viewHistory through the real router with empty components, and reads the name
 * of the screen where a step ends. The visited screens are kept in the module, so a later test
 * goes on from the history that the earlier ones left.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Device } from '@/platform/Device';
import { closeScreens, onScreenChange, router, State, viewHistory } from './navigation';

const screens = ['Main.MarketMain', 'Main.OrderEntry', 'Main.OrderResult', 'Main.MOrderBook'];

beforeEach(() => {
  vi.spyOn(Device.backKey, 'screenOpened').mockReturnValue();
  for (const name of screens) router.addRoute({ name, path: `/${name}`, component: {} });
});

/**
 * The listener is set before the step and takes itself off after one change. A step that changes
 * nothing, such as going to the screen on show, would leave the promise open for good.
 */
const arrived = async (step: () => void) => {
  const done = new Promise((resolve) => {
    const stop = onScreenChange(() => {
      stop();
      resolve(undefined);
    });
  });
  step();
  await done;
  return State.current.name;
};

it('leads past a closed screen to the market, which then has nothing behind it', async () => {
  for (const name of screens) await arrived(() => State.go(name));
  const first = closeScreens(['Main.OrderResult']);
  const second = closeScreens(['Main.OrderResult']);
  first();
  // The step back lands on the result screen, which the second closing still holds, so the history
  // is cut to the market alone.
  expect(await arrived(() => viewHistory.back())).toBe('Main.MarketMain');
  expect(viewHistory.previous()).toBeUndefined();
  second();
  expect(await arrived(() => State.go('Main.OrderResult'))).toBe('Main.OrderResult');
});

it('tells of the screen that comes on show, not of one that it overtook', async () => {
  const seen: string[] = [];
  const stop = onScreenChange((entered) => seen.push(entered));
  State.go('Main.OrderEntry');
  expect(await arrived(() => State.go('Main.MOrderBook'))).toBe('Main.MOrderBook');
  stop();
  expect(seen).toEqual(['Main.MOrderBook']);
});

it('a menu without quick login leads to the password login, and after that to the market', async () => {
  router.addRoute({ name: 'Main.Login', path: '/login', component: {} });
  expect(await arrived(() => State.go('Main.MPINLogin'))).toBe('Main.Login');
  expect(await arrived(() => State.go('Main.MPINRegistration'))).toBe('Main.MarketMain');
  expect(viewHistory.previous()).toBeUndefined();
  expect(await arrived(() => State.go('Main.MPINReset'))).toBe('Main.Login');
});
