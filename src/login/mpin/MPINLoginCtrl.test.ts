/*
 * Drives the MPIN login screen against fake services and looks at the requests sent, the texts
 * shown and the screens opened. Before each test a client is put into local storage and a new
 * screen is built and entered; enter then types an MPIN and waits for things to settle. The cases
 * cover the check and the login after it, wrong MPINs up to the lock, an expired MPIN, and answers
 * that are lost or come too late.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import type { WebServiceResponse } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_FillMPINDetails } from '../fn_FillMPINDetails';
import { loadTrading } from '../tradingStart';
import { MPINChangeResetCtrl } from './MPINChangeResetCtrl';
import { MPINLoginCtrl } from './MPINLoginCtrl';

// Vitest moves this mock above the imports, so the trading module is replaced before anything
// loads it.
vi.mock('@/channel/fn_InitializeTrading', () => ({ fn_InitializeTrading: vi.fn() }));
await loadTrading();

let services: FakeServices;
let screen: MPINLoginCtrl;
const go = vi.fn();
const toasts: string[] = [];

/**
 * The state travels as JSON text inside the reply, as the first row of a table. Valid 1 lets the
 * client in and 2 means expired.
 */
const reply = (Valid: number, isAccepted = true, nMPINInvalidAttempt = 0): WebServiceResponse => ({
  ResponseStatus: isAccepted,
  ResponseString: JSON.stringify({ Table: [{ Valid, nMPINInvalidAttempt }] }),
  Messages: ['In the broker’s words'],
});

beforeEach(() => {
  services = startWithFakeServices();
  go.mockClear();
  // The array is a constant shared by the tests, so it is emptied in place.
  toasts.length = 0;
  ViewGlobal.State = { current: { name: 'Main.MPINLogin' }, go } as never;
  ViewGlobal.viewHistory = { clearHistory: vi.fn(), clearCache: vi.fn() } as never;
  Global.ToastMessage = { showToastMessage: (text: string) => void toasts.push(text) };
  Object.assign(Global.dConfigMaster, { KOVA_API_KEY: 'key', APP_MPIN_MAX_INVALID_ATTEMPT: '3' });
  Object.assign(Global.dMsgMaster, {
    10001: 'No answer',
    11011: '{0} of {1}',
    11012: 'Last',
    11021: 'Locked',
  });
  const client = { USERID: 'ab1234', GROUPID: 'ho', CLIENTIPADDR: '127.0.0.1', INTPRODUCTCODE: 21 };
  ViewGlobal.LocalStorage.setObject('LOGINDETAILSFORMPIN', [client]);
  ViewGlobal.LocalStorage.setObject('MPIN', [{ USERID: 'AB1234', ISFINGERPRINT: 'ON' }]);
  // Built only after the storage is filled, because the screen picks its client when it is
  // constructed.
  screen = new MPINLoginCtrl();
  screen.entering();
});

/**
 * The login is not awaited, since in one test its answer is held back until the client has left.
 */
async function enter(mpin = '2580'): Promise<void> {
  screen.intSetMPIN = mpin;
  void screen.MPINLogin();
  await settled(20);
}

const flags = () => services.sent('MPINRequest').map((text) => /MPINRequestFlag':'(\w+)/.exec(text)![1]);
/**
 * User, address, group and product come from the stored client, with user and group in capitals.
 * The typed MPIN appears nowhere in it.
 */
const login =
  '64=101|67=AB1234|68=|69=|51=4|395=127.0.0.1|396=HO|Encrypted Pwd=true|400=21|5005=1|5035=0|9003=1';

it('sends the encrypted MPIN for a check, then the login without it', async () => {
  services.answer('MPINRequest', reply(1));
  await enter();
  expect(services.sent('MPINRequest')).toEqual([
    expect.stringMatching(
      /^\{'UserId':'AB1234','GroupId':'HO','MPINNew':'[^']{12,}','MPINOld':'','MPINRequestFlag':'MPINValidate'/,
    ),
  ]);
  expect(services.sent('Login')).toEqual([login]);
});

it('checks the MPIN of the client whom it logs in, whoever has logged in on another page meanwhile', async () => {
  // The storage now names another client, but the screen already holds its own.
  ViewGlobal.LocalStorage.setObject('LOGINDETAILSFORMPIN', [{ USERID: 'MN2468', GROUPID: 'HO' }]);
  services.answer('MPINRequest', reply(1, false, 3));
  await enter();
  services.answer('MPINRequest', reply(2));
  await enter();
  // The refused MPIN makes two requests, the check and the report of a wrong one. The expired one
  // makes only the check, hence three.
  expect(services.sent('MPINRequest')).toHaveLength(3);
  expect(services.sent('MPINRequest').filter((text) => !text.includes("'UserId':'AB1234'"))).toEqual([]);
  // The expired MPIN has put this client into Global.MPINClient, from which the reset screen takes
  // it.
  const { objMPIN } = new MPINChangeResetCtrl();
  expect(objMPIN.UserId).toBe('ab1234');
  objMPIN.SetMPINObject({ Valid: 1, ExpiryDaysRem: 90, nMPINSkipped: 0, nMPINInvalidAttempt: 0 });
  expect(new MPINLoginCtrl().client?.USERID).toBe('ab1234');
  // Filling in the details after a login ends this hold, and a new screen then belongs to the
  // session's user.
  fn_FillMPINDetails();
  expect(new MPINLoginCtrl().client?.USERID).toBe(Global.User.UserId);
});

it.each([
  [1, '1 of 3', false],
  [2, 'Last', false],
  [3, '', true],
])('after %i wrong MPINs by the count of the server', async (count, text, locks) => {
  // The check is refused while the report that follows is accepted and carries the count. With a
  // limit of 3, one wrong MPIN gives '1 of 3', two give the last warning, and three lock.
  services.answer('MPINRequest', (sent) =>
    sent.includes('MPINValidate') ? { ResponseStatus: false } : reply(1, true, count),
  );
  await enter('1111');
  expect(screen).toMatchObject({ strErrorMsg: text, intSetMPIN: '' });
  expect(services.sent('LockUserAfterMPINFaliure')).toHaveLength(locks ? 1 : 0);
  expect(go.mock.calls).toEqual(locks ? [['Main.Login']] : []);
  // Only the first two flags are compared, because locking sends a further MPIN request.
  expect(flags().slice(0, 2)).toEqual(['MPINValidate', 'MPINInvalidAttempt']);
  expect(services.sent('Login')).toEqual([]);
});

// The first MPIN is wrong and leaves a count of 1 on the screen. The second is right, but the
// login has to wait for the server to accept the clearing; if it refuses, the client reads 'No
// answer'.
it.each([true, false])('after a wrong MPIN logs in only if the count is cleared: %s', async (isCleared) => {
  services.answer('MPINRequest', (sent) => {
    if (sent.includes('AfterLogin')) return { ResponseStatus: isCleared };
    return reply(1, !sent.includes('MPINValidate'), 1);
  });
  await enter('1111');
  services.answer('MPINRequest', (sent) => reply(1, isCleared || !sent.includes('AfterLogin')));
  await enter();
  // The two flags of the first try are skipped, which leaves the check and the clearing.
  expect(flags().slice(2)).toEqual(['MPINValidate', 'MPINInvalidAttemptAfterLogin']);
  expect(services.sent('Login')).toHaveLength(isCleared ? 1 : 0);
  expect(screen.strErrorMsg).toBe(isCleared ? '' : 'No answer');
});

it('asks for a new MPIN in place of one that has expired', async () => {
  services.answer('MPINRequest', reply(2));
  await enter();
  expect(Global.boolIsChangeMPIN).toBe(true);
  expect(go).toHaveBeenCalledWith('Main.MPINReset');
});

it('lets nobody in by an answer or a fingerprint that comes after the client has gone', async () => {
  let answer = (_reply: WebServiceResponse) => {};
  // Both the answer and the fingerprint are held as open promises, to be resolved only after
  // leaving has ended the visit.
  services.answer('MPINRequest', () => new Promise((resolve) => (answer = resolve)));
  let recognise = (_isRecognised: boolean) => {};
  vi.spyOn(Device.fingerprint, 'recognise').mockReturnValue(new Promise((resolve) => (recognise = resolve)));
  void screen.showAuth();
  await enter();
  screen.leaving();
  answer(reply(1));
  recognise(true);
  await settled(20);
  expect(services.sent('Login')).toEqual([]);
});

it('says when there was no answer, and takes the MPIN again', async () => {
  services.answer('MPINRequest', new Error('lost'));
  await enter();
  // The screen must not stay busy after a lost answer, or it would ignore the next MPIN.
  expect(screen).toMatchObject({ strErrorMsg: 'No answer', intSetMPIN: '', isBusy: false });
});
