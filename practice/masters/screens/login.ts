import type { Group } from '.';
import { entry } from '../entry';

export const groups: Group[] = [
  {
    place: 120,
    unlisted: true,
    entries: [
      entry('1001', 'Log in', 'Login', 'Login', 'LoginCtrl'),
      // Until the app has its quick login, clients come back by their password.
      entry('1023', 'Log in', 'MPINLogin', 'Login', 'LoginCtrl'),
      entry('1024', 'MPIN Registration', 'MPINRegistration', 'MPIN/MPINRegistration', 'MPINRegistrationCtrl'),
      entry('1025', 'MPIN Reset', 'MPINReset', 'MPIN/MPINChangeReset', 'MPINChangeResetCtrl'),
      entry('1512', 'Forgot password', 'ForgotPassword', 'ForgotPassword', 'ForgetPasswordCtrl'),
    ],
  },
];
