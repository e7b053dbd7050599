/*
 * Checks logging out from the question to the last answer: what is sent, what the client is told,
 * and what happens when answers come late, in another order or not at all. Fake services record
 * the requests and give the answers, while the tests act on the real Global and ViewGlobal, which
 * beforeEach fills with a logged-in client. Most tests go through answer, which opens the question
 * and taps a button.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { requestAt, type WebServiceResponse } from '@/core/request';
import { fn_User } from '@/core/fn_User';
import { Global } from '@/core/Global';
import { openDialogs } from '@/core/services/dialogs';
import { ViewGlobal } from '@/core/ViewGlobal';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { publishPart } from '@/testing/topics';
import { Logout } from './logout';
import { watchSession } from './sessionWatch';

let services: FakeServices;

beforeEach(() => {
  // The session goes on, so that nothing but the requests has to be there.
  services = startWithFakeServices().answer('LogOff', new Error('unanswered'));
  // Emptied in place, since answer takes the last open dialog for the one that Logout has just
  // opened.
  openDialogs.length = 0;
  Object.assign(Global.User, { UserId: 'AB1234', GroupId: 'HO', UserCode: '7', QCToken: 'token' });
  Global.ToastMessage = { showToastMessage: vi.fn() };
  Object.assign(Global.dMsgMaster, { 10007: 'Password expired', 10062: 'Not now' });
});

/**
 * Button 1 declines and button 2 confirms. The wait lets the requests and replies that follow run
 * before the test looks.
 */
async function answer(button: number) {
  Logout();
  openDialogs.at(-1)!.close(button);
  await settled(30);
}

it('is asked for first, and names the session in its request', async () => {
  // Declining comes first, so the empty list of requests proves that the question alone sends
  // nothing.
  await answer(1);
  expect(services.requests).toEqual([]);
  await answer(2);
  expect(services.sent('LogOff')).toEqual([
    '67=AB1234|396=HO|MID=1|397=7|4=token|5018=0|5015=HTML5|FAVMOD=1',
  ]);
});

it('is one at a time, and its late answer leaves the next client alone', async () => {
  const later = vi.spyOn(ViewGlobal, 'Timeout');
  // Holds the reply back until the test calls it, so that the client can change in between.
  let loggedOff = (_reply: WebServiceResponse) => {};
  services.answer('LogOff', () => new Promise((resolve) => (loggedOff = resolve)));
  await answer(2);
  const dialogs = openDialogs.length;
  void Logout();
  // While the first request is unanswered, a second Logout does not even ask.
  expect(openDialogs).toHaveLength(dialogs);
  // Another client takes over before the old reply arrives; the old reply must then schedule
  // nothing through Timeout.
  Global.User = Object.assign(new fn_User(), { UserId: 'CD5678', QCToken: 'second' });
  loggedOff({ ResponseStatus: true });
  await settled(30);
  expect(services.sent('LogOff')).toHaveLength(1);
  expect(later).not.toHaveBeenCalled();
});

// Two sources can tell of the end, the reply to CheckSession and the published message, and both
// come beside the client's own logout. In either order the client gets one toast and no alert.
it.each([
  ['after', ['LogOff', 'CheckSession']],
  ['before', ['CheckSession', 'LogOff']],
])('is no news when others tell the end of the session %s its answer', async (_when, order) => {
  ViewGlobal.Timeout = vi.fn();
  watchSession();
  const alert = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
  const answers: Record<string, (reply: WebServiceResponse) => void> = {};
  for (const method of order) {
    services.answer(method, () => new Promise((resolve) => (answers[method] = resolve)));
  }
  // Sent before the logout and left open, so both requests are pending when the loop answers them
  // in the order of the row.
  void requestAt('http://broker.test/', 'CheckSession', '67=AB1234', 'token', {});
  await answer(2);
  for (const method of order) {
    answers[method]!({ ResponseStatus: true, ResponseCode: method === 'LogOff' ? 0 : 109 });
    // Published after both answers, so the message also comes once while the other request is
    // still open.
    publishPart('OLRES', { MsgCode: '109', MsgData: '10' });
    await settled(30);
  }
  expect(alert).not.toHaveBeenCalled();
  expect(Global.ToastMessage.showToastMessage).toHaveBeenCalledOnce();
});

// LogOff fails here, as set in beforeEach, so the published message must still bring its alert.
it('that got no answer leaves it to others to tell the end of the session', async () => {
  ViewGlobal.Timeout = vi.fn();
  watchSession();
  await answer(2);
  const alert = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
  publishPart('OLRES', { MsgCode: '109', MsgData: '10' });
  await settled(30);
  expect(alert.mock.calls.map(([, text]) => text)).toEqual(['Something went Wrong.']);
});

// Each row holds the code, the server's message, the text expected in the alert and whether LogOff
// follows. A text in dMsgMaster goes before the server's, as for 10007, and -222 takes the one
// kept under 10062. Code 10002 has none there, so the server's own is shown, and code 1 ends
// without an alert.
it.each([
  ['10000', '', undefined, true],
  ['10007', 'Not shown', 'Password expired', false],
  ['-222', '', 'Not now', false],
  ['10002', 'Unknown client', 'Unknown client', false],
  ['1', 'Not shown', undefined, false],
])('where the single sign-on answers %s "%s"', async (ResponseCode, ResponseMessage, text, loggedOff) => {
  const alert = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
  // With a session id and an address set, the sign-on service is asked first, and its answer
  // decides whether LogOff is sent.
  Global.TPSSOLogin.TPSSOSessionId = 'signed on';
  Global.URL_TPSSOAPI = 'http://sign-on.test/';
  services.answer('logout', {
    ResponseStatus: true,
    ResponseCode,
    ResponseMessage,
  } as object);
  await answer(2);
  expect(services.sent('LogOff')).toHaveLength(loggedOff ? 1 : 0);
  if (!loggedOff) expect(alert.mock.calls.map(([, shown]) => shown)).toEqual(text ? [text] : []);
});
