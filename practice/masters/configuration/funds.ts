/*
 * Supplies one caption and one switch, neither depending on broker addresses.
 */
import type { Configuration } from '.';

export const configuration: Configuration = {
  EXCHANGE_CAPTION: 'Exchange',
  PG_TOCLIENTACCOUNT_BANK_SELECTION: 'ON',
};
