/*
 * Runs the recovery form against fake services and checks the request text that leaves it, the
 * alerts it raises and the state it is left in. The set-up answers for the parameter list, the
 * secret questions and the cipher check; a test that gets as far as the final request adds its own
 * answer to that. submit() loads a model, waits for the first answers, fills the form and sends
 * it.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { ViewGlobal } from '@/core/ViewGlobal';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_UserSettings } from './fn_UserSettings';

let services: FakeServices;
let alerts: string[];
const text = (ResponseString: string) => ({ ResponseStatus: true, ResponseString });
const row = (sDisplayName: string, sValidationType: string, sParamValue = '') => ({
  nParameterId: 1,
  sDisplayName,
  sValidationType,
  sParamValue,
});

beforeEach(() => {
  services = startWithFakeServices();
  alerts = [];
  vi.spyOn(Global.Popup, 'showAlert').mockImplementation((_title, shown = '') => void alerts.push(shown));
  ViewGlobal.ModalDialog = { fromTemplateUrl: () => ({ show: vi.fn(), remove: vi.fn() }) } as never;
  Object.assign(Global.dMsgMaster, { ZQML3: 'No id', 11008: 'Unlocked' });
  Object.assign(Global.dConfigMaster, { UNLOCK_ACCOUNT: 'ON', CONST_VAL_QUARVEN: 'OFF' });
  // JSON turns the undefined into null, so the third detail is not in use; the fourth place
  // switches the secret question on.
  const Table = [row('Mail or mobile', 'E,M'), row('Tax number', 'P'), undefined, row('', 'Q', 'ON')];
  services.answer('GetForgotPasswordParamList', text(JSON.stringify({ Table })));
  services.answer('EmberonGetSecretQuestions', text('7|Town?$8|School?'));
  // Success with an empty text lets a submission through to the final request.
  services.answer('ValidateCipherForUser', text(''));
});

async function submit(details: string[], fields: Partial<fn_UserSettings> = {}) {
  const model = new fn_UserSettings('Forgot password');
  model.load();
  await settled(10);
  // Filled after loading, because the details exist only once the list has arrived; `fields` comes
  // last and so overrides the defaults.
  Object.assign(model, { UserId: 'ab1234', SecretAnswer: 'a/b', ...fields });
  details.forEach((detail, index) => (model.details[index]!.text = detail));
  await model.ValidateForgotPwdReq();
  return model;
}

it('proves who asks by what was typed, whichever field it stands in', async () => {
  services.answer('SendForgotpwdRequest', text('On its way'));
  const model = await submit(['9800000001', 'abcde1234f']);
  // The first detail takes "E,M" and holds digits, so it goes out under 17 and 16 stays empty; the
  // slash in the answer travels as #@@#.
  expect(services.sent('SendForgotpwdRequest')).toEqual([
    '67=AB1234|396=|16=|17=9800000001|18=ABCDE1234F|1122=1|1119=7|1120=a#@@#b|1121=0',
  ]);
  expect(model).toMatchObject({ ResponseMsg: 'On its way', UserId: '' });
});

// The cases fail on empty details, on one of the wrong kind, and on a bar that would add a second
// field 1121 to the request.
it.each([
  [['', ''], {}, 'Please enter Mail or mobile\nPlease enter Tax number'],
  [['nobody', 'abcde1234f'], {}, 'Invalid Details Provided'],
  [['9800000001', 'abcde1234f'], { SecretAnswer: 'a|1121=9' }, 'Leave out the character |'],
])('sends nothing of %j', async (details, fields, shown) => {
  await submit(details, fields);
  expect(alerts).toEqual([shown]);
  expect(services.sent('ValidateCipherForUser')).toEqual([]);
});

it('unlocks the account once the server says that it may be', async () => {
  services.answer('SendForgotpwdRequest', text('Unlocked'));
  await submit(['a@bank.example', 'abcde1234f'], { ForgotPasswordType: 'UnlockAccount' });
  // The submission doesn't await the unlocking, so that gets time to go out.
  await settled(10);
  expect(services.sent('SendForgotpwdRequest')[0]).toMatch(/\|16=a@bank\.example\|.*1121=9$/);
  expect(services.sent('UnlockAccount')).toEqual(['67=AB1234|396=']);
});

it('keeps what was typed when the server refuses or stays silent', async () => {
  services.answer('SendForgotpwdRequest', { ResponseStatus: false, ResponseString: 'Unknown' });
  const refused = await submit(['9800000001', 'abcde1234f']);
  expect(refused).toMatchObject({ ResponseMsg: 'Unknown', UserId: 'ab1234', isSending: false });
  expect(services.sent('UnlockAccount')).toEqual([]);

  // An error in place of a reply leaves it open whether the request arrived.
  services.answer('SendForgotpwdRequest', new Error('lost'));
  const { ResponseMsg, UserId } = await submit(['9800000001', 'abcde1234f']);
  expect([ResponseMsg, UserId]).toEqual([expect.stringContaining('may have arrived'), 'ab1234']);
});

it.each([
  [
    [undefined, row('', 'M'), row('', 'P')],
    ['Mobile', 'PAN'],
  ],
  [
    [row('', 'M'), row('', 'P')],
    ['Mobile', 'PAN'],
  ],
  [
    [row('', 'E,M'), undefined, row('', 'M,P')],
    ['E-mail ID', 'PAN'],
  ],
  [
    [row('Date of birth', 'D'), row('Mobile number', 'M')],
    ['Date of birth', 'Mobile'],
  ],
])(
  'calls each field what it takes, else by its place or the name that the broker gives it: %j',
  (rows, labels) => {
    // The rows are handed over directly, without load(). In the third case "M,P" stands at place 2
    // and is called PAN.
    const model = new fn_UserSettings('Forgot password');
    model.CallbackGetForgotPwdParams(rows as never);
    expect(model.details.map(({ label }) => label)).toEqual(labels);
  },
);
