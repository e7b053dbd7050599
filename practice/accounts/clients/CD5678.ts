/*
 * A client who sees two segments but trades in one, has ₹25,000 (2,500,000 paise) and lacks two
 * facilities.
 */
import * as facilities from '@/core/constants/facilities';
import { C_V_BSE_CASH, C_V_NSE_CASH } from '@/core/constants/segments';
import type { ClientDetails } from '.';

export const client: ClientDetails = {
  userId: 'CD5678',
  name: 'Chetan Desai',
  userCode: '1002',
  segments: [C_V_NSE_CASH, C_V_BSE_CASH],
  tradingSegments: [C_V_NSE_CASH],
  funds: 2_500_000,
  withoutFacilities: [facilities.C_S_FACILITY_ALERT, String(facilities.SPREAD_BIT)],
};
