/*
 * Checks the order of steps when a client logs off before the app closes, and how long the app
 * waits for the server. Each test starts with a logged-in client.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { eventually, type FakeServices, startWithFakeServices } from '@/testing/fakeServices';
import { Global } from './Global';
import { logOffBeforeExit } from './session';
import { ViewGlobal } from './ViewGlobal';

let services: FakeServices;
beforeEach(() => {
  services = startWithFakeServices();
  ViewGlobal.viewHistory = { clearHistory: vi.fn(), clearCache: vi.fn() } as never;
  // Without a token logOffBeforeExit calls exit at once and sends nothing.
  Object.assign(Global.User, { UserId: 'U', GroupId: 'G', UserCode: 'C', QCToken: 'token' });
});

it('ends the session on the server, then on the device, and then leaves the app', async () => {
  // By the time exit runs, endSession has put a fresh guest in Global.User, so the token is gone.
  const exit = vi.fn(() => expect(Global.User.QCToken).toBe(''));
  services.answer('LogOff', { ResponseStatus: true });
  logOffBeforeExit(exit);
  await eventually(() => expect(exit).toHaveBeenCalledOnce());
  expect(services.sent('LogOff')).toEqual(['67=U|396=G|MID=1|397=C|4=token|5018=0|5015=HTML5|FAVMOD=1']);
});

it('leaves the app after two seconds when the server stays silent', async () => {
  // The clock is faked before the call because logOffBeforeExit sets its timer straight away.
  vi.useFakeTimers();
  const exit = vi.fn();
  // This promise never settles, so only the timer can call exit: not yet at 1900 ms, but by 2100,
  // past the limit of 2000.
  services.answer('LogOff', () => new Promise(() => undefined));
  logOffBeforeExit(exit);
  await vi.advanceTimersByTimeAsync(1900);
  expect(exit).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(200);
  expect(exit).toHaveBeenCalledOnce();
  vi.useRealTimers();
});
