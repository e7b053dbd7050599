import { beforeEach, expect, it, vi } from 'vitest';
import { toEverybody } from '@/alerts/notifications';
import { Global } from '@/core/Global';
import { startGuestSession } from '@/core/guestSession';
import { readTagValues, tagValues } from '@/core/records';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually, type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_GuestLogin, signUp } from './fn_GuestLogin';
import { emptyGuestDetails } from './guestDetails';
import { GuestLoginCtrl } from './GuestLoginCtrl';
import { LoginCtrl } from './LoginCtrl';

let services: FakeServices;
let guest: fn_GuestLogin;
const go = vi.fn();
const form = () => ({
  ...emptyGuestDetails(),
  name: 'MEERA',
  email: 'Meera.K@Example.com',
  mobile: '9800000077',
  password: 'lookaround',
  ConfirmPassword: 'lookaround',
});
beforeEach(() => {
  services = startWithFakeServices();
  go.mockClear();
  ViewGlobal.State = { current: { name: 'Main.GuestSignUp' }, go } as never;
  Object.assign(Global.dConfigMaster, { EMBR_OTPSENDER: 'QUILLN , QUILLON', EMBR_OTPTIMER: '1' });
  guest = new fn_GuestLogin();
  guest.UserData = form();
});

const validated = (ResponseString: string) =>
  services.answer('GuestValidation', { ResponseStatus: true, ResponseString });

it.each([
  { mobile: '98|668=1' },
  { name: 'A=B' },
  { email: 'a/b@example.com' },
  { ConfirmPassword: 'lookaway' },
])('sends nothing of a form with %o', async (wrong) => {
  guest.ValidateData({ ...form(), ...wrong }, signUp);
  await settled();
  expect(services.requests).toEqual([]);
  expect(guest.errors).toHaveProperty(Object.keys(wrong)[0]!);
});

it('sends a form once, whatever else is asked for or done with meanwhile', async () => {
  const screen = new GuestLoginCtrl();
  Object.assign(screen.form, form());
  services.answer('GuestValidation', () => new Promise(() => {}));
  screen.signUp();
  ViewGlobal.Progress.hideLoader();
  screen.signUp();
  await settled();
  expect(services.sent('GuestValidation')).toHaveLength(1);
  screen.leaving();
  ViewGlobal.Progress.showLoader();
  screen.signUp();
  await settled();
  expect(services.sent('GuestValidation')).toHaveLength(2);
});

it('lets a guest in by the code that a listed sender texts', async () => {
  validated('1||True');
  services.answer('OTPValidate', { ResponseStatus: true, ResponseString: '3|1' });
  services.answer('GuestLogin', { ResponseStatus: true, ResponseString: '0' });
  guest.ValidateData(guest.UserData, signUp);
  await settled(20);
  const text = 'Dear guest, your one-time password is: 246810 .';
  for (const [address, body] of [
    ['quilln', text],
    ['QUILLN', 'Your balance: 1234567'],
    ['QUILLN', 'Pay here: 12345a'],
  ] as const) {
    guest.AutoReadCallback({ address, body });
  }
  expect(services.sent('OTPValidate')).toEqual([]);
  guest.AutoReadCallback({ address: 'QUILLN', body: text });
  await settled(20);
  expect(services.sent('OTPValidate')).toEqual(['668=9800000077|670=246810|671=3']);
  expect(services.sent('GuestLogin')[0]).toMatch(
    /^5000=0\|67=Meera\.K\|68=[^|=/]+\|666=MEERA\|667=meera\.k@example\.com\|668=9800000077\|669=INDIA\|670=\|/,
  );
  expect(go).toHaveBeenCalledWith('Main.MarketMain');
  expect(ViewGlobal.LocalStorage.get('GuestUserEmail')).toBe('Meera.K@Example.com');
});

it('gives up after three wrong codes, and offers a new one when the time is over', async () => {
  validated('1||True');
  services.answer('OTPValidate', { ResponseStatus: true, ResponseString: '3|0' });
  guest.ValidateData(guest.UserData, signUp);
  await eventually(() => expect(guest.countdown.isRunning).toBe(true));
  await eventually(() => expect(guest.ShowResendOTP).toBe(true));
  for (const left of ['remaining 2', 'remaining 1', '']) {
    guest.Otpvalidate(guest.UserData, '12345');
    guest.Otpvalidate(guest.UserData, '123456');
    await settled(20);
    expect(guest.lblOTPMessage).toContain(left);
  }
  expect(services.sent('OTPValidate')).toHaveLength(3);
  expect(guest.UserData).toMatchObject({ email: '', mobile: '' });
});

it.each([
  ['0|Your mobile number is not valid.|', 'Your mobile number is not valid.'],
  ['5||', '5'],
])('shows what the broker says to %s', async (reply, text) => {
  const alert = vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
  validated(reply);
  guest.ValidateData(guest.UserData, signUp);
  await settled(20);
  expect(alert.mock.calls[0]![1]).toBe(text);
  expect(go).not.toHaveBeenCalled();
});

it('a guest who tries to log in is nobody from then on, also to the notifications', () => {
  startGuestSession({ UserId: 'meera', email: 'meera@example.com', mobile: '9800000077' });
  const sender = () => tagValues(toEverybody.fields() ?? []);
  expect(sender()).toMatch(/^397=meera\|.*1000=G$/);
  new LoginCtrl().doLogin();
  expect(sender()).toMatch(/^397=\|.*1000=A$/);
});

it('a guest who corrects his address is sent by that one', async () => {
  validated('0|No guest has signed up with these details.|');
  vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
  ViewGlobal.State = { current: { name: 'Main.GuestLogin' }, go } as never;
  const screen = new GuestLoginCtrl();
  for (const email of ['mera@example.com', 'meera@example.com']) {
    Object.assign(screen.form, { email, mobile: '9800000077' });
    screen.signIn();
    await settled(20);
  }
  const ids = services.sent('GuestValidation').map((text) => readTagValues(text)[67]);
  expect(ids).toEqual(['mera', 'meera']);
});

it('a refused login leaves the guest nothing but how codes are asked for', () => {
  Object.assign(Global.User, { UserId: 'AB1234', UserName: 'Asha', AuthMsg: 'Wrong', PTNType: '1' });
  startGuestSession({ UserId: 'meera', email: 'meera@example.com', mobile: '9800000077' });
  expect(Global.User).toMatchObject({ UserId: '', UserName: '', AuthMsg: '', PTNType: '1' });
});
