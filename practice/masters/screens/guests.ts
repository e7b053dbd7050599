/*
 * The welcome screen and the screens for guests, to which other screens lead and the menu does
 * not.
 */
import type { Group } from '.';
import { entry } from '../entry';

/**
 * Four of the five share GuestLoginCtrl and differ in route and template, so a change to that
 * controller touches them all.
 */
export const groups: Group[] = [
  {
    place: 130,
    unlisted: true,
    entries: [
      entry('1507', 'Welcome', 'Initial', 'Initial', 'InitialCtrl'),
      entry('1302', 'Guest Login', 'GuestLogin', 'GuestLogin', 'GuestLoginCtrl'),
      entry('1509', 'Guest Sign-Up', 'GuestSignUp', 'GuestSignUp', 'GuestLoginCtrl'),
      entry('1508', 'Open Trading Account', 'CreateAccount', 'CreateAccount', 'GuestLoginCtrl'),
      entry(
        '1510',
        'Guest Forgot password',
        'GuestForgotPassword',
        'GuestForgotPassword',
        'GuestLoginCtrl',
        {},
      ),
    ],
  },
];
