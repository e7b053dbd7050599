import type { Messages } from '.';

export const messages: Messages = {
  OE109: 'This scrip can not be found any more.',
};
