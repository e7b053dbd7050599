/*
 * Drives the second-factor model against fake services and checks what it sends and which messages
 * and flags it ends up with. Before each test the services, texts and user are set afresh, so a
 * test only has to script the replies it needs. The later tests control when a reply or a timer
 * fires, because there the order of events decides the result.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { fn_SecondLevelAuthViewModel } from './fn_SecondLevelAuthViewModel';

let services: FakeServices;
beforeEach(() => {
  services = startWithFakeServices();
  Object.assign(Global.dMsgMaster, { OTP5: 'Missing', A15: 'Wait until %%DATE%%, %%TIME%%' });
  // The model reads the vendor and the cipher flag while it is constructed, so the user has to be
  // filled before a test makes one.
  Object.assign(Global.User, { UserId: 'U', GroupId: 'G', AuthVendorId: '4', IsCipherEnabled: true });
});

/**
 * AuthenticateClick hands back no promise, hence the wait before the model is looked at. The
 * default reply "0|" splits into two fields, the fewest that count as an answer, and its status 0
 * means accepted.
 */
async function answer(code: string, ResponseString = '0|') {
  const factor = new fn_SecondLevelAuthViewModel();
  services.answer('AuthenticateUser', { ResponseStatus: true, ResponseString });
  factor.OTPToken = code;
  factor.AuthenticateClick();
  await settled(10);
  return factor;
}

// A code without an expected field must not be sent at all. In a secret "/" travels as "::" and
// "=" as "**", but a bar is refused, since it would start a further field of the request.
it.each([
  ['0000', '5031=0000', ''],
  ['a/b=', '5031=a::b**', ''],
  [' ', undefined, 'Missing'],
  ['1|5091=true', undefined, 'Leave out the character |'],
])('takes the code "%s"', async (code, field, text) => {
  const factor = await answer(code);
  // The bars on both sides make the whole value count, so a code that was cut or lengthened fails.
  expect(services.sent('AuthenticateUser')).toEqual(field ? [expect.stringContaining(`|${field}|`)] : []);
  expect(factor).toMatchObject({ OTPMsg: text, IsValid: !!field });
});

// With "3" in the fourth field the two texts are joined as they are, without a blank. "10" in the
// third hides the text and, like status 9, takes away the offer of a new cipher.
it.each([
  ['4|1 May|10:00', 'Wait until 1 May, 10:00', true],
  ['1|Give B2|and E5|3', 'Give B2and E5', true],
  ['1|Wrong|10', '', false],
  ['9|Blocked', 'Blocked', false],
  ['1|Wrong', 'Wrong', true],
])('tells a client with a cipher card what "%s" means', async (reply, text, mayRegenerate) => {
  expect(await answer('1234', reply)).toMatchObject({ OTPMsg: text, ShowRegenerateCipher: mayRegenerate });
});

it('asks again for a question that has not come', async () => {
  const factor = new fn_SecondLevelAuthViewModel();
  services.answer('GenerateCipher', new Error('lost'));
  await factor.GenerateValidCipher();
  expect(factor).toMatchObject({ isCipherMissing: true, ECipherMsg: '' });
  // Status 3 carries the question in its fourth field and the "3" that marks it in the fifth.
  services.answer('GenerateCipher', { ResponseStatus: true, ResponseString: '3|||Give B2|3' });
  await factor.GenerateValidCipher();
  expect(factor).toMatchObject({ isCipherMissing: false, ECipherMsg: 'Give B2' });
});

it('shows no question that comes after another was asked for', async () => {
  let answerLate = () => {};
  services.answer(
    'GenerateCipher',
    () =>
      new Promise((resolve) => {
        // This is a well-formed question that would be shown if it were taken, so the test can
        // pass only if the reply is dropped.
        answerLate = () => resolve({ ResponseStatus: true, ResponseString: '0|Give A1||||3' });
      }),
  );
  services.answer('GenerateNewCipher', { ResponseStatus: true, ResponseString: '0|Give B2|||x|3' });
  const factor = new fn_SecondLevelAuthViewModel();
  const first = factor.GenerateValidCipher();
  await factor.RegenerateCipherClick();
  answerLate();
  await first;
  expect(factor.ECipherMsg).toBe('Give B2');
});

it('gives a new cipher at once, and another only after a while that ends with the question', async () => {
  vi.useFakeTimers();
  // Of the 30 seconds one is taken off before the countdown starts, so the caption begins at 29.
  services.answer('GetCipherCoolingPeriod', { ResponseStatus: true, ResponseString: '0|30|1' });
  services.answer('GenerateNewCipher', { ResponseStatus: true, ResponseString: '0|Give B2|||x|3' });
  const factor = new fn_SecondLevelAuthViewModel();
  const clicked = factor.RegenerateCipherClick();
  // Lets the pending replies through without moving the clock.
  await vi.advanceTimersByTimeAsync(0);
  await clicked;
  expect(factor).toMatchObject({ ECipherMsg: 'Give B2', RegCipherText: 'New cipher in 29 seconds' });
  await vi.advanceTimersByTimeAsync(28_000);
  expect(factor.RegCipherText).toBe('New cipher in 1 seconds');
  // One second is still left here, so it is leave() that has to remove the timer.
  factor.leave();
  expect(vi.getTimerCount()).toBe(0);
  vi.useRealTimers();
});
