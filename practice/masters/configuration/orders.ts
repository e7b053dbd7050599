/** Settings that the app downloads. */
export const ordersConfiguration: Record<string, string> = {
  EMBR_QTY_AUTOFILL: 'true',
  T2T_SERIES_LIST: '1:BE$8:T,Z',
};
