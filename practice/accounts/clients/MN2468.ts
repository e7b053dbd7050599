/*
 * A client with a hundred times the usual funds: ₹100,000,000, given in paise.
 */
import type { ClientDetails } from '.';

export const client: ClientDetails = {
  userId: 'MN2468',
  name: 'Meera Nair',
  userCode: '1007',
  funds: 10_000_000_000,
};
