import * as segments from '@/core/constants/segments';
import type { Market } from '../market/Market';
import type { Client } from './clients';

export interface Holding {
  symbol: string;
  quantity: number;
  /** What a share has cost, in rupees. */
  averagePrice: number;
}

const everyones: Holding[] = [
  { symbol: 'ASTERA', quantity: 40, averagePrice: 1702.35 },
  { symbol: 'HARBOURBNK', quantity: 120, averagePrice: 988.1 },
  { symbol: 'KESARFOODS', quantity: 15, averagePrice: 2301.6 },
  { symbol: 'SAGARSHIP', quantity: 500, averagePrice: 164.25 },
];

/** The shares in a client's depository account, as they were last night. */
export function holdingsOf(_client: Client, market: Market) {
  return everyones.map((holding) => ({
    ...holding,
    instrument: market.find(holding.symbol, segments.C_V_NSE_CASH).instrument,
  }));
}
