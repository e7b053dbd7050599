/*
 * Texts by message key about paying in and withdrawing money; `{0}` in PG02 keeps the place of a
 * value, so it has to stay in the text.
 */
import type { Messages } from '.';

export const messages: Messages = {
  PG02: 'Withdrawals asked for today can be cancelled until {0}.',
  PG11: 'You can not move more than the balance.',
  PG13: 'You can not take more than the balance.',
  PG43: 'Pay 50 rupees or more by UPI.',
};
