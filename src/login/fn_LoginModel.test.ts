import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_LoginModel } from './fn_LoginModel';

const trading = vi.hoisted(() => vi.fn());
vi.mock('@/channel/fn_InitializeTrading', () => ({ fn_InitializeTrading: trading }));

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
  Object.assign(Global.dConfigMaster, { PASSWORD_LENGTH: '12', CONST_FORCE_LOGOUT: 'ON' });
  ViewGlobal.State = { current: { name: 'Main.Login' }, go: vi.fn() } as never;
  login = new fn_LoginModel();
});

const success = { ResponseStatus: true, ResponseString: '70=10000|4=token|5018=True|300= HO |397=U7|' };
const answer = (ResponseString: string) => services.answer('Login', { ResponseStatus: true, ResponseString });

async function attempt(fields: Partial<fn_LoginModel> = {}): Promise<string[]> {
  Object.assign(login, { UserId: 'ab1234', UserPassword: 'abc?12', ...fields });
  login.Login();
  await settled(20);
  return services.sent('Login');
}

const request = (code: number, { newPassword = false, groupId = '', force = 0 } = {}) =>
  new RegExp(
    `^64=${code}\\|67=AB1234\\|68=[^|=/]+\\|69=${newPassword ? '[^|=/]+' : ''}\\|51=4\\|395=\\|396=${groupId}` +
      `\\|Encrypted Pwd=true\\|400=21\\|5005=${force}\\|5035=0\\|9003=0$`,
  );

describe('before anything is sent', () => {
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
  expect(ViewGlobal.LocalStorage.getObject('LastLoginUserId')).toBe('ab1234');
  expect(login.UserPassword).toBe('');
  await vi.waitFor(() => expect(ViewGlobal.State.go).toHaveBeenCalledWith('Main.MPINRegistration'));
});

it.each([
  ['an order that waits', '11=1|200=NSE', 'Main.OrderEntry'],
  ['no scrip that a guest has looked at', { Symbol: 'ASTERA' }, 'Main.MPINRegistration'],
])('opens %s', async (_what, handOver, screen) => {
  ViewGlobal.SharedObject = handOver;
  services.answer('Login', success);
  await attempt();
  await vi.waitFor(() => expect(ViewGlobal.State.go).toHaveBeenCalledWith(screen));
  ViewGlobal.SharedObject = null;
});

it('waits for an answer that takes long, whatever is tapped meanwhile', async () => {
  services.answer('Login', success);
  Object.assign(login, { UserId: 'ab1234 ', UserPassword: 'abc?12' });
  login.Login();
  login.Login();
  const again = Object.assign(new fn_LoginModel(), { UserId: 'ab1234', UserPassword: 'abc?12' });
  again.Login();
  await settled(20);
  expect(services.sent('Login')).toEqual([expect.stringMatching(request(101))]);
});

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
  const [, second] = await attempt({ NewPassword: 'new?12', ConfirmPassword: 'new?12' });
  expect(second).toMatch(request(101, { newPassword: true }));
});

it.each([
  ['no answer', new Error('lost')],
  ['an answer without a result', { ResponseStatus: true, ResponseString: '4=token' }],
  ['a refusal', { ResponseStatus: true, ResponseString: '70=10002|19=Wrong|' }],
])('lets the client try again after %s', async (_what, reply) => {
  services.answer('Login', reply);
  await attempt();
  expect(trading).not.toHaveBeenCalled();
  expect(login.isLoginEnabled).toBe(false);
  services.answer('Login', success);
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
  const level = (ResponseString: string) =>
    services.answer('SetAuthenticationStatus', { ResponseStatus: true, ResponseString });

  it('waits for the code, and a client who closes the question has no session', async () => {
    level('1|0');
    await attempt();
    expect(trading).not.toHaveBeenCalled();
    ViewGlobal.viewHistory = { clearHistory: vi.fn(), clearCache: vi.fn() } as never;
    login.myPopup!.close();
    await settled();
    expect(Global.User.QCToken).toBe('');
    expect(services.sent('LogOff')).toHaveLength(1);
  });

  it('keeps what was typed when nobody says whether one is needed', async () => {
    services.answer('SetAuthenticationStatus', new Error('lost'));
    ViewGlobal.viewHistory = { clearHistory: vi.fn(), clearCache: vi.fn() } as never;
    await attempt();
    expect(Global.User.QCToken).toBe('');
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
    expect(trading).toHaveBeenCalledOnce();
  });
});
