/*
 * Supplies two switches, both on, written as the text "ON".
 */
import type { Configuration } from '.';

export const configuration: Configuration = {
  DP_AUTO_HOLD_STOCK: 'ON',
  DISPLAY_MAPPED_DP_BANK: 'ON',
};
