/*
 * A client with just the three required details; `clientFrom` supplies the rest.
 */
import type { ClientDetails } from '.';

export const client: ClientDetails = {
  userId: 'NP1470',
  name: 'Nisha Pillai',
  userCode: '1008',
};
