/*
 * Texts by message key for logging in and for changing a password, with the refusals and warnings
 * that belong to them.
 */
import type { Messages } from '.';

/**
 * Keys of digits alone are integer-like, so JavaScript lists them first, in ascending order,
 * wherever they stand here. '10061' stops before the time that is left, so it needs a value after
 * it.
 */
export const messages: Messages = {
  ZQML3: 'Enter your user id',
  ZQML6: 'Enter your password',
  ZQML16: 'The two new passwords differ. Type both again.',
  ZQML17: 'Your password was not changed, because you are logged in elsewhere.',
  ZQML251: 'You are logged in on another device. Log off there, then log in here.',
  ZQML254: 'Type the new password again',
  ZQML271: 'Choose a new password',
  ZQML280: 'This password is given to every new account. Choose one of your own.',
  '10001': 'The broker did not answer as it should. Check your connection and try again.',
  '10005': 'Your account is locked after too many wrong passwords. Call your broker to unlock it.',
  '10007': 'Your password has expired. Choose a new one.',
  '10061': 'Your password expires in',
  '10062': 'This did not work. Try again in a moment.',
  OTP5: 'Enter the code',
};
