/*
 * Plays the device for a fresh monitor: `goes` holds the callback it registered with the network,
 * and fake timers stand in for the clock.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Device } from '@/platform/Device';
import { startWithFakeServices } from '@/testing/fakeServices';
import { Global } from '../Global';
import { ViewGlobal } from '../ViewGlobal';
import { ConnectivityMonitor } from './ConnectivityMonitor';
import { openDialogs } from './dialogs';

let goes: (online: boolean) => void;
beforeEach(() => {
  startWithFakeServices();
  vi.useFakeTimers();
  vi.spyOn(Device.network, 'onChange').mockImplementation((call) => void (goes = call));
  new ConnectivityMonitor().startWatching();
});
afterEach(() => void vi.useRealTimers());

it('tells everybody at once that the network is gone, and the client after a second', () => {
  const told: boolean[] = [];
  Global.pubsub.subscribe('NW:SWITCH', (_topic, online) => void told.push(online));
  // The return after 900 ms cancels the wait; otherwise the second 900 would pass the one-second
  // mark and open the popup.
  for (const online of [false, true]) {
    goes(online);
    expect(ViewGlobal.isNetworkAvailable).toBe(online);
    vi.advanceTimersByTime(900);
    expect(openDialogs).toHaveLength(0);
  }
  expect(told).toEqual([false, true]);

  goes(false);
  vi.advanceTimersByTime(600);
  // A repeated loss doesn't restart the wait: 600 + 400 ms after the first one the popup is there.
  goes(false);
  vi.advanceTimersByTime(400);
  expect(openDialogs).toHaveLength(1);
  goes(false);
  vi.advanceTimersByTime(2_000);
  expect(openDialogs).toHaveLength(1);
  goes(true);
  expect(openDialogs).toHaveLength(0);
});
