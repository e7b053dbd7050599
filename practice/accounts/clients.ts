import * as segments from '@/core/constants/segments';

/** A client of the practice broker. Names and passwords stand in the README. */
export interface Client {
  userId: string;
  password: string;
  name: string;
  groupId: string;
  userCode: string;
  mobile: string;
  email: string;
  /** Normal ids of the segments that the client sees, and trades in. */
  segments: number[];
  tradingSegments: number[];
  /** Money to trade with, in paise. */
  funds: number;
}

const everySegment = [
  segments.C_V_NSE_CASH,
  segments.C_V_NSE_DERIVATIVES,
  segments.C_V_BSE_CASH,
  segments.C_V_MCX_DERIVATIVES,
  segments.C_V_NSX_DERIVATIVES,
];

const client = (details: Pick<Client, 'userId' | 'name' | 'userCode'> & Partial<Client>): Client => ({
  password: 'Practice1!',
  groupId: 'HO',
  mobile: '9800000001',
  email: `${details.userId.toLowerCase()}@practice.example`,
  segments: everySegment,
  tradingSegments: everySegment,
  funds: 50_000_000,
  ...details,
});

export const practiceClients = (): Client[] => [
  client({ userId: 'AB1234', name: 'Asha Bhandari', userCode: '1001' }),
  client({
    userId: 'CD5678',
    name: 'Chetan Desai',
    userCode: '1002',
    segments: [segments.C_V_NSE_CASH, segments.C_V_BSE_CASH],
    tradingSegments: [segments.C_V_NSE_CASH],
    funds: 2_500_000,
  }),
];
