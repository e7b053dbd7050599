/*
 * Texts by message key about watch lists and price alerts; ZQML120 ends in a colon and a space, so
 * that a value can follow.
 */
import type { Messages } from '.';

export const messages: Messages = {
  ZQML120: 'You have as many watch lists as you can have: ',
  ZQML122: 'Your last new watch list is still being saved.',
  ZQML272: 'Price alerts are not part of your account.',
};
