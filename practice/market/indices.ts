import * as segments from '@/core/constants/segments';

/** An index of the practice exchanges; values are whole hundredths. */
export interface Index {
  segment: number;
  token: string;
  name: string;
  previousClose: number;
}

export const indices: Index[] = [
  { segment: segments.C_V_NSE_CASH, token: '26000', name: 'Nifty 50', previousClose: 2470900 },
  { segment: segments.C_V_NSE_CASH, token: '26009', name: 'Nifty Bank', previousClose: 5126050 },
  { segment: segments.C_V_NSE_CASH, token: '26008', name: 'Nifty IT', previousClose: 4312075 },
  { segment: segments.C_V_BSE_CASH, token: '1', name: 'SENSEX', previousClose: 8114700 },
];
