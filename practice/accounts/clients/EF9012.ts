/*
 * A client whose password has already expired when the broker starts.
 */
import type { ClientDetails } from '.';

export const client: ClientDetails = {
  userId: 'EF9012',
  name: 'Esha Fernandes',
  userCode: '1003',
  passwordExpired: true,
};
