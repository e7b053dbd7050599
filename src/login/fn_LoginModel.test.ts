/*
 * Drives fn_LoginModel through its form fields and checks the requests sent, the alerts shown and
 * the state left in Global.User. The web services are fakes and the last step,
 * fn_InitializeTrading, is a mock, so a call to it means that a client got in. The set-up before
 * each test builds a new model. The attempt helper fills the form, logs in and returns the Login
 * requests, which the request helper's pattern then checks field by field. Replies held back in a
 * promise show what happens when a client leaves or closes a question before the answer arrives.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import type { WebServiceResponse } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually, type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_LoginModel } from './fn_LoginModel';
import { loadTrading } from './tradingStart';

/**
 * Vitest moves vi.mock above the imports, so its factory can use this mock only because vi.hoisted
 * creates it just as early.
 */
const trading = vi.hoisted(() => vi.fn());
vi.mock('@/channel/fn_InitializeTrading', () => ({ fn_InitializeTrading: trading }));

await loadTrading();

let services: FakeServices;
let alerts: string[];
let login: fn_LoginModel;
beforeEach(() => {
  services = startWithFakeServices();
  trading.mockClear();
  alerts = [];
  vi.spyOn(Global.Popup, 'showAlert').mockImplementation((_title, text = '') => void alerts.push(text));
  Object.assign(Global.dMsgMaster, { ZQML3: 'No id', ZQML6: 'No password', ZQML251: 'Open elsewhere' });
  Object.assign(Global.dMsgMaster, { ZQML280: 'Default', ZQML16: 'Differ' });
  // Two tests rest on these values: a password of 13 characters is over the limit of 12, and
  // fn_CheckForceLogin sends its second request only while the forced logout is on.
  Object.assign(Global.dConfigMaster, { PASSWORD_LENGTH: '12', CONST_FORCE_LOGOUT: 'ON' });
  ViewGlobal.State = { current: { name: 'Main.Login' }, go: vi.fn() } as never;
  ViewGlobal.viewHistory = { clearHistory: vi.fn(), clearCache: vi.fn() } as never;
  login = new fn_LoginModel();
});

/**
 * Field 4 ends up as QCToken, 300 as GroupId and 397 as UserCode. The blanks round HO have to go
 * on the way, since the group is expected as 'HO'.
 */
const success = { ResponseStatus: true, ResponseString: '70=10000|4=token|5018=True|300= HO |397=U7|' };
const answer = (ResponseString: string) => services.answer('Login', { ResponseStatus: true, ResponseString });

/**
 * Login() doesn't wait for fn_ProcessLogin, hence the extra wait before the requests are read. The
 * list covers the whole test, so a second call returns the first request too. The user id and
 * password are typed anew on each call, but other fields, such as isNewPasswordVisible, stay as
 * the model left them.
 */
async function attempt(fields: Partial<fn_LoginModel> = {}): Promise<string[]> {
  Object.assign(login, { UserId: 'ab1234', UserPassword: 'abc?12', ...fields });
  await login.Login();
  await settled(20);
  return services.sent('Login');
}

/**
 * The pattern is anchored at both ends, so a field that is added, dropped or moved fails the
 * match. The encrypted password may be any text without a delimiter, and field 69 must be empty
 * unless a new password is sent.
 */
const request = (code: number, { newPassword = false, groupId = '', force = 0 } = {}) =>
  new RegExp(
    `^64=${code}\\|67=AB1234\\|68=[^|=/]+\\|69=${newPassword ? '[^|=/]+' : ''}\\|51=4\\|395=\\|396=${groupId}` +
      `\\|Encrypted Pwd=true\\|400=21\\|5005=${force}\\|5035=0\\|9003=0$`,
  );

describe('before anything is sent', () => {
  // The current password stays 'abc?12' from the helper. 'new?13' against the confirmation
  // 'new?12' gives the bare text 'Differ', and the user id 'NEW?12' counts as equal to 'new?12'
  // despite its capitals.
  const changing = { isNewPasswordVisible: true, ConfirmPassword: 'new?12' };
  it.each([
    ['nothing typed', { UserId: ' ', UserPassword: '' }, /^2 error\(s\)[^]*\n1\.No id\.\n2\.No password\.$/],
    ['a delimiter in the user id', { UserId: 'a|68=b' }, /^1 error/],
    ['letters only', { UserPassword: 'abcdef' }, /^1 error/],
    ['too short for both rules', { UserPassword: 'abc12' }, /^2 error/],
    ['longer than the broker allows', { UserPassword: 'abcdef1234567' }, /^2 error/],
    ['the old password again', { ...changing, NewPassword: 'abc?12', ConfirmPassword: '' }, /./],
    ['two different new passwords', { ...changing, NewPassword: 'new?13' }, /^Differ$/],
    ['the user id as new password', { ...changing, UserId: 'NEW?12', NewPassword: 'new?12' }, /UserId$/],
  ])('refuses %s', async (_what, fields, text) => {
    expect(await attempt(fields)).toEqual([]);
    expect(alerts).toEqual([expect.stringMatching(text)]);
    expect(Object.keys(login.errors)).not.toEqual([]);
    // The getter is true while an attempt is under way, so false means that the form can be sent
    // again.
    expect(login.isLoginEnabled).toBe(false);
  });
});

it('starts to trade with what the reply tells, also when the rights of the client stay unknown', async () => {
  services
    .answer('Login', success)
    .answer('GetDynamicDateTime', { ResponseStatus: true, ResponseString: '7' });
  expect(await attempt()).toEqual([expect.stringMatching(request(101))]);
  expect(trading).toHaveBeenCalledOnce();
  expect(Global.User).toMatchObject({ QCToken: 'token', GroupId: 'HO', UserCode: 'U7', ServerDiff: '7' });
  // The id is remembered as it was typed, while the request and Global.User carry it in capitals.
  expect(ViewGlobal.LocalStorage.getObject('LastLoginUserId')).toBe('ab1234');
  expect(login.UserPassword).toBe('');
  // The screen opens from a timer of 100 ms that starts after the rights have been asked for, so
  // the test polls for it.
  await eventually(() => expect(ViewGlobal.State.go).toHaveBeenCalledWith('Main.MPINRegistration'));
});

// firstScreen takes only a text for an order. The object falls through to the MPIN check, which
// finds no record here.
it.each([
  ['an order that waits', '11=1|200=NSE', 'Main.OrderEntry'],
  ['no scrip that a guest has looked at', { Symbol: 'ASTERA' }, 'Main.MPINRegistration'],
])('opens %s', async (_what, handOver, screen) => {
  ViewGlobal.SharedObject = handOver;
  services.answer('Login', success);
  await attempt();
  await eventually(() => expect(ViewGlobal.State.go).toHaveBeenCalledWith(screen));
  ViewGlobal.SharedObject = null;
});

describe('while an answer takes long', () => {
  // Holds the resolver of the latest Login request only; a test with two requests must keep the
  // first one before it sends the second.
  let reply: (answer: WebServiceResponse) => void;
  beforeEach(() => {
    services.answer('Login', () => new Promise((resolve) => (reply = resolve)));
  });

  it('further taps and further typing change nothing of what was asked', async () => {
    Global.dConfigMaster.CONST_SECONDLEVEL_AUTH_STATUS = 'ON';
    services.answer('SetAuthenticationStatus', { ResponseStatus: true, ResponseString: '1|0' });
    await attempt();
    // The attempt carries its own copy of the login, so neither these fields nor the second tap,
    // which returns at once, may reach the request.
    Object.assign(login, { isNewPasswordVisible: true, NewPassword: 'n' });
    await attempt();
    expect(services.sent('Login')).toEqual([expect.stringMatching(request(101))]);
    reply(success);
    await settled(20);
    expect(login.myPopup).toBeDefined();
    expect(trading).not.toHaveBeenCalled();
  });

  it('the next client gets an account of his own, and the session of the one who left ends', async () => {
    await attempt();
    const replyToFirst = reply;
    login.cancelAttempt();
    login = new fn_LoginModel();
    await attempt({ UserId: 'cd5678' });
    reply({ ResponseStatus: true, ResponseString: '70=10000|4=second|5018=True|' });
    await settled(20);
    // The first client's answer arrives last and opens a session that nobody waits for. It has to
    // be logged off with its own id, group and token, and the second client's record must stay
    // untouched.
    replyToFirst(success);
    await settled(20);
    expect(trading).toHaveBeenCalledOnce();
    expect(Global.User).toMatchObject({ UserId: 'CD5678', QCToken: 'second' });
    expect(services.sent('LogOff')).toEqual([expect.stringMatching(/^67=AB1234\|396=HO\|.*\|4=token\|/)]);
  });
});

it('says at once that a password cannot be encrypted', async () => {
  Global.dConfigMaster.KOVA_TDES_MODE = 'ON';
  expect(await attempt()).toEqual([]);
  expect(alerts).toEqual([expect.stringContaining('could not be encrypted')]);
  expect(login.isLoginEnabled).toBe(false);
});

// The fake gives 10008 both times. The first request goes out unforced as 101; the second is 261
// with force 1 and the group HO from the reply. Since that one is already forced, the next 10008
// ends in the alert and not in a third request.
it('takes over an open session once an attempt', async () => {
  answer('70=10008|300=HO|');
  const [first, second, ...more] = await attempt();
  expect(first).toMatch(request(101));
  expect(second).toMatch(request(261, { groupId: 'HO', force: 1 }));
  expect(more).toEqual([]);
  expect(alerts).toEqual(['Open elsewhere']);
});

it('asks for a new password when the old one has expired, and sends both', async () => {
  answer('70=10007|19=Expired|');
  await attempt();
  expect(alerts).toEqual(['Expired']);
  expect(login.errors.NewPassword).toBe('Expired');
  // Login() blanks the new password unless isNewPasswordVisible is set, and the test never sets
  // it. The second request can carry field 69 only because the expired reply switched the mode on.
  const [, second] = await attempt({ NewPassword: 'new?12', ConfirmPassword: 'new?12' });
  expect(second).toMatch(request(101, { newPassword: true }));
});

it.each([
  ['no answer', new Error('lost')],
  ['a success without a session', { ResponseStatus: true, ResponseString: '70=10000|5018=True|' }],
  ['an answer without a result', { ResponseStatus: true, ResponseString: '4=token' }],
  ['a refusal', { ResponseStatus: true, ResponseString: '70=10002|19=Wrong|' }],
])('lets the client try again after %s', async (_what, reply) => {
  services.answer('Login', reply);
  await attempt();
  expect(trading).not.toHaveBeenCalled();
  expect(login.isLoginEnabled).toBe(false);
  services.answer('Login', success);
  // Were the failed attempt still under way, this call would return at once and trading would
  // never start.
  await attempt();
  expect(trading).toHaveBeenCalledOnce();
});

it('gives another client a fresh record', async () => {
  answer('70=10002|5003=Asha|19=Wrong|mobile=98|');
  await attempt();
  expect(Global.User.UserName).toBe('Asha');
  services.answer('Login', { ResponseStatus: true, ResponseString: '70=10002|' });
  await attempt({ UserId: 'ef9012' });
  expect(Global.User).toMatchObject({ UserId: 'EF9012', UserName: '', mobile: '' });
});

describe('with a second factor', () => {
  beforeEach(() => {
    Global.dConfigMaster.CONST_SECONDLEVEL_AUTH_STATUS = 'ON';
    ViewGlobal.State = { current: { name: 'Main.MPINLogin' }, go: vi.fn() } as never;
    const vendor = success.ResponseString + '5030=3|';
    services.answer('Login', { ResponseStatus: true, ResponseString: vendor });
  });
  // In these tests '1|0' leads to the question for a code and '0|0' straight on to trading.
  const level = (ResponseString: string) =>
    services.answer('SetAuthenticationStatus', { ResponseStatus: true, ResponseString });

  it('waits for the code, and a client who closes the question has no session', async () => {
    level('1|0');
    await attempt();
    expect(trading).not.toHaveBeenCalled();
    login.myPopup!.close();
    await settled();
    expect(Global.User.QCToken).toBe('');
    // cancelAttempt forgets the attempt before it closes the popup, so if closing leads back into
    // it, it finds no session and sends no second LogOff.
    expect(services.sent('LogOff')).toHaveLength(1);
  });

  it('lets nobody in by a code that is accepted after its question was closed', async () => {
    level('1|0');
    await attempt();
    let accept = (_reply: WebServiceResponse) => {};
    services.answer('AuthenticateUser', () => new Promise((resolve) => (accept = resolve)));
    const factor = login.Obj2FA!;
    factor.OTPToken = '2468';
    factor.AuthenticateClick();
    await settled();
    factor.ClosePopup!();
    // A new attempt with its own question is open when the old code is accepted. That answer must
    // neither start trading nor close the new question.
    await attempt();
    accept({ ResponseStatus: true, ResponseString: '0|' });
    await settled(20);
    expect(trading).not.toHaveBeenCalled();
    expect(login.myPopup).toBeDefined();
  });

  it('keeps what was typed when nobody says whether one is needed', async () => {
    services.answer('SetAuthenticationStatus', new Error('lost'));
    await attempt();
    expect(Global.User.QCToken).toBe('');
    // The session ends through cancelAttempt, which leaves the form alone; closing the question
    // goes through fn_Close2FAPopup, which also clears the passwords.
    expect(login).toMatchObject({ UserPassword: 'abc?12', isLoginEnabled: false });
  });

  it('goes on where the client needs none', async () => {
    level('0|0');
    await attempt();
    expect(trading).toHaveBeenCalledOnce();
  });

  it('asks for it before a new password is sent', async () => {
    level('1|0');
    expect(
      await attempt({ isNewPasswordVisible: true, NewPassword: 'new?12', ConfirmPassword: 'new?12' }),
    ).toEqual([]);
    login.Obj2FA!.IsValid = true;
    login.Obj2FA!.ParentCallback!();
    await settled(20);
    expect(services.sent('Login')).toEqual([expect.stringMatching(request(101, { newPassword: true }))]);
    // The factor passed before the change also counts for the login that follows: a second
    // question would have kept trading from starting.
    expect(trading).toHaveBeenCalledOnce();
  });
});
