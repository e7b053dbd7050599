/** Settings that the app downloads. */
export const depositoryConfiguration: Record<string, string> = {
  DP_AUTO_HOLD_STOCK: 'ON',
  DISPLAY_MAPPED_DP_BANK: 'ON',
};
