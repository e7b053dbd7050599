import { beforeEach, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import type { WebServiceResponse } from '@/core/request';
import { ViewGlobal } from '@/core/ViewGlobal';
import { eventually, type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_ChangePTN } from './fn_ChangePTN';
import { GuestLoginCtrl } from './GuestLoginCtrl';
import { fn_UserSettings } from './recovery/fn_UserSettings';

const text = (ResponseString: string) => ({ ResponseStatus: true, ResponseString });

let services: FakeServices;
beforeEach(() => {
  services = startWithFakeServices();
  vi.spyOn(Global.Popup, 'showAlert').mockReturnValue();
  ViewGlobal.State = { current: { name: 'Main.CreateAccount' }, go: vi.fn() } as never;
  Global.URL_TRADINGWCF = 'https://broker.test/';
  Object.assign(Global.User, { UserId: 'AB1234', QCToken: 'token' });
  Global.dConfigMaster.CAPTCHA_ACTIVE_STATUS = 'ON';
  services.answer('GetCaptcha', text('c1|picture'));
});

function changeSecondFactor() {
  const model = new fn_ChangePTN();
  const type = (code: string) => Object.assign(model, { txtPTN: '24', txtNewPTN: code, txtConfirmPTN: code });
  type('1357');
  model.captcha.CaptchaAns = 'ABCDE';
  void model.ValidateChangePtn();
  return { typeOn: () => type('13'), leave: () => model.leave() };
}

function recover() {
  const model = new fn_UserSettings('Forgot password');
  model.CallbackGetForgotPwdParams([]);
  Object.assign(model, { state: 'shown', UserId: 'ab1234' });
  model.captcha.isCaptchaEnabled = true;
  model.captcha.CaptchaAns = 'ABCDE';
  services.answer('ValidateCipherForUser', text(''));
  void model.ValidateForgotPwdReq();
  const typeOn = () => Object.assign(model, { UserId: 'cd56', ForgotPasswordType: 'UnlockAccount' });
  return { typeOn, leave: () => model.leave() };
}

function askForAccount() {
  const screen = new GuestLoginCtrl();
  const states = [
    { StateId: '1', StateName: 'Kerala', CountryId: '1' },
    { StateId: '2', StateName: 'Gujarat', CountryId: '1' },
  ] as const;
  Object.assign(screen.form, {
    email: 'meera@example.com',
    mobile: '9800000077',
    pin: '560001',
    terms: true,
  });
  screen.GuestObj.OnStateChange(states[0]);
  screen.CreateAccount();
  const typeOn = () => {
    Object.assign(screen.form, { email: 'meera@example.co', mobile: '98', pin: '5' });
    screen.GuestObj.OnStateChange(states[1]);
  };
  return { typeOn, leave: () => screen.leaving() };
}

const forms = [
  [changeSecondFactor, 'ValidateCaptcha', text(''), 'GetChangePTNForEmberonApp', /\|8000=24\|8001=1357\|/],
  [recover, 'ValidateCaptcha', text(''), 'SendForgotpwdRequest', /^67=AB1234\|.*\|1121=0$/],
  [
    ...([askForAccount, 'GuestValidation', text('3||'), 'GuestLogin'] as const),
    /\|667=meera@example\.com\|668=9800000077\|669=INDIA\|670=Kerala\|.*\|679=560001\|/,
  ],
] as const;

function hold(method: string, reply: WebServiceResponse): () => void {
  let release = () => {};
  const released = new Promise<void>((resolve) => (release = resolve));
  services.answer(method, async () => {
    await released;
    return reply;
  });
  return release;
}

it.each(forms)('%o sends what stood there at the tap', async (submit, first, reply, method, sent) => {
  const release = hold(first, reply);
  const { typeOn } = submit();
  await eventually(() => expect(services.sent(first)).toHaveLength(1));
  typeOn();
  release();
  await eventually(() => expect(services.sent(method)).toEqual([expect.stringMatching(sent)]));
});

it.each(forms)('%o sends nothing more once it is left', async (submit, first, reply, method) => {
  const release = hold(first, reply);
  const { leave } = submit();
  await eventually(() => expect(services.sent(first)).toHaveLength(1));
  leave();
  release();
  await settled(20);
  expect(services.sent(method)).toEqual([]);
});

it('a new captcha empties what was typed for the one before', async () => {
  const { captcha } = new fn_ChangePTN();
  await captcha.RefreshCaptcha();
  const release = hold('GetCaptcha', text('c2|another'));
  const coming = captcha.RefreshCaptcha();
  captcha.CaptchaAns = 'ABCDE';
  release();
  await coming;
  expect(captcha).toMatchObject({ strJpegImagePath: 'another', CaptchaAns: '' });
});
