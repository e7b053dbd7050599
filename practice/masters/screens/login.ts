/*
 * Screens for logging in by password or MPIN and for renewing either, all kept out of the menu.
 */
import type { Group } from '.';
import { entry } from '../entry';

/**
 * Route and template differ for 1025, MPINReset and MPINChangeReset, so neither name can be
 * derived from the other.
 */
export const groups: Group[] = [
  {
    place: 120,
    unlisted: true,
    entries: [
      entry('1001', 'Log in', 'Login', 'Login', 'LoginCtrl'),
      entry('1023', 'MPIN Login', 'MPINLogin', 'MPIN/MPINLogin', 'MPINLoginCtrl'),
      entry('1024', 'MPIN Registration', 'MPINRegistration', 'MPIN/MPINRegistration', 'MPINRegistrationCtrl'),
      entry('1025', 'MPIN Reset', 'MPINReset', 'MPIN/MPINChangeReset', 'MPINChangeResetCtrl'),
      entry('1512', 'Forgot password', 'ForgotPassword', 'ForgotPassword', 'ForgetPasswordCtrl'),
    ],
  },
];
