/*
 * Drives `watchSession` through the topics that it subscribes to, and looks at the windows,
 * topics, user data and requests that follow. The set-up puts fake services, navigation and a
 * logged-in user in place before it calls `watchSession`, because the handlers work on them.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { openDialogs } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually, type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { publishPart, topicsHeard } from '@/testing/topics';
import { watchSession } from './sessionWatch';

let services: FakeServices;
const go = vi.fn();

beforeEach(() => {
  services = startWithFakeServices();
  openDialogs.length = 0;
  go.mockClear();
  ViewGlobal.State = { go, reenter: vi.fn(), current: { name: 'Main.MarketMain' } };
  ViewGlobal.viewHistory = { previous: vi.fn(), back: vi.fn(), clearHistory: vi.fn(), clearCache: vi.fn() };
  Object.assign(Global.User, { UserId: 'AB1234', QCToken: 'token' });
  watchSession();
});

describe('a log-off by the server', () => {
  // Fake time lets the tests step over the 100 ms that `clearData` waits.
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  // '07' is parsed to 7 before the lookup in `reasons`. Reason '2' takes the idle branch, which
  // shows no text and ends the session through 'SESEXPRES'.
  it.each([
    ['1', 'You have been logged off due to successful login from another device.'],
    ['3', 'Something went Wrong.'],
    ['07', 'User Forcefully Disconnected.'],
    ['2', undefined],
  ])('with reason %s ends the session, once, and says why', async (MsgData, text) => {
    const heard = topicsHeard('SOCKETDISCONNECT');
    publishPart('OLRES', { MsgCode: '109', MsgData });
    // The repeat must not open a second window; `isFirstWordOfEnd` stands guard for reasons with a
    // text.
    publishPart('OLRES', { MsgCode: '109', MsgData });
    await vi.advanceTimersByTimeAsync(1000);
    expect(openDialogs.map((dialog) => dialog.text)).toEqual(text ? [text] : []);
    expect(heard).toContain('SOCKETDISCONNECT');
    expect(Global.User.UserId).toBe('');
  });

  // An empty text parses to NaN and 11 has no entry in `reasons`, so `loggedOff` does nothing.
  it.each(['', '11'])('with the unknown reason "%s" changes nothing', async (MsgData) => {
    publishPart('OLRES', { MsgCode: '109', MsgData });
    await vi.advanceTimersByTimeAsync(1000);
    expect(Global.User.UserId).toBe('AB1234');
  });
});

it('a trade makes the list of own stocks old, and no other', async () => {
  for (const id of ['300', '12']) Global.MWScripList.Add(id, { ProfileData: '', ScripCnt: 0, readOn: 0 });
  publishPart('OLRES', { MsgCode: '124', MsgData: '' });
  await settled();
  expect([Global.MWScripList.ContainsKey('300'), Global.MWScripList.ContainsKey('12')]).toEqual([
    false,
    true,
  ]);
});

// A successful check tells the waiting socket to go on, except after 'ReconnectComplete'. Code
// '109' brings 'SESEXPRES' alone.
it.each([
  ['ReconnectWIP', '0', ['CheckSessionComplete']],
  ['ReconnectComplete', '0', []],
  ['ReconnectWIP', '109', ['SESEXPRES']],
] as const)('a check for %s that is answered %s', async (occasion, ResponseCode, expected) => {
  services.answer('CheckSession', { ResponseStatus: true, ResponseCode });
  const heard = topicsHeard('CheckSessionComplete', 'SESEXPRES');
  Global.pubsub.publish('CheckSessionValidity', occasion);
  // Fields without a value are still sent, as a tag with nothing after the equals sign.
  const request = '67=AB1234|396=|397=|5004=|5015=HTML5';
  await eventually(() => expect(services.sent('CheckSession')).toEqual([request]));
  // Gives an unwanted topic time to turn up, without which the empty row would prove little.
  await settled(30);
  expect(heard).toEqual(expected);
});
