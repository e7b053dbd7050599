import * as segments from '@/core/constants/segments';

/** What a client sees and trades in, unless his account says otherwise. */
export const everySegment = [
  segments.C_V_NSE_CASH,
  segments.C_V_NSE_DERIVATIVES,
  segments.C_V_BSE_CASH,
  segments.C_V_MCX_DERIVATIVES,
  segments.C_V_NSX_DERIVATIVES,
];

/** The last of them locks the account. */
export const mostWrongPasswords = 3;
