/*
 * Checks what a client is told when the answer to a change gets lost on the way. Each case in the
 * table starts one kind of change, with its request held open until the test rejects it; the text
 * must then say that the change may have been done. The last test covers the opposite, a request
 * that never left the device. Alerts are gathered in one list, which is emptied before each test.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_ChangePasswordModel } from './fn_ChangePasswordModel';
import { fn_ChangePTN } from './fn_ChangePTN';
import { createAccount, fn_GuestLogin } from './fn_GuestLogin';
import { fn_LoginModel } from './fn_LoginModel';
import { emptyGuestDetails } from './guestDetails';
import { fn_MPINModel } from './mpin/fn_MPINModel';

let services: FakeServices;
let told: string[];
beforeEach(() => {
  services = startWithFakeServices();
  told = [];
  // Only texts given to showAlert land in the list, so a message shown elsewhere, such as in a
  // field of the form, would not count as told.
  vi.spyOn(Global.Popup, 'showAlert').mockImplementation((_title, text = '') => void told.push(text));
  ViewGlobal.State = { current: { name: 'Main.Login' }, go: vi.fn() } as never;
  ViewGlobal.isNetworkAvailable = true;
  Global.URL_TRADINGWCF = 'https://broker.test/';
  Object.assign(Global.dConfigMaster, { PASSWORD_LENGTH: '12', KOVA_API_KEY: 'key' });
  Object.assign(Global.dMsgMaster, { 10001: 'Try again', 10062: 'Try again' });
});

const bySignOn = () => (Global.dConfigMaster.THIRD_PARTY_SSOKEY = 'ON');

function changePassword(): void {
  Object.assign(Global.User, { UserId: 'AB1234', QCToken: 'token' });
  const [oldPassword, newPassword] = ['abc?12', 'new?12'];
  const typed = { oldPassword, newPassword, confirmPassword: newPassword };
  Object.assign(new fn_ChangePasswordModel(), typed).ValidateChangePwdReq();
}

function changeAndLogIn(): fn_LoginModel {
  const typed = {
    UserId: 'ab1234',
    UserPassword: 'abc?12',
    NewPassword: 'new?12',
    ConfirmPassword: 'new?12',
  };
  const login = Object.assign(new fn_LoginModel(), { ...typed, isNewPasswordVisible: true });
  void login.Login();
  return login;
}

/**
 * The request has to be out before the client cancels, hence the wait between the two.
 */
async function leaveWhileChanging(): Promise<void> {
  const login = changeAndLogIn();
  await settled();
  login.cancelAttempt();
}

/**
 * The model sends its request before the first wait inside it, so leaving right afterwards comes
 * while the answer is pending. Having left is what makes the model use a popup, which this test
 * can hear.
 */
function changeMPIN(): void {
  const typed = { intCurrentMPIN: '2580', intSetMPIN: '1379', intConfirmMPIN: '1379' };
  const model = Object.assign(new fn_MPINModel('preferences', true), typed);
  void model.MPINRegistration();
  model.leave();
}

function changeSecondFactor(): void {
  const typed = { txtPTN: '2468', txtNewPTN: '1357', txtConfirmPTN: '1357' };
  void Object.assign(new fn_ChangePTN(), typed).ValidateChangePtn();
}

function askForAccount(): void {
  const form = { ...emptyGuestDetails(), email: 'meera@example.com', mobile: '9800000077' };
  void Object.assign(new fn_GuestLogin(), { flag: createAccount }).SaveUserData(form);
}

it.each([
  ['Login', changePassword, 'new password may be in force'],
  ['Login', changeAndLogIn, 'new password may be in force'],
  ['Login', leaveWhileChanging, 'new password may be in force'],
  ['MPINRequest', changeMPIN, 'new MPIN may be in force'],
  ['GetChangePTNForEmberonApp', changeSecondFactor, 'new 2FA may be in force'],
  ['GuestLogin', askForAccount, 'request may have arrived'],
  ['changePassword', () => void (bySignOn(), changeAndLogIn()), 'new password may be in force'],
  ['changePassword', () => (bySignOn(), leaveWhileChanging()), 'new password may be in force'],
])('says that %s may have been done when its answer is lost: %o', async (method, change, text) => {
  // The promise runs its function at once, so the real rejection is in place before the change
  // starts. The empty function only satisfies the compiler.
  let lose = () => {};
  const lost = new Promise<never>((_resolve, reject) => (lose = () => reject(new Error('lost'))));
  services.answer(method, () => lost);
  await change();
  await settled();
  // Nothing may be said while the answer is merely pending.
  expect(told).toEqual([]);
  lose();
  await settled(20);
  // One request and one text: a lost change must be neither repeated nor reported twice.
  expect(services.sent(method)).toHaveLength(1);
  expect(told).toEqual([expect.stringContaining(text)]);
});

it('says nothing of the kind of what was never sent', async () => {
  // Without a network the failure is 'not sent', so the plain retry text is expected in place of
  // the doubt about the password.
  ViewGlobal.isNetworkAvailable = false;
  changePassword();
  await settled(20);
  expect(services.requests).toEqual([]);
  expect(told).toEqual(['Try again']);
});
