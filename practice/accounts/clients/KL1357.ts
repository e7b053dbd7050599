/*
 * A client who differs from the defaults of `clientFrom` in identity alone.
 */
import type { ClientDetails } from '.';

export const client: ClientDetails = {
  userId: 'KL1357',
  name: 'Kavya Lal',
  userCode: '1006',
};
