/*
 * Texts by message key about shares put on hold for a sale or released, and about a scrip that is
 * gone.
 */
import type { Messages } from '.';

export const messages: Messages = {
  OE109: 'This scrip can not be found any more.',
  PG32: 'The shares are on hold for us. You can sell them now.',
  PG33: 'The shares are released.',
};
