/*
 * Lets people in without a client login and serves the texts they may read. `GuestValidation`
 * sends a code to the mobile, `OTPValidate` uses it up and notes the number in
 * `broker.guests.confirmed`, and `GuestLogin` takes it from there to add the guest. Somebody who
 * opens an account instead goes straight to `openAccount`. Results are short codes by position,
 * whose meaning differs from method to method.
 */
import * as constants from '@/core/constants';
import { openAccount } from '../../accounts/newClient';
import { quickLoginOf } from '../../accounts/quickLogin';
import { row, table } from '../../records';
import { answered, type Call, type Handler } from '../handlers';

const reply = (...fields: string[]) => answered(row(fields));

const guestOf = ({ fields }: Call) => ({
  email: fields[constants.C_S_GUEST_EMAIL] ?? '',
  mobile: fields[constants.C_S_GUEST_MOBILE] ?? '',
});

const tagName = 666;
const signIn = '1';
const createAccount = '2';

export const CountryStateDropdown: Handler = () =>
  answered(
    table(
      ['Gujarat', 'Karnataka', 'Kerala', 'Maharashtra', 'Tamil Nadu', 'West Bengal'].map((state, index) => [
        index + 1,
        state,
        '1',
      ]),
    ),
  );

/** A guest confirms the mobile number. */
export const GuestValidation: Handler = (call) => {
  const { broker, fields } = call;
  const guest = guestOf(call);
  const request = fields[constants.C_S_GUEST_REQUESTTYPE];
  // Opening an account needs no code at this step, so none is sent.
  if (request === createAccount) return reply('3', '', '');
  // Only signing in requires a known guest; other requests go on to the code.
  if (request === signIn && !broker.guests.knows(guest)) {
    return reply('0', 'No guest has signed up with these details. Check them, or sign up first.', '');
  }
  broker.textMessages.sendCode(guest.mobile);
  return reply('1', '', 'True');
};

const generate = '1';
const forForgottenMPIN = '1';

/**
 * One method for two steps: the request type either asks for a new code or hands one in. The reply
 * repeats that type before the result.
 */
export const OTPValidate: Handler = ({ broker, fields }) => {
  const mobile = fields[constants.C_S_GUEST_MOBILE] ?? '';
  if (fields[constants.C_S_REQUESTTYPE] === generate) {
    broker.textMessages.sendCode(mobile);
    return reply(generate, '1');
  }
  const right = broker.textMessages.useCode(mobile, fields[constants.C_S_OTP] ?? '');
  if (right && fields[constants.C_S_MPIN_OTP_TYPE] === forForgottenMPIN) {
    // Several clients may share a mobile, and each of them may then reset his MPIN. The number is
    // not noted as confirmed for a guest in this case.
    for (const client of broker.clients) if (client.mobile === mobile) quickLoginOf(client).mayReset = true;
  } else if (right) broker.guests.confirmed.add(mobile);
  return reply(fields[constants.C_S_REQUESTTYPE] ?? '', right ? '1' : '0');
};

export const GuestLogin: Handler = (call) => {
  const { broker, fields } = call;
  const guest = guestOf(call);
  if (fields[constants.C_S_GUEST_REQUESTTYPE] === createAccount) {
    openAccount(broker, { ...guest, name: fields[tagName] ?? '' });
    return reply('2');
  }
  // `delete` is true only if the number was there, so one confirmation serves for one login.
  if (!broker.guests.confirmed.delete(guest.mobile)) return reply('1');
  broker.guests.add(guest);
  return reply('0');
};

/**
 * Makes a handler that gives the same paragraph to everybody, logged in or not.
 */
const page =
  (text: string): Handler =>
  () =>
    answered(`<p>${text}</p>`);

export const GetTermsConditionApps = page(
  'This is a broker to practise with. No order leaves this machine, and no money is real.',
);
export const GetClientPolicyApps = page(
  'What you type stays in the memory of the practice broker and is gone when it stops.',
);
export const GetPasswordPolicyForApps = page(
  'A password has 6 to 12 characters, with letters and digits. After three wrong ones the account is locked.',
);
