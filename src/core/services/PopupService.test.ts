/*
 * Checks how a question becomes true or false on both paths: the app's own dialog, answered here
 * through the newest entry of `openDialogs`, and the device's confirm, which a mock replaces.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { startWithFakeServices } from '@/testing/fakeServices';
import { Device } from '@/platform/Device';
import { Global } from '../Global';
import { newGuestUser } from '../session';
import { openDialogs } from './dialogs';

beforeEach(() => void startWithFakeServices());

// The numbers are button positions from 1, with 0 for no button; as "No" stands first, only 2
// agrees.
it.each([
  ['yes', 2, true],
  ['no', 1, false],
  ['a dismissal', 0, false],
])('a question that is answered with %s', async (_name, button, agreed) => {
  const answer = Global.Popup.ask('Lists', 'Do you want to delete the list?');
  const dialog = openDialogs.at(-1)!;
  expect(dialog.buttons?.map(({ text }) => text)).toEqual(['No', 'Yes']);
  dialog.close(button);
  expect(await answer).toBe(agreed);
});

it('a question that has lost its sense is taken back, and that is a no', async () => {
  const sense = new AbortController();
  const answer = Global.Popup.ask('Order', 'Do you want to go on?', { signal: sense.signal });
  // Works before anything is awaited, because `ask` opens the dialog and listens to the signal
  // synchronously.
  sense.abort();
  expect([await answer, openDialogs]).toEqual([false, []]);
});

it('on a phone is asked by the device, and its answer is lost with the session', async () => {
  const confirm = vi.fn(async () => true);
  vi.spyOn(Device, 'dialogs', 'get').mockReturnValue({ alert: vi.fn(), confirm });
  expect(await Global.Popup.ask('Exit', 'Sure?', { yes: 'Ok', no: 'Cancel' })).toBe(true);
  expect(confirm).toHaveBeenCalledWith('Exit', 'Sure?', 'Ok', 'Cancel');
  await Global.Popup.ask('Exit', 'Sure?', { about: 'BUY 5 ASTERA' });
  expect(confirm).toHaveBeenLastCalledWith('Exit', 'BUY 5 ASTERA\n\nSure?', 'Yes', 'No');
  const late = Global.Popup.ask('Exit', 'Sure?');
  // The device still says yes, but `ask` noted the former user object when called and compares by
  // identity.
  Global.User = newGuestUser();
  expect(await late).toBe(false);
});
