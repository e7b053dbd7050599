import { beforeEach, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_ChangePasswordModel } from './fn_ChangePasswordModel';

let services: FakeServices;
let alerts: string[];
beforeEach(() => {
  services = startWithFakeServices();
  alerts = [];
  vi.spyOn(Global.Popup, 'showAlert').mockImplementation((_title, text = '') => void alerts.push(text));
  Object.assign(Global.dMsgMaster, { ZQML16: 'Differ' });
  Object.assign(Global.dConfigMaster, { PASSWORD_LENGTH: '12' });
  Object.assign(Global.User, { UserId: 'AB1234', GroupId: 'HO', QCToken: 'token', LoginMode: 2 });
});

async function change(oldPassword: string, newPassword: string, confirmPassword = newPassword) {
  const model = Object.assign(new fn_ChangePasswordModel(), { oldPassword, newPassword, confirmPassword });
  model.ValidateChangePwdReq();
  await settled(20);
  return model;
}

it.each([
  [['', ''], /^4 error\(s\)[^]*\n1\.New password cannot be same as old password\./],
  [['abc?12', 'with blank1'], /^2 error/],
  [['abc?12', '!!!!!!'], /^2 error/],
  [['abc?12', 'new?12', 'new?13'], /^Differ$/],
])('sends nothing of %j', async ([old, typed, again], text) => {
  await change(old!, typed!, again);
  expect(services.sent('Login')).toEqual([]);
  expect(alerts).toEqual([expect.stringMatching(text)]);
});

it("sends both passwords with the session's token, and shows the broker's words", async () => {
  services.answer('Login', { ResponseStatus: true, ResponseString: '64=272|70=10006|19=In force|' });
  const model = await change('abc?12', '12345678');
  expect(services.sent('Login')).toEqual([
    expect.stringMatching(
      /^64=271\|67=AB1234\|68=[^|=/]+\|69=[^|=/]+\|51=4\|395=\|396=HO\|Encrypted Pwd=true\|4=token\|400=17\|5005=0\|5035=0$/,
    ),
  ]);
  expect(alerts).toEqual(['In force']);
  expect(model).toMatchObject({ oldPassword: '', newPassword: '', confirmPassword: '' });
});

it('sends nothing to a sign-on service that has not let the client in', async () => {
  Global.dConfigMaster.THIRD_PARTY_SSOKEY = 'ON';
  await change('abc?12', 'new?12');
  expect(services.requests).toEqual([]);
  expect(alerts).toEqual([expect.stringMatching(/^Log in by password first/)]);
});

it('keeps the entries when the broker does not answer', async () => {
  services.answer('Login', new Error('lost'));
  const model = await change('abc?12', 'new?12');
  expect(alerts).toEqual([expect.stringContaining('your new password may be in force')]);
  expect(model).toMatchObject({ oldPassword: 'abc?12', isLoginEnabled: false });
});
