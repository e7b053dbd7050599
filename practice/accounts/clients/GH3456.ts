/*
 * A client whose account is locked from the start, the wrong passwords being used up.
 */
import type { ClientDetails } from '.';
import { mostWrongPasswords } from '../rules';

export const client: ClientDetails = {
  userId: 'GH3456',
  name: 'Gaurav Hegde',
  userCode: '1004',
  wrongPasswords: mostWrongPasswords,
};
