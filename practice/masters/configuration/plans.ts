/*
 * Supplies two switches as text, one on and one off.
 */
import type { Configuration } from '.';

export const configuration: Configuration = {
  EQSIP_DISCLAIMERLINK: 'ON',
  EQSIP_FAQLINK: 'OFF',
};
