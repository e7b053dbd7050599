/*
 * A client who sees and trades in `C_V_OFS_IPO_BONDS` besides the common segments, which a list
 * given here would otherwise replace.
 */
import { C_V_OFS_IPO_BONDS } from '@/core/constants/segments';
import { everySegment } from '../rules';
import type { ClientDetails } from '.';

export const client: ClientDetails = {
  userId: 'AB1234',
  name: 'Asha Bhandari',
  userCode: '1001',
  segments: [...everySegment, C_V_OFS_IPO_BONDS],
  tradingSegments: [...everySegment, C_V_OFS_IPO_BONDS],
};
