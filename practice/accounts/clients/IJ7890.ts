/*
 * A client who has a second factor to pass besides the password.
 */
import { C_S_VENDOR_PTN } from '@/core/constants/secondFactor';
import type { ClientDetails } from '.';

export const client: ClientDetails = {
  userId: 'IJ7890',
  name: 'Ishan Jain',
  userCode: '1005',
  secondFactor: { vendor: C_S_VENDOR_PTN, code: '2468' },
};
