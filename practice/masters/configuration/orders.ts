/*
 * Supplies order settings; the switch here is "true", not "ON".
 */
import type { Configuration } from '.';

export const configuration: Configuration = {
  EMBR_QTY_AUTOFILL: 'true',
  T2T_SERIES_LIST: '1:BE$8:T,Z',
};
