import { kept } from '../kept';
import type { Client } from './clients';

export interface Holding {
  symbol: string;
  quantity: number;
  /** Of these, what is on hold for the broker, ready to be sold. */
  held: number;
}

const first: Record<string, Holding[] | undefined> = {
  AB1234: [
    { symbol: 'ASTERA', quantity: 120, held: 120 },
    { symbol: 'BRIGHTWAY', quantity: 300, held: 100 },
    { symbol: 'CALDERA', quantity: 200, held: 200 },
    { symbol: 'HARBOURBNK', quantity: 80, held: 0 },
    { symbol: 'JALTECH', quantity: 25, held: 25 },
    { symbol: 'KESARFOODS', quantity: 15, held: 15 },
    { symbol: 'ORIENTE', quantity: 1000, held: 1000 },
  ],
  CD5678: [{ symbol: 'ASTERA', quantity: 10, held: 10 }],
};

/** Shares in the client's depository account. */
export const holdingsOf = kept(({ userId }: Client) => structuredClone(first[userId] ?? []));

export const holdingIn = (client: Client, symbol: string | undefined): Holding | undefined =>
  holdingsOf(client).find((holding) => holding.symbol === symbol);
